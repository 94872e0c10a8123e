#pragma once

namespace fl {

// Those that a detail pane needs; all others, for a composer.
void registerDetailMessages();
void registerWorksheetMessages();

}  // namespace fl
