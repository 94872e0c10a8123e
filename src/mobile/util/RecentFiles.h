#pragma once

#include "mobile/Platform.h"

namespace fl {
class RepositoryEntry;
}

// The viewsheets that a user opened last, newest first. Each user has a list of their own.
namespace mobile::MobileTool {

// "key^anna" while somebody is logged in.
Text getKeyWithPrincipal(const Text& key);
// "admin" while nobody is known.
Text getPricipal();

const List<Ref<fl::RepositoryEntry>>& getRecentOpenFiles();
void addRecentOpenFile(const Ref<fl::RepositoryEntry>& entry);

}  // namespace mobile::MobileTool
