#pragma once

#include "fl/Platform.h"
#include "platform/display/Geometry.h"

namespace platform {
class Component;
}

namespace fl {

class AnalyzerContext;
class PopUpable;
class TableDataPath;
class Transferable;
class VSObject;

// The pane in which an author edits what a crosstab or a freehand table is bound to. It is a component that
// `DialogModules` has under the path of its module.
class ICrosstabPane
{
public:
    virtual VSObject* getVSObject() const = 0;
    virtual void setVSObject(VSObject* table) = 0;
    // Shows the table's present binding.
    virtual void populate() = 0;
    // Writes the edits into the table's info; false when they may not be applied.
    virtual bool update() = 0;
    virtual void clear() = 0;
    // Called when a field was dropped on a cell of a freehand table.
    virtual void dropCell(const Ref<Transferable>& payload, const Ref<TableDataPath>& cell) {}

protected:
    ~ICrosstabPane() = default;
};

// The designer's list of the fields that a table can be bound to.
class FieldPane
{
public:
    virtual void setVSObject(VSObject* table) = 0;
    // The binding pane that stands beside it.
    virtual void setRightPane(const Ref<platform::Component>& pane) {}

protected:
    ~FieldPane() = default;
};

// Shows the binding pane of one table beside it, where it stood last.
class BindingPane : public Object
{
    CLASS_NAME(BindingPane, Object, "quorvane.fl.gui.vs.object.BindingPane")
public:
    // With a least size the pane can be pulled larger, and first shows at its table.
    BindingPane(VSObject& table, const Text& module, std::optional<platform::Size> leastSize = {});

    // Whether this client has such a pane; without one nothing shows.
    bool isAvailable();
    bool isVisible() const;
    void setVisible(bool visible);
    // None until it was shown, and where this client has no such pane.
    const Ref<platform::Component>& getEditPane() const { return pane_; }
    bool update() const;
    // Hands the field to the pane, as soon as that shows.
    void dropCell(const Ref<Transferable>& payload, const Ref<TableDataPath>& cell);

    bool isEditing() const { return isEditing_; }
    void setEditing(bool editing) { isEditing_ = editing; }
    void closeLeftTreePane();
    void clear();

private:
    Ref<AnalyzerContext> context() const;
    void load();
    void place();
    void populate();
    void hide() { setVisible(false); }

    Weak<VSObject> table_;
    Text module_;
    std::optional<platform::Size> leastSize_;
    Ref<PopUpable> popUp_;
    Ref<platform::Component> pane_;
    Ref<Transferable> dropped_;
    Ref<TableDataPath> dropCell_;
    bool isEditing_ = false;
};

}  // namespace fl
