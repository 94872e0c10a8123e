#pragma once

namespace fl {

// Make the messages about sheets and the repository, and what they carry, known by the server's names: those
// that a viewer gets, and those that only a composer of worksheets gets.
void registerSheetMessages();
void registerComposerMessages();

}  // namespace fl
