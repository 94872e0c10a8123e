#pragma once

#include "mobile/components/FormView.h"
#include "mobile/views/sharing/Period.h"

#include <functional>

namespace mobile {

// Chooses on which days a scheduled task runs.
//
// Data and result: the `period`, a boxed `Period`. A weekly period without a day gives no result.
class PeriodView : public FormView
{
    CLASS_NAME(PeriodView, FormView, "quorvane.mobile.views.PeriodView")
public:
    PeriodView() : FormView(u"Period", Period::keys()) {}

    List<Text> getIDs() const override;
    void localize() override;

protected:
    void build() override;
    void saveEdit() override;
    void applyHandler(platform::PointerEvent& event) override;
    Value result() const override;

private:
    // A row with a mark, which shows while `holds` is true.
    Ref<StyleLabel> markedRow(const Text& key, std::function<bool()> holds, std::function<void()> tapped);
    template <class T>
    Ref<StyleLabel> valueRow(const Text& key, T& field, T value);
    void addWeek();
    void pickDayOfMonth();
    void pickWeekOfMonth();
    void showPeriod();
    bool isComplete() const;

    Period period_;
    std::vector<std::pair<Ref<StyleLabel>, std::function<bool()>>> marks_;
    Ref<platform::Container> dayContent_;
    Ref<platform::Container> weekContent_;
    Ref<platform::Container> monthContent_;
    Ref<StyleLabel> dayOfMonth_;
    Ref<StyleLabel> weekOfMonth_;
};

}  // namespace mobile
