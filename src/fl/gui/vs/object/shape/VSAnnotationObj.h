#pragma once

#include "fl/gui/vs/object/shape/VSLineObj.h"

// An annotation consists of three views: a rectangle with the text, a line from there to what the text is
// about, and the annotation itself, which has no size and keeps the place.
namespace fl {

class AnnotationVSAssemblyInfo;
class Image2;
class VSCell;

// The annotation itself, at the corner of its line. While annotations are hidden, it shows an icon. A tap on
// the icon shows them again.
class VSAnnotationObj : public VSFloatableObj, public virtual VSAnnotation
{
    CLASS_NAME(VSAnnotationObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSAnnotationObj")

public:
    VSAnnotationObj();

    Position getPixelPosition() const override;
    Dimension getPixelSize() const override { return {}; }
    void resetImage(bool shows) override;
    // Stores the present place in the info.
    void resetResizeInfo();

    // Moves the line and the rectangle to where the table or chart now draws the data.
    void followData(const VSAnnotatable& owner);

protected:
    void processInfoChanged() override;
    void resetResizable() override {}

private:
    AnnotationVSAssemblyInfo* note() const;
    // The object that the annotation is about; null for one on the sheet.
    VSObject* owner() const;
    bool hasIcon() const;
    Text iconTip() const;

    void stayAttached();
    void attachToCell(const VSAnnotatable& table, const VSObject& line);
    void attachToObject(const VSObject& object);
    void setPlace(const Position& corner);
    void report(bool visible);

    Ref<Image2> icon_;
};

class VSAnnotationLineObj : public VSLineObj, public virtual VSAnnotationLine
{
    CLASS_NAME(VSAnnotationLineObj, VSLineObj, "quorvane.fl.gui.vs.object.VSAnnotationLineObj")

public:
    // Also selects the rectangle.
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    // The line isn't moved by itself. The server draws it again when the rectangle has been moved.
    void startMove() override {}

protected:
    void processInfoChanged() override;
    Ref<LineResizeBox> createLineResizeBox() override;
};

class VSAnnotationRectangleObj : public VSRectangleObj, public virtual VSAnnotationRectangle
{
    CLASS_NAME(VSAnnotationRectangleObj, VSRectangleObj, "quorvane.fl.gui.vs.object.VSAnnotationRectangleObj")

public:
    VSAnnotationRectangleObj();

    // Also selects the line.
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void paintShape(const platform::Rect& box) override;

private:
    void stayOnSheet();
    void moved(Event& event);

    Ref<VSCell> content_;
};

// The annotations of a chart as the text of a single tip. It has no more than 200 characters.
Text shortenNotes(const Text& markup);

}  // namespace fl
