#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"

namespace fl {

// Asks the user where a file goes, and writes it there. Only a desktop has one.
class SaveDialog : public Installed<SaveDialog>
{
public:
    virtual void save(const Text& proposedName, const QByteArray& content) {}

protected:
    ~SaveDialog() = default;
};

// What the program does itself on a desktop, where no page holds it.
struct DesktopHostUtil
{
    // "export" saves what an address gives, "previewPrintLayout" opens the address in the browser.
    static void runCommand(const Text& command, const Text& address = {});
    // The name that an exported file is offered under.
    static Text exportName(const Text& address);
};

}  // namespace fl
