#pragma once

namespace fl {

// Constants of viewsheets, as the server knows them.
struct ViewsheetConstants
{
    // Modes of a pane. The viewer only runs sheets.
    static constexpr int VIEWSHEET_DESIGN_MODE = 1;
    static constexpr int VIEWSHEET_RUNTIME_MODE = 2;

    // How selection lists and trees show their values: in place, or under a title that opens them. A calendar
    // has numbers of its own.
    static constexpr int LIST_SHOW_TYPE = 0;
    static constexpr int DROPDOWN_SHOW_TYPE = 1;

    // Kinds of objects.
    static constexpr int TABLE_VIEW_ASSET = 101;
    static constexpr int CHART_ASSET = 102;
    static constexpr int CROSSTAB_ASSET = 103;
    static constexpr int FORMULA_TABLE_ASSET = 104;
    static constexpr int CUBE_ASSET = 105;
    static constexpr int SLIDER_ASSET = 106;
    static constexpr int SPINNER_ASSET = 107;
    static constexpr int CHECKBOX_ASSET = 108;
    static constexpr int RADIOBUTTON_ASSET = 109;
    static constexpr int COMBOBOX_ASSET = 110;
    static constexpr int TEXT_ASSET = 111;
    static constexpr int IMAGE_ASSET = 112;
    static constexpr int GAUGE_ASSET = 113;
    static constexpr int THERMOMETER_ASSET = 114;
    static constexpr int SLIDING_SCALE_ASSET = 115;
    static constexpr int CYLINDER_ASSET = 116;
    static constexpr int SELECTION_LIST_ASSET = 117;
    static constexpr int SELECTION_TREE_ASSET = 118;
    static constexpr int TIME_SLIDER_ASSET = 119;
    static constexpr int CALENDAR_ASSET = 120;
    static constexpr int DRILL_BOX_ASSET = 121;
    static constexpr int TAB_ASSET = 122;
    static constexpr int EMBEDDEDTABLE_VIEW_ASSET = 123;
    static constexpr int GROUPCONTAINER_ASSET = 124;
    static constexpr int LINE_ASSET = 125;
    static constexpr int RECTANGLE_ASSET = 126;
    static constexpr int OVAL_ASSET = 127;
    static constexpr int CURRENT_SELECTION_ASSET = 128;
    static constexpr int TEXTINPUT_ASSET = 129;
    static constexpr int SUBMIT_ASSET = 130;
    static constexpr int UPLOAD_ASSET = 134;
    static constexpr int VIEWSHEET_ASSET = 200;

    // Keys of the message that lists faces: fonts and the user's formats. Any other number there is a kind of
    // objects with the ids of its faces.
    static constexpr int FONT_FAMILY = 300;
    static constexpr int USER_FORMAT = 400;

    static constexpr int MAP_RANGE_FROM = 0;
    static constexpr int MAP_RANGE_TO = 1;

    // Visibility, as bits.
    static constexpr int ALWAYS_SHOW = 1;
    static constexpr int ALWAYS_HIDE = 2;
    static constexpr int HIDE_ON_PRINT = 4;
};

}  // namespace fl
