/*
 * Keeps a text field that exists before any skin does, so text and settings can be given at once.
 * When a skin brings its own field, `partAdded` copies the old one into it and swaps them. Changes
 * of the text then update the skin state, which decides whether the prompt shows.
 */
#include "platform/control/input/TextControl.h"

#include "platform/control/input/TextSkin.h"
#include "platform/display/FocusManager.h"

namespace platform {

namespace {

const Name kTextDisplay = u"textDisplay";
const Name kPromptDisplay = u"promptDisplay";

}  // namespace

TextControl::TextControl(bool isMultiline) : field_(make<TextField>())
{
    setCanFocus(true);
    setHitWhole(true);
    field_->setEditable(true);
    field_->setMultiline(isMultiline);
    field_->setWraps(isMultiline);
    field_->listen(on::propertyChange, Handler(this, &TextControl::fieldChanged));
}

void TextControl::setPrompt(const Text& prompt)
{
    if (prompt_ == prompt)
        return;
    prompt_ = prompt;
    // The text is set before the state changes, so the prompt doesn't appear with its old words.
    showPrompt();
    skinStateChanged();
}

void TextControl::setEnabled(bool enabled)
{
    // The focus has to leave before the field is disabled.
    if (!enabled && field_->hasFocus())
        FocusManager::passOn(*this);
    field_->setEnabled(enabled);
    SkinnedComponent::setEnabled(enabled);
}

Component* TextControl::focusPart()
{
    if (field_->isOnStage())
        return field_.get();
    return this;
}

Ref<Skin> TextControl::makeSkin() const
{
    return make<TextSkin>();
}

std::vector<Name> TextControl::requiredParts() const
{
    return {kTextDisplay};
}

void TextControl::partAdded(Name name, DisplayObject& part)
{
    // The prompt's display may arrive after `setPrompt` was called, so it is filled here as well.
    if (name == kPromptDisplay)
        showPrompt();
    auto* field = name == kTextDisplay ? dynamic_cast<TextField*>(&part) : nullptr;
    if (!field || field_ == field)
        return;
    field_->unlisten(on::propertyChange, Handler(this, &TextControl::fieldChanged));
    // Copied while neither field is listened to, so the takeover doesn't set off `fieldChanged`.
    field->copyFrom(*field_);
    field_ = field;
    field_->listen(on::propertyChange, Handler(this, &TextControl::fieldChanged));
}

void TextControl::showPrompt()
{
    auto* display = part<TextField>(kPromptDisplay);
    if (!display)
        return;
    display->setText(prompt_);
    display->setMultiline(field_->isMultiline());
}

Name TextControl::skinState() const
{
    if (prompt_.isFilled() && field_->isBlank())
        return isEnabled() ? TextSkin::normalWithPrompt : TextSkin::disabledWithPrompt;
    return SkinnedComponent::skinState();
}

void TextControl::fieldChanged(PropertyEvent& event)
{
    // Text still being composed in an input method counts too, as the prompt would otherwise lie
    // over it.
    if (event.property == u"text" || event.property == u"composedText")
        skinStateChanged();
}

}  // namespace platform
