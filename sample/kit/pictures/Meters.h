#pragma once

#include "sample/kit/sheet/Sheet.h"

class QPainter;

namespace sample {

// Draws a gauge, thermometer, cylinder or sliding scale with its value, at the given size.
void paintMeter(QPainter& painter, const Sheet& sheet, const Object& meter, QSizeF size);

}  // namespace sample
