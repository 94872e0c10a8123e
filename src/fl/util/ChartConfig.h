#pragma once

#include "fl/GraphConstants.h"
#include "fl/Platform.h"

#include <array>

namespace platform {
class Component;
}

namespace fl {

// What a user can choose from in the options of a chart, each list in the order in which it is offered. The
// server adds shapes of its own, and names that scripts may use.
class ChartConfig
{
    using Z = ZandleConstants;

public:
    static constexpr std::array TEXTURE_STYLES = {-1, 0,  1,  2,  3,  4,  5,  6,  7,  8, 9,
                                                  10, 11, 12, 13, 14, 15, 16, 17, 18, 19};
    static constexpr std::array M_LINE_STYLES = {Z::THIN_LINE, Z::DOT_LINE, Z::DASH_LINE, Z::MEDIUM_DASH,
                                                 Z::LARGE_DASH};
    static constexpr std::array LINE_STYLES = {
        Z::NO_BORDER,  Z::THIN_LINE, Z::MEDIUM_LINE,    Z::THICK_LINE,       Z::DOUBLE_LINE,
        Z::DOT_LINE,   Z::DASH_LINE, Z::THIN_THIN_LINE, Z::ULTRA_THIN_LINE,  Z::MEDIUM_DASH,
        Z::LARGE_DASH, Z::RAISED_3D, Z::LOWERED_3D,     Z::DOUBLE_3D_RAISED, Z::DOUBLE_3D_LOWERED};
    static constexpr std::array ARROW_LINE_STYLES = {Z::NO_BORDER, Z::ARROW_LINE_1, Z::ARROW_LINE_2,
                                                     Z::ARROW_LINE_3};
    static constexpr std::array ALL_LINE_STYLES = [] {
        std::array<int, LINE_STYLES.size() + ARROW_LINE_STYLES.size() - 1> all{};
        std::copy(ARROW_LINE_STYLES.begin() + 1, ARROW_LINE_STYLES.end(),
                  std::copy(LINE_STYLES.begin(), LINE_STYLES.end(), all.begin()));
        return all;
    }();
    static constexpr std::array DEF_LINE_STYLES = {
        Z::NO_BORDER, Z::THIN_LINE,      Z::MEDIUM_LINE,     Z::THICK_LINE,  Z::DOT_LINE,
        Z::DASH_LINE, Z::THIN_THIN_LINE, Z::ULTRA_THIN_LINE, Z::MEDIUM_DASH, Z::LARGE_DASH};
    static constexpr std::array GRID_LINE_STYLES = DEF_LINE_STYLES;
    static constexpr std::array FN_LINE_STYLES = {
        Z::NO_BORDER,   Z::THIN_LINE, Z::THIN_THIN_LINE, Z::ULTRA_THIN_LINE, Z::MEDIUM_LINE, Z::THICK_LINE,
        Z::DOUBLE_LINE, Z::DOT_LINE,  Z::DASH_LINE,      Z::MEDIUM_DASH,     Z::LARGE_DASH};
    static constexpr std::array CURVE_LINE_STYLES = {
        Z::NO_BORDER,  Z::THIN_LINE, Z::THIN_THIN_LINE, Z::ULTRA_THIN_LINE, Z::MEDIUM_LINE,
        Z::THICK_LINE, Z::DOT_LINE,  Z::DASH_LINE,      Z::MEDIUM_DASH,     Z::LARGE_DASH};
    static constexpr std::array SHAPE_LINE_STYLES = {Z::THIN_LINE,   Z::MEDIUM_LINE, Z::THICK_LINE,
                                                     Z::DOUBLE_LINE, Z::DOT_LINE,    Z::DASH_LINE,
                                                     Z::MEDIUM_DASH, Z::LARGE_DASH};
    static constexpr std::array ANNOTATION_LINE_STYLES = {Z::THIN_LINE, Z::MEDIUM_LINE, Z::THICK_LINE,
                                                          Z::DOT_LINE,  Z::DASH_LINE,   Z::MEDIUM_DASH,
                                                          Z::LARGE_DASH};

    static constexpr std::array TRENDLINE_TYPES = {GraphConstants::LINEAR,      GraphConstants::QUADRATIC,
                                                   GraphConstants::CUBIC,       GraphConstants::EXPONENTIAL,
                                                   GraphConstants::LOGARITHMIC, GraphConstants::POWER};
    // The keys of these kinds in the catalogue of texts.
    static const std::array<Text, TRENDLINE_TYPES.size()> TRENDLINE_NAMES;
    // The localised name; "" for an unknown kind.
    static Text getTrendlineName(double kind);

    // The codes of the built-in shapes, followed by the names of the server's pictures.
    static List<Text> getShapes();
    static void setImageShapes(const List<Text>& names);
    // The source of a shape's picture: a style of the chooser for a built-in shape, otherwise an address.
    // None for the shape `NIL`.
    static Value getShapeSource(const platform::Component& chooser, const Text& shape);

    // Names that scripts may use, grouped under a key; they are offered while a script is typed. None removes
    // the group.
    static void setChartAPIs(const Text& key, const List<Text>& names);
    static void setGlobalAPIs(const Text& key, const List<Text>& names);
    static List<Text> getChartAPIs(const Text& key) { return getChartAPIs()->get(key.view()); }
    static List<Text> getGlobalAPIs(const Text& key) { return getGlobalAPIs()->get(key.view()); }
    static const Map<List<Text>>& getChartAPIs();
    static const Map<List<Text>>& getGlobalAPIs();

    // Shared by the dialogs of a chart's options.
    static inline bool chartWarning = false;
};

}  // namespace fl
