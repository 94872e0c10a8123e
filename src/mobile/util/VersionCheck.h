#pragma once

namespace mobile::MobileTool {

// Whether there is a newer program than this one.
bool hasNewVersion();

}  // namespace mobile::MobileTool
