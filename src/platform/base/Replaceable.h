#pragma once

namespace platform {

// The base of a service of the device that something else can stand in for: a recorder in a test, or a
// phone's own. Its operations are virtual.
template <class T>
class Replaceable
{
public:
    static T& current() { return standIn_ ? *standIn_ : own(); }
    // Null restores the device's own service. The caller goes on owning the stand-in.
    static void replace(T* standIn) { standIn_ = standIn; }

private:
    static T& own()
    {
        static T instance;
        return instance;
    }

    inline static T* standIn_ = nullptr;
};

}  // namespace platform
