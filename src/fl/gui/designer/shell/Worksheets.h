#pragma once

#include "fl/Platform.h"

// What the designer and the wizard both do with sheets.
namespace fl {

class AnalyzerContext;
struct SheetOpening;

// Begins the query or the upload that a new worksheet was asked for, if it was.
void startWorksheet(AnalyzerContext& context, const SheetOpening& sheet, int uploadRows);

}  // namespace fl
