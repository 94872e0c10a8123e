#pragma once

#include "sample/kit/objects/Infos.h"
#include "sample/kit/wire/Event.h"

namespace sample {

// An annotation consists of three objects: its anchor, a line to what it is about, and a box with its text.
void describeNote(Info& info);
void describeNoteLine(Info& info);
void describeNoteBox(Info& info);

// Adds the annotation that an event describes. It is attached to an object, or to a cell or point of its
// data.
void writeNote(Sheet& sheet, const Event& event);
// Removes an annotation with its line and its box. Throws when there is none of that name.
void removeNote(Sheet& sheet, const QString& name);
// Reads the place and text of the box, or the end of the line, from an info of the client.
void changeNote(Sheet& sheet, const Object& part, const Element& info);

}  // namespace sample
