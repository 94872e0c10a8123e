#include "fl/widget/text/TextInput2.h"

#include "fl/widget/text/HistoryPopupList.h"
#include "fl/widget/tip/FieldTip.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::Stage;

namespace {

// The input's name, preceded by the class names of everything that it lies in, except the program's own root.
Text placeOf(const platform::Component& input)
{
    QStringList names{input.name().string()};
    for (const platform::Component* c = input.parent(); c && !dynamic_cast<const Stage*>(c->parent());
         c = c->parent())
        names.prepend(QString::fromUtf8(c->classInfo().bareName()));
    return Text(names.join(u'.'));
}

}  // namespace

TextInput2::TextInput2(bool mouseConsumed, bool keysConsumed, bool autoCommit, const Text& historyID)
    : autoCommit_(autoCommit)
{
    consume(mouseConsumed, keysConsumed);
    history_.setId(historyID);
    listen(on::change, Handler(this, &TextInput2::typed));
    listen(on::press, Handler(this, &TextInput2::closeList));
    // These run before the text field and the owners hear the events.
    listen(on::keyDown, Handler(this, &TextInput2::keyPressed), {.capture = true});
    listen(on::enterKey, Handler(this, &TextInput2::enterHeard), {.capture = true});
    listen(on::keyFocusChange, Handler(this, &TextInput2::leavingByKey));
    listen(on::focusOut, Handler(this, &TextInput2::focusLeft));
    listen(on::removedFromStage, Handler(this, &TextInput2::leftStage));
    listen(on::tipCreate, Handler(this, &TextInput2::tipAsked));
}

// ---- The history.

Text TextInput2::historyID()
{
    if (!history_.id())
        history_.setId(placeOf(*this));
    return history_.id();
}

void TextInput2::setHistoryID(const Text& id)
{
    history_.setId(id);
    closeList();
}

void TextInput2::commit()
{
    if (field().isMasked())
        return;
    historyID();
    history_.add(text());
}

void TextInput2::focusLeft()
{
    closeList();
    if (!autoCommit_)
        return;
    commit();
    send(UIComponent2::COMMIT);
}

void TextInput2::leftStage()
{
    if (autoCommit_ && field().isEditable() && isEnabled())
        commit();
}

// ---- The list.

bool TextInput2::offersEntries() const
{
    return field().isEditable() && isEnabled() && isVisible() && !field().isMasked();
}

void TextInput2::typed()
{
    if (text().isFilled())
        offer(text());
    else
        closeList();
}

void TextInput2::offer(const Text& start)
{
    if (!offersEntries())
        return;
    // A press that ends a composed word is meant for what lies there, be it below the list or an entry of it.
    if (field().isInterrupted())
        return;
    historyID();
    const std::vector<Text> entries = history_.startingWith(start);
    // A list that offers only the text itself would just cover what is pressed next.
    if (entries.empty() || (entries.size() == 1 && entries[0] == start))
        return closeList();
    if (!list_) {
        list_ = make<HistoryPopupList>();
        list_->setClosesItself(true);
        list_->listen(on::tap, Handler(this, &TextInput2::listTapped));
    }
    list_->setEntries(entries);
    list_->open(this);
}

void TextInput2::closeList()
{
    if (list_)
        list_->close();
}

Text TextInput2::highlighted() const
{
    return list_ && list_->isOpen() ? list_->highlighted() : Text();
}

// Takes an entry as if the user had typed it.
void TextInput2::take(const Text& entry)
{
    field().setText(entry);
    field().select(0, 0);
    field().send(make<Event>(on::change, true));
    closeList();
}

void TextInput2::listTapped()
{
    if (const Text entry = highlighted())
        take(entry);
    closeList();
}

// ---- Keys.

void TextInput2::keyPressed(platform::KeyEvent& event)
{
    const bool isOpen = list_ && list_->isOpen();
    if (event.ctrl)
        return;
    if (!isOpen) {
        if (event.code == key::down && text().isEmpty())
            offer(u"");
        return;
    }
    if (event.code == key::up || event.code == key::down) {
        list_->moveHighlight(event.code == key::up ? -1 : 1);
        event.cancel();
        event.stopNow();
    } else if (event.code == key::escape || (event.code == key::enter && highlighted())) {
        event.take(*this);
        event.stopNow();
        if (event.code == key::escape)
            closeList();
    }
}

// This event also comes from a soft keyboard, which sends no keys.
void TextInput2::enterHeard()
{
    if (const Text entry = highlighted())
        take(entry);
    else if (autoCommit_)
        commit();
    closeList();
    send(UIComponent2::COMMIT);
}

void TextInput2::leavingByKey()
{
    if (const Text entry = highlighted())
        take(entry);
    send(UIComponent2::COMMIT);
}

void TextInput2::setFocus()
{
    OwnControl::setFocus();
    field().selectAll();
}

// ---- The tip.

void TextInput2::setVariableTip(const Text& tip)
{
    variableTip_ = tip;
    updateTip();
}

void TextInput2::fieldChanged(platform::PropertyEvent& event)
{
    OwnControl::fieldChanged(event);
    // An open list follows the word that is being composed, too. What no longer fits would take the next
    // press. The last syllable of a Korean word may still lack a letter.
    if (event.property == u"composedText" && list_ && list_->isOpen()) {
        const QString word = event.newValue.text().string();
        const bool isKorean = !word.isEmpty() && word.back().script() == QChar::Script_Hangul;
        const bool isPart = isKorean && history_.startingWith(field().textWith(word)).empty();
        offer(field().textWith(isPart ? word.chopped(1) : word));
    }
    updateTip();
}

void TextInput2::updateDisplayList(double width, double height)
{
    OwnControl::updateDisplayList(width, height);
    updateTip();
}

void TextInput2::updateTip()
{
    setToolTip(tipOf(field(), variableTip_));
}

// The field may have become a password field since.
void TextInput2::tipAsked(Event& event)
{
    updateTip();
    if (!toolTip())
        event.cancel();
}

}  // namespace fl
