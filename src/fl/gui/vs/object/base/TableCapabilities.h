#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/widget/base/DisplayNames.h"

namespace fl {

class DataRef;
class VSAssemblyInfo;
class VSTableLens;

// An object with rows that the server sends in blocks.
class VSTableData : public virtual VSDynamicBindable
{
public:
    // Adds a block of rows. A block that starts at 0 replaces all others.
    virtual void setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode) = 0;
    virtual void setCount(int count, bool changed = false) = 0;
    // Called one second after each count. While the rows aren't complete, it may ask for the next count.
    virtual void loadTableLensCount(bool completed) = 0;

    // The first visible row and column. Despite their names, the functions that reset them don't go back to
    // the start: they set the row and the column that will be the first ones after the next rebuild.
    virtual int getDataIndex() const { return 0; }
    virtual void resetDataIndex(int) {}
    virtual int getColumnIndex() const { return 0; }
    virtual void resetColumnIndex(int) {}
    // Called when the details of the object are no longer shown.
    virtual void resetShowDetail() {}

    // Whether the binding is being edited in the designer.
    virtual bool isEditing() const = 0;
};

class VSTable : public virtual VSComposite, public virtual VSTableData
{
public:
    virtual void setEditing(bool editing) = 0;
    // The last block of rows.
    virtual Ref<VSTableLens> getEmbeddedLens() const = 0;

    // Closes the editors of all cells.
    virtual void clearEditors(bool commit = true) = 0;
    virtual void editCell(int row, int col, const Text& text) = 0;
    virtual std::vector<Ref<DataRef>> getSelectedColumns() const = 0;
    virtual Map<double> getColumnWidthMap(const VSAssemblyInfo& info) const = 0;
    virtual bool isEnableAdhoc() const = 0;
};

class VSEmbeddedTable : public virtual VSTable
{
public:
    // Sends the edited cells, or drops the edits.
    virtual void applyTable() = 0;
    virtual void resetTable() = 0;
};

class VSCrosstab : public virtual VSTableData
{
public:
    virtual Ref<VSTableLens> getEmbeddedLens() const = 0;

    // Whether the designer's pane for the binding is open.
    virtual bool isPaneVisible() const = 0;
    virtual void setPaneVisible(bool visible) = 0;
    virtual Ref<Object> getEditPane() const = 0;
};

class VSCalcTable : public virtual VSTableData
{
public:
    virtual void setEditing(bool editing) = 0;
    virtual bool isPaneVisible() const = 0;
    virtual void setPaneVisible(bool visible) = 0;
};

}  // namespace fl
