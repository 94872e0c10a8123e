#pragma once

#include "sample/kit/sheet/Conditions.h"

namespace sample {

// Lines "link = Label | dashboard or address | Field". The field is a table's column, or a level or the
// measure of a chart; what is a single thing has none.

// What the client follows. The dashboard gets the value as a parameter; in an address it takes the place of
// "{}". It is sent under the name of its column, too, since an author may have given the field another one.
QString linkOf(const Sheet& sheet, const QString& line, const FieldValue& sent = {},
               const QString& column = {});
// For each link on that field: its label, and what the client follows.
Pairs linksOn(const Sheet& sheet, const Object& object, const QString& field, const FieldValue& sent,
              const QString& column = {});

// As an author edits the one on that field; nameless without one.
Element hyperlinkOn(const Sheet& sheet, const Object& object, const QString& field = {});
// The lines for what an info links to. Throws for an address that isn't of the web.
QStringList linksIn(const Object& object, const Element& info);

}  // namespace sample
