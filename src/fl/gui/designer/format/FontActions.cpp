/*
 * Connects the font controls of the toolbar with the font of the selection. Populating reads the
 * current font into a combo box or toggle button; applying reads the control back and hands one
 * changed property to applySetting(), which adds the font to start from. The name list also puts
 * recently chosen fonts on top and keeps them in the shared store. The boxes and rows at the top
 * of the file adapt the general widgets to this, and the row renderer asks the action where the
 * full list begins.
 */
#include "fl/gui/designer/format/FontActions.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/list/ListItemRenderer2.h"
#include "fl/widget/tools/DisplayTools.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/input/TextInput.h"
#include "platform/control/list/Items.h"
#include "platform/display/Surface.h"
#include "platform/store/SharedStore.h"

namespace fl {

namespace {

// The key in the shared store. Its value is the names joined by semicolons, the newest first.
constexpr char16_t kLastFonts[] = u"lastFn";
constexpr char16_t kInvalidSize[] = u"fl.action.fontSizeInvalid";
// Sizes from 1 up to and including this one are accepted.
constexpr double kLargestSize = 1638;

bool contains(const std::vector<Text>& names, const Text& name)
{
    return std::ranges::find(names, name) != names.end();
}

// An entry in the list of fonts. The first one of the full list has a double line above it.
class FontRenderer : public ListItemRenderer2
{
    CLASS_NAME(FontRenderer, ListItemRenderer2, "quorvane.fl.gui.vs.action.FontRenderer")
public:
    explicit FontRenderer(FontAction* action = nullptr) : action_(action) {}

protected:
    void itemChanged() override
    {
        ListItemRenderer2::itemChanged();
        // The line depends on the row's index, so a row that gets another item has to be drawn
        // again.
        requestLayout();
    }

    void updateDisplayList(double width, double height) override
    {
        ListItemRenderer2::updateDisplayList(width, height);

        // With no names on top the index is 0, and no row gets a line.
        if (!action_ || index() <= 0 || index() != action_->fontListIndex())
            return;

        surface().lineStyle({.colour = 0x888888, .snapped = true});

        for (const double y : {-2, 0}) {
            surface().moveTo(0, y);
            surface().lineTo(width, y);
        }
    }

private:
    const Weak<FontAction> action_;
};

class SizeBox : public ComboBox2
{
    CLASS_NAME(SizeBox, ComboBox2, "quorvane.fl.gui.vs.action.SizeBox")
protected:
    void partAdded(Name name, platform::DisplayObject& part) override
    {
        if (auto* input = as<platform::TextInput>(&part)) {
            // Points and commas are accepted, so that "12.5" isn't read as 125. The part behind them is
            // ignored.
            input->field().setPermitted(u"0-9.,-");
            // The order matters: a press clears the flag, the focus that it brings sets it again,
            // and the tap uses it up. A second click in the focused field brings no focus event,
            // so it selects nothing and can place the caret.
            input->listen(platform::on::press, Handler(this, u"press", [this] { isEntered_ = false; }));
            input->listen(platform::on::focusIn, Handler(this, u"enter", [this] { isEntered_ = true; }));
            input->listen(platform::on::tap, Handler(this, u"select", [this, field = &input->field()] {
                              if (std::exchange(isEntered_, false))
                                  field->selectAll();
                          }));
        }
        ComboBox2::partAdded(name, part);
    }

    // Enter applies the typed size instead of opening the list.
    void keyHeard(platform::KeyEvent& event) override
    {
        if (isOpen() || event.code != platform::key::enter)
            return ComboBox2::keyHeard(event);
        // The size itself is applied on the release of the key, which createBox() listens to.
        event.stop();
        event.cancel();
    }

private:
    // Whether the field has just been entered. A click then selects the whole text, so that typing replaces
    // it.
    bool isEntered_ = false;
};

class FontList : public ComboBox2
{
    CLASS_NAME(FontList, ComboBox2, "quorvane.fl.gui.vs.action.FontList")
public:
    // Has to be set before the list part is added, because the row factory takes its copy then.
    Weak<FontAction> action;

protected:
    void partAdded(Name name, platform::DisplayObject& part) override
    {
        if (auto* list = as<platform::ListBox>(&part))
            list->setRowFactory([action = action] { return make<FontRenderer>(action.get()); });

        ComboBox2::partAdded(name, part);
    }
};

// Shows a label even if it isn't in the list.
void showIn(ComboBox2& combo, const Text& label)
{
    // The combo must have its items by now. A label that isn't among them becomes the selected
    // item as plain text.
    const int index = platform::indexOfLabel(*combo.items(), label);
    combo.setSelectedItem(index < 0 ? Value(label) : combo.items()->at(index));
    combo.setText(label);
}

}  // namespace

bool FontSettingAction::isSupported(VSObject& object, const FormatContainer& format) const
{
    return TextFormatAction::isSupported(object, format) && format.isFontEnabled();
}

void FontSettingAction::applySetting(FormatContainer& format, FontSetting setting) const
{
    // Callers fill in just the property that they change; the font that it is applied to is added
    // here.
    setting.font = currentFont();
    format.applyFontSetting(setting);
}

// ---- The name.

FontAction::FontAction(AnalyzerContext* context)
    : FontSettingAction(context, u"Font", {}, false, u"fl.action.fontDescription"), fontCB_(make<FontList>())
{
    if (const Ref<platform::SharedStore> store = ContextManager::getShared()) {
        // Empty parts are skipped, so an empty entry in the store gives no names instead of a
        // blank one.
        for (const QString& name : store->get(kLastFonts).text().string().split(u';', Qt::SkipEmptyParts))
            lastFonts_.emplace_back(name);
    }
}

void FontAction::constructed()
{
    FontSettingAction::constructed();
    // The rows need the action to find the end of the upper names, so the list gets it before it
    // is added as a component.
    as<FontList>(fontCB_)->action = this;
    fontCB_->setName(u"Font");
    fontCB_->setWidth(120);
    fontCB_->setRowCount(15);
    fontCB_->listen(platform::on::change, Handler(this, u"run", [this](Event& event) { run(&event); }));
    addComponent(*fontCB_, true);
    initFonts();
}

int FontAction::fontListIndex() const
{
    // With three last fonts, this is 3 if the current one is among them and 4 if it isn't, since
    // it then gets a row of its own. It must agree with what initFonts() puts on top.
    return lastFonts_.empty() || !currFont_ ? 0 : int(lastFonts_.size()) + !contains(lastFonts_, currFont_);
}

void FontAction::initFonts()
{
    const List<Text> fonts = ContextManager::getFonts();
    std::vector<Text> names =
        fonts && !fonts->isEmpty() ? fonts->items() : std::vector{ContextManager::getString(u"Default")};

    // With fonts A to E, last fonts C, A and current A, the full list shrinks to B, D, E, the last
    // fonts become A, C, and the result is A, C, B, D, E with the line above B. A current font
    // that isn't among the last ones goes to the very top, and isn't taken out of the full list.
    if (fontListIndex() > 0) {
        std::erase_if(names, [&](const Text& name) { return contains(lastFonts_, name); });
        std::stable_partition(lastFonts_.begin(), lastFonts_.end(),
                              [&](const Text& name) { return name == currFont_; });
        names.insert(names.begin(), lastFonts_.begin(), lastFonts_.end());

        if (lastFonts_.front() != currFont_)
            names.insert(names.begin(), currFont_);
    }

    // The items are only set if they have changed, since this would close an open list.
    if (std::vector<Value> items(names.begin(), names.end());
        !fontCB_->items() || items != fontCB_->items()->items()) {
        fontCB_->setItems(make<ValueList>(std::move(items)));
        showFont(currFont_.orElse(DEFAULT_FONT));
    }
}

void FontAction::selectFont(const Text& name)
{
    const Ref<platform::SharedStore> store = ContextManager::getShared();

    // A font that is already remembered needs no new entry; initFonts() moves it to the front once
    // it is current.
    if (!store || contains(lastFonts_, name))
        return;

    lastFonts_.insert(lastFonts_.begin(), name);
    // The minimum keeps resize() from padding a short list with blank names. With A, B, C
    // remembered, choosing D leaves D, A, B.
    lastFonts_.resize(std::min<std::size_t>(lastFonts_.size(), MAX_FONTS));
    QStringList names;

    for (const Text& each : lastFonts_)
        names << each.string();

    store->put(kLastFonts, Text(names.join(u';')));
    initFonts();
}

void FontAction::showFont(const Text& name)
{
    // While the list is open the user is choosing, so the selection is left alone.
    if (!fontCB_->isOpen())
        showIn(*fontCB_, name);
}

void FontAction::populateFormat(const FormatContainer&)
{
    // Set before initFonts(), which orders the upper names by it.
    currFont_ = currentFont().value_or(ZandleFont()).getName().orElse(DEFAULT_FONT);
    initFonts();
    showFont(currFont_);
}

void FontAction::apply(FormatContainer& format)
{
    // Without a chosen item, the format's own font is cleared, and nothing is remembered.
    if (fontCB_->selectedIndex() < 0)
        return format.setFontValue({});

    currFont_ = fontCB_->selectedItem().text();
    applySetting(format, {.name = currFont_});
    selectFont(currFont_);
}

// ---- The size.

Ref<ComboBox2> FontSizeAction::createBox()
{
    const auto box = make<SizeBox>();
    const Handler chosen(this, u"run", [this](Event& event) { run(&event); });
    box->setName(u"Font Size");
    box->setEditable(true);
    box->setTextChangeOn(false);
    box->setRowCount(15);
    box->setItems(GUITool::getFontSizes());
    box->setSelectedIndex(GUITool::dataIndexOf(12, box->items()));
    box->listen(platform::on::change, chosen);
    // Key releases arrive here as well as changes; actionPerformed() sorts out those that count.
    box->listen(platform::on::keyUp, chosen);
    addComponent(*box, true);
    return box;
}

void FontSizeAction::actionPerformed(Event* event)
{
    // When Enter was used to choose from the list, the size has already been set.
    const auto* key = as<platform::KeyEvent>(event);

    if (!key || (key->code == platform::key::enter && !key->owner))
        FontSettingAction::actionPerformed(event);
}

List<Text> FontSizeAction::getIDs() const
{
    const List<Text> keys = FontSettingAction::getIDs();
    keys->add(kInvalidSize);
    return keys;
}

void FontSizeAction::populateFormat(const FormatContainer&)
{
    const double size = currentFont().value_or(ZandleFont()).getSize();

    // Before createBox() there is no box to fill.
    if (auto* box = as<ComboBox2>(getComponent()))
        showIn(*box, platform::numberText(size > 0 ? size : DEFAULT_FONT_SIZE));
}

void FontSizeAction::apply(FormatContainer& format)
{
    const auto* box = as<ComboBox2>(getComponent());
    // Without a box the size is NaN. Both comparisons below are then false, so there is no alert,
    // but the default size is still applied.
    const double size = box ? platform::readInt(box->text()) : kNaN;

    if (size < 1 || size > kLargestSize)
        AlertManager::alert(ContextManager::getString(kInvalidSize));

    // Typing 0 or 2000 brings the alert, and then the default size is set instead of the typed
    // one.
    applySetting(format, {.size = size >= 1 && size <= kLargestSize ? size : DEFAULT_FONT_SIZE});
}

// ---- Bold, italic, underline.

bool FontStyleAction::hasStyle() const
{
    return currentFont().value_or(ZandleFont()).getStyle() & bit_;
}

// A click has already toggled the button. With a key, the present font decides, since the button may be
// outdated.
void FontStyleAction::actionPerformed(Event* event)
{
    // Has to come before the base call, because apply() reads isSelected(). With Ctrl+B on bold
    // text, hasStyle() is true, so the button is deselected and apply() passes false for the bit.
    if (!as<platform::PointerEvent>(event))
        setSelected0(!hasStyle());

    FontSettingAction::actionPerformed(event);
}

void FontStyleAction::apply(FormatContainer& format)
{
    applySetting(format, {.style = double(bit_), .apply = isSelected()});
}

}  // namespace fl
