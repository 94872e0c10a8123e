#pragma once

#include "mobile/Platform.h"

#include <vector>

namespace mobile {

// Fetches a file and saves it among the user's documents, whatever becomes of the screen that asked. The user
// is told where it went, or why it didn't; then `ended` hears whether it was saved.
void download(const Text& address, const Callback<bool>& ended);
// The catalogue keys of what it tells.
List<Text> downloadKeys();

// The name in a header "Content-disposition", without any folder; none without a usable one.
Text attachmentName(const Text& disposition);
// "Sales(1).2024.pdf" when "Sales.2024.pdf" is taken, in whatever case.
Text getFileName(const std::vector<Text>& taken, const Text& name);

}  // namespace mobile
