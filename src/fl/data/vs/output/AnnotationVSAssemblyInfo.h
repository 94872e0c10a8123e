#pragma once

#include "fl/data/vs/output/ShapeVSAssemblyInfo.h"

namespace fl {

// The data that an annotation belongs to.
class AnnotationCellValue : public XMLCloneable
{
    CLASS_NAME(AnnotationCellValue, XMLCloneable, "quorvane.fl.data.vs.AnnotationCellValue")
public:
    double type = kNaN;

    // What identifies the data; none when nothing does.
    const List<Text>& getValues() const { return values_; }
    // The measure that a chart's point belongs to.
    const Text& getMeasureName() const { return measureName_; }

protected:
    void describe(Fields& f) override;

private:
    List<Text> values_;
    double repRowIdx_ = kNaN;
    double splitIdx_ = -1;
    bool isRowHeader_ = false;
    bool isColHeader_ = false;
    Text colHeader_;
    Text measureName_;
};

// A note: on the sheet, on an object or on a piece of data. Its text and the line that points from there to
// what it is about are objects of their own.
class AnnotationVSAssemblyInfo : public VSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(AnnotationVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.AnnotationVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.AnnotationVSAssemblyInfo")
public:
    // What it is about.
    static constexpr int VIEWSHEET = 0;
    static constexpr int ASSEMBLY = 1;
    static constexpr int DATA = 2;

    double getType() const { return type_; }
    void setType(double type) { type_ = type; }
    // The names of the line and of the rectangle with the text.
    const Text& getLine() const { return line_; }
    void setLine(const Text& name) { line_ = name; }
    const Text& getRectangle() const { return rectangle_; }
    void setRectangle(const Text& name) { rectangle_ = name; }

    // The cell that it is about, or the row of a chart's point; -1 without one.
    double getRow() const { return row_; }
    void setRow(double row) { row_ = row; }
    double getCol() const { return col_; }
    void setCol(double col) { col_ = col; }
    const Ref<AnnotationCellValue>& getValue() const { return value_; }
    void setValue(const Ref<AnnotationCellValue>& value) { value_ = value; }
    // Whether the chart still has that point.
    bool isAvailable() const { return isAvailable_; }
    void setAvailable(bool flag) { isAvailable_ = flag; }

    // Its distance in pixels from the object that it is about.
    const std::optional<Position>& getRelativeOffset() const { return relativeOffset_; }
    void setRelativeOffset(const std::optional<Position>& offset) { relativeOffset_ = offset; }
    double getLastDisplay() const { return lastDisplay_; }
    void setLastDisplay(double number) { lastDisplay_ = number; }
    const Dimension& getScalingRatio() const { return *scalingRatio_; }

    Text getViewName() const override { return u"VSAnnotation"; }

protected:
    void describe(Fields& f) override;

private:
    double type_ = kNaN;
    Text line_;
    Text rectangle_;
    double row_ = -1;
    double col_ = -1;
    Ref<AnnotationCellValue> value_;
    bool isAvailable_ = true;
    std::optional<Position> relativeOffset_;
    double lastDisplay_ = kNaN;
    // Always holds a value.
    std::optional<Dimension> scalingRatio_ = Dimension(1, 1);
};

class AnnotationLineVSAssemblyInfo : public LineVSAssemblyInfo
{
    CLASS_NAME(AnnotationLineVSAssemblyInfo, LineVSAssemblyInfo,
               "quorvane.fl.data.vs.AnnotationLineVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.AnnotationLineVSAssemblyInfo")
public:
    Text getViewName() const override { return u"VSAnnotationLine"; }
};

class AnnotationRectangleVSAssemblyInfo : public RectangleVSAssemblyInfo
{
    CLASS_NAME(AnnotationRectangleVSAssemblyInfo, RectangleVSAssemblyInfo,
               "quorvane.fl.data.vs.AnnotationRectangleVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.AnnotationRectangleVSAssemblyInfo")
public:
    // HTML that other users have written.
    const Text& getContent() const { return content_; }
    void setContent(const Text& html) { content_ = html; }

    Text getViewName() const override { return u"VSAnnotationRectangle"; }

protected:
    void describe(Fields& f) override;

private:
    Text content_ = u"";
};

}  // namespace fl
