#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"

namespace platform {
class Component;
}

namespace fl {

class SelectionList;
class SelectionValue;
class Transferable;

// Stacks selection objects.
class VSCurrentSelection : public virtual VSComposite
{
public:
    // Stacks its children a little later, and once for a burst of calls.
    virtual void layout() = 0;
    // Moves a child, but never above the bottom of the title.
    virtual void moveChild(VSObject& child, const Position& position) = 0;
    virtual void dropDownChanged(VSObject& child, bool shown) = 0;
    // Brings its scroll bar in front of its children again.
    virtual void resetTop() = 0;
    // Clears a selection that is made outside it, by its row.
    virtual void clearChildSelection(int index) = 0;
    virtual bool supportRemoveChild() const = 0;
    virtual void clearResizeMark() = 0;
    // The share of each title row that stands left of the selected values.
    virtual double getTitleRatio() const = 0;
    // Called when a title was pressed that may be dragged: that of a child, or a row for a selection outside.
    virtual void notifyObjectSelect(Object& object) = 0;

    virtual void setDndObject(const Ref<Transferable>& payload) = 0;
    virtual void paintDndIndicator(VSObject& child) = 0;
    // Whether a drag over it has found a place between two children.
    virtual bool isInsert() const = 0;
    // Whether the pointer is on the divider of its titles, or on the lower edge of a child.
    virtual bool isResize() const = 0;
    // The child is unfolded when it has come in.
    virtual void setExpandChild(VSObject& child) = 0;
};

// What a current-selection container can hold.
class CurrentSelectionComponent : public virtual VSCapability
{
public:
    virtual bool isDropDownVisible() const = 0;
    virtual void setDropDownVisible(bool visible) = 0;
    // The height of its list in rows.
    virtual double getListHeight() const = 0;
    virtual double getDataRowHeight() const = 0;
};

// Can pop up as the filter of another object's column.
class AdhocFilter : public virtual VSCapability
{
public:
    virtual bool isPopup() const = 0;
    // The container that it was taken from.
    virtual Text getOriginalContainer() const = 0;
    virtual void setOriginalContainer(const Text& name) = 0;
};

class VSSelectionList : public virtual VSComposite, public virtual CurrentSelectionComponent
{
public:
    // The first row in sight. Despite its name `resetDataIndex` keeps a row: that which is to be first after
    // the next rebuild.
    virtual int getDataIndex() const = 0;
    virtual void resetDataIndex(int row) = 0;

    virtual Ref<SelectionList> getSelectionList() const = 0;
    // A copy with only the values that have a state.
    virtual Ref<SelectionList> getStateSelectionList() const = 0;

    virtual void showOthers() = 0;
    virtual void sortSelection() = 0;
    virtual void applySelections() = 0;
    // Clears all when no values are given.
    virtual void clearSelection(const std::vector<Ref<SelectionValue>>& values = {}, bool apply = true) = 0;
    virtual void reverseSelections() = 0;
};

class VSSelectionTree : public virtual VSSelectionList
{};

class VSTimeSlider : public virtual VSFloatable, public virtual CurrentSelectionComponent
{
public:
    // The values under the slider, or all.
    virtual Ref<SelectionList> getStateSelectionList(bool all = false) const = 0;
    virtual void clearSelection() = 0;
    virtual double getTitleRowHeight() const = 0;
};

class VSCalendar : public virtual VSFloatable
{
public:
    virtual Text getTitleText() const = 0;
    virtual bool isDropDownVisible() const = 0;
    virtual void setDropDownVisible(bool visible) = 0;

    virtual bool isDoubleCalendar() const = 0;
    // Whether there are two calendars that don't compare periods.
    virtual bool isRangeMode() const = 0;
    virtual void switchYearMonth() = 0;
    virtual void switchDouble() = 0;
    virtual void switchPeriod() = 0;
    virtual void clearCalendar() = 0;
};

}  // namespace fl
