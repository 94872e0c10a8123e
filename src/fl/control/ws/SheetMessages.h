#pragma once

namespace fl {

// These make messages, and what they carry, known by the server's names. The first registers those about
// sheets and the repository, which a viewer gets; the second those that a detail pane needs, too; the third
// those that only a composer of worksheets gets.
void registerSheetMessages();
void registerDetailMessages();
void registerComposerMessages();

}  // namespace fl
