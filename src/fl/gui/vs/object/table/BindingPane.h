#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "fl/widget/list/CubeTree.h"
#include "platform/display/Geometry.h"

namespace fl {

class AnalyzerContext;
class PopUpable;
class TableDataPath;
class Transferable;
class VSObject;

// The pane in which an author edits the binding of a crosstab or a freehand table. It is a component that
// `DialogModules` creates for the path of its module.
class ICrosstabPane
{
public:
    virtual VSObject* getVSObject() const = 0;
    virtual void setVSObject(VSObject* table) = 0;
    // Shows the present binding of the table.
    virtual void populate() = 0;
    // Stores the edits in the info of the table. False when they can't be applied.
    virtual bool update() = 0;
    virtual void clear() = 0;
    // The table may show other fields now.
    virtual void tableChanged() {}
    // Called when a field was dropped on a cell of a freehand table.
    virtual void dropCell(const Ref<Transferable>& payload, const Ref<TableDataPath>& cell) {}

protected:
    ~ICrosstabPane() = default;
};

// The designer's list of fields to which a table can be bound.
class FieldPane
{
public:
    virtual void setVSObject(VSObject* table) = 0;
    // Sets the binding pane that is shown beside the list.
    virtual void setRightPane(const Ref<platform::Component>& pane) {}

protected:
    ~FieldPane() = default;
};

// Shows the binding pane of a table next to it, or where it was last.
class BindingPane : public Object
{
    CLASS_NAME(BindingPane, Object, "quorvane.fl.gui.vs.object.BindingPane")
public:
    // With a least size, the pane is first shown next to its table.
    BindingPane(VSObject& table, const Text& module, std::optional<platform::Size> leastSize = {});

    // Whether this program has such a pane. If not, nothing is shown.
    bool isAvailable();
    bool isVisible() const;
    void setVisible(bool visible);
    // Null before the pane is shown for the first time, and in programs without such a pane.
    const Ref<platform::Component>& getEditPane() const { return pane_; }
    bool update() const;
    void tableChanged();
    // Passes the field to the pane as soon as that is visible.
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

// A table of some kind with a binding pane.
template <class Table, class Kind>
class BoundTable : public Table, public IBoundObject, public virtual Kind
{
public:
    Text getName() const override { return Table::getName(); }
    BindingPane& bindingPane() const { return *pane_; }
    bool isPaneVisible() const override { return pane_->isVisible(); }
    void setPaneVisible(bool visible) override { pane_->setVisible(visible); }
    bool isEditing() const override { return pane_->isEditing(); }
    bool update() override { return pane_->update(); }
    void clear() override
    {
        pane_->clear();
        Table::clear();
    }

protected:
    Ref<BindingPane> pane_;
};

}  // namespace fl
