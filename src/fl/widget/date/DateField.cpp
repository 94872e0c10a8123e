/*
 * Joins a text input handed in by its maker with a calendar icon that lies over the input's right
 * end. The input refuses text that can't become a date and its change events are stopped, a tap on
 * the icon calls changeChooserVisible(), and enabling, focus and tab order are passed on to the
 * parts. placeDatelist() lays both out from the icon's current size, and
 * getAccessibilityProperties() builds its reading from the input's text and focus.
 */
#include "fl/widget/date/DateField.h"

#include "fl/ContextManager.h"
#include "fl/util/XSchema.h"
#include "fl/widget/date/DateText.h"
#include "fl/widget/image/Image2.h"
#include "platform/control/input/TextInput.h"
#include "platform/display/Filter.h"

namespace fl {

namespace {

constexpr double kIcon = 16;

}  // namespace

DateField::DateField(const Ref<platform::TextInput>& datelist, bool mouseConsumed, bool keysConsumed,
                     bool transparent)
    : UIComponent2(mouseConsumed, keysConsumed, transparent),
      type_(XSchema::TIME_INSTANT),
      datelist_(datelist),
      dateBtn_(make<Image2>())
{
    // The input is used at once, so it can't be null.
    datelist_->setName(u"datelist");
    datelist_->setPrompt(DateText::PLACEHOLDER);
    datelist_->field().setPermitted(u"0-9-");
    datelist_->listen(on::textInput, Handler(this, &DateField::textChanged));
    // Typing isn't a change yet.
    datelist_->listen(on::change, Handler(this, u"typed", [](Event& event) { event.stop(); }));
    own::dressPart(*datelist_, *this);
    addChild(datelist_);

    dateBtn_->setExplicitSize(kIcon, kIcon);
    dateBtn_->setSmooth(true);
    dateBtn_->setSource(style(u"calendarIcon"));
    dateBtn_->listen(on::press, Handler(this, &DateField::dateButtonDown));
    dateBtn_->listen(on::tap, Handler(this, &DateField::dateButtonUp));
    // Presses on the icon must not reach what lies around the field.
    for (const Name type : {on::release, on::click})
        dateBtn_->listen(type, Handler(this, u"own", [](Event& event) { event.stop(); }));
    addChild(dateBtn_);
}

platform::TextInput& DateField::datelist() const
{
    return *datelist_;
}

Image2& DateField::dateBtn() const
{
    return *dateBtn_;
}

const Text& DateField::getDatelist() const
{
    return datelist_->text();
}

void DateField::textChanged(platform::TextInputEvent& input)
{
    // Judges the text as it would stand after this input, not the typed part alone, and cancels
    // the input if that text isn't possible.
    if (!DateText::isPossible(DateText::after(datelist_->field(), input)))
        input.cancel();
}

bool DateField::isEditable() const
{
    return datelist_->field().isEditable();
}

void DateField::setEditable(bool editable)
{
    datelist_->field().setEditable(editable);
}

void DateField::setEnabled(bool enabled)
{
    UIComponent2::setEnabled(enabled);
    datelist_->setEnabled(enabled);
    dateBtn_->setTakesPointer(enabled);
    dateBtn_->setFilters(enabled ? std::vector<platform::Filter>()
                                 : std::vector<platform::Filter>{platform::ColourMatrix::grey()});
}

void DateField::initFocus()
{
    datelist_->setFocus();
}

void DateField::setFocusIndex(double index)
{
    // No index is NaN here and -1 in the input; getFocusIndex() turns any negative index back into
    // NaN.
    datelist_->setTabIndex(std::isnan(index) ? -1 : int(index));
}

double DateField::getFocusIndex() const
{
    const int index = datelist_->tabIndex();
    return index < 0 ? kNaN : index;
}

void DateField::dateButtonDown(platform::PointerEvent& event)
{
    event.stop();
}

void DateField::dateButtonUp(platform::PointerEvent& event)
{
    event.stop();
    changeChooserVisible();
}

EntryReading DateField::getAccessibilityProperties() const
{
    const auto text = [](const Text& key) { return ContextManager::getString(key); };
    const bool hasDay = datelist_->isVisible() && getDatelist().isFilled();
    const Text day = hasDay ? text(u"Value") + u": " + getDatelist() + u". " : Text(u"");
    EntryReading reading{.value = day};
    reading.type = type_ == XSchema::TIME   ? text(u"Time")
                   : type_ == XSchema::DATE ? text(u"Date")
                                            : text(u"Date and Time");
    // Without the focus only the value and type are given. With it, name and description follow,
    // and the description begins with the day, as in "Value: 2024-05-01. ", or says that there is
    // none.
    if (!datelist_->field().hasFocus())
        return reading;
    reading.name = text(u"Date Input") + u". ";
    reading.description = (day.isFilled() ? day : text(u"No Date Value") + u". ") +
                          text(u"viewer.viewsheet.acc.dateEnter") + u". ";
    return reading;
}

void DateField::setIconScale(double scale)
{
    dateBtn_->setExplicitSize(kIcon * scale, kIcon * scale);
}

void DateField::placeDatelist(double width, double height)
{
    // With an icon of 16, a height of 22 gives a gap of 3 and a right padding of 16 + 3 = 19. At a
    // height of 60 the gap is 22, but the padding stops at 16 + 5 = 21. A field lower than the
    // icon gets a gap of 0.
    const double gap = std::max(0.0, std::trunc((height - dateBtn_->height()) / 2));
    // Keeps the icon at the end, even in a high field.
    const double right = dateBtn_->width() + std::min(gap, std::trunc(dateBtn_->width() / 3));
    datelist_->setActualSize(width, height);
    datelist_->setStyle(u"paddingRight", right);
    dateBtn_->move(width - right, gap);
    // A finger hits the whole end of the field.
    dateBtn_->setHitMargin(gap, dateBtn_->width(), gap, right - dateBtn_->width());
}

}  // namespace fl
