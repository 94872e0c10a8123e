#pragma once

namespace platform {

// Something under way that can be stopped without a word: a request, a picture on its way.
class Abortable
{
public:
    virtual void abort() = 0;

protected:
    ~Abortable() = default;
};

}  // namespace platform
