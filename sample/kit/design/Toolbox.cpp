/*
 * Makes new objects from a fixed table that gives each tool its kind, name, size and first
 * settings. addTool() finds the row, builds the object, places and binds it, and appends it to the
 * sheet.
 */
#include "sample/kit/design/Toolbox.h"

#include "sample/kit/design/Arranging.h"
#include "sample/kit/design/Bindings.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The properties that new objects begin with. Sizes are in cells.
const struct
{
    Tool tool;
    Kind kind;
    // The start of the name, which numberedName() completes for the sheet.
    const char* name;
    QSize cells;
    // Copied into the settings of the new object. Rows without it begin with none.
    Pairs lines = {};
} kTools[] = {
    {Tool::Table, Kind::Table, "Table", {4, 6}},
    {Tool::Chart, Kind::Chart, "Chart", {6, 8}},
    {Tool::Crosstab, Kind::Crosstab, "Crosstab", {5, 7}},
    {Tool::FreehandTable, Kind::Freehand, "FreehandTable", {4, 6}},
    {Tool::Slider, Kind::Slider, "Slider", {4, 2}, {{u"range"_s, u"0 100 10"_s}}},
    {Tool::Spinner, Kind::Spinner, "Spinner", {2, 1}, {{u"range"_s, u"0 100 1"_s}}},
    {Tool::CheckBoxes, Kind::Checks, "CheckBox", {2, 4}},
    {Tool::RadioButtons, Kind::Radios, "RadioButton", {2, 4}},
    {Tool::ComboBox, Kind::Combo, "ComboBox", {2, 1}},
    {Tool::Text, Kind::Text, "Text", {2, 1}, {{u"text"_s, u"Text"_s}}},
    {Tool::Image, Kind::Image, "Image", {3, 4}, {{u"picture"_s, u"grid.svg"_s}}},
    {Tool::Gauge, Kind::Gauge, "Gauge", {3, 4}},
    {Tool::Thermometer, Kind::Thermometer, "Thermometer", {3, 4}},
    {Tool::SlidingScale, Kind::Scale, "SlidingScale", {3, 4}},
    {Tool::Cylinder, Kind::Cylinder, "Cylinder", {3, 4}},
    {Tool::SelectionList, Kind::List, "SelectionList", {3, 6}},
    {Tool::SelectionTree, Kind::Tree, "SelectionTree", {3, 7}},
    {Tool::RangeSlider, Kind::Range, "RangeSlider", {4, 2}},
    {Tool::Calendar, Kind::Calendar, "Calendar", {4, 8}},
    {Tool::Line, Kind::Line, "Line", {4, 1}},
    {Tool::Rectangle, Kind::Rectangle, "Rectangle", {3, 3}},
    {Tool::Oval, Kind::Oval, "Oval", {3, 3}},
    {Tool::SelectionContainer, Kind::Filters, "SelectionContainer", {4, 8}},
    {Tool::TextInput, Kind::Input, "TextInput", {2, 1}},
    {Tool::Submit, Kind::Submit, "Submit", {2, 1}, {{u"text"_s, u"Submit"_s}}},
    {Tool::Upload, Kind::Upload, "Upload", {2, 1}, {{u"text"_s, u"Upload"_s}}},
};

}  // namespace

Object& addTool(Sheet& sheet, Tool tool, QPoint corner)
{
    for (const auto& each : kTools) {
        if (each.tool != tool)
            continue;
        Object object{each.kind, numberedName(sheet, each.name), each.lines};
        setPlace(object, cellsAt(corner, each.cells.width(), each.cells.height()));
        // An empty binding without sources, so that the object is set up before its caller binds
        // any columns.
        bind(object, {}, {});
        // The reference points into the list of the sheet, so it is only good until objects are
        // added or removed there.
        return sheet.objects.emplace_back(object);
    }
    // Every Tool has a row, so this is for numbers that a client sent and that were cast to Tool,
    // such as 105.
    throw Fault{u"This element can't be made here."_s};
}

}  // namespace sample
