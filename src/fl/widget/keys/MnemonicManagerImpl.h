#pragma once

#include "fl/widget/base/IUIComponent2.h"

#include <map>
#include <vector>

namespace platform {
class Component;
class KeyEvent;
}  // namespace platform

namespace fl {

class MnemonicManagerImpl;

// A window, or whatever else keeps the keys of the controls inside it together. It has one registry and gives
// it out.
class IMnemonicManager
{
public:
    virtual MnemonicManagerImpl& mnemonics() = 0;

    // False when nothing changed: there is no letter or shortcut, or it is registered already, or it was not.
    bool addMnemonicComponent(platform::Component* component);
    bool removeMnemonicComponent(platform::Component* component);
    bool addMnemonicAction(const IRef<IMnemonicAction>& action);
    bool removeMnemonicAction(const IRef<IMnemonicAction>& action);

protected:
    ~IMnemonicManager() = default;
};

// Which letters and shortcuts lead where, in one host. It hears the host's keys: pressing a shortcut runs an
// action, releasing a letter activates a control. It looks at both and keeps neither alive.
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
    // True when a control without the focus answers to the letter.
    bool processMnemonicComponent(platform::KeyEvent& event);

    // With the nearest host above the component; false when there is none.
    static bool registerMnemonic(platform::Component& component);
    static bool deregisterMnemonic(platform::Component& component);

    Text toString() const;

private:
    // By upper-cased letter or shortcut, in order of registering.
    using Entries = std::map<Text, std::vector<Weak<Object>>>;

    Entries components_;
    Entries actions_;
};

}  // namespace fl
