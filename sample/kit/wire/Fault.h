#pragma once

#include <QString>

namespace sample {

// Thrown when a request can't be served. The user sees the text, and the server continues.
struct Fault
{
    QString text;
};

}  // namespace sample
