// What fingers and keys do with the text of a cell: its tip, links inside the text, selecting and editing it.

#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Texts.h"
#include "fl/widget/image/Image2.h"
#include "fl/widget/text/UITextField2.h"
#include "platform/app/Browser.h"
#include "platform/control/window/PressBeside.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kSelectionTime = 2000;  // milliseconds

// The link in a text; none if there is no link, or more than one.
Text onlyLinkOf(const platform::FormattedText& text)
{
    Text link;
    int end = 0;
    for (const platform::TextRun& run : text.runs) {
        if (!run.format.link.isFilled())
            continue;
        // Neighbouring runs with the same link count as one link. Runs 0 to 4 and 4 to 9 with the
        // same link give that link; 0 to 4 and 6 to 9 give none, because of the gap between them.
        if (link && (run.format.link != link || run.begin != end))
            return {};
        link = run.format.link;
        end = run.end;
    }
    return link;
}

}  // namespace

// Before a cell can be pressed the pointer must come over it. Its listeners are only added then, since most
// cells never need them.
void VSCell::defaultAction(Event& event)
{
    UIComponent2::defaultAction(event);
    if (event.type == on::enter || event.type == on::move)
        listenToFingers();
}

void VSCell::listenToFingers()
{
    // The flag lets the later `enter` and `move` events return here, so the listeners are added
    // only once.
    if (std::exchange(hearsFingers_, true))
        return;
    Tool::addLongPressListener(*this, Callback<>(this, &VSCell::showLongPressTip));
    listen(on::tap, Handler(this, &VSCell::tapped), {.priority = 1});
    listen(on::doubleTap, Handler(this, &VSCell::doubleTapped));
}

void VSCell::showLongPressTip()
{
    // The tip field hangs on the nearest `VSObject` above the cell, or else on the direct parent.
    // It is created once and moves along if that ancestor changes.
    platform::Component* root = platform::findAncestor<VSObject>(parent());
    root = root ? root : parent();
    if (!root || !toolTip().isFilled())
        return;
    if (!tipField_) {
        tipField_ = make<ToolTip2>();
        tipField_->setVisible(false);
        tipField_->setTakesRoom(false);
        tipField_->setNeedMove(false);
    }
    if (tipField_->parent() != root)
        root->addChild(tipField_);
    Tool::showToolTipInMobile(toolTip(), *root, *tipField_);
}

void VSCell::tapped()
{
    // The qualified call asks about this cell's own field. `VSTitleCell` overrides `isEditing` to
    // answer for its title, which is another cell.
    if (!content_.isFilled() || !needsContent_ || pictureIsLoaded_ || VSCell::isEditing())
        return;
    const platform::FormattedText text = formattedText();
    // An editable text opens no link, but its plain text still goes to `setClipStr`, as it also
    // does after a link was opened.
    if (const Text link = permitsEdit_ ? Text() : onlyLinkOf(text))
        platform::openAddress(link);
    Tool::setClipStr(text.text);
}

// ---- The field.

void VSCell::setSelectable(bool selectable)
{
    if (std::exchange(selectable_, selectable) == selectable || VSCell::isEditing())
        return;
    closeField();
    requestLayout();
}

void VSCell::showField()
{
    if (!field_) {
        field_ = make<UITextField2>(false, false);
        field_->setSelectable(true);
        field_->listen(on::press, Handler(this, &VSCell::fieldPressed));
        field_->listen(on::release, Handler(this, &VSCell::fieldReleased));
        field_->listen(on::focusOut, Handler(this, &VSCell::fieldLeft));
        field_->listen(on::keyDown, Handler(this, &VSCell::keyPressed));
        field_->listen(on::keyUp, Handler(this, &VSCell::keyReleased));
        field_->listen(on::change, Handler(this, u"typed", [](Event& event) { event.stop(); }));
        addChild(field_, 0);
        surfaceChanged();
    }
    field_->setFormat(textFormat());
    field_->setWraps(wraps());
    field_->setMultiline(wraps());
    field_->setVisible(VSCell::isEditing() || (needsContent_ && !pictureIsLoaded_));
    // Typed text must survive a call during editing, so the field is filled here only for
    // selecting.
    if (!VSCell::isEditing() && field_->text() != formattedText().text) {
        if (html_)
            field_->setMarkup(content_);
        else
            field_->setText(formattedText().text);
    }
    fitted();
    const platform::Rect box = textBox();
    field_->move(box.x, box.y);
    field_->setActualSize(box.width, box.height);
}

void VSCell::closeField()
{
    if (!field_)
        return;
    // Removing a field that has the focus can make it lose the focus, and `fieldLeft` would then
    // run in the middle of the removal. `field_` is also emptied before `removeChild`, so a nested
    // call returns at the top.
    field_->unlisten(on::focusOut, Handler(this, &VSCell::fieldLeft));
    removeChild(std::exchange(field_, {}).get());
    changed();
}

void VSCell::doubleTapped()
{
    if (!copyEnabled_ || !content_.isFilled() || VSCell::isEditing())
        return;
    showField();
    // A field that is still open from an earlier selection was made unselectable by
    // `fieldReleased`, so this is set each time.
    field_->setSelectable(true);
    field_->setSelection(0, int(field_->text().length()));
}

void VSCell::fieldPressed(Event& event)
{
    if (copyEnabled_ && !passesPresses_ && field_ && field_->isSelectable())
        event.stopNow();
}

void VSCell::fieldReleased()
{
    if (!copyEnabled_ || !field_ || VSCell::isEditing())
        return;
    // From now on, `fieldPressed` lets presses through. After the delay the field closes if
    // nothing is selected: a selection from 0 to 5 keeps it, one from 3 to 3 doesn't.
    field_->setSelectable(false);
    Tool::invokeLater(Callback<>(this, &VSCell::cancelSelection), kSelectionTime);
}

void VSCell::cancelSelection()
{
    if (field_ && !VSCell::isEditing() && field_->selectionEnd() <= field_->selectionBegin())
        closeField();
}

void VSCell::fieldLeft(Event& event)
{
    if (VSCell::isEditing())
        stopEditing(event, true);
    else if (!selectable_)
        closeField();
}

// ---- Editing.

void VSCell::startEditing(const EditListener& listener)
{
    if (VSCell::isEditing())
        return;
    // This is set before `showField`, which asks `isEditing`. Otherwise the field would stay
    // hidden in a cell that shows a picture.
    editListener_ = std::make_unique<EditListener>(listener);
    if (picture_)
        picture_->setVisible(false);
    showField();
    field_->setEditable(true);
    field_->setSelectable(true);
    field_->setText(html_ ? lastHtmlText_ : content_);
    field_->setSelection(0, int(field_->text().length()));
    if (stage())
        stage()->listen(on::press, Handler(this, &VSCell::pressedAnywhere), {.capture = true});
}

void VSCell::pressedAnywhere(Event& event)
{
    if (!mouseIn() && platform::isPressBeside(event))
        stopEditing(event, true);
}

void VSCell::stopEditing(Event& event, bool commits)
{
    if (!VSCell::isEditing())
        return;
    if (platform::Stage* stage = platform::Stage::current())
        stage->unlisten(on::press, Handler(this, &VSCell::pressedAnywhere), true);
    // Moving the listener out ends the editing state first, so a nested call can't stop it twice.
    // The typed text has to be read before `closeField` drops the field.
    const std::unique_ptr<EditListener> listener = std::move(editListener_);
    const Text typed = field_->text();
    closeField();
    if (picture_)
        picture_->setVisible(pictureIsLoaded_);

    // A missing text counts as empty, so leaving an untouched empty cell reports no change.
    // `processEvent` is called in either case, after `valueChanged`, and also when Escape has
    // dropped the typed text.
    if (commits && listener->valueChanged && typed != (html_ ? lastHtmlText_ : content_.orElse(u""))) {
        // The typed text stays until the owner says otherwise.
        VSCell::setText(typed, html_);
        listener->valueChanged(typed);
    }
    listener->processEvent(event);
}

void VSCell::keyPressed(platform::KeyEvent& event)
{
    if (!VSCell::isEditing())
        return;
    // Where the text wraps, Enter is left to the multiline field. Tab and Enter commit the text,
    // Escape doesn't.
    const bool ends =
        event.code == key::escape || event.code == key::tab || (event.code == key::enter && !wraps());
    // These keys are kept from the objects around the cell, which could otherwise react to arrows
    // meant for the caret.
    if (ends || (event.code >= key::left && event.code <= key::down)) {
        event.take(*this);
        event.stopNow();
    }
    if (ends) {
        event.cancel();
        stopEditing(event, event.code != key::escape);
        // The field had the focus, and shortcuts are only heard where it is.
        auto* object = platform::findAncestor<VSObject>(parent());
        // `processEvent` may already have moved the focus elsewhere, and that choice is kept.
        if (object && !platform::FocusManager::focused())
            object->setFocus();
    }
}

void VSCell::keyReleased(Event& event)
{
    if (VSCell::isEditing())
        event.stopNow();
}

}  // namespace fl
