#pragma once

#include "sample/kit/objects/Infos.h"

namespace sample {

// The three objects of a note: its anchor, the line that points, and the box with its text.
void describeNote(Info& info);
void describeNoteLine(Info& info);
void describeNoteBox(Info& info);

// Takes the new place of a note's box, or the new end of its line, from the info that a client sends.
void moveNote(Sheet& sheet, const Object& part, const Element& info);

}  // namespace sample
