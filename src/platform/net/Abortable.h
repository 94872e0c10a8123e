#pragma once

namespace platform {

// Something under way that can be stopped silently, such as a request or the loading of a picture.
class Abortable
{
public:
    virtual void abort() = 0;

protected:
    ~Abortable() = default;
};

}  // namespace platform
