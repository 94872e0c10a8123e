#pragma once

#include "fl/gui/action/ToolbarPane.h"

namespace fl {

class HelpAction;
class NewObjectAction;

// The toolbar of the composer.
class WSToolbarPane : public ToolbarPane
{
    CLASS_NAME(WSToolbarPane, ToolbarPane, "quorvane.fl.gui.ws.WSToolbarPane")
public:
    // The permission of the worksheet that opened last. It may forbid a kind of new objects.
    void setPermission(const Text& permission);
    // True while the user is to drag out the cells of a new table.
    bool isNewEmbeddedTable() const;
    void clearTransaction(bool keep = false) override;

    bool isHelpSelected() const;
    void setHelpSelected(bool selected);

    List<Text> getIDs() const override;

protected:
    void addActions() override;
    void createMenu() override;

private:
    Ref<NewObjectAction> newObjectAction_;
    Ref<HelpAction> helpAction_;
    Text permission_;
};

}  // namespace fl
