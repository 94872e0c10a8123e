#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"

namespace fl {

// What requests and the session ask of the application that they are part of.
class AppHost : public Installed<AppHost>
{
public:
    // The session id that a deep link handed over; every request carries it.
    virtual Text sessionId() const { return {}; }
    // Whether the last security check of this server failed, so that asking it for texts is useless.
    virtual bool isInvalidateRequest(const Text& server) const { return false; }
    // Sets the font of all texts that name none.
    virtual void setFontFamily(const Text& family) {}
    // The parameter of this name that the program was started with.
    virtual Text startParameter(const Text& name) const { return {}; }

    virtual bool isShowingLogin() const { return false; }
    virtual void logout() {}

protected:
    ~AppHost() = default;
};

}  // namespace fl
