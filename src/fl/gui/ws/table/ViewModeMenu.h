#pragma once

#include "fl/Platform.h"

namespace fl {

class TitleButton;
class VSIconMenu;
class WSDataTable;

// The button in a table's title that says how the table shows its data, and its menu of the other ways.
class ViewModeMenu : public Object
{
    CLASS_NAME(ViewModeMenu, Object, "quorvane.fl.gui.ws.ViewModeMenu")
public:
    explicit ViewModeMenu(WSDataTable& table);

    Ref<TitleButton> createButton();
    bool isOpen() const;
    void close();

private:
    void toggle(Event& event);

    // Its owner.
    WSDataTable& table_;
    Ref<VSIconMenu> menu_;
};

}  // namespace fl
