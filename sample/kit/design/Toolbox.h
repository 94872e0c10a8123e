#pragma once

#include "sample/kit/sheet/Sheet.h"

namespace sample {

// The objects in the toolbox of the client, which uses these numbers.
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

// Adds a new object with its corner at the given pixel. Throws when there is no such tool.
Object& addTool(Sheet& sheet, Tool tool, QPoint corner);

}  // namespace sample
