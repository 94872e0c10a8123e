#pragma once

#include "sample/kit/objects/Infos.h"

namespace sample {

// Describes a combo box, radio buttons or check boxes.
void describeChoice(Info& info);
// Describes a slider or a spinner.
void describeNumberInput(Info& info);
void describeTextInput(Info& info);
// Describes a button that submits or uploads.
void describeButton(Info& info);

// The editor of a text input or of a column in a form. It is written as "text", "password", "boolean",
// "date", "integer 1 99", "float 0 9.5", or "choice" with values between commas or with a query.
Element columnOptionOf(const Sheet& sheet, const Object& object, const QString& editor);
// The value that is stored for a typed text. Throws when the editor shouldn't have accepted it.
QVariant checkedValue(const Sheet& sheet, const Object& object, const QString& editor, const QString& text);

// Throws when the input doesn't offer these values.
void setInput(const Sheet& sheet, Object& input, const QStringList& values);
// The question with which the client asks for the value of a variable.
Element promptOf(const Sheet& sheet, const Object& variable);

}  // namespace sample
