#pragma once

#include <QString>

namespace sample {

// Thrown where a request can't be served. The user is told the text, and the server goes on.
struct Fault
{
    QString text;
};

}  // namespace sample
