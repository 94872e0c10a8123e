#pragma once

namespace fl {

// Gives an interface that an upper floor fills its one instance: T::get(), T::install(&mine). While nobody
// has filled it, its own default bodies answer.
template <class T>
class Installed
{
public:
    static T& get() { return *slot(); }
    // Must live until the next one is installed; null takes it out.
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
