#pragma once

#include "mobile/Platform.h"

// Finds out whether a server asks for a login, and encodes passwords for it.
namespace mobile::MobileTool {

enum SecurityResult {
    ERROR = 0,  // the check failed; a message says why
    SECURITY = 1,
    NO_SECURITY = 2,
};

// Asks the selected server; answers within 15 seconds.
void checkHasSecurity(const Callback<SecurityResult, const Text&>& over);
// Whether the latest check of this server failed.
bool isInvalidateRequest(const Text& server);

// None stays none, but an empty password is encoded.
Text hashPassword(const Text& password);

}  // namespace mobile::MobileTool
