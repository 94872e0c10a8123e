/*
 * Ties a toolbar button, with or without a drop-down editor, to one property of the selected
 * objects' format. A check reads the current format and passes it to populateFormat, or calls
 * populateNoFormat when there is none. A change starts with a click or with the editor's change
 * event; both look the format up again through formatToChange before a subclass's apply writes to
 * it. A subclass has to call setEditor before createTitleButton runs, since the editor is
 * connected there.
 */
#include "fl/gui/designer/format/FormatAction.h"

#include "fl/data/vs/format/FormatContainer.h"
#include "fl/gui/designer/shell/UndoWait.h"
#include "fl/gui/designer/toolbar/DropDownControl.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/widget/button/TitleButton.h"
#include "platform/display/FocusManager.h"

namespace fl {

namespace {

// Gives the focus back to the sheet after a choice was made in the toolbar.
void giveKeysTo(EVPane& pane)
{
    const platform::Component* focused = platform::FocusManager::focused();

    // A component inside the pane keeps the focus, so the grid takes it only from outside or when
    // nothing has it.
    if (!focused || !focused->isInside(&pane))
        pane.getGrid()->setFocus();
}

}  // namespace

FormatAction::FormatAction(AnalyzerContext* context, const Text& label, const Text& mnemonic, bool toggle,
                           const Text& description)
    : DesignAction(context, label, mnemonic, description, toggle)
{}

bool FormatAction::isColor(const Text& text)
{
    // Only the first character counts, so an empty text passes as well and callers have to test
    // for it themselves.
    return !text.view().startsWith(u'=') && !text.view().startsWith(u'$');
}

bool FormatAction::isBareGroup(VSObject& object)
{
    const auto* group = as<VSGroupContainer>(&object);
    return group && !group->isChildSelected();
}

Ref<FormatContainer> FormatAction::currentFormat() const
{
    return pane() ? Ref(as<FormatContainer>(pane()->formats().current())) : nullptr;
}

std::optional<ZandleFont> FormatAction::currentFont() const
{
    if (!pane() || pane()->formats().all().empty())
        return {};

    // The texts of a chart have neither a scale nor these layers.
    const Ref<VSCompositeFormat>& first = pane()->formats().all().front()->format;
    // With a scale of 1, or without a format on the first provider, the font of the current format
    // is used instead.
    return first && first->getRScaleFont() != 1 ? first->getOriginalFont() : currentFormat()->getFont();
}

bool FormatAction::isSupported(VSObject& object, const FormatContainer&) const
{
    return !as<ViewsheetObject>(&object);
}

bool FormatAction::isEnabled() const
{
    const Ref<FormatContainer> format = masterPane() ? currentFormat() : nullptr;
    // One unsupported view disables the action for the whole selection. With no views selected the
    // test passes, and the format alone decides.
    return format && std::ranges::all_of(pane()->getAllSelectedViews(), [&](const Ref<VSObject>& view) {
               return isSupported(*view, *format);
           });
}

void FormatAction::checkEnabled()
{
    DesignAction::checkEnabled();

    // Asks for the format and not for isEnabled(), so a disabled action still shows the current
    // value.
    if (const Ref<FormatContainer> format = currentFormat())
        populateFormat(*format);
    else
        populateNoFormat();
}

void FormatAction::actionPerformed(Event* event)
{
    // With an editor the click applies nothing here. The change arrives later through
    // editorChanged.
    if (editor_)
        return editor_->actionPerformed(event);
    if (UndoWait::keep(*this, subject()))
        return;

    if (const Ref<FormatContainer> format = formatToChange()) {
        ensureFont(*format);
        apply(*format);
        giveKeysTo(*pane());
    }
}

Ref<FormatContainer> FormatAction::formatToChange() const
{
    if (!isEnabled())
        return nullptr;
    // An enabled action has a current format, which in turn needs a pane, so pane() needs no test
    // here.
    const SheetChanges* changes = pane()->changes();
    return changes && changes->awaitsState() ? nullptr : currentFormat();
}

void FormatAction::editorChanged()
{
    if (const Ref<FormatContainer> format = formatToChange()) {
        apply(*format);
        ensureFont(*format);
        giveKeysTo(*pane());
    }
}

// Sets the font without reporting it. It is sent together with the next change.
void FormatAction::ensureFont(FormatContainer& format) const
{
    ZandleFont font = currentFont().value_or(ZandleFont(DEFAULT_FONT));

    // A font that already has a size is left alone. One of size 0 keeps its other settings and
    // gets size 11.
    if (font.getSize() > 0)
        return;

    font.setSize(DEFAULT_FONT_SIZE);
    format.setFontValue(font, false);
}

void FormatAction::setEditor(const Ref<DropDownControl>& editor)
{
    editor_ = editor;
}

Ref<TitleButton> FormatAction::createTitleButton()
{
    const Ref<TitleButton> button = DesignAction::createTitleButton();

    if (editor_) {
        editor_->listen(platform::on::change, Handler(this, &FormatAction::editorChanged));
        button->setComponent(editor_);
    }

    return button;
}

List<Text> FormatAction::getIDs() const
{
    const List<Text> keys = DesignAction::getIDs();

    if (const List<Text> more = editor_ ? editor_->getIDs() : nullptr)
        keys->items().insert(keys->end(), more->begin(), more->end());

    return keys;
}

bool TextFormatAction::isSupported(VSObject& object, const FormatContainer& format) const
{
    // A chart is decided here alone and never reaches the base test: selected areas are enough,
    // otherwise isChartSupported() has the say.
    if (const auto* chart = as<VSChart>(&object))
        return chart->hasSelectedAreas() || isChartSupported();

    return !isBareGroup(object) && FormatAction::isSupported(object, format);
}

}  // namespace fl
