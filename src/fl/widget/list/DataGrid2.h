#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/list/DataGrid.h"

namespace fl {

// A table that starts to edit its first cell when Tab leads into it, or its last one with Shift and Tab. Its
// edited item position is the platform's: `editedCell`, `edit` and `endEdit`.
class DataGrid2 : public OwnControl<platform::DataGrid>
{
    CLASS_NAME(DataGrid2, platform::DataGrid, "quorvane.fl.widget.DataGrid2")
public:
    explicit DataGrid2(bool mouseConsumed = false, bool keysConsumed = false);

private:
    void watchStage();
    void leaveStage();
    void keyPressed(platform::KeyEvent& event);
    void forgetTab() { tabbed_ = false; }
    void wheelTurned(Event& event);
    void focusIn(platform::FocusEvent& event);

    Weak<platform::Component> watched_;
    // Whether Tab was the last thing that happened on the stage.
    bool tabbed_ = false;
    bool backwards_ = false;
    // Whether the mouse wheel has ended an edit. The focus that comes back then starts no new one.
    bool wheeled_ = false;
};

}  // namespace fl
