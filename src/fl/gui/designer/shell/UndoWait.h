#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

class AbstractGridPane;
class AnalyzerAction;
class AnalyzerContext;
class DefaultAnalyzerContext;

// While an undo or a redo of the sheet in front has no answer, no edit of it begins: one that started from
// what still shows would bring back what is taken away. Keys and the buttons of the toolbar wait for the
// answer. The pointer finds neither the sheet nor the panes and windows in which its objects are edited.
class UndoWait : public Object
{
    CLASS_NAME(UndoWait, Object, "quorvane.fl.gui.UndoWait")
public:
    explicit UndoWait(DefaultAnalyzerContext& designer) : designer_(designer) {}

    // To be called when a sheet begins or ceases to wait for such an answer, and when another one comes to
    // the front.
    void update();
    // Runs an edit of the toolbar when the answer has come. False when none is due.
    static bool keep(AnalyzerAction& edit, const AnalyzerContext* context);

private:
    AbstractGridPane* front() const;
    void hold();
    void letGo();
    bool awaitsColumns() const;
    void keyHeard(Event& event);
    void pressed(Event& event);
    void tryAgain();

    DefaultAnalyzerContext& designer_;
    // The one that waits.
    Weak<AbstractGridPane> sheet_;
    // What the pointer doesn't find meanwhile.
    std::vector<Weak<platform::Component>> held_;
    std::vector<Callback<>> waiting_;
    bool isOn_ = false;
};

}  // namespace fl
