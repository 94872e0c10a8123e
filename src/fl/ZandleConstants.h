/*
 * Gives names to the plain numbers, texts and paper sizes that say how things look: message
 * levels, line styles, alignments, charts, pages and screen layout. Nothing here computes at run
 * time; `millimetres` only helps to initialise some paper sizes. The integers fall into unrelated
 * sets that reuse the same values, so 1 is `TRACE`, `H_LEFT` and `CHART_BAR`, and as all are `int`
 * the compiler won't notice a code from the wrong set. Some sets are bits to combine, others are
 * numbers to compare whole. `GraphConstants` takes its line and alignment codes from here, so a
 * change reaches charts too.
 */
#pragma once

#include "fl/XConstants.h"
#include "fl/util/Geometry.h"

namespace fl {

namespace detail {

// Converts a size to inches, the unit of the paper sizes, at 25.4 millimetres to the inch: 210 by
// 330 gives about 8.27 by 12.99. It has to stand outside the struct: a member function's body
// counts as defined only once its class is complete, so the struct's own constants couldn't be
// initialised with it.
constexpr Dimension millimetres(double width, double height)
{
    return {width / 25.4, height / 25.4};
}

}  // namespace detail

// Constants about presentation, as the server knows them.
struct ZandleConstants
{
    // Levels of a message.
    static constexpr int OK = 0;
    static constexpr int TRACE = 1;
    static constexpr int DEBUG = 2;
    static constexpr int INFO = 3;
    static constexpr int WARNING = 4;
    static constexpr int ERROR = 5;
    // From here on a higher number no longer means a graver message, so a test such as `level >=
    // WARNING` also matches `CONFIRM`, `PROGRESS` and `OVERRIDE`.
    static constexpr int CONFIRM = 6;
    static constexpr int PROGRESS = 7;
    static constexpr int OVERRIDE = 8;

    // What the observer of an event is told about: a message with its level, or data.
    static constexpr char16_t LEVEL_MESSAGE[] = u"level";
    static constexpr char16_t DATA_MESSAGE[] = u"data";

    static constexpr int SCRIPT_JAVASCRIPT = 1;
    static constexpr int SCRIPT_BASIC = 2;

    static constexpr char16_t DEFAULT_COMPONENT_FONT[] = u"courier new";

    // A line style is a set of bits. Bits 0 to 3 are the width in pixels, 4 to 7 the length of a dash in
    // pixels (0 is a solid line), 12 to 15 the masks below, and 16 to 19 a width below one pixel, which is
    // drawn as one.
    static constexpr int SOLID_MASK = 1 << 12;
    // Each style below except `NO_BORDER` sets either this bit or `SOLID_MASK`, and the raised and
    // lowered bits occur only together with this one.
    static constexpr int DOUBLE_MASK = 1 << 13;
    static constexpr int RAISED_MASK = 1 << 14;
    static constexpr int LOWERED_MASK = 1 << 15;

    static constexpr int NO_BORDER = 0;
    // Width 1 plus the solid bit: 1 | 4096 = 4097, or 0x1001. In hex the lowest digit of a style
    // is its width and the next one its dash length.
    static constexpr int THIN_LINE = 1 | SOLID_MASK;
    static constexpr int MEDIUM_LINE = 2 | SOLID_MASK;
    static constexpr int THICK_LINE = 3 | SOLID_MASK;
    // The shift binds tighter than `|`, so this is (4 << 16) | 4096 = 0x41000. Its low four bits
    // are 0, so code that reads only those takes the line for one of no width.
    static constexpr int ULTRA_THIN_LINE = 4 << 16 | SOLID_MASK;
    static constexpr int THIN_THIN_LINE = 8 << 16 | SOLID_MASK;
    static constexpr int DOUBLE_LINE = 3 | DOUBLE_MASK;
    // Dotted and dashed lines carry `SOLID_MASK` too, so that bit doesn't tell them from solid
    // ones; the dash length does. This is 0x1011: width 1, dash 1.
    static constexpr int DOT_LINE = 1 | 1 << 4 | SOLID_MASK;
    static constexpr int STRONG_DOT_LINE = 2 | 2 << 4 | SOLID_MASK;
    // The dash lengths 3, 6 and 9 of this and the next two give 0x1031, 0x1061 and 0x1091. Four
    // bits hold at most 15; a longer dash would spill into bit 8.
    static constexpr int DASH_LINE = 1 | 3 << 4 | SOLID_MASK;
    static constexpr int MEDIUM_DASH = 1 | 6 << 4 | SOLID_MASK;
    static constexpr int LARGE_DASH = 1 | 9 << 4 | SOLID_MASK;
    static constexpr int RAISED_3D = 2 | DOUBLE_MASK | RAISED_MASK;
    static constexpr int LOWERED_3D = 2 | DOUBLE_MASK | LOWERED_MASK;
    static constexpr int DOUBLE_3D_RAISED = 3 | DOUBLE_MASK | RAISED_MASK;
    static constexpr int DOUBLE_3D_LOWERED = 3 | DOUBLE_MASK | LOWERED_MASK;

    // Arrow heads of lines; `NO_BORDER` is none.
    static constexpr int ARROW_LINE_1 = 1;
    static constexpr int ARROW_LINE_2 = 2;
    static constexpr int ARROW_LINE_3 = 3;

    // The same values as in `XConstants`, so an order can pass between the two without conversion.
    // `SORT_VALUE_ASC` is 1 | 16 = 17 and `SORT_VALUE_DESC` is 2 | 16 = 18.
    static constexpr int SORT_NONE = XConstants::SORT_NONE;
    static constexpr int SORT_ASC = XConstants::SORT_ASC;
    static constexpr int SORT_DESC = XConstants::SORT_DESC;
    static constexpr int SORT_ORIGINAL = XConstants::SORT_ORIGINAL;
    static constexpr int SORT_SPECIFIC = XConstants::SORT_SPECIFIC;
    static constexpr int SORT_VALUE_ASC = XConstants::SORT_VALUE_ASC;
    static constexpr int SORT_VALUE_DESC = XConstants::SORT_VALUE_DESC;

    static constexpr int TABLE_FIT_CONTENT = 0;
    static constexpr int TABLE_FIT_PAGE = 1;
    static constexpr int TABLE_EQUAL_WIDTH = 2;
    static constexpr int TABLE_FIT_CONTENT_1PP = 3;
    static constexpr int TABLE_FIT_CONTENT_PAGE = 4;

    static constexpr int PERCENTAGE_NONE = 0;
    static constexpr int PERCENTAGE_OF_GROUP = 1;
    static constexpr int PERCENTAGE_OF_GRANDTOTAL = 2;
    static constexpr int PERCENTAGE_OF_ROW_GROUP = 4;
    static constexpr int PERCENTAGE_OF_COL_GROUP = 8;
    static constexpr int PERCENTAGE_OF_ROW_GRANDTOTAL = 16;
    static constexpr int PERCENTAGE_OF_COL_GRANDTOTAL = 32;

    // A set of its own: 1 and 2 here are a direction, while above they are `PERCENTAGE_OF_GROUP`
    // and `PERCENTAGE_OF_GRANDTOTAL`.
    static constexpr int PERCENTAGE_BY_COL = 1;
    static constexpr int PERCENTAGE_BY_ROW = 2;

    // An alignment holds at most one horizontal and one vertical bit.
    static constexpr int NONE = 0;
    static constexpr int H_LEFT = 1;
    static constexpr int H_CENTER = 2;
    static constexpr int H_RIGHT = 4;
    static constexpr int V_TOP = 8;
    static constexpr int V_CENTER = 16;
    static constexpr int V_BOTTOM = 32;
    static constexpr int V_BASELINE = 64;
    // A horizontal bit although it follows the vertical ones, so the horizontal bits aren't a
    // single run and `H_MASK` has to name it.
    static constexpr int H_CURRENCY = 128;
    // The two masks share no bit: this one is 135 and `V_MASK` is 120. For `H_CENTER | V_CENTER` =
    // 18, the horizontal part is 18 & 135 = 2 and the vertical part 18 & 120 = 16. A new alignment
    // bit has to join one of them, or splitting a value with the masks would drop it.
    static constexpr int H_MASK = H_LEFT | H_CENTER | H_RIGHT | H_CURRENCY;
    static constexpr int V_MASK = V_TOP | V_CENTER | V_BOTTOM | V_BASELINE;

    static constexpr int BOX_RECTANGLE = 1;
    static constexpr int BOX_ROUNDED_RECTANGLE = 2;

    static constexpr int WRAP_NONE = 0;
    static constexpr int WRAP_LEFT = 1;
    static constexpr int WRAP_RIGHT = 2;
    // 1 | 2 = 3, so a test for either side's bit also holds for both. `WRAP_TOP_BOTTOM` lies apart
    // at 256 and sets neither side.
    static constexpr int WRAP_BOTH = WRAP_LEFT | WRAP_RIGHT;
    static constexpr int WRAP_TOP_BOTTOM = 256;

    // Zero is a real orientation here, so it can't serve as "not set".
    static constexpr int LANDSCAPE = 0;
    static constexpr int PORTRAIT = 1;

    // The codes from here to `CHART_GANTT` run from 1 to 32 without a gap and aren't bits. An
    // inverted kind directly follows its plain one, as 2 follows 1 and 11 follows 10, but many
    // kinds have none, so adding 1 isn't a general way to invert.
    static constexpr int CHART_BAR = 1;
    static constexpr int CHART_INV_BAR = 2;
    static constexpr int CHART_STACK_BAR = 3;
    static constexpr int CHART_INV_STACK_BAR = 4;
    static constexpr int CHART_3D_BAR = 5;
    static constexpr int CHART_3D_STACK_BAR = 6;
    static constexpr int CHART_3D_BAR_3D = 7;
    static constexpr int CHART_PIE = 8;
    static constexpr int CHART_3D_PIE = 9;
    static constexpr int CHART_LINE = 10;
    static constexpr int CHART_INV_LINE = 11;
    static constexpr int CHART_RIBBON = 12;
    static constexpr int CHART_CURVE = 13;
    static constexpr int CHART_INV_CURVE = 14;
    static constexpr int CHART_AREA = 15;
    static constexpr int CHART_STACK_AREA = 16;
    static constexpr int CHART_STOCK = 17;
    static constexpr int CHART_STICK = 18;
    static constexpr int CHART_POINT = 19;
    static constexpr int CHART_INV_POINT = 20;
    static constexpr int CHART_SCATTER = 21;
    static constexpr int CHART_XY_LINE = 22;
    static constexpr int CHART_BUBBLE = 23;
    static constexpr int CHART_RADAR = 24;
    static constexpr int CHART_FILL_RADAR = 25;
    static constexpr int CHART_CANDLE = 26;
    static constexpr int CHART_SURFACE = 27;
    static constexpr int CHART_VOLUME = 28;
    static constexpr int CHART_WATERFALL = 29;
    static constexpr int CHART_PARETO = 30;
    static constexpr int CHART_SPEEDOMETER = 31;
    static constexpr int CHART_GANTT = 32;
    // The codes from the first to the last that users may define.
    static constexpr int CHART_USER = 128;
    static constexpr int CHART_MAX_USER = 255;

    // These lie between the built-in codes, which end at 32, and the user codes, which begin at
    // 128, so they clash with neither.
    static constexpr int CHART_PIE_EXPLODED_NONE = 42;
    static constexpr int CHART_PIE_EXPLODED_ALL = 43;
    static constexpr int CHART_PIE_EXPLODED_FIRST = 44;

    static constexpr int BACKGROUND_TILED = 1;
    static constexpr int BACKGROUND_CENTER = 2;

    static constexpr int PAINTER_NON_BREAK = 0;
    static constexpr int PAINTER_BREAKABLE = 1;

    // Shapes of points.
    static constexpr int CIRCLE = 900;
    static constexpr int TRIANGLE = 901;
    static constexpr int SQUARE = 902;
    static constexpr int CROSS = 903;
    static constexpr int STAR = 904;
    static constexpr int DIAMOND = 905;
    static constexpr int X = 906;
    static constexpr int FILLED_CIRCLE = 907;
    static constexpr int FILLED_TRIANGLE = 908;
    static constexpr int FILLED_SQUARE = 909;
    static constexpr int FILLED_DIAMOND = 910;
    static constexpr int V_ANGLE = 911;
    static constexpr int RIGHT_ANGLE = 912;
    static constexpr int LT_ANGLE = 913;
    static constexpr int V_LINE = 914;
    static constexpr int H_LINE = 915;
    static constexpr int NIL = 916;

    // Fill patterns.
    static constexpr int PATTERN_NONE = -1;
    // Zero is a real pattern, so test for none with `PATTERN_NONE` and not with zero. The number
    // in each name is its value, up to 19.
    static constexpr int PATTERN_0 = 0;
    static constexpr int PATTERN_1 = 1;
    static constexpr int PATTERN_2 = 2;
    static constexpr int PATTERN_3 = 3;
    static constexpr int PATTERN_4 = 4;
    static constexpr int PATTERN_5 = 5;
    static constexpr int PATTERN_6 = 6;
    static constexpr int PATTERN_7 = 7;
    static constexpr int PATTERN_8 = 8;
    static constexpr int PATTERN_9 = 9;
    static constexpr int PATTERN_10 = 10;
    static constexpr int PATTERN_11 = 11;
    static constexpr int PATTERN_12 = 12;
    static constexpr int PATTERN_13 = 13;
    static constexpr int PATTERN_14 = 14;
    static constexpr int PATTERN_15 = 15;
    static constexpr int PATTERN_16 = 16;
    static constexpr int PATTERN_17 = 17;
    static constexpr int PATTERN_18 = 18;
    static constexpr int PATTERN_19 = 19;

    // Paper sizes in inches. Some differ from what their names say, as they do on the server.
    static constexpr Dimension PAPER_LETTER{8.5, 11};
    // An alias copies a constant that must already be initialised, so `PAPER_LETTER` has to stay
    // above this line.
    static constexpr Dimension PAPER_LETTERSMALL = PAPER_LETTER;
    static constexpr Dimension PAPER_TABLOID{11, 17};
    static constexpr Dimension PAPER_LEDGER{17, 11};
    static constexpr Dimension PAPER_LEGAL{8.5, 14};
    static constexpr Dimension PAPER_STATEMENT{5.5, 8.5};
    static constexpr Dimension PAPER_EXECUTIVE{7.25, 10.5};
    static constexpr Dimension PAPER_A3{11.693455, 16.5362};
    // A rounded figure: this width is 8.2681, while 210 mm converts to about 8.2677, as in the
    // height of `PAPER_A5`. Compare sizes with a tolerance rather than for equality.
    static constexpr Dimension PAPER_A4{8.2681, 11.693455};
    static constexpr Dimension PAPER_A4SMALL = PAPER_A4;
    static constexpr Dimension PAPER_A5 = detail::millimetres(148, 210);
    static constexpr Dimension PAPER_B4 = detail::millimetres(257, 364);
    static constexpr Dimension PAPER_B5 = detail::millimetres(182, 257);
    static constexpr Dimension PAPER_FOLIO{8.5, 13};
    static constexpr Dimension PAPER_QUARTO = detail::millimetres(215, 275);
    static constexpr Dimension PAPER_10X14{11, 14};
    static constexpr Dimension PAPER_11X17{11, 17};
    static constexpr Dimension PAPER_NOTE = PAPER_LETTER;
    static constexpr Dimension PAPER_ENV_9{3.875, 8.875};
    static constexpr Dimension PAPER_ENV_10{4.125, 9.5};
    static constexpr Dimension PAPER_ENV_11{4.5, 10.375};
    static constexpr Dimension PAPER_ENV_12{4.75, 11};
    static constexpr Dimension PAPER_ENV_14{5, 11.5};
    static constexpr Dimension PAPER_CSHEET{17, 22};
    static constexpr Dimension PAPER_DSHEET{22, 34};
    static constexpr Dimension PAPER_ESHEET{34, 44};
    static constexpr Dimension PAPER_ENV_DL = detail::millimetres(110, 220);
    static constexpr Dimension PAPER_ENV_C5 = detail::millimetres(162, 229);
    static constexpr Dimension PAPER_ENV_C3 = detail::millimetres(324, 458);
    static constexpr Dimension PAPER_ENV_C4 = detail::millimetres(229, 324);
    static constexpr Dimension PAPER_ENV_C6 = detail::millimetres(114, 162);
    static constexpr Dimension PAPER_ENV_C65 = detail::millimetres(114, 229);
    static constexpr Dimension PAPER_ENV_B4 = detail::millimetres(250, 353);
    static constexpr Dimension PAPER_ENV_B5 = detail::millimetres(176, 250);
    static constexpr Dimension PAPER_ENV_B6{6.929455, 4.921488};
    static constexpr Dimension PAPER_ENV_ITALY = detail::millimetres(110, 230);
    static constexpr Dimension PAPER_ENV_MONARCH{3.875, 7.5};
    static constexpr Dimension PAPER_ENV_PERSONAL{3.625, 6.5};
    static constexpr Dimension PAPER_FANFOLD_US{14.875, 11};
    static constexpr Dimension PAPER_FANFOLD_STD_GERMAN{8.5, 12};
    static constexpr Dimension PAPER_FANFOLD_LGL_GERMAN{8.5, 13};
    static constexpr Dimension PAPER_ISO_B4 = detail::millimetres(250, 353);
    static constexpr Dimension PAPER_JAPANESE_POSTCARD{5.5, 5.828125};
    static constexpr Dimension PAPER_9X11{9, 11};
    static constexpr Dimension PAPER_10X11{10, 11};
    static constexpr Dimension PAPER_15X11{15, 11};
    static constexpr Dimension PAPER_ENV_INVITE{8.661819, 8.661819};
    static constexpr Dimension PAPER_LETTER_EXTRA{9.5, 12};
    static constexpr Dimension PAPER_LEGAL_EXTRA{9.5, 15};
    static constexpr Dimension PAPER_TABLOID_EXTRA{11.69, 18};
    static constexpr Dimension PAPER_A4_EXTRA{9.27, 12.69};
    static constexpr Dimension PAPER_LETTER_TRANSVERSE = PAPER_LETTER;
    // The other transverse sizes are aliases, but this one has its own figures and so doesn't
    // equal `PAPER_A4`. Transverse doesn't swap width and height in any of them.
    static constexpr Dimension PAPER_A4_TRANSVERSE{8.5, 11.7};
    static constexpr Dimension PAPER_LETTER_EXTRA_TRANSVERSE = PAPER_LETTER_EXTRA;
    static constexpr Dimension PAPER_A_PLUS = detail::millimetres(227, 356);
    static constexpr Dimension PAPER_B_PLUS = detail::millimetres(305, 487);
    static constexpr Dimension PAPER_LETTER_PLUS{8.5, 12.69};
    static constexpr Dimension PAPER_A4_PLUS = detail::millimetres(210, 330);
    static constexpr Dimension PAPER_A5_TRANSVERSE = PAPER_A5;
    static constexpr Dimension PAPER_B5_TRANSVERSE = PAPER_B5;
    static constexpr Dimension PAPER_A3_EXTRA{12.6875, 17.5};
    static constexpr Dimension PAPER_A5_EXTRA = detail::millimetres(174, 235);
    static constexpr Dimension PAPER_B5_EXTRA = detail::millimetres(201, 276);
    static constexpr Dimension PAPER_A2{16.5, 23.375};
    static constexpr Dimension PAPER_A3_TRANSVERSE = PAPER_A3;
    static constexpr Dimension PAPER_A3_EXTRA_TRANSVERSE = PAPER_A3_EXTRA;
    static constexpr Dimension DEFAULT_PAGE_SIZE = PAPER_LETTER;

    static constexpr int TRAY_UPPER = 1;
    // Shares 1 with `TRAY_UPPER`, so the two can't both be cases of one `switch`, and 1 can't be
    // turned back into a single name.
    static constexpr int TRAY_ONLYONE = 1;
    static constexpr int TRAY_LOWER = 2;
    static constexpr int TRAY_MIDDLE = 3;
    static constexpr int TRAY_MANUAL = 4;
    static constexpr int TRAY_ENVELOPE = 5;
    static constexpr int TRAY_ENVMANUAL = 6;
    static constexpr int TRAY_AUTO = 7;
    static constexpr int TRAY_TRACTOR = 8;
    static constexpr int TRAY_SMALLFMT = 9;
    static constexpr int TRAY_LARGEFMT = 10;
    static constexpr int TRAY_LARGECAPACITY = 11;
    static constexpr int TRAY_CASSETTE = 14;
    static constexpr int TRAY_FORMSOURCE = 15;

    // Output formats.
    static constexpr int XML = 2;
    static constexpr int CSV = 3;
    static constexpr int RTF = 4;
    static constexpr int HTML = 5;
    static constexpr int RTF_LAYOUT = 6;
    static constexpr int HTML_BUNDLE = 7;
    static constexpr int SVG = 8;
    static constexpr int PDF = 9;
    static constexpr int HTML_NO_PAGINATION = 10;
    static constexpr int TEXT = 11;
    static constexpr int HTML_BUNDLE_NO_PAGINATION = 12;
    static constexpr int EXCEL = 1003;
    static constexpr int EXCEL_SHEET = 1004;
    static constexpr int EXCEL_DATA = 1005;

    // Kinds of documents.
    static constexpr int TEMPLATE = 1;
    static constexpr int REPORT = 2;
    static constexpr int GENERATED_REPORT = 1002;

    static constexpr int DESIGN_MODE = 1;
    static constexpr int RUN_MODE = 2;
    static constexpr int LIVE_MODE = 3;
    // Compare modes whole: 3 is 1 | 2 and 6 is 2 | 4, so a bit test for `RUN_MODE` would also
    // match `LIVE_MODE` and this one.
    static constexpr int PREVIEW_MODE = 6;

    // Which line styles a chooser offers.
    static constexpr int FONT_LINES = 1;
    static constexpr int OPTION_LINES = 2;
    static constexpr int ALL_LINES = 3;
    static constexpr int CURVE_LINES = 4;
    static constexpr int GRID_LINES = 5;
    static constexpr int ARROW_LINES = 6;
    static constexpr int SHAPE_LINES = 7;
    static constexpr int ANNOTATION_LINES = 8;

    // Tabs and panes, in pixels.
    static constexpr int TAB_HEIGHT = 20;
    static constexpr int TAB_LINE_HEIGHT = 4;
    static constexpr int TABBEDPANE_TOP_MARGIN = 10;
    static constexpr int TABBEDPANE_BOTTOM_MARGIN = 15;
    static constexpr int TABBEDPANE_LEFT_MARGIN = 15;
    static constexpr int TABBEDPANE_RIGHT_MARGIN = 15;
    static constexpr int TABBEDPANE_X = TABBEDPANE_LEFT_MARGIN;
    static constexpr int TABBEDPANE_Y = TABBEDPANE_TOP_MARGIN;
    static constexpr int PANE_TOP_MARGIN = 15;
    static constexpr int PANE_BOTTOM_MARGIN = 28;
    static constexpr int PANE_LEFT_MARGIN = 15;
    static constexpr int PANE_RIGHT_MARGIN = 15;
    // The tabbed pane's left margin plus the pane's own: 15 + 15 = 30.
    static constexpr int PANE_X = TABBEDPANE_X + PANE_LEFT_MARGIN;
    // Counted from the top: 10 for the tabbed pane's margin, 15 for the pane's, 20 for the tabs
    // and 4 for the tab line make 49. The position follows by itself when one of these changes.
    static constexpr int PANE_Y = TABBEDPANE_TOP_MARGIN + PANE_TOP_MARGIN + TAB_HEIGHT + TAB_LINE_HEIGHT;
    static constexpr int BUTTON_TOP_MARGIN = TABBEDPANE_BOTTOM_MARGIN;
    static constexpr int BUTTON_BUTTON_GAP = 10;
    static constexpr int BUTTON_BOTTOM_MARGIN = 10;

    static constexpr int PROPERTY_DIALOG_TITLE_FONT_COLOR = 0xF09931;
    static constexpr int PROPERTY_DIALOG_DESCRIPTION_COLOR = 0x9FACB2;

    // The least room for a scroll bar, in pixels.
    static constexpr int SCROLLBAR_MIN_HEIGHT = 32;

    // Events that a context sends without data: its sheet scrolls, another sheet is about to become the
    // current one, another one has become it, and request timing was switched on.
    static constexpr char16_t SCROLL_PANE[] = u"ScrollPane";
    static constexpr char16_t HIDE_PANE[] = u"HidePane";
    static constexpr char16_t SHOW_PANE[] = u"ShowPane";
    static constexpr char16_t ADD_TIMER[] = u"AddTimer";

    // Placement.
    static constexpr int AUTO = 0;
    // Clockwise from the top, 1 to 4, and not bits: `TOP | RIGHT` would be 3, which is `BOTTOM`.
    static constexpr int TOP = 1;
    static constexpr int RIGHT = 2;
    static constexpr int BOTTOM = 3;
    static constexpr int LEFT = 4;
    static constexpr int IN_PLACE = 5;

    // Suffixes that follow a property's name and "_" when a cell editor ends and the cell below it, or to its
    // right, is edited next.
    static constexpr char16_t NEXT_SUFFIX[] = u"next__";
    // For a property `width` the full name is `width_right__`. Match the suffix at the end only,
    // since a property's name may itself contain underscores.
    static constexpr char16_t RIGHT_SUFFIX[] = u"right__";
};

}  // namespace fl
