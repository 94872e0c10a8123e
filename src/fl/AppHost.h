#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"

namespace fl {

// What requests and the session ask of the application around them.
class AppHost : public Installed<AppHost>
{
public:
    // The session id that a deep link handed over; every request carries it.
    virtual Text sessionId() const { return {}; }
    // Whether the latest security check of this server failed: no use asking it for texts.
    virtual bool isInvalidateRequest(const Text& server) const { return false; }
    // The font of every text that names none.
    virtual void setFontFamily(const Text& family) {}
    // What the program was started with, under that name.
    virtual Text startParameter(const Text& name) const { return {}; }

    virtual bool isShowingLogin() const { return false; }
    virtual void logout() {}

protected:
    ~AppHost() = default;
};

}  // namespace fl
