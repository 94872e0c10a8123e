#pragma once

#include "mobile/Platform.h"

namespace fl {
class RepositoryEntry;
}

// The viewsheets that a user has opened last, newest first. Each user has their own list.
namespace mobile::MobileTool {

// "key^anna" while the user anna is logged in.
Text getKeyWithPrincipal(const Text& key);
// The name of the user; "admin" when nobody is logged in.
Text getPricipal();

const List<Ref<fl::RepositoryEntry>>& getRecentOpenFiles();
void addRecentOpenFile(const Ref<fl::RepositoryEntry>& entry);

}  // namespace mobile::MobileTool
