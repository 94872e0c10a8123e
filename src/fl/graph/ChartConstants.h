#pragma once

namespace fl::ChartConstants {

// What a legend explains.
inline constexpr char16_t COLOR_LEGEND[] = u"Color";
inline constexpr char16_t SHAPE_LEGEND[] = u"Shape";
inline constexpr char16_t TEXTURE_LEGEND[] = u"Texture";
inline constexpr char16_t SIZE_LEGEND[] = u"Size";
inline constexpr char16_t LINE_LEGEND[] = u"Line";

inline constexpr char16_t X_TITLE[] = u"x";
inline constexpr char16_t X2_TITLE[] = u"x2";
inline constexpr char16_t Y_TITLE[] = u"y";
inline constexpr char16_t Y2_TITLE[] = u"y2";
inline constexpr char16_t X_AXIS[] = u"x";
inline constexpr char16_t Y_AXIS[] = u"y";

// What a field becomes that is dropped on an area.
inline constexpr int DROP_REGION_PLOT = 1;
inline constexpr int DROP_REGION_X = 2;
inline constexpr int DROP_REGION_Y = 3;
inline constexpr int DROP_REGION_LEGEND = 4;

inline constexpr char16_t HORIZONTAL_DIRECTION[] = u"Horizontal";
inline constexpr char16_t VERTICAL_DIRECTION[] = u"Vertical";

// What a handle of the layout does, as bits.
inline constexpr int MOVE_MODE = 1;
inline constexpr int RESIZE_MODE = 16;
inline constexpr int H_MODE = 256;
inline constexpr int V_MODE = 4096;

// The side of a tile, in pixels.
inline constexpr int MAX_IMAGE_SIZE = 1024;

}  // namespace fl::ChartConstants
