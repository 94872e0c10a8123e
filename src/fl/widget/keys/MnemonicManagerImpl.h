#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "fl/widget/base/IUIComponent2.h"

#include <map>
#include <vector>

namespace fl {

class MnemonicManagerImpl;

// A window, or anything else that collects the letters and shortcuts of the controls inside it.
class IMnemonicManager
{
public:
    virtual MnemonicManagerImpl& mnemonics() = 0;

    // These give false when nothing changed: there is no letter or shortcut, it is registered already, or it
    // wasn't registered.
    bool addMnemonicComponent(platform::Component* component);
    bool removeMnemonicComponent(platform::Component* component);
    bool addMnemonicAction(const IRef<IMnemonicAction>& action);
    bool removeMnemonicAction(const IRef<IMnemonicAction>& action);

protected:
    ~IMnemonicManager() = default;
};

// Knows which letters and shortcuts lead where inside one host. It listens to the host's keys: pressing a
// shortcut runs an action, and releasing a letter activates a control. It keeps neither alive.
class MnemonicManagerImpl
{
public:
    explicit MnemonicManagerImpl(platform::Component& host);

    bool addMnemonicComponent(platform::Component* component);
    bool removeMnemonicComponent(platform::Component* component);
    bool addMnemonicAction(const IRef<IMnemonicAction>& action);
    bool removeMnemonicAction(const IRef<IMnemonicAction>& action);

    // True when an action ran.
    bool processMnemonicAction(platform::KeyEvent& event);
    // True when the letter leads to a control without the focus.
    bool processMnemonicComponent(platform::KeyEvent& event);

    // Registers a component with the nearest host around it; false when there is none.
    static bool registerMnemonic(platform::Component& component);
    static bool deregisterMnemonic(platform::Component& component);

    Text toString() const;

private:
    // By upper-case letter or shortcut, each in order of registration.
    using Entries = std::map<Text, std::vector<Weak<Object>>>;

    Entries components_;
    Entries actions_;
};

}  // namespace fl
