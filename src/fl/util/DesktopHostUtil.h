#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"

namespace fl {

// Asks the user where to put a file, and writes it there. Only a desktop has such a dialog.
class SaveDialog : public Installed<SaveDialog>
{
public:
    virtual void save(const Text& proposedName, const QByteArray& content) {}

protected:
    ~SaveDialog() = default;
};

// Commands that the program carries out itself on a desktop, where it isn't embedded in a web page.
struct DesktopHostUtil
{
    // "export" saves what the address gives, "previewPrintLayout" opens the address in the browser.
    static void runCommand(const Text& command, const Text& address = {});
    // The name that is proposed for an exported file.
    static Text exportName(const Text& address);
};

}  // namespace fl
