#pragma once

#include "sample/kit/sheet/Sheet.h"

class QPainter;

namespace sample {

// A gauge, a thermometer, a cylinder or a sliding scale with its value, as large as `size`.
void paintMeter(QPainter& painter, const Sheet& sheet, const Object& meter, QSizeF size);

}  // namespace sample
