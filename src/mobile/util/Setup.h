#pragma once

#include "mobile/Platform.h"

namespace mobile {

// What whoever installs the program can choose, in the file "settings.ini" of its configuration folder. What
// isn't there has its default.
class Setup
{
public:
    // Hides passwords in addresses. The server has the same bytes.
    static QByteArray passwordTable();
    // Addresses of the user help and of the maker.
    static Text helpPage();
    static Text homePage();
};

}  // namespace mobile
