/*
 * Shows an hour, a minute and a second in three text fields, with a choice for the half of the
 * day, and converts between these and a 24-hour `ZandleTime`. The fields are the only store:
 * `setTime` writes them and `time` reads them. Numbers are limited while they are typed, but
 * listeners hear of them only on Enter. `parts` fixes the order from left to right on which the
 * tab indexes depend.
 */
#include "fl/widget/date/TimeMC.h"

#include "fl/ContextManager.h"
#include "fl/widget/date/DateText.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/TextInput2.h"

namespace fl {

using platform::readInt;

namespace {

constexpr double kHeight = 22;
constexpr double kField = 24;
constexpr double kColon = 5;
constexpr double kChoice = 44;
constexpr double kGap = 2;
constexpr double kFields = 3 * kField + 2 * kColon + kGap;

}  // namespace

TimeMC::TimeMC()
    : hour_(newField(u"hour", u"hh", 12)),
      minute_(newField(u"minute", u"mm", 59)),
      second_(newField(u"second", u"ss", 59)),
      colon1_(newColon()),
      colon2_(newColon()),
      apmCB_(make<ComboBox2>())
{
    for (platform::Component* part : parts())
        own::dressPart(*part, *this);
    apmCB_->listen(on::change, Handler(this, TIME_CHANGED, [this] { send(TIME_CHANGED); }));
    addChild(apmCB_);
}

Ref<TextInput2> TimeMC::newField(const Text& name, const Text& prompt, int most)
{
    const Ref<TextInput2> field = make<TextInput2>();
    field->setName(name);
    field->setStyleName(u"timeField");
    field->setPrompt(prompt);
    field->field().setPermitted(u"0-9");
    field->field().setMaxLength(2);
    // The check sees the text as it would become. In the hour, a "3" after "1" is refused, because
    // 13 is more than 12. An emptied field reads as NaN, which isn't greater than anything, and
    // passes.
    field->listen(on::textInput, Handler(this, Name(name), [field = field.get(), most](Event& event) {
                      const auto& input = dynamic_cast<platform::TextInputEvent&>(event);
                      if (readInt(DateText::after(field->field(), input)) > most)
                          event.cancel();
                  }));
    // Typing isn't a change yet.
    field->listen(on::change, Handler(this, u"typed", [](Event& event) { event.stop(); }));
    // With all of it selected, the next digit replaces the old number. Otherwise a full field
    // would take no more, as it holds two characters.
    field->listen(on::focusIn,
                  Handler(this, u"focus", [field = field.get()] { field->field().selectAll(); }));
    field->listen(on::enterKey, Handler(this, u"enter", [this] { send(TIME_CHANGED); }));
    addChild(field);
    return field;
}

std::array<platform::Component*, 4> TimeMC::parts() const
{
    return {hour_.get(), minute_.get(), second_.get(), apmCB_.get()};
}

Ref<Label2> TimeMC::newColon()
{
    const Ref<Label2> colon = make<Label2>();
    colon->setStyleName(u"timeColon");
    colon->setText(u":");
    colon->setCentred(true);
    // Its margins reach over the fields beside it and would otherwise catch presses meant for
    // them.
    colon->setTakesPointer(false);
    colon->borrowStyles(*this, {u"fontFamily", u"fontSize"});
    addChild(colon);
    return colon;
}

// ---- The value.

std::optional<ZandleTime> TimeMC::time() const
{
    const double hour = readInt(hour_->text()), minute = readInt(minute_->text()),
                 second = readInt(second_->text());
    if (std::isnan(hour) && std::isnan(minute) && std::isnan(second))
        return {};
    // 12 is the zero of each half: "12" gives 0 in the morning and 12 in the afternoon, and "7" in
    // the afternoon gives 19. An index other than 1 counts as morning.
    const double onClock = std::isnan(hour) || hour == 12 ? 0 : hour;
    return ZandleTime(apmCB_->selectedIndex() == 1 ? onClock + 12 : onClock, minute, second);
}

void TimeMC::setTime(const std::optional<ZandleTime>& time)
{
    // Without a time the text is empty, whatever number is passed below.
    const auto text = [&](int part) { return time ? platform::numberText(part) : Text(u""); };
    const int hour = time ? time->getHour() : 0;
    // Hours 0 and 12 both show as 12, and 15 shows as 3.
    hour_->setText(text(hour % 12 == 0 ? 12 : hour % 12));
    minute_->setText(text(time ? time->getMinute() : 0));
    second_->setText(text(time ? time->getSecond() : 0));
    // Without a time, the half of the day stays as it was.
    if (time)
        apmCB_->setSelectedIndex(hour < 12 ? 0 : 1);
}

bool TimeMC::isValidValue() const
{
    const auto isFilled = [](const Ref<TextInput2>& field) { return !std::isnan(readInt(field->text())); };
    return isFilled(hour_) && isFilled(minute_) && isFilled(second_);
}

void TimeMC::setEnabled(bool enabled)
{
    UIComponent2::setEnabled(enabled);
    for (platform::Component* part : parts())
        part->setEnabled(enabled);
    // The colons aren't among `parts`, so they need their own loop.
    for (const Ref<Label2>& colon : {colon1_, colon2_})
        colon->setEnabled(enabled);
}

// ---- Focus: Tab goes through the fields from left to right.

void TimeMC::initFocus()
{
    hour_->setFocus();
}

void TimeMC::setFocusIndex(double index)
{
    // Index 3 gives 3, 4, 5 and 6. NaN gives -1 throughout, which `getFocusIndex` turns back into
    // NaN.
    for (platform::Component* part : parts())
        part->setTabIndex(std::isnan(index) ? -1 : int(index++));
}

double TimeMC::getFocusIndex() const
{
    const int index = hour_->tabIndex();
    return index < 0 ? kNaN : index;
}

// ---- Texts.

void TimeMC::localize()
{
    const Ref<ValueList> items = make<ValueList>();
    // The order matters: `time` and `setTime` take index 0 for AM and 1 for PM.
    for (const Text& text : DateNames::localized(DateNames::meridians()))
        items->add(text);
    apmCB_->setItems(items);
}

EntryReading TimeMC::getAccessibilityProperties() const
{
    const auto text = [](const Text& key) { return ContextManager::getString(key) + u". "; };
    const Text tab = text(u"viewer.viewsheet.acc.timeTab");
    const std::pair<const Ref<TextInput2>&, Text> fields[] = {
        {hour_, u"Hour"}, {minute_, u"Minute"}, {second_, u"Second"}};
    // An empty field gives its prompt, such as "hh", as its value.
    for (const auto& [field, name] : fields) {
        if (field->hasFocus())
            return {.name = text(name),
                    .description = text(u"viewer.viewsheet.acc.typeValue") + tab,
                    .value = field->text().isFilled() ? field->text() : field->prompt()};
    }
    if (apmCB_->hasFocus())
        return {.name = text(u"viewer.viewsheet.acc.timeAMPM"),
                .description = text(u"viewer.viewsheet.acc.comboUpDown") + tab,
                .value = apmCB_->text()};
    // `time()` may be dereferenced only because `isValidValue` was true.
    return {.description = tab, .value = isValidValue() ? time()->toString2() : Text(u"")};
}

// ---- Layout.

void TimeMC::measure()
{
    // At scale 1 this is 3 * 24 + 2 * 5 + 2 + 44 = 128.
    setMeasured((kFields + kChoice) * styleNumber(u"markScale", 1), kHeight);
}

void TimeMC::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    // On a sheet, it fills its object and grows with the fonts.
    const double scale = styleNumber(u"markScale", 1);
    const double high = style(u"markScale") ? height : kHeight;
    double x = 0;
    // `x` advances by the scaled width alone, so `around` widens a part on both sides without
    // shifting those after it.
    const auto place = [&](platform::Component& part, double partWidth, double around = 0) {
        part.move(x - around, 0);
        part.setActualSize(partWidth * scale + 2 * around, high);
        x += partWidth * scale;
    };
    // The margin of the text may overlap the fields.
    const double around = platform::TextField::kInset;
    place(*hour_, kField);
    place(*colon1_, kColon, around);
    place(*minute_, kField);
    place(*colon2_, kColon, around);
    place(*second_, kField);
    x += kGap * scale;
    // The choice gets what is left, but at least 44: at width 200 and scale 1, the fields use 84
    // and it gets 116. The division undoes the scaling in `place`.
    place(*apmCB_, std::max(kChoice, (width - x) / scale));
}

}  // namespace fl
