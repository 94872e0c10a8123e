#pragma once

#include "fl/util/Geometry.h"
#include "platform/display/Geometry.h"

#include <optional>
#include <vector>

// What kind of object a view is, and what it can do. A view derives from these virtually; whoever holds one
// asks `as<VSTab>(view)`. Those of tables, selections and charts have headers of their own beside this one.
namespace fl {

class TableDataPath;
class VSObject;

class VSCapability
{
public:
    // The view that has it.
    VSObject& view();
    const VSObject& view() const;

protected:
    virtual ~VSCapability() = default;
};

// ---- How a view is built.

// A title row above parts.
class VSComposite : public virtual VSCapability
{
public:
    // Where the format of the part is kept.
    virtual Ref<TableDataPath> getTableDataPath(const Object& part) const = 0;
    virtual double getTitleRowHeight() const = 0;
    virtual double getDataRowHeight() const = 0;
};

// Is placed by pixels.
class VSFloatable : public virtual VSCapability
{
public:
    virtual Dimension getMinSize() const = 0;
    // Both tell the server.
    virtual void setPixelPosition(const Position& position) = 0;
    virtual void setPixelSize(const Dimension& size) = 0;
};

// Its rows can be filtered by conditions.
class VSDynamicBindable : public virtual VSCapability
{};

// An author can keep it from being moved.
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
    // The absolute name of the child that shows.
    virtual Text getSelected() const = 0;
    // Shows all children again, before the tab goes.
    virtual void resetVisibility() = 0;
    // Selects the child that a moved object was dropped on.
    virtual void resetSelection(const platform::Rect& box) = 0;
};

class VSGroupContainer : public virtual VSCapability
{
public:
    virtual bool isChildSelected() const = 0;
    virtual bool hasImage() const = 0;
    // The size that a copy in a data tip takes.
    virtual void setContentSize(const std::optional<Dimension>& size) = 0;
};

// A viewsheet inside the sheet.
class ViewsheetObject : public virtual VSCapability
{
public:
    // Takes the views of its objects off the pane.
    virtual void removeChildren0() = 0;
    // The box around those views.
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
    // Folds its list.
    virtual void close() = 0;
};

// ---- Outputs.

class VSOutput : public virtual VSDynamicBindable
{};
class VSText : public virtual VSOutput
{};
class VSSubmit : public virtual VSFloatable, public virtual VSOutput
{};
// The server draws its picture.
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
    // The id of the cursor that says that the line can be moved.
    virtual int cursorID() const = 0;
};

class VSAnnotation : public virtual VSCapability
{
public:
    // Shows or hides its icon, which is there only while annotations are hidden.
    virtual void resetImage(bool shows) = 0;
};

class VSAnnotationLine : public virtual VSLine
{};
class VSAnnotationRectangle : public virtual VSRectangle
{};

// A table or chart whose data can be annotated.
class VSAnnotatable : public virtual VSCapability
{
public:
    struct Anchor
    {
        // In the coordinates of the pane.
        Position point;
        bool isInSight = true;
    };

    // Where the cell of a table, or the point of a chart's row and measure, is drawn; none when it isn't.
    virtual std::optional<Anchor> getAnnotationAnchor(int row, int col, const Text& measure) const = 0;
};

}  // namespace fl
