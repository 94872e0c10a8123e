/*
 * Builds a form row out of optional parts and lays them out, draws its ground and handles touch
 * and typing. The parts are made on demand, and disabledChanged, setText and showSelected bring a
 * new part up to the state that was stored before it existed. updateDisplayList narrows a free
 * span from both ends: mark, sign and switch or label take their room first, then the texts, then
 * the field or value. With a text field, focusIn and focusOut frame the edit, adding and removing
 * the listeners that the clear icon and a press elsewhere need.
 */
#include "mobile/components/StyleLabel.h"

#include "fl/widget/base/HitMargin.h"
#include "platform/app/Application.h"
#include "platform/control/Icon.h"
#include "platform/control/KeyTaps.h"
#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/control/button/CheckBox.h"
#include "platform/control/input/TextInput.h"
#include "platform/data/Numbers.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace mobile {

using platform::Edges;
using platform::Label;
using platform::TextInput;
using Side = Selector::Side;

namespace {

// These are pixels at the lowest density.
constexpr double SELECTDISPLAY_WIDTH = 30;
// Stands above, between and below the lines of text.
constexpr double LINEGAP = 10;
// Is used across the row: it keeps the value away from the right end of its room.
constexpr double VERTICALGAP = 10;
// Lies between the end of the field and the clear icon.
constexpr double kClearGap = 30;
constexpr double kTextGap = 10;

constexpr double kPressedAlpha = 0.3;

// Heights are in real pixels of the current density, so they must not go through scaled() again.
// Without a stage the density counts as 160, which gives 28 + 160 / 16 = 38.
double minimumHeight()
{
    switch (const int density = platform::Stage::current() ? platform::Stage::current()->density() : 160) {
        case 480:
            return 114;
        case 320:
            return 76;
        case 240:
            return 57;
        default:
            return 28 + density / 16.0;
    }
}

double scaled(double size)
{
    return size * platform::densityScale();
}

// A part that was not made reads as an empty text.
Text textOfLabel(const Ref<Label>& label)
{
    return label ? label->text() : Text();
}

// An empty label still has the height of a line.
platform::Size sizeOf(const Ref<Label>& label)
{
    const platform::Size size = label ? label->preferredSize() : platform::Size();
    return textOfLabel(label).isFilled() ? size : platform::Size{0, size.height};
}

// Places a part in the middle of the row's height.
void place(platform::Component& part, double x, double width, double rowHeight)
{
    // A part taller than the row is cut to the row's height. In a row of 60, a part of 20 stands
    // at y = 20, and one of 80 gets height 60 at y = 0. Rounding keeps the part on whole pixels.
    const double height = std::min(part.preferredHeight(), rowHeight);
    part.setActualSize(std::max(0.0, width), height);
    part.move(std::round(x), std::round((rowHeight - height) / 2));
}

}  // namespace

StyleLabel::StyleLabel(const Text& label, bool supportSelect, bool selected) : selected_(selected)
{
    setPercentWidth(100);
    setMinHeight(minimumHeight());
    // The title must be made before the other parts: disabledChanged uses label_ without a check,
    // and adding a mark or a component calls it.
    display(label_, u"styleLabelLabel").setText(label);
    setSupportSelect(supportSelect);
    listen(on::press, Handler(this, &StyleLabel::pressed));
    listen(on::release, Handler(this, &StyleLabel::released));
    listen(on::out, Handler(this, &StyleLabel::letGo));
    platform::addKeyTaps(*this);
    setCanFocus(false);
}

// Tab only stops at rows that do something when they are tapped.
void StyleLabel::listenerAdded(Name type)
{
    Component::listenerAdded(type);
    // makeTextInput stores the field before it listens for taps, so that its own listener doesn't
    // make the row a focus stop beside the field.
    if (type == on::tap && !textInput())
        setCanFocus(true);
}

// ---- Texts.

Label& StyleLabel::display(Ref<Label>& label, Name styleName)
{
    // The parameter refers to the member itself, so the first call fills label_, message_ or
    // value_ and later calls reuse it. The style name counts only at that first call.
    if (!label) {
        label = make<Label>();
        label->setStyleName(styleName);
        label->setTakesPointer(false);
        addChild(label);
        // Gives the new label the opacity of a row that may already be disabled.
        disabledChanged();
    }
    return *label;
}

Text StyleLabel::label() const
{
    return label_->text();
}

void StyleLabel::setLabel(const Text& label)
{
    label_->setText(label);
}

Name StyleLabel::labelStyleName() const
{
    return label_->styleName();
}

void StyleLabel::setLabelStyleName(Name name)
{
    label_->setStyleName(name);
}

Text StyleLabel::message() const
{
    return textOfLabel(message_);
}

void StyleLabel::setMessage(const Text& message)
{
    // An empty text removes the label, as measure and layout count a second line whenever message_
    // exists. The exchange empties the field first, while the temporary reference keeps the label
    // alive until removeChild returns.
    if (message.isFilled())
        display(message_, u"styleLabelMessage").setText(message);
    else if (message_)
        removeChild(std::exchange(message_, {}).get());
}

Text StyleLabel::value() const
{
    return textOfLabel(value_);
}

void StyleLabel::setValue(const Text& value)
{
    // Unlike a message, an empty value keeps its label, so the layout goes on reserving the gaps
    // for it.
    display(value_, u"styleLabelValue").setText(value);
}

// ---- What it holds.

void StyleLabel::setComponent(Part part)
{
    // A second call is ignored, whichever part it asks for.
    if (part == Part::none || component_)
        return;
    if (part == Part::textInput)
        makeTextInput();
    else if (part == Part::label)
        component_ = make<Label>();
    else
        component_ = make<platform::ToggleSwitch>();
    addChild(component_);
    // The text and selection may have been set before the part existed, so they are handed over
    // now.
    setText(text_);
    showSelected();
    disabledChanged();
}

void StyleLabel::makeTextInput()
{
    const Ref<TextInput> input = make<TextInput>();
    input->setStyleName(u"styleLabelInput");
    input->listen(on::focusIn, Handler(this, &StyleLabel::focusIn));
    input->listen(on::focusOut, Handler(this, &StyleLabel::focusOut));
    input->setPrompt(textPrompt_);
    input->field().setMasked(displayAsPassword_);
    // Has to come before the tap listener below, because listenerAdded asks textInput() whether
    // the row holds a field.
    component_ = input;
    // The whole row leads into the field.
    listen(on::tap, Handler(this, u"type", [this] {
               if (!disabled_)
                   component_->setFocus();
           }));

    const auto clear = make<fl::HitMargin<platform::Icon>>(style(u"textClearIcon"));
    clear->setStyleName(u"styleLabelSign");
    clear->setTakesPointer(true);
    // Stays hidden until an edit begins; textChanged then shows it as long as there is text.
    clear->setVisible(false);
    const double margin = scaled(8);
    clear->setHitMargin(margin, margin, margin, margin);
    clearIcon_ = clear;
    addChild(clearIcon_);
}

TextInput* StyleLabel::textInput() const
{
    // Null both without a component and with one of another kind, so callers use the result as
    // their test.
    return dynamic_cast<TextInput*>(component_.get());
}

Text StyleLabel::text() const
{
    // Reads the live field, so typed text is included; text_ holds only what was last set through
    // setText.
    if (const TextInput* input = textInput())
        return input->text();
    const auto* label = dynamic_cast<const Label*>(component_.get());
    return label ? label->text() : Text();
}

void StyleLabel::setText(const Text& text)
{
    text_ = text;
    if (TextInput* input = textInput())
        input->setText(text);
    else if (auto* label = dynamic_cast<Label*>(component_.get()))
        label->setText(text);
}

void StyleLabel::setTextPrompt(const Text& prompt)
{
    textPrompt_ = prompt;
    if (TextInput* input = textInput())
        input->setPrompt(prompt);
}

bool StyleLabel::displayAsPassword() const
{
    // Tells the state of the actual field: it is false while there is no field, even if masking
    // was already requested for a later one.
    const TextInput* input = textInput();
    return input && input->field().isMasked();
}

void StyleLabel::setDisplayAsPassword(bool masked)
{
    displayAsPassword_ = masked;
    if (TextInput* input = textInput())
        input->field().setMasked(masked);
}

// ---- The mark.

void StyleLabel::setSupportSelect(bool supports)
{
    // A mark can only be added; passing false leaves an existing one in place.
    if (!supports || selector_)
        return;
    selector_ = make<Selector>();
    selector_->setSelected(selected_);
    selector_->setTakesPointer(false);
    addChild(selector_);
    disabledChanged();
}

bool StyleLabel::isSelected() const
{
    // A switch keeps its own state, which can differ from selected_ once the user has moved it, so
    // the switch is asked first.
    const auto* toggle = dynamic_cast<const platform::ToggleSwitch*>(component_.get());
    return toggle ? toggle->isSelected() : selected_;
}

void StyleLabel::setSelected(bool selected)
{
    if (std::exchange(selected_, selected) != selected)
        showSelected();
}

void StyleLabel::showSelected()
{
    if (selector_)
        selector_->setSelected(selected_);
    if (auto* toggle = dynamic_cast<platform::ToggleSwitch*>(component_.get()))
        toggle->setSelected(selected_);
}

void StyleLabel::setToggle(bool toggle)
{
    toggle_ = toggle;
    // Turning toggling off keeps the row focusable if a tap listener still gives it something to
    // do.
    setCanFocus(toggle || hasListener(on::tap));
}

void StyleLabel::setSelectAlignment(Side side)
{
    if (std::exchange(selectAlignment_, side) != side)
        requestLayout();
}

void StyleLabel::setDecorator(bool decorator)
{
    // A sign can only be added; passing false leaves an existing one in place.
    if (!decorator || decorator_)
        return;
    decorator_ = make<platform::Icon>(style(u"decoratorIcon"));
    decorator_->setStyleName(u"styleLabelSign");
    addChild(decorator_);
}

platform::Icon* StyleLabel::getDecorator() const
{
    return decorator_.get();
}

void StyleLabel::setUnderlined(bool underlined)
{
    if (std::exchange(underlined_, underlined) != underlined)
        requestLayout();
}

void StyleLabel::setDisable(bool disabled)
{
    if (std::exchange(disabled_, disabled) != disabled)
        disabledChanged();
}

void StyleLabel::disabledChanged()
{
    // Each part gets the state in its own way: the texts by opacity, the mark through setDisable,
    // the component through setEnabled. It also runs whenever a part is added, so parts may still
    // be missing here.
    setTabStop(!disabled_);
    const double opacity = disabled_ ? platform::disabledOpacity(*this) : 1;
    label_->setOpacity(opacity);
    if (message_)
        message_->setOpacity(opacity);
    if (selector_)
        selector_->setDisable(disabled_);
    if (component_)
        component_->setEnabled(!disabled_);
}

// Three rows get the top and bottom radii 6/0, 0/0 and 0/6, with lines under the first two. A
// single row is both first and last: it gets 6/6 and no line. An empty list does nothing.
void StyleLabel::join(const std::vector<StyleLabel*>& rows)
{
    for (StyleLabel* row : rows) {
        const bool isFirst = row == rows.front(), isLast = row == rows.back();
        row->setStyle(u"topRadius", isFirst ? 6 : 0);
        row->setStyle(u"bottomRadius", isLast ? 6 : 0);
        row->setUnderlined(!isLast);
    }
}

// ---- A finger on the row. What the row contains shows for itself that it is touched.

void StyleLabel::pressed()
{
    if (disabled_ || component_)
        return;
    setStyle(u"backgroundAlpha", kPressedAlpha);
    pressed_ = true;
}

void StyleLabel::released()
{
    if (disabled_)
        return;
    letGo();
    if (toggle_)
        setSelected(!isSelected());
}

void StyleLabel::letGo()
{
    // Only a row that pressed() has dimmed is set back, so an out or release without such a press
    // leaves the style alone.
    if (std::exchange(pressed_, false))
        setStyle(u"backgroundAlpha", 1);
}

// ---- Typing.

void StyleLabel::focusIn()
{
    alignInput(true);
    component_->listen(on::change, Handler(this, &StyleLabel::textChanged));
    // A field that already holds text shows its clear icon at once, without waiting for the first
    // change.
    textChanged();
    stage()->listen(on::press, Handler(this, &StyleLabel::pressedAnywhere), {.capture = true});
    // The touch that started the edit may continue over the icon that it made appear, so the icon reacts only
    // later.
    clearDelay_ = make<Timer>(100, 1, Callback<>(this, [this] {
                                  clearIcon_->listen(on::press, Handler(this, &StyleLabel::clearPressed));
                              }));
    clearDelay_->start();
}

void StyleLabel::focusOut()
{
    // The last argument matches the capture option with which focusIn registered the listener.
    platform::Stage::current()->unlisten(on::press, Handler(this, &StyleLabel::pressedAnywhere), true);
    clearDelay_.reset();
    clearIcon_->unlisten(on::press, Handler(this, &StyleLabel::clearPressed));
    component_->unlisten(on::change, Handler(this, &StyleLabel::textChanged));
    alignInput(false);
    showClearIcon(false);
}

void StyleLabel::textChanged()
{
    showClearIcon(text().isFilled());
}

void StyleLabel::clearPressed(platform::PointerEvent& event)
{
    event.stop();
    setText(u"");
    // Hides the icon directly, without relying on the field to report a change that was made by
    // code.
    showClearIcon(false);
}

void StyleLabel::pressedAnywhere()
{
    // A press inside the row, such as one on the clear icon, must not end the edit.
    if (!platform::mouseIn(*this))
        platform::FocusManager::clearFocus();
}

// While a text is being edited, it is aligned left.
void StyleLabel::alignInput(bool isEdited)
{
    component_->setStyle(u"textAlign", isEdited ? Value(u"left") : Value());
}

void StyleLabel::showClearIcon(bool shows)
{
    // On iOS, fields have such an icon of their own.
    clearIcon_->setVisible(shows && !platform::Application::current().readings().isIOS);
    // The field ends further left while the icon is visible, so its width has to be worked out
    // again.
    requestLayout();
}

// ---- Looks.

void StyleLabel::styleChanged(Name key)
{
    Component::styleChanged(key);
    // The contained part knows the row's textColor under the name color.
    if (component_ && key == u"textColor")
        component_->setStyle(u"color", style(key));
}

void StyleLabel::measure()
{
    // The width is that of the wider line plus paddings and parts. At scale 1, a title of 100, a
    // message of 140, paddings of 10 on both sides and a value of 50 give 140 + 20 + 10 + 50 =
    // 220; a mark adds 30. The height has three gaps with a message and two without.
    const Edges padding = platform::paddingOf(*this);
    const platform::Size label = sizeOf(label_), message = sizeOf(message_);
    double width = std::max(label.width, message.width) + padding.left + padding.right;
    for (const Ref<Component>& part : std::initializer_list<Ref<Component>>{value_, component_, decorator_}) {
        if (part)
            width += scaled(kTextGap) + part->preferredWidth();
    }
    if (selector_)
        width += scaled(SELECTDISPLAY_WIDTH);
    // There is a gap above and below each line.
    const double gaps = scaled(LINEGAP) * (message_ ? 3 : 2);
    setMeasured(width, label.height + message.height + gaps);
}

void StyleLabel::updateDisplayList(double width, double height)
{
    // Comes before the width check, so that a row without width still loses its old drawing.
    drawGround(width, height);
    if (!(width > 0))
        return;
    const Edges padding = platform::paddingOf(*this);
    // The two ends of the free span; each part placed below moves one of them inwards, so the
    // order of the steps decides who stands outermost.
    double left = padding.left, right = width - padding.right;

    // Overwrites the stored side, so a right alignment set earlier is lost once the row has such a
    // part.
    if (decorator_ || component_)
        selectAlignment_ = Side::left;
    if (selector_) {
        const double mark = scaled(SELECTDISPLAY_WIDTH);
        const bool isLeft = selectAlignment_ == Side::left;
        // The mark gets the full height because it centres its icon itself.
        selector_->setActualSize(mark, height);
        selector_->move(isLeft ? left : right - mark, 0);
        (isLeft ? left : right) += isLeft ? mark : -mark;
    }
    // Takes room from the right end, and no more than is left. With right at 300, a sign of 20
    // covers 280 to 300, and a switch of 50 then covers 230 to 280.
    const auto placeRight = [&](Component& part) {
        const double room = std::min(part.preferredWidth(), right - left);
        right -= room;
        place(part, right, room, height);
    };
    if (decorator_)
        placeRight(*decorator_);
    if (component_ && !textInput())
        placeRight(*component_);

    // A long title leaves up to half of the row to the value beside it.
    double labelRoom = std::max(0.0, right - left);
    // An idle, empty field without a prompt leaves the title all the room. For a value at scale 1,
    // a room of 200 and a value of 60 leave the title max(100, 200 - 60 - 20) = 120; a value of
    // 150 leaves it half, 100.
    if (const TextInput* input = textInput();
        input && (input->field().hasFocus() || input->text().isFilled() || textPrompt_.isFilled()))
        labelRoom /= 2;
    else if (value_)
        labelRoom =
            std::max(labelRoom / 2, labelRoom - value_->preferredWidth() - scaled(kTextGap + VERTICALGAP));

    const platform::Size label = sizeOf(label_), message = sizeOf(message_);
    const double labelWidth = std::min(label.width, labelRoom);
    // The message isn't held to labelRoom; it may run up to the right end of the free span.
    const double messageWidth = std::min(message.width, std::max(0.0, right - left));
    const Text align = styleText(u"labelAlign");
    double x = left;
    // Centring uses the whole row between its paddings, not the free span, so a mark or switch
    // doesn't shift the title.
    if (align == u"center")
        x = std::round(padding.left + (width - padding.left - padding.right - labelWidth) / 2);
    else if (align == u"right")
        x = right - labelWidth;
    // Title and message are centred as one block: in a height of 76 without paddings, lines of 20
    // and 16 with a gap of 10 make 46, so y is 15.
    const double lines = label.height + (message_ ? message.height + scaled(LINEGAP) : 0);
    const double y = std::round(padding.top + (height - padding.top - padding.bottom - lines) / 2);
    label_->setActualSize(labelWidth, label.height);
    label_->move(x, y);
    if (message_) {
        message_->setActualSize(messageWidth, message.height);
        message_->move(x, y + label.height + scaled(LINEGAP));
    }

    const double textWidth = std::max(labelWidth, messageWidth);
    // With no text at all, the field or value starts at the left end without a gap.
    const double start = textWidth > 0 ? x + textWidth + scaled(kTextGap) : left;
    if (TextInput* input = textInput()) {
        double end = right;
        // With right at 300 and an icon of 20 at scale 1, the icon stands at 280 and the field
        // ends at 300 - 20 - 30 = 250.
        if (clearIcon_->isVisible()) {
            const double icon = clearIcon_->preferredWidth();
            place(*clearIcon_, right - icon, icon, height);
            end -= icon + scaled(kClearGap);
        }
        input->setActualSize(std::max(0.0, end - start), height);
        input->move(start, 0);
    }
    if (value_) {
        // The value ends one gap before the right end and gives way at its left: with right at 300
        // and a width of 60 it covers 230 to 290, or less if start lies beyond 230.
        const double end = right - scaled(VERTICALGAP);
        const double room = std::max(0.0, std::min(end - start, value_->preferredWidth()));
        place(*value_, end - room, room, height);
    }
}

void StyleLabel::drawGround(double width, double height)
{
    platform::Surface& surface = this->surface();
    // The surface keeps its drawing between passes, so the old ground has to go first.
    surface.clear();
    if (!(width > 0))
        return;
    const double top = scaled(styleNumber(u"topRadius", 0)), bottom = scaled(styleNumber(u"bottomRadius", 0));
    surface.fill(platform::rgb24(styleNumber(u"backgroundColor", 0xFFFFFF)),
                 styleNumber(u"backgroundAlpha", 1));
    if (top == 0 && bottom == 0)
        surface.rect(0, 0, width, height);
    else
        surface.roundRectCorners(0, 0, width, height, top, top, bottom, bottom);
    surface.endFill();
    if (!underlined_)
        return;
    // The line lies inside the row, along its bottom edge, and is drawn after the ground so that
    // it stays visible.
    const double line = platform::lineWidth(*this);
    surface.fill(platform::rgb24(styleNumber(u"lineColor", 0)));
    surface.rect(0, height - line, width, line);
    surface.endFill();
}

}  // namespace mobile
