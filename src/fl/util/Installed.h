#pragma once

namespace fl {

// The one instance of an interface that an upper floor implements: T::get(), T::install(&mine). Until one is
// installed, the interface's own default bodies answer.
template <class T>
class Installed
{
public:
    static T& get() { return *slot(); }
    // The instance must live until another one is installed; null restores the defaults.
    static void install(T* instance) { slot() = instance ? instance : &fallback(); }

private:
    static T& fallback()
    {
        static struct : T
        {
        } none;
        return none;
    }
    static T*& slot()
    {
        static T* installed = &fallback();
        return installed;
    }
};

}  // namespace fl
