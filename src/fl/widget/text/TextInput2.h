#pragma once

#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/text/InputHistory.h"
#include "platform/control/input/TextInput.h"

namespace fl {

class HistoryPopupList;

// One line of text that remembers what was entered. While the user types, it offers the earlier entries that
// begin like that. `UIComponent2::COMMIT` is sent when an entry is complete.
class TextInput2 : public OwnControl<platform::TextInput>
{
    CLASS_NAME(TextInput2, platform::TextInput, "quorvane.fl.widget.TextInput2")
public:
    // Without an id, inputs at the same place in panes of the same kind share a history.
    explicit TextInput2(bool mouseConsumed = false, bool keysConsumed = true, bool autoCommit = true,
                        const Text& historyID = {});

    Text historyID();
    void setHistoryID(const Text& id);
    // Whether the text is added to the history by Enter, when the focus leaves, and when the input leaves the
    // stage.
    bool autoCommit() const { return autoCommit_; }
    void setAutoCommit(bool commits) { autoCommit_ = commits; }
    // Adds the text to the history, unless it is a password.
    void commit();

    // Also selects the whole text.
    void setFocus() override;
    // Sets a fixed tip. With none, the tip is the text when that doesn't fit.
    void setVariableTip(const Text& tip);

protected:
    void updateDisplayList(double width, double height) override;
    void fieldChanged(platform::PropertyEvent& event) override;

private:
    bool offersEntries() const;
    void offer(const Text& start);
    void closeList();
    // The highlighted entry of the list, or none.
    Text highlighted() const;
    void take(const Text& entry);
    void updateTip();

    void typed();
    void keyPressed(platform::KeyEvent& event);
    void enterHeard();
    void leavingByKey();
    void focusLeft();
    void leftStage();
    void listTapped();
    void tipAsked(Event& event);

    InputHistory history_;
    Text variableTip_;
    Ref<HistoryPopupList> list_;
    bool autoCommit_;
};

// The same for fields in cells, which also keep Enter and Escape to themselves.
class HistoryTextInput : public TextInput2
{
    CLASS_NAME(HistoryTextInput, TextInput2, "quorvane.fl.widget.HistoryTextInput")
public:
    using TextInput2::TextInput2;

protected:
    void constructed() override
    {
        TextInput2::constructed();
        own::keepDialogKeys(*this);
    }
};

}  // namespace fl
