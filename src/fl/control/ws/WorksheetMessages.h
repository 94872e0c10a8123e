#pragma once

namespace fl {

// The first registers the messages that a detail pane needs, the second all others, for a composer.
void registerDetailMessages();
void registerWorksheetMessages();

}  // namespace fl
