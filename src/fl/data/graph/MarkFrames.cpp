/*
 * Gives the frames for shapes, sizes, lines and textures their defaults and their XML attributes.
 * VisualFrame calls clear() when a frame is constructed and again before a parse; describe() then
 * serves both reading and writing. Each override of these two calls its base first, so the derived
 * class adds to what the base has set or replaces it. The categorical frames supply a list of
 * default values instead of a clear() of their own.
 */
#include "fl/data/graph/MarkFrames.h"

#include "fl/util/Fields.h"

namespace fl {

using platform::numberText;
using platform::sameNumber;
using Z = ZandleConstants;

namespace {

// How many categories have a value of their own; then the values start again.
constexpr int kCategories = 30;

}  // namespace

void StaticShapeFrame::clear()
{
    ShapeFrame::clear();
    shape_ = numberText(Z::FILLED_CIRCLE);
}

bool StaticShapeFrame::mixedEquals(const Value& other) const
{
    // A value of another kind yields no frame and counts as different. The flags of VisualFrame
    // are left out of the comparison.
    const auto frame = other.object<StaticShapeFrame>();
    return frame && frame->shape_ == shape_;
}

void StaticShapeFrame::describe(Fields& f)
{
    ShapeFrame::describe(f);
    f.kept().attribute("shape", shape_);
}

const std::vector<Text>& CategoricalShapeFrame::defaults() const
{
    // Built on the first call and then kept for the life of the program, so the returned reference
    // stays valid.
    static const std::vector<Text> shapes = [] {
        std::vector<Text> shapes;
        // The remainder starts at 0 and the + 1 includes the last code, so the shapes run from
        // CIRCLE to FILLED_DIAMOND before CIRCLE comes again.
        for (int i = 0; i < kCategories; ++i)
            shapes.push_back(numberText(Z::CIRCLE + i % (Z::FILLED_DIAMOND - Z::CIRCLE + 1)));
        return shapes;
    }();
    return shapes;
}

void CategoricalShapeFrame::describe(Fields& f)
{
    CategoricalFrame::describe(f);
    detail::describeCategories(f, "shapes", "shape", values_);
}

void SizeFrame::clear()
{
    VisualFrame::clear();
    // 30 / 2 gives 15, so the range starts as 1 to 15.
    largest_ = LARGEST / 2;
    smallest_ = SMALLEST;
}

void SizeFrame::describe(Fields& f)
{
    VisualFrame::describe(f);
    f.kept().real().attribute("largestSize", largest_);
    f.kept().real().attribute("smallestSize", smallest_);
}

void StaticSizeFrame::clear()
{
    SizeFrame::clear();
    // Must follow the base call, which has just set 15; a static size gets the range 1 to 30.
    largest_ = LARGEST;
    size_ = SMALLEST;
}

bool StaticSizeFrame::mixedEquals(const Value& other) const
{
    const auto frame = other.object<StaticSizeFrame>();
    return frame && sameNumber(frame->size_, size_);
}

void StaticSizeFrame::describe(Fields& f)
{
    SizeFrame::describe(f);
    f.kept().real().attribute("size", size_);
}

void StaticLineFrame::clear()
{
    LineFrame::clear();
    line_ = Z::THIN_LINE;
}

void StaticLineFrame::describe(Fields& f)
{
    LineFrame::describe(f);
    f.kept().attribute("lineStyle", line_);
}

const std::vector<double>& CategoricalLineFrame::defaults() const
{
    static const std::vector<double> lines = [] {
        constexpr int styles[] = {Z::THIN_LINE, Z::DOT_LINE, Z::DASH_LINE, Z::MEDIUM_DASH, Z::LARGE_DASH};
        std::vector<double> lines;
        // Five styles fill the 30 entries in six rounds: entry 5 is THIN_LINE again, and entry 29
        // is LARGE_DASH because 29 % 5 is 4.
        for (int i = 0; i < kCategories; ++i)
            lines.push_back(styles[i % std::ssize(styles)]);
        return lines;
    }();
    return lines;
}

void CategoricalLineFrame::describe(Fields& f)
{
    CategoricalFrame::describe(f);
    detail::describeCategories(f, "lines", "line", values_, detail::FirstAttribute::value);
}

void StaticTextureFrame::clear()
{
    TextureFrame::clear();
    texture_ = Z::PATTERN_NONE;
}

bool StaticTextureFrame::mixedEquals(const Value& other) const
{
    const auto frame = other.object<StaticTextureFrame>();
    return frame && sameNumber(frame->texture_, texture_);
}

void StaticTextureFrame::describe(Fields& f)
{
    TextureFrame::describe(f);
    f.kept().attribute("texture", texture_);
}

const std::vector<double>& CategoricalTextureFrame::defaults() const
{
    static const std::vector<double> textures = [] {
        std::vector<double> textures;
        // Entry 0 is pattern number 0. Without the + 1 the remainder would stop one short and
        // PATTERN_19 could not occur.
        for (int i = 0; i < kCategories; ++i)
            textures.push_back(i % (Z::PATTERN_19 + 1));
        return textures;
    }();
    return textures;
}

void CategoricalTextureFrame::describe(Fields& f)
{
    CategoricalFrame::describe(f);
    detail::describeCategories(f, "textures", "texture", values_);
}

}  // namespace fl
