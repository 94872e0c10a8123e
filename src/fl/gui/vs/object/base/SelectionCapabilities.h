#pragma once

#include "fl/gui/vs/object/base/VSCapabilities.h"
#include "fl/widget/base/DisplayNames.h"

namespace fl {

class SelectionList;
class SelectionValue;
class Transferable;

// The z-index of a filter that has popped up, and of an open drop-down.
inline constexpr double kPopupZIndex = 1'000'000;

// A container that stacks selection objects.
class VSCurrentSelection : public virtual VSComposite
{
public:
    // Stacks the children after a short delay, and only once for a series of calls.
    virtual void layout() = 0;
    // Moves a child, but never above the bottom of the title.
    virtual void moveChild(VSObject& child, const Position& position) = 0;
    virtual void dropDownChanged(VSObject& child, bool shown) = 0;
    // Brings the scroll bar in front of the children again.
    virtual void resetTop() = 0;
    // Clears a selection that is made outside the container, given by its row.
    virtual void clearChildSelection(int index) = 0;
    virtual bool supportRemoveChild() const = 0;
    virtual void clearResizeMark() = 0;
    // The part of each title row that lies to the left of the selected values.
    virtual double getTitleRatio() const = 0;
    // Called when a title that can be dragged was pressed. It is that of a child, or a row for a selection
    // outside.
    virtual void notifyObjectSelect(Object& object) = 0;

    virtual void setDndObject(const Ref<Transferable>& payload) = 0;
    virtual void paintDndIndicator(VSObject& child) = 0;
    // Whether something that is being dragged would be inserted between two children.
    virtual bool isInsert() const = 0;
    // Whether the pointer is on the divider of the titles, or on the lower edge of a child.
    virtual bool isResize() const = 0;
    // Opens the child as soon as it is in the container.
    virtual void setExpandChild(VSObject& child) = 0;
};

// An object that can be placed in a current-selection container.
class CurrentSelectionComponent : public virtual VSCapability
{
public:
    virtual bool isDropDownVisible() const = 0;
    virtual void setDropDownVisible(bool visible) = 0;
    // The height of its list in rows.
    virtual double getListHeight() const = 0;
    virtual double getDataRowHeight() const = 0;
};

// A filter that can pop up for a column of another object.
class AdhocFilter : public virtual VSCapability
{
public:
    virtual bool isPopup() const = 0;
    // The container to which the filter returns.
    virtual Text getOriginalContainer() const = 0;
    virtual void setOriginalContainer(const Text& name) = 0;
};

class VSSelectionList : public virtual VSComposite, public virtual CurrentSelectionComponent
{
public:
    // The first visible row. Despite its name, `resetDataIndex` doesn't go back to the start: it sets the row
    // that will be the first one after the next rebuild.
    virtual int getDataIndex() const = 0;
    virtual void resetDataIndex(int row) = 0;

    virtual Ref<SelectionList> getSelectionList() const = 0;
    // A copy of the values that only contains those with a state.
    virtual Ref<SelectionList> getStateSelectionList() const = 0;

    virtual void showOthers() = 0;
    virtual void sortSelection() = 0;
    virtual void applySelections() = 0;
    // Without any values, it clears the whole selection.
    virtual void clearSelection(const std::vector<Ref<SelectionValue>>& values = {}, bool apply = true) = 0;
    virtual void reverseSelections() = 0;
};

class VSSelectionTree : public virtual VSSelectionList
{};

class VSTimeSlider : public virtual VSFloatable, public virtual CurrentSelectionComponent
{
public:
    // The values that the slider covers, or all values.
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
    // Whether there are two calendars that select the ends of a range.
    virtual bool isRangeMode() const = 0;
    virtual void switchYearMonth() = 0;
    virtual void switchDouble() = 0;
    virtual void switchPeriod() = 0;
    virtual void clearCalendar() = 0;
};

}  // namespace fl
