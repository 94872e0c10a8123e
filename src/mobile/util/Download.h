#pragma once

#include "mobile/Platform.h"

#include <vector>

namespace mobile {

// Fetches a file and saves it among the user's documents, even if the screen that asked for it has gone. The
// user is told where the file is, or why it couldn't be saved. Then `ended` is called with whether it was
// saved.
void download(const Text& address, const Callback<bool>& ended);
// Removes what is left of downloads that a former run of the program didn't end.
void removeUnfinishedDownloads();
// The catalogue keys of these messages.
List<Text> downloadKeys();

// The file name in a header "Content-disposition", without any folder; none when there is no usable name.
Text attachmentName(const Text& disposition);
// A name that isn't taken, in upper or lower case: "Sales(1).2024.pdf" when "Sales.2024.pdf" exists.
Text getFileName(const std::vector<Text>& taken, const Text& name);

}  // namespace mobile
