#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/widget/tab/TabActions.h"

namespace fl {

class AnalyzerContext;

// Closes the sheet in front; with `closesAll` also the others, and then a viewer's window. A viewer first
// asks about what its user would lose.
class CloseTabAction : public ActionOn<AnalyzerContext>, public ITabAction
{
    CLASS_NAME(CloseTabAction, AnalyzerAction, "quorvane.fl.gui.vs.action.CloseTabAction")
public:
    explicit CloseTabAction(AnalyzerContext* context = nullptr, bool closesAll = false);

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

    Ref<Object> clone() const override;
    // The small button of a tab.
    const std::vector<Ref<platform::Component>>& components() const override { return buttons_; }

protected:
    void constructed() override;

private:
    void close();

    const bool closesAll_;
    std::vector<Ref<platform::Component>> buttons_;
};

}  // namespace fl
