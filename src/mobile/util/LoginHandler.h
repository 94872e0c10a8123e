#pragma once

#include "fl/control/XMLWebHandler.h"
#include "mobile/Platform.h"

namespace mobile {

// Opens a session on the server. What it says of the session is in the global context before the callback
// runs, and the catalogue is empty: the user may read another language.
class LoginHandler : public fl::XMLWebHandler
{
    CLASS_NAME(LoginHandler, fl::XMLWebHandler, "quorvane.mobile.util.LoginHandler")
public:
    // None of them is sent when it is none; an empty password is one.
    explicit LoginHandler(const Text& user = {}, const Text& password = {}, const Text& locale = {});

    void clear() override;

protected:
    void executeCommunication0() override;
    void processOver() override;

private:
    Text user_;
    Text password_;  // scrambled
    Text locale_;
};

}  // namespace mobile
