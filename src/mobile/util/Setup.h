#pragma once

#include "mobile/Platform.h"

namespace mobile {

// Settings for whoever installs the program, from the file "settings.ini" in its configuration folder.
// Missing ones have their defaults.
class Setup
{
public:
    // Bytes that hide passwords in addresses. The server has the same ones.
    static QByteArray passwordTable();
    // The addresses of the user help and of the maker's page.
    static Text helpPage();
    static Text homePage();
};

}  // namespace mobile
