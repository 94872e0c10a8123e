#pragma once

#include "fl/Platform.h"

namespace fl {

// An image, named by its path and the server's word for the kind of path.
struct MetaImage
{
    Text pathType;
    Text path;

    Text toString() const { return pathType + u": " + path; }

    friend bool operator==(const MetaImage&, const MetaImage&) = default;
};

}  // namespace fl
