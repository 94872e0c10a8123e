#pragma once

#include "sample/kit/sheet/Sheet.h"

namespace sample {

// An element of the client's toolbox, by the number that it has there.
enum class Tool {
    Table = 101,
    Chart,
    Crosstab,
    FreehandTable,
    Slider = 106,
    Spinner,
    CheckBoxes,
    RadioButtons,
    ComboBox,
    Text,
    Image,
    Gauge,
    Thermometer,
    SlidingScale,
    Cylinder,
    SelectionList,
    SelectionTree,
    RangeSlider,
    Calendar,
    Line = 125,
    Rectangle,
    Oval,
    SelectionContainer,
    TextInput,
    Submit,
    Upload = 134,
};

// A new one on the sheet, with its corner at that pixel. Throws for a number that there isn't.
Object& addTool(Sheet& sheet, Tool tool, QPoint corner);

}  // namespace sample
