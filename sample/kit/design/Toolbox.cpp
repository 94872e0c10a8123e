#include "sample/kit/design/Toolbox.h"

#include "sample/kit/design/Arranging.h"
#include "sample/kit/design/Bindings.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// What each begins as. Sizes are in cells.
const struct
{
    Tool tool;
    const char* kind;
    const char* name;
    QSize cells;
    Pairs lines = {};
} kTools[] = {
    {Tool::Table, "table", "Table", {4, 6}},
    {Tool::Chart, "chart", "Chart", {6, 8}},
    {Tool::Crosstab, "crosstab", "Crosstab", {5, 7}},
    {Tool::FreehandTable, "freehand", "FreehandTable", {4, 6}},
    {Tool::Slider, "slider", "Slider", {4, 2}, {{u"range"_s, u"0 100 10"_s}}},
    {Tool::Spinner, "spinner", "Spinner", {2, 1}, {{u"range"_s, u"0 100 1"_s}}},
    {Tool::CheckBoxes, "checks", "CheckBox", {2, 4}},
    {Tool::RadioButtons, "radios", "RadioButton", {2, 4}},
    {Tool::ComboBox, "combo", "ComboBox", {2, 1}},
    {Tool::Text, "text", "Text", {2, 1}, {{u"text"_s, u"Text"_s}}},
    {Tool::Image, "image", "Image", {3, 4}, {{u"picture"_s, u"grid.svg"_s}}},
    {Tool::Gauge, "gauge", "Gauge", {3, 4}},
    {Tool::Thermometer, "thermometer", "Thermometer", {3, 4}},
    {Tool::SlidingScale, "scale", "SlidingScale", {3, 4}},
    {Tool::Cylinder, "cylinder", "Cylinder", {3, 4}},
    {Tool::SelectionList, "list", "SelectionList", {3, 6}},
    {Tool::SelectionTree, "tree", "SelectionTree", {3, 7}},
    {Tool::RangeSlider, "range", "RangeSlider", {4, 2}},
    {Tool::Calendar, "calendar", "Calendar", {4, 8}},
    {Tool::Line, "line", "Line", {4, 1}},
    {Tool::Rectangle, "rectangle", "Rectangle", {3, 3}},
    {Tool::Oval, "oval", "Oval", {3, 3}},
    {Tool::SelectionContainer, "filters", "SelectionContainer", {4, 8}},
    {Tool::TextInput, "input", "TextInput", {2, 1}},
    {Tool::Submit, "submit", "Submit", {2, 1}, {{u"text"_s, u"Submit"_s}}},
    {Tool::Upload, "upload", "Upload", {2, 1}, {{u"text"_s, u"Upload"_s}}},
};

}  // namespace

Object& addTool(Sheet& sheet, Tool tool, QPoint corner)
{
    for (const auto& each : kTools) {
        if (each.tool != tool)
            continue;
        Object object{Word(each.kind), numberedName(sheet, each.name), each.lines};
        setPlace(object, cellsAt(corner, each.cells.width(), each.cells.height()));
        bind(object, {}, {});
        return sheet.objects.emplace_back(object);
    }
    throw Fault{u"This element can't be made here."_s};
}

}  // namespace sample
