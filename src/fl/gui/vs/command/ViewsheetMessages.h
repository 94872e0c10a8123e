#pragma once

namespace fl {

// These make the messages about viewsheets known by the server's names. Events are among them, since a
// question of the server hands back the events that go out again with the user's answer. A message may stand
// in two lists.

// About a sheet as a whole: opening it, its parameters, its session. A new command belongs here unless one of
// the others fits.
void registerViewerMessages();
// Between the server and the views of objects.
void registerObjectMessages();
// What only a designer sends and gets.
void registerDesignerMessages();

}  // namespace fl
