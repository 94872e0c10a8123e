#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"

namespace fl {

// What the user answered: the code of a button.
struct Answer
{
    static constexpr int UNKNOWN = 0;
    static constexpr int YES = 1;
    static constexpr int NO = 2;
    static constexpr int OK = 4;
    static constexpr int CANCEL = 8;
    static constexpr int UNDO = 32;
    static constexpr int KEEP_AND_CONTINUE = 64;
    static constexpr int BACKGROUND = 4096;
    static constexpr int OVERRIDE = 8192;
    static constexpr int REFRESH = 16384;
};

// Shows messages and asks questions; each answers later, or never. The dialogs stand on an upper floor.
class Alerts : public Installed<Alerts>
{
public:
    // `icon` is "error" or "info".
    virtual void alert(const Text& message, const Text& title, const Text& icon,
                       const Callback<int>& answered = {})
    {}
    // Offers No and Yes, but for a message of the level OVERRIDE Cancel, Refresh and Override. Cancel gives
    // no answer.
    virtual void confirm(const Text& message, const Callback<int>& answered, double level = platform::kNaN) {}
    virtual void progress(const Text& message, const Callback<int>& answered, bool isViewer) {}
    // Asks whether to go on although the server found a trap. Offers No and Yes.
    virtual void trap(const Text& message, const Callback<int>& answered) {}

    virtual bool isValidIdentifier(const Text& name, bool strict, bool alert, bool blank) { return true; }

protected:
    ~Alerts() = default;
};

}  // namespace fl
