#pragma once

namespace mobile::MobileTool {

// Whether there is a newer version of this program.
bool hasNewVersion();

}  // namespace mobile::MobileTool
