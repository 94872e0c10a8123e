#pragma once

#include "fl/control/XMLWebHandler.h"
#include "mobile/Platform.h"

namespace mobile {

// Opens a session on the server. When the callback runs, the global context has what the server says about
// the session, and the catalogue of texts is empty, since the user may read another language.
class LoginHandler : public fl::XMLWebHandler
{
    CLASS_NAME(LoginHandler, fl::XMLWebHandler, "quorvane.mobile.util.LoginHandler")
public:
    // An argument of none isn't sent; an empty password is.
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
