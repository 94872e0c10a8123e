#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Geometry.h"

#include <optional>
#include <vector>

// These interfaces tell what kind of object a view is, and what it can do. Views derive from them virtually,
// and others ask with `as<VSTab>(view)`. The interfaces of tables, selections and charts have their own
// headers next to this one.
namespace fl {

class TableDataPath;
class VSObject;

class VSCapability
{
public:
    // The view that implements the interface.
    VSObject& view();
    const VSObject& view() const;

protected:
    virtual ~VSCapability() = default;
};

// ---- How a view is built.

// A view with a title row above its parts.
class VSComposite : public virtual VSCapability
{
public:
    // The path under which the format of a part is stored.
    virtual Ref<TableDataPath> getTableDataPath(const Object& part) const = 0;
    virtual double getTitleRowHeight() const = 0;
    virtual double getDataRowHeight() const = 0;
};

// A view that is placed in pixels.
class VSFloatable : public virtual VSCapability
{
public:
    virtual Dimension getMinSize() const = 0;
    // These also tell the server.
    virtual void setPixelPosition(const Position& position) = 0;
    virtual void setPixelSize(const Dimension& size) = 0;
};

// An object whose rows can be filtered by conditions.
class VSDynamicBindable : public virtual VSCapability
{};

// An object that an author can lock in its place.
class VSLockable : public virtual VSCapability
{
public:
    virtual bool islocked() const = 0;
    virtual void setLocked(bool locked) = 0;
};

// ---- Containers.

class VSTab : public virtual VSCapability
{
public:
    // The absolute name of the visible child.
    virtual Text getSelected() const = 0;
    // Makes all children visible again, before the tab is removed.
    virtual void resetVisibility() = 0;
};

class VSGroupContainer : public virtual VSCapability
{
public:
    virtual bool isChildSelected() const = 0;
    virtual bool hasImage() const = 0;
    // The size of a copy that is shown in a data tip.
    virtual void setContentSize(const std::optional<Dimension>& size) = 0;
};

// A viewsheet that is embedded in the sheet.
class ViewsheetObject : public virtual VSCapability
{
public:
    // Removes the views of its objects from the pane.
    virtual void removeChildren0() = 0;
    // The box around these views.
    virtual platform::Rect getChildrenBound() const = 0;
};

// ---- Inputs.

class VSInput : public virtual VSCapability
{};
class VSNumericRange : public virtual VSInput
{};
class VSSlider : public virtual VSFloatable, public virtual VSNumericRange
{};
class VSSpinner : public virtual VSFloatable, public virtual VSNumericRange
{};
class VSTextInput : public virtual VSFloatable, public virtual VSInput
{};
class VSCompound : public virtual VSComposite, public virtual VSInput
{};
class VSRadioButton : public virtual VSCompound
{};
class VSCheckBox : public virtual VSCompound
{};
class VSUpload : public virtual VSFloatable
{};

class VSComboBox : public virtual VSFloatable, public virtual VSInput
{
public:
    virtual List<Text> getLabels() const = 0;
    virtual List<Text> getValues() const = 0;
    // Closes the list.
    virtual void close() = 0;
};

// ---- Outputs.

class VSOutput : public virtual VSDynamicBindable
{};
class VSText : public virtual VSOutput
{};
class VSSubmit : public virtual VSFloatable, public virtual VSOutput
{};
// An object whose picture is drawn by the server.
class VSImageable : public virtual VSFloatable
{};
class VSImage : public virtual VSImageable, public virtual VSOutput
{};
class VSGauge : public virtual VSImageable, public virtual VSOutput
{};
class VSThermometer : public virtual VSImageable, public virtual VSOutput
{};
class VSCylinder : public virtual VSImageable, public virtual VSOutput
{};
class VSSlidingScale : public virtual VSImageable, public virtual VSOutput
{};

// ---- Shapes and annotations.

class VSShape : public virtual VSFloatable
{};
class VSRectangle : public virtual VSShape
{};
class VSOval : public virtual VSShape
{};

class VSLine : public virtual VSShape
{
public:
    // The id of the cursor that is shown while the line can be moved.
    virtual int cursorID() const = 0;
};

class VSAnnotation : public virtual VSCapability
{
public:
    // Shows or hides the icon, which only exists while annotations are hidden.
    virtual void resetImage(bool shows) = 0;
};

class VSAnnotationLine : public virtual VSLine
{};
class VSAnnotationRectangle : public virtual VSRectangle
{};

// A table or chart whose data can have annotations.
class VSAnnotatable : public virtual VSCapability
{
public:
    struct Anchor
    {
        // In the coordinates of the pane.
        Position point;
        bool isInSight = true;
    };

    // The place where a piece of data is drawn: the cell of a table, or the point for a row and a measure of
    // a chart. None when it isn't drawn.
    virtual std::optional<Anchor> getAnnotationAnchor(int row, int col, const Text& measure) const = 0;
};

}  // namespace fl
