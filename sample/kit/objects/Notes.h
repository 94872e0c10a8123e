#pragma once

#include "sample/kit/objects/Infos.h"
#include "sample/kit/wire/Event.h"

namespace sample {

// The three objects of a note: its anchor, the line that points, and the box with its text.
void describeNote(Info& info);
void describeNoteLine(Info& info);
void describeNoteBox(Info& info);

// Makes the one that an event describes: on an object, or on a cell or a point of its data.
void writeNote(Sheet& sheet, const Event& event);
// With its line and its box. Throws for what is no note.
void removeNote(Sheet& sheet, const QString& name);
// Takes the place and the text of a note's box, or the end of its line, from the info that a client sends.
void changeNote(Sheet& sheet, const Object& part, const Element& info);

}  // namespace sample
