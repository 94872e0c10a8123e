#pragma once

namespace fl {

// These register messages under the names that the server uses. Events are included, since a question of the
// server contains the events that are sent again with the user's answer. A message may be in two lists.

// Messages about a sheet as a whole: opening it, its parameters, its session. A new command belongs here
// unless one of the other lists fits.
void registerViewerMessages();
// Messages between the server and the views of objects.
void registerObjectMessages();
// Messages that only a designer sends or receives.
void registerDesignerMessages();

}  // namespace fl
