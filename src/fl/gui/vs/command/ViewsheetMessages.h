#pragma once

namespace fl {

// These make the messages about viewsheets known by the server's names: those of every viewer, those that
// object views exchange, and those that only a designer gets. Events are among them, since a question of the
// server hands back the events that go out again with the user's answer.
void registerViewerMessages();
void registerObjectMessages();
void registerDesignerMessages();

}  // namespace fl
