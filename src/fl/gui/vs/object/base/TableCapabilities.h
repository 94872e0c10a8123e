#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"

namespace platform {
class Component;
}

namespace fl {

class DataRef;
class VSAssemblyInfo;
class VSTableLens;

// Shows rows that the server sends in blocks.
class VSTableData : public virtual VSDynamicBindable
{
public:
    // A block that starts at 0 replaces all before it.
    virtual void setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode) = 0;
    virtual void setCount(int count, bool changed = false) = 0;
    // Called a second after each count, with whether the rows are complete. While they aren't, it may ask for
    // the next count.
    virtual void loadTableLensCount(bool completed) = 0;

    // The first row and column in sight. Despite their names the functions that reset them keep a row and a
    // column: those that are to be first after the next rebuild.
    virtual int getDataIndex() const { return 0; }
    virtual void resetDataIndex(int) {}
    virtual int getColumnIndex() const { return 0; }
    virtual void resetColumnIndex(int) {}
    // Called when its details are shown no longer.
    virtual void resetShowDetail() {}

    // Whether its binding is being edited in the designer.
    virtual bool isEditing() const = 0;
};

class VSTable : public virtual VSComposite, public virtual VSTableData
{
public:
    virtual void setEditing(bool editing) = 0;
    // The block that came last.
    virtual Ref<VSTableLens> getEmbeddedLens() const = 0;

    // Every cell closes its editor when there is no tap. A form cell commits with `commitForms`, or for a tap
    // beside the table.
    virtual void clearEditors(bool commit = true, const Event* tap = nullptr, bool commitForms = false) = 0;
    virtual void editCell(int row, int col, const Text& text) = 0;
    virtual std::vector<Ref<DataRef>> getSelectedColumns() const = 0;
    virtual Map<double> getColumnWidthMap(const VSAssemblyInfo& info) const = 0;
    virtual bool isEnableAdhoc() const = 0;
};

class VSEmbeddedTable : public virtual VSTable
{
public:
    // Sends the edited cells, or forgets them.
    virtual void applyTable() = 0;
    virtual void resetTable() = 0;
};

class VSCrosstab : public virtual VSTableData
{
public:
    virtual Ref<VSTableLens> getEmbeddedLens() const = 0;

    // The designer's pane for its binding.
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
