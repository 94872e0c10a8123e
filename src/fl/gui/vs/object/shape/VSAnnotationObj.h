#pragma once

#include "fl/gui/vs/object/shape/VSLineObj.h"

// An annotation is three views: the rectangle with the note, the line from there to what the note is about,
// and the annotation itself, which has no size and keeps the place.
namespace fl {

class AnnotationVSAssemblyInfo;
class Image2;
class UITextField2;

// It stands at the corner of its line. While annotations are hidden it shows an icon, a tap on which asks for
// them.
class VSAnnotationObj : public VSFloatableObj, public virtual VSAnnotation
{
    CLASS_NAME(VSAnnotationObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSAnnotationObj")

public:
    VSAnnotationObj();

    Position getPixelPosition() const override;
    Dimension getPixelSize() const override { return {}; }
    void resetImage(bool shows) override;
    // Writes where it stands now into its info.
    void resetResizeInfo();

    // Takes its line and its rectangle to where the table or chart draws its data now.
    void followData(const VSAnnotatable& owner);

protected:
    void processInfoChanged() override;
    void resetResizable() override {}

private:
    AnnotationVSAssemblyInfo* note() const;
    // The object that the note is about; none for the sheet.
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
    // Selects its rectangle, too.
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    // Stays where it is: the server draws it anew to where the rectangle went.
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

    // Selects its line, too.
    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void paintShape(const platform::Rect& box) override;

private:
    void stayOnSheet();
    void moved(Event& event);

    Ref<UITextField2> content_;
};

// The notes of a chart as one tip holds them: no more than 200 characters.
Text shortenNotes(const Text& markup);

}  // namespace fl
