#include "fl/widget/keys/MnemonicManagerImpl.h"

#include "fl/widget/keys/TypingKeys.h"
#include "platform/display/Component.h"
#include "platform/display/Keyboard.h"

namespace fl {

namespace {

// The text under which a mnemonic is registered; "" when it isn't a key.
Text keyOf(const Text& mnemonic)
{
    return mnemonic.isFilled() && mnemonic != Text(u" ") ? Text(mnemonic.string().toUpper()) : Text(u"");
}

template <class Entries>
auto* listOf(Entries& entries, const Text& key)
{
    const auto found = entries.find(key);
    return found == entries.end() ? nullptr : &found->second;
}

void dropDead(std::vector<Weak<Object>>& list)
{
    std::erase_if(list, [](const Weak<Object>& entry) { return !entry; });
}

auto findAction(std::vector<Weak<Object>>& list, const IRef<IMnemonicAction>& action)
{
    return std::find_if(list.begin(), list.end(), [&](const Weak<Object>& entry) {
        const IMnemonicAction* known = as<IMnemonicAction>(entry.get());
        return known && known->equals(action.object());
    });
}

// The shortcut of a key event, such as "Ctrl+Shift+T", or none.
Text shortcutOf(const platform::KeyEvent& event)
{
    if (event.ctrl) {
        if (event.code == key::tab)
            return u"Ctrl+Tab";
        if (event.character < 33 || event.character > 126)
            return {};
        return (event.shift ? Text(u"Ctrl+Shift+") : Text(u"Ctrl+")) + Text(QString(QChar(event.character)));
    }
    if (event.code == key::escape)
        return u"Escape";
    if (event.code == key::del)
        return u"Delete";
    if (event.code >= key::f1 && event.code < key::f1 + 12)
        return Text(u"F") + platform::numberText(event.code - key::f1 + 1);
    return {};
}

bool isTyping(const Event& event)
{
    const auto* field = as<platform::TextReceiver>(event.target);
    return field && field->isEditable();
}

Text namesOf(const std::vector<Weak<Object>>& list)
{
    QStringList names;
    for (const Weak<Object>& entry : list) {
        if (entry)
            names << Text::fromUtf8(entry->classInfo().bareName()).string();
    }
    return Text(names.join(u','));
}

}  // namespace

bool IMnemonicManager::addMnemonicComponent(platform::Component* component)
{
    return mnemonics().addMnemonicComponent(component);
}

bool IMnemonicManager::removeMnemonicComponent(platform::Component* component)
{
    return mnemonics().removeMnemonicComponent(component);
}

bool IMnemonicManager::addMnemonicAction(const IRef<IMnemonicAction>& action)
{
    return mnemonics().addMnemonicAction(action);
}

bool IMnemonicManager::removeMnemonicAction(const IRef<IMnemonicAction>& action)
{
    return mnemonics().removeMnemonicAction(action);
}

MnemonicManagerImpl::MnemonicManagerImpl(platform::Component& host)
{
    const auto hear = [&](Name type, auto process) {
        host.listen(type, Handler(&host, u"mnemonics", [this, process](Event& event) {
                        (this->*process)(dynamic_cast<platform::KeyEvent&>(event));
                    }));
    };
    hear(platform::on::keyDown, &MnemonicManagerImpl::processMnemonicAction);
    hear(platform::on::keyUp, &MnemonicManagerImpl::processMnemonicComponent);
}

bool MnemonicManagerImpl::addMnemonicComponent(platform::Component* component)
{
    const auto* control = as<IMnemonicComponent>(component);
    const Text key = control ? keyOf(control->mnemonic()) : Text(u"");
    if (key.isEmpty())
        return false;
    std::vector<Weak<Object>>& list = components_[key];
    dropDead(list);
    if (std::find(list.begin(), list.end(), component) != list.end())
        return false;
    list.emplace_back(component);
    return true;
}

bool MnemonicManagerImpl::removeMnemonicComponent(platform::Component* component)
{
    const auto* control = as<IMnemonicComponent>(component);
    std::vector<Weak<Object>>* list = control ? listOf(components_, keyOf(control->mnemonic())) : nullptr;
    return list && std::erase(*list, Weak<Object>(component)) > 0;
}

bool MnemonicManagerImpl::addMnemonicAction(const IRef<IMnemonicAction>& action)
{
    const Text key = action ? keyOf(action->mnemonic()) : Text(u"");
    if (key.isEmpty())
        return false;
    std::vector<Weak<Object>>& list = actions_[key];
    dropDead(list);
    if (findAction(list, action) != list.end())
        return false;
    list.emplace_back(action.object());
    return true;
}

bool MnemonicManagerImpl::removeMnemonicAction(const IRef<IMnemonicAction>& action)
{
    std::vector<Weak<Object>>* list = action ? listOf(actions_, keyOf(action->mnemonic())) : nullptr;
    if (!list)
        return false;
    const auto found = findAction(*list, action);
    if (found == list->end())
        return false;
    list->erase(found);
    return true;
}

bool MnemonicManagerImpl::processMnemonicAction(platform::KeyEvent& event)
{
    const Text shortcut = keyOf(shortcutOf(event));
    std::vector<Weak<Object>>* known = listOf(actions_, shortcut);
    // While Delete is held, it takes nothing more than what was selected.
    const bool deletesMore = event.repeats && event.code == platform::key::del;
    if (!known || deletesMore || (isTyping(event) && !endsTyping(event)))
        return false;
    dropDead(*known);

    const std::vector<Weak<Object>> list = *known;  // an action may take others away
    const auto runs = [](const Weak<Object>& entry) {
        const IMnemonicAction* action = as<IMnemonicAction>(entry.get());
        return action->isEnabled() || action->isPreviewPane();
    };
    const auto first = std::find_if(list.begin(), list.end(), runs);
    const bool hasRun = first != list.end();
    if (hasRun) {
        const IRef<IMnemonicAction> action(first->get());
        // The letter is released after the action has run, and must not activate a control then.
        event.take(*action.object());
        event.stopNow();
        action->actionPerformed(&event);
    }
    if (list.size() > std::size_t(hasRun))
        trace(u"Consume any keyboard events which triggered by a duplicated mnemonic action of the char:" +
              platform::numberText(event.character));
    return hasRun;
}

bool MnemonicManagerImpl::processMnemonicComponent(platform::KeyEvent& event)
{
    if (event.ctrl || event.code < 33 || event.code > 126 || isTyping(event))
        return false;
    std::vector<Weak<Object>>* known = listOf(components_, keyOf(Text(QString(QChar(event.character)))));
    if (!known)
        return false;
    dropDead(*known);

    const std::vector<Weak<Object>> list = *known;
    Ref<Object> focused, chosen;
    int count = 0;
    for (const Weak<Object>& entry : list) {
        const auto& component = dynamic_cast<const platform::Component&>(*entry.get());
        if (!component.isShown() || !component.isEnabled())
            continue;
        const auto* control = as<IUIComponent2>(entry.get());
        if (control && control->hasFocus())
            focused = entry.lock();
        else if (++count == 1)
            chosen = entry.lock();
    }
    // A control without the focus comes first, so that pressing the letter again leads to the next one.
    if (const Ref<Object> control = chosen ? chosen : focused)
        as<IMnemonicComponent>(control)->actionPerformed(&event);
    if (count > 1)
        trace(u"Duplicated mnemonic char found: " + platform::numberText(event.character) + u"|" +
              namesOf(list));
    if (count > 0)
        event.stopNow();
    return count > 0;
}

namespace {

MnemonicManagerImpl* managerOf(const platform::Component& component)
{
    auto* host = platform::findAncestor<IMnemonicManager>(component.parent());
    return host ? &host->mnemonics() : nullptr;
}

}  // namespace

bool MnemonicManagerImpl::registerMnemonic(platform::Component& component)
{
    MnemonicManagerImpl* manager = managerOf(component);
    return manager && manager->addMnemonicComponent(&component);
}

bool MnemonicManagerImpl::deregisterMnemonic(platform::Component& component)
{
    MnemonicManagerImpl* manager = managerOf(component);
    return manager && manager->removeMnemonicComponent(&component);
}

Text MnemonicManagerImpl::toString() const
{
    const auto describe = [](const Entries& entries) {
        QStringList texts;
        for (const auto& [key, list] : entries)
            texts << key.string() + u'=' + namesOf(list).string();
        return Text(u'{' + texts.join(QStringLiteral(", ")) + u'}');
    };
    return u"MnemonicManager:[" + describe(components_) + u", " + describe(actions_) + u"]";
}

}  // namespace fl
