/*
 * Declares one family of frames for each property of a mark: shape, size, line, texture and text.
 * A static frame holds one value for all marks, a categorical one of shapes, lines or textures
 * holds a value per category in its CategoricalFrame base, and a linear one adds no settings.
 * Setters of the static frames and of the size range go through VisualFrame::change(), which
 * records that something was changed, while clear() assigns the fields directly. What a frame
 * reads and writes is listed in describe(), so a new field needs a line there as well as a default
 * in clear().
 */
#pragma once

#include "fl/ZandleConstants.h"
#include "fl/data/graph/CategoricalFrame.h"

// The frames of all that is no colour. The linear ones are scaled by a measure, and the server alone knows
// their scales.
namespace fl {

// ---- Shapes: codes of `ZandleConstants`, from CIRCLE on, as texts.

class ShapeFrame : public VisualFrame
{
    CLASS_NAME(ShapeFrame, VisualFrame, "quorvane.fl.data.graph.ShapeFrame")
};

class StaticShapeFrame : public ShapeFrame
{
    CLASS_NAME(StaticShapeFrame, ShapeFrame, "quorvane.fl.data.graph.StaticShapeFrame",
               "quorvane.graph.aesthetic.StaticShapeFrame")
public:
    const Text& getShape() const { return shape_; }
    // Setting the shape that is already there leaves the changed flag as it was; another one turns
    // it on.
    void setShape(const Text& shape) { change(shape_, shape); }

    // Resets the shape to FILLED_CIRCLE without touching the changed flag, because it does not go
    // through change().
    void clear() override;
    // Compares only the shapes.
    bool mixedEquals(const Value& other) const;

protected:
    void describe(Fields& f) override;

private:
    // A shape code written as text, as numberText() makes it, and not a name such as "circle".
    Text shape_;
};

class CategoricalShapeFrame : public CategoricalFrame<ShapeFrame, Text>
{
    CLASS_NAME(CategoricalShapeFrame, CategoricalFrame, "quorvane.fl.data.graph.CategoricalShapeFrame",
               "quorvane.graph.aesthetic.CategoricalShapeFrame")
public:
    // The index is the position of the category in the list that the base class keeps; this class
    // only gives the base's access a name that fits shapes.
    Text getShape(int index) const { return valueAt(index); }
    void setShape(int index, const Text& shape) { setValueAt(index, shape); }
    bool isDefaultShape() const { return hasDefaults(); }

protected:
    void describe(Fields& f) override;
    // Hands the base its default values, 30 of them. The list is shared by all frames of this
    // class, hence the const reference.
    const std::vector<Text>& defaults() const override;
};

class LinearShapeFrame : public ShapeFrame
{
    // The shape frames derived from this one add no fields either, so the names given to
    // CLASS_NAME are all that tells them apart.
    CLASS_NAME(LinearShapeFrame, ShapeFrame, "quorvane.fl.data.graph.LinearShapeFrame",
               "quorvane.graph.aesthetic.LinearShapeFrame")
};

class PolygonShapeFrame : public LinearShapeFrame
{
    CLASS_NAME(PolygonShapeFrame, LinearShapeFrame, "quorvane.fl.data.graph.PolygonShapeFrame",
               "quorvane.graph.aesthetic.PolygonShapeFrame")
};

class FillShapeFrame : public LinearShapeFrame
{
    CLASS_NAME(FillShapeFrame, LinearShapeFrame, "quorvane.fl.data.graph.FillShapeFrame",
               "quorvane.graph.aesthetic.FillShapeFrame")
};

class TriangleShapeFrame : public LinearShapeFrame
{
    CLASS_NAME(TriangleShapeFrame, LinearShapeFrame, "quorvane.fl.data.graph.TriangleShapeFrame",
               "quorvane.graph.aesthetic.TriangleShapeFrame")
};

class OrientationShapeFrame : public LinearShapeFrame
{
    CLASS_NAME(OrientationShapeFrame, LinearShapeFrame, "quorvane.fl.data.graph.OrientationShapeFrame",
               "quorvane.graph.aesthetic.OrientationShapeFrame")
};

class OvalShapeFrame : public LinearShapeFrame
{
    CLASS_NAME(OvalShapeFrame, LinearShapeFrame, "quorvane.fl.data.graph.OvalShapeFrame",
               "quorvane.graph.aesthetic.OvalShapeFrame")
};

// ---- Sizes: between the smallest and the largest of the frame.

class SizeFrame : public VisualFrame
{
    CLASS_NAME(SizeFrame, VisualFrame, "quorvane.fl.data.graph.SizeFrame")
public:
    // The sizes that one can choose from.
    static constexpr int LARGEST = 30;
    static constexpr int SMALLEST = 1;

    double getLargest() const { return largest_; }
    // Stored without a look at smallest_, so keeping the two in order is up to the caller.
    void setLargest(double largest) { change(largest_, largest); }
    double getSmallest() const { return smallest_; }
    void setSmallest(double smallest) { change(smallest_, smallest); }

    // Sets the range to 1 to 15. CategoricalSizeFrame and LinearSizeFrame keep that;
    // StaticSizeFrame replaces the upper end.
    void clear() override;

protected:
    void describe(Fields& f) override;

    // NaN only until clear() runs during construction. Both bounds are protected because
    // StaticSizeFrame::clear() sets the larger one itself.
    double largest_ = kNaN;
    double smallest_ = kNaN;
};

class StaticSizeFrame : public SizeFrame
{
    CLASS_NAME(StaticSizeFrame, SizeFrame, "quorvane.fl.data.graph.StaticSizeFrame",
               "quorvane.graph.aesthetic.StaticSizeFrame")
public:
    double getSize() const { return size_; }
    // The size is not clamped: with a range of 1 to 30, a size of 40 is stored as 40.
    void setSize(double size) { change(size_, size); }

    // Sets the size to 1, the lower end of the range, and the upper end to 30.
    void clear() override;
    // Compares only the sizes.
    bool mixedEquals(const Value& other) const;

protected:
    void describe(Fields& f) override;

private:
    double size_ = kNaN;
};

class CategoricalSizeFrame : public SizeFrame
{
    // Derives from SizeFrame and not from CategoricalFrame, unlike the other categorical frames
    // here, so it holds only the range and no size for a single category.
    CLASS_NAME(CategoricalSizeFrame, SizeFrame, "quorvane.fl.data.graph.CategoricalSizeFrame",
               "quorvane.graph.aesthetic.CategoricalSizeFrame")
};

class LinearSizeFrame : public SizeFrame
{
    CLASS_NAME(LinearSizeFrame, SizeFrame, "quorvane.fl.data.graph.LinearSizeFrame",
               "quorvane.graph.aesthetic.LinearSizeFrame")
};

// ---- Lines: line styles of `ZandleConstants`.

class LineFrame : public VisualFrame
{
    CLASS_NAME(LineFrame, VisualFrame, "quorvane.fl.data.graph.LineFrame")
};

class StaticLineFrame : public LineFrame
{
    CLASS_NAME(StaticLineFrame, LineFrame, "quorvane.fl.data.graph.StaticLineFrame",
               "quorvane.graph.aesthetic.StaticLineFrame")
public:
    double getLine() const { return line_; }
    // The style codes are integers, which a double holds exactly. The double also leaves room for
    // NaN as the unset value.
    void setLine(double line) { change(line_, line); }

    // Resets the line to THIN_LINE, which is also the first default of CategoricalLineFrame.
    void clear() override;

protected:
    void describe(Fields& f) override;

private:
    double line_ = kNaN;
};

class CategoricalLineFrame : public CategoricalFrame<LineFrame, double>
{
    CLASS_NAME(CategoricalLineFrame, CategoricalFrame, "quorvane.fl.data.graph.CategoricalLineFrame",
               "quorvane.graph.aesthetic.CategoricalLineFrame")
public:
    double getLine(int index) const { return valueAt(index); }
    void setLine(int index, double line) { setValueAt(index, line); }
    bool isDefaultLine() const { return hasDefaults(); }

protected:
    void describe(Fields& f) override;
    // The defaults repeat after five styles, so categories 0 and 5 have the same line until the
    // user sets another.
    const std::vector<double>& defaults() const override;
};

class LinearLineFrame : public LineFrame
{
    CLASS_NAME(LinearLineFrame, LineFrame, "quorvane.fl.data.graph.LinearLineFrame",
               "quorvane.graph.aesthetic.LinearLineFrame")
};

// ---- Textures: numbers of patterns, from PATTERN_0 on; PATTERN_NONE is no texture.

class TextureFrame : public VisualFrame
{
    // Adds no setting; it is the common base of the static, categorical and linear textures.
    CLASS_NAME(TextureFrame, VisualFrame, "quorvane.fl.data.graph.TextureFrame")
};

class StaticTextureFrame : public TextureFrame
{
    CLASS_NAME(StaticTextureFrame, TextureFrame, "quorvane.fl.data.graph.StaticTextureFrame",
               "quorvane.graph.aesthetic.StaticTextureFrame")
public:
    double getTexture() const { return texture_; }
    // Storing NaN over NaN is no change, since change() treats two unset values as equal although
    // NaN == NaN is false.
    void setTexture(double texture) { change(texture_, texture); }

    // Resets to PATTERN_NONE, so a static frame starts without a texture, whereas the defaults of
    // the categorical one start at pattern 0.
    void clear() override;
    // Compares only the textures.
    bool mixedEquals(const Value& other) const;

protected:
    void describe(Fields& f) override;

private:
    double texture_ = kNaN;
};

class CategoricalTextureFrame : public CategoricalFrame<TextureFrame, double>
{
    CLASS_NAME(CategoricalTextureFrame, CategoricalFrame, "quorvane.fl.data.graph.CategoricalTextureFrame",
               "quorvane.graph.aesthetic.CategoricalTextureFrame")
public:
    // The base keeps doubles, so the number is converted on the way out and widened on the way in:
    // 7 is stored as 7.0 and comes back as 7.
    int getTexture(int index) const { return platform::toInt32(valueAt(index)); }
    void setTexture(int index, int texture) { setValueAt(index, texture); }
    bool isDefaultTexture() const { return hasDefaults(); }

protected:
    void describe(Fields& f) override;
    // The numbers run from 0 to PATTERN_19 and then start again, up to 30 entries.
    const std::vector<double>& defaults() const override;
};

class LinearTextureFrame : public TextureFrame
{
    // The tilted, grid and orientation textures derive from this one and, like it, hold nothing
    // beyond what VisualFrame describes.
    CLASS_NAME(LinearTextureFrame, TextureFrame, "quorvane.fl.data.graph.LinearTextureFrame",
               "quorvane.graph.aesthetic.LinearTextureFrame")
};

class OrientationTextureFrame : public LinearTextureFrame
{
    CLASS_NAME(OrientationTextureFrame, LinearTextureFrame, "quorvane.fl.data.graph.OrientationTextureFrame",
               "quorvane.graph.aesthetic.OrientationTextureFrame")
};

class LeftTiltTextureFrame : public LinearTextureFrame
{
    CLASS_NAME(LeftTiltTextureFrame, LinearTextureFrame, "quorvane.fl.data.graph.LeftTiltTextureFrame",
               "quorvane.graph.aesthetic.LeftTiltTextureFrame")
};

class GridTextureFrame : public LinearTextureFrame
{
    CLASS_NAME(GridTextureFrame, LinearTextureFrame, "quorvane.fl.data.graph.GridTextureFrame",
               "quorvane.graph.aesthetic.GridTextureFrame")
};

class RightTiltTextureFrame : public LinearTextureFrame
{
    CLASS_NAME(RightTiltTextureFrame, LinearTextureFrame, "quorvane.fl.data.graph.RightTiltTextureFrame",
               "quorvane.graph.aesthetic.RightTiltTextureFrame")
};

// ---- Texts beside the marks.

class TextFrame : public VisualFrame
{
    // Carries only the settings of VisualFrame, so two text frames of one class can differ in
    // nothing but the changed and global flags.
    CLASS_NAME(TextFrame, VisualFrame, "quorvane.fl.data.graph.TextFrame",
               "quorvane.graph.aesthetic.TextFrame")
};

class DefaultTextFrame : public TextFrame
{
    CLASS_NAME(DefaultTextFrame, TextFrame, "quorvane.fl.data.graph.DefaultTextFrame",
               "quorvane.graph.aesthetic.DefaultTextFrame")
};

}  // namespace fl
