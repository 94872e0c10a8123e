#pragma once

#include "fl/GraphConstants.h"
#include "fl/Platform.h"

#include <array>

namespace platform {
class Component;
}

namespace fl {

// What the options of a chart offer, each list in the order of its chooser. The server adds shapes of its
// own, and the names that scripts may use.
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
    // Their keys in the catalogue.
    static const std::array<Text, TRENDLINE_TYPES.size()> TRENDLINE_NAMES;
    // "" for a kind that there isn't.
    static Text getTrendlineName(double kind);

    // The codes of the built-in markers, then the names of the server's pictures.
    static List<Text> getShapes();
    static void setImageShapes(const List<Text>& names);
    // The picture of one: what the chooser's style says for a built-in marker, else an address. None for the
    // shape that is none.
    static Value getShapeSource(const platform::Component& chooser, const Text& shape);

    // Names for scripts by subject, which from then on complete what is typed. None takes the subject away.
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
