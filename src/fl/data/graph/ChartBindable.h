#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class AbstractAestheticRef;
class ColorFrame;
class Fields;
class LineFrame;
class ShapeFrame;
class SizeFrame;
class TextureFrame;

// The styles of a chart, or of a measure that has its own: a chart type, the frames that every mark follows,
// and the fields that are bound to a role instead.
class ChartBindable
{
public:
    // A code of chart types; 0 lets the server choose. The RT one is what it chose, NaN when it didn't say.
    double getChartType() const { return chartType_; }
    virtual void setChartType(double type) { chartType_ = type; }
    double getRTChartType() const { return rtype_; }
    // The type that is drawn: the chosen one, or what the server chose.
    double getEffectiveChartType() const { return chartType_ == 0 ? rtype_ : chartType_; }

    const Ref<ColorFrame>& getColorFrame() const { return colorFrame_; }
    void setColorFrame(const Ref<ColorFrame>& frame) { colorFrame_ = frame; }
    const Ref<ShapeFrame>& getShapeFrame() const { return shapeFrame_; }
    void setShapeFrame(const Ref<ShapeFrame>& frame) { shapeFrame_ = frame; }
    const Ref<LineFrame>& getLineFrame() const { return lineFrame_; }
    void setLineFrame(const Ref<LineFrame>& frame) { lineFrame_ = frame; }
    const Ref<TextureFrame>& getTextureFrame() const { return textureFrame_; }
    void setTextureFrame(const Ref<TextureFrame>& frame) { textureFrame_ = frame; }
    const Ref<SizeFrame>& getSizeFrame() const { return sizeFrame_; }
    void setSizeFrame(const Ref<SizeFrame>& frame) { sizeFrame_ = frame; }

    // None where nothing is bound.
    const Ref<AbstractAestheticRef>& getColorField() const { return colorField_; }
    void setColorField(const Ref<AbstractAestheticRef>& field) { colorField_ = field; }
    const Ref<AbstractAestheticRef>& getShapeField() const { return shapeField_; }
    void setShapeField(const Ref<AbstractAestheticRef>& field) { shapeField_ = field; }
    const Ref<AbstractAestheticRef>& getSizeField() const { return sizeField_; }
    void setSizeField(const Ref<AbstractAestheticRef>& field) { sizeField_ = field; }
    const Ref<AbstractAestheticRef>& getTextField() const { return textField_; }
    void setTextField(const Ref<AbstractAestheticRef>& field) { textField_ = field; }
    // The bound ones among these four fields, in this order.
    std::vector<Ref<AbstractAestheticRef>> getAestheticFields() const;

protected:
    ChartBindable();
    ~ChartBindable();

    // A new field for a role, which then reads its element.
    virtual Ref<AbstractAestheticRef> createAestheticRef() const = 0;

    void clearRoles();
    // Unbinds every role and sets a static frame of each kind, as in a new chart.
    void clearStyles();
    // Describes the four roles: <color><VSAestheticRef ../></color>
    void describeRoles(Fields& f);

    double chartType_ = 0;
    double rtype_ = kNaN;
    Ref<ColorFrame> colorFrame_;
    Ref<ShapeFrame> shapeFrame_;
    Ref<LineFrame> lineFrame_;
    Ref<TextureFrame> textureFrame_;
    Ref<SizeFrame> sizeFrame_;
    Ref<AbstractAestheticRef> colorField_;
    Ref<AbstractAestheticRef> shapeField_;
    Ref<AbstractAestheticRef> sizeField_;
    Ref<AbstractAestheticRef> textField_;
};

}  // namespace fl
