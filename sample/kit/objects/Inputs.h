#pragma once

#include "sample/kit/objects/Infos.h"

namespace sample {

// A combo box, radio buttons or check boxes.
void describeChoice(Info& info);
// A slider or a spinner.
void describeNumberInput(Info& info);
void describeTextInput(Info& info);
// One that submits or uploads.
void describeButton(Info& info);

// The editor of a text input or of a form's column: "text", "password", "boolean", "date", "integer 1 99",
// "float 0 9.5", or "choice" with values parted by commas or with a query.
Element columnOptionOf(const Sheet& sheet, const QString& editor);
// What is stored for a text that was typed there. Throws for one that the editor should have refused.
QVariant checkedValue(const Sheet& sheet, const QString& editor, const QString& text);

bool isInput(const Object& object);
// Throws for values that the input doesn't offer.
void setInput(const Sheet& sheet, Object& input, const QStringList& values);
// How the client asks for a variable.
Element promptOf(const Sheet& sheet, const Object& variable);

}  // namespace sample
