/*
 * Holds one colour as packed RGB and as whole-number HSB, and edits it through a field, a bar, six
 * steppers and a hex entry. Edits from these widgets end in `setRGB` or `setHSB`, which derive the
 * other model and send `change`; the handler then refreshes what shows. `Space` translates between
 * channel values and positions on the canvases for the chosen channel, and both painting and
 * pointing go through it. `place_` holds the markers' position: a drag sets it directly, while
 * other changes compute it from the colour.
 */
#include "fl/gui/designer/colour/ColorPickerWindow.h"

#include "fl/ContextManager.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/button/RadioButton2.h"
#include "fl/widget/number/NumericStepper2.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/TextInput2.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <span>

namespace fl {

using platform::Container;
using Channel = ColorPickerWindow::Channel;
using Place = ColorPickerWindow::Place;

namespace {

constexpr int kSide = 256;
constexpr int kTop = 255;
constexpr int kBarWidth = 20;
// The margin around the field and the bar, which the markers need.
constexpr double kRim = 8;
constexpr double kRepaintDelay = 10;
// How many requests within the delay it takes until the field is painted at once.
constexpr int kMostPostponed = 20;

// The values of a colour in one model, in the order of the channels.
using Values = std::array<std::uint32_t, 3>;

struct ChannelInfo
{
    Text label;
    Text name;
    double most;
    // The values that are shown along the sides of the field while this channel is chosen.
    int x;
    // Like `x`, an index from 0 to 2 within the model, not a `Channel`. With saturation chosen,
    // hue (0) runs along x and brightness (2) along y.
    int y;
};

// Indexed by `Channel`, so the rows must keep the order of that enum. In each row, x, y and the
// row's own index modulo 3 are three different numbers; `valuesAt` relies on this to fill every
// value.
const ChannelInfo kChannels[] = {{u"H", u"H", 360, 1, 2}, {u"S", u"S", 100, 0, 2}, {u"B", u"B", 100, 0, 1},
                                 {u"R", u"r", 255, 2, 1}, {u"G", u"g", 255, 2, 0}, {u"B", u"b", 255, 0, 1}};

Values valuesOf(std::uint32_t rgb)
{
    return {rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255};
}

Values valuesOf(const ColorHSB& hsb)
{
    return {hsb.h, hsb.s, hsb.b};
}

// How the field and the bar show the values of a model while one of its channels is chosen.
struct Space
{
    // Green is channel 4, so it gives the RGB model and p = 1.
    explicit Space(Channel channel)
        : isHSB(channel < Channel::red), p(channel % 3), x(kChannels[channel].x), y(kChannels[channel].y)
    {}

    // Turns a coordinate from 0 to 255 into a value on the channel's own scale: 51 becomes 72 for
    // hue, and stays 51 for an RGB channel. The first three rows of the table serve here, since
    // only HSB needs scaling.
    double exact(int value, int coordinate) const
    {
        return isHSB ? coordinate / 255.0 * kChannels[value].most : coordinate;
    }

    Place placeOf(const Values& values) const
    {
        // Truncates, where `valuesAt` rounds: saturation 50 lands on 127, and 127 reads back as
        // 49.8, which is 50 again.
        const auto at = [&](int value) {
            return int(isHSB ? values[value] / kChannels[value].most * kTop : values[value]);
        };

        return {at(x), at(y), at(p)};
    }

    Values valuesAt(const Place& place) const
    {
        Values values;

        for (const auto& [value, coordinate] : {std::pair(x, place.x), {y, place.y}, {p, place.p}})
            values[value] = std::uint32_t(platform::nearest(exact(value, coordinate)));

        return values;
    }

    std::uint32_t rgbOf(const Values& values) const
    {
        // The RGB values are not masked, so each must be at most 255 or it would spill into its
        // neighbour.
        return isHSB ? ColorHSB::hsb_to_rgb({values[0], values[1], values[2]})
                     : values[0] << 16 | values[1] << 8 | values[2];
    }

    const bool isHSB;
    const int p;
    const int x;
    const int y;
};

template <class Group>
Ref<Group> groupOf(double gap, std::initializer_list<Ref<platform::DisplayObject>> elements)
{
    const auto group = make<Group>();
    group->row().gap = gap;

    for (const Ref<platform::DisplayObject>& element : elements)
        group->addElement(element);

    return group;
}

}  // namespace

// Shows pixels that are computed in a buffer.
class ColorPickerCanvas : public UIComponent2
{
    CLASS_NAME(ColorPickerCanvas, UIComponent2, "quorvane.fl.widget.colorpicker.ColorPickerCanvas")
public:
    explicit ColorPickerCanvas(const Text& name = {}, int width = kSide)
    {
        setName(name);
        setExplicitSize(width, kSide);
        addChild(bm_);
    }

    // `row` computes the pixels of a row. Rows are counted from the bottom.
    template <class Row>
    void paintRows(Row row)
    {
        // The image starts with undefined pixels, so `row` has to write the whole span it is
        // given.
        QImage bd(int(explicitWidth()), kSide, QImage::Format_RGB32);

        // Level 0 goes to the last scan line, so that values grow upwards as in `Place`.
        for (int level = 0; level < kSide; ++level)
            row(level, std::span(reinterpret_cast<QRgb*>(bd.scanLine(kTop - level)), bd.width()));

        bm_->setImage(std::move(bd));
        bm_->takeNaturalSize();
    }

private:
    const Ref<platform::Bitmap> bm_ = make<platform::Bitmap>();
};

// The widgets that the show methods touch are made here and not in `createChildren`, so they exist
// even if `setColor` is called first.
ColorPickerWindow::ColorPickerWindow()
    : ccc_(make<ColorPickerCanvas>(u"ccc")),
      ccb_(make<ColorPickerCanvas>(u"ccb", kBarWidth)),
      fieldMarker_(make<platform::Shape>()),
      barMarkers_(make<platform::Shape>()),
      grp_(make<platform::RadioGroup>()),
      hexrgb_(make<TextInput2>(false, false, false)),
      bgBox_(make<HGroup2>()),
      fgBox_(make<Label2>()),
      okBtn_(make<Button2>()),
      cancelBtn_(make<Button2>())
{
    for (int i = hue; i <= blue; ++i) {
        radios_[i] = make<RadioButton2>();
        steppers_[i] = make<NumericStepper2>(false, false);
    }
}

// ---- Its parts.

void ColorPickerWindow::createChildren()
{
    TitleWindow2::createChildren();
    const auto content =
        groupOf<VGroup2>(8, {groupOf<HGroup2>(12, {createCanvases(), createNumbers()}), createButtons()});
    content->setStyleName(u"colorPicker");
    addElement(content);
    // Must exist before the first press, because dragging the bar in the HSB model restarts it.
    fieldTimer_ = make<Timer>(kRepaintDelay, 1, Callback<>(this, &ColorPickerWindow::paintField));
    // Brings the finished parts in line with the current colour, be it the initial black or one
    // that was set earlier.
    showHex();
    showColor();
}

Ref<Container> ColorPickerWindow::createCanvases()
{
    const auto field = make<Group2>(), bar = make<Group2>();
    field->setExplicitSize(kSide + 2 * kRim, kSide + 2 * kRim);
    field->addElement(ccc_);
    field->addChild(fieldMarker_);
    ccc_->move(kRim, kRim);
    // The listener is on the canvas itself, so a press on the rim starts no drag.
    ccc_->listen(on::press, Handler(this, u"follow", [this](Event& event) { follow(*ccc_); }));

    bar->setExplicitSize(kBarWidth + 18, kSide + 2 * kRim);
    bar->setHitWhole(true);
    bar->addElement(ccb_);
    bar->addChild(barMarkers_);
    // Centres the canvas in the 38 wide bar, from 9 to 29, which leaves room for the arrows on
    // both sides. The press listener is on the whole bar, so a drag can start at an arrow too, but
    // positions are measured on the canvas.
    ccb_->move(9, kRim);
    bar->listen(on::press, Handler(this, u"follow", [this](Event& event) { follow(*ccb_); }));

    // The marker is a dark ring around a light one, so that it is visible on any colour.
    for (const auto& [radius, colour] : {std::pair(6.0, 0u), {5.0, 0xFFFFFFu}}) {
        fieldMarker_->surface().lineStyle({.colour = colour});
        fieldMarker_->surface().ellipse(-radius, -radius, 2 * radius, 2 * radius);
    }

    barMarkers_->surface().fill(platform::rgb24(styleNumber(u"color")));
    // Two arrows whose tips are 5 below the top of the shape; `showNumbers` subtracts this 5 to
    // put the tips on the level.
    barMarkers_->surface().path(u"M1 0L8 5L1 10Z M37 0L30 5L37 10Z");
    barMarkers_->surface().endFill();
    fieldMarker_->setName(u"ccm");
    // The ring lies where the user last pointed, and would otherwise take the next press from the
    // canvas beneath it.
    fieldMarker_->setTakesPointer(false);
    barMarkers_->setTakesPointer(false);
    return groupOf<HGroup2>(0, {field, bar});
}

Ref<Container> ColorPickerWindow::createNumbers()
{
    constexpr double kLabel = 44, kEntry = 76, kRow = 24;
    const auto column = make<VGroup2>();
    column->row().gap = 6;
    column->row().padding.top = kRim;
    const auto addRow = [&](const Ref<Component>& label, const Ref<Component>& entry) {
        const auto row = groupOf<HGroup2>(4, {label, entry});
        row->row().verticalAlign = platform::Align::middle;
        label->setWidth(kLabel);
        entry->setExplicitSize(kEntry, kRow);
        column->addElement(row);
    };

    bgBox_->setExplicitSize(60, 46);
    fgBox_->setText(u"Aa");
    fgBox_->setStyleName(u"colorSample");
    const auto sample = groupOf<HGroup2>(0, {fgBox_});
    sample->row().horizontalAlign = sample->row().verticalAlign = platform::Align::middle;
    sample->setExplicitSize(60, 46);
    column->addElement(groupOf<HGroup2>(4, {bgBox_, sample}));

    for (const Ref<HGroup2>& preview : {bgBox_, sample}) {
        const auto frame = make<platform::Shape>();
        frame->surface().lineStyle({.colour = 0xAAAAAA, .snapped = true});
        // One less than the 60 by 46 box, so that the right and bottom lines stay inside it.
        frame->surface().rect(0, 0, 59, 45);
        preview->addChild(frame);
    }

    for (int i = hue; i <= blue; ++i) {
        // Brightness and blue share the label B; their names differ by case, as rb_B and rb_b.
        radios_[i]->setName(u"rb_" + kChannels[i].name);
        radios_[i]->setLabel(kChannels[i].label);
        radios_[i]->setValue(i);
        radios_[i]->setGroup(grp_);
        steppers_[i]->setName(u"tx_" + kChannels[i].name);
        steppers_[i]->setMaximum(kChannels[i].most);
        // The index is captured by value; being below `red` tells `stepped` which model was
        // edited.
        steppers_[i]->listen(on::change, Handler(this, u"stepped", [this, i] { stepped(i < red); }));
        addRow(radios_[i], steppers_[i]);
    }

    // Chosen after the radios have joined the group, and before the listener is attached, so that
    // this first choice does not run `channelChosen`.
    grp_->setSelectedValue(int(channel_));
    grp_->listen(on::change, Handler(this, &ColorPickerWindow::channelChosen));

    const auto sign = make<Label2>();
    sign->setText(u"#");
    sign->setStyle(u"textAlign", u"right");
    hexrgb_->setName(u"hexrgb");
    // Six digits keep the parsed number within 24 bits.
    hexrgb_->field().setMaxLength(6);
    hexrgb_->listen(on::change, Handler(this, &ColorPickerWindow::hexTyped));
    addRow(sign, hexrgb_);
    return column;
}

Ref<Container> ColorPickerWindow::createButtons()
{
    const auto bar = groupOf<HGroup2>(6, {okBtn_, cancelBtn_});
    bar->row().horizontalAlign = platform::Align::end;
    bar->setPercentWidth(100);
    okBtn_->setMinWidth(80);
    okBtn_->listen(on::tap, Handler(this, &ColorPickerWindow::apply));
    cancelBtn_->setMinWidth(80);
    cancelBtn_->listen(on::tap, Handler(this, &ColorPickerWindow::close_window));
    return bar;
}

List<Text> ColorPickerWindow::getIDs() const
{
    const List<Text> keys = TitleWindow2::getIDs();
    keys->items().insert(keys->end(), {u"OK", u"Cancel"});
    return keys;
}

void ColorPickerWindow::localize()
{
    okBtn_->setLabel(ContextManager::getString(u"OK"));
    cancelBtn_->setLabel(ContextManager::getString(u"Cancel"));
}

void ColorPickerWindow::initFocus()
{
    hexrgb_->setFocus();
}

// Each radio button comes right before its stepper. From index 10, the pairs take 10 to 21, the
// hex entry 22, OK 23 and Cancel 24.
void ColorPickerWindow::setFocusIndex(double index)
{
    TitleWindow2::setFocusIndex(index);
    int next = platform::toInt32(index);

    for (int i = hue; i <= blue; ++i) {
        radios_[i]->setTabIndex(next++);
        steppers_[i]->setTabIndex(next++);
    }

    hexrgb_->setTabIndex(next++);
    okBtn_->setTabIndex(next++);
    cancelBtn_->setTabIndex(next);
}

void ColorPickerWindow::apply()
{
    // Set before `close` is sent, because a listener that calls `getColor` would get NaN
    // otherwise.
    isApplied_ = true;
    close_window();
}

void ColorPickerWindow::close_window()
{
    // A listener of `close` may drop the last reference to this window; this one keeps it alive
    // until `send` returns.
    const Ref<ColorPickerWindow> keep = this;
    send(on::close);
}

// ---- Edits.

void ColorPickerWindow::setColor(double colour)
{
    // Assigned directly and not through `setRGB`, so that a colour set from outside sends no
    // `change`.
    color_ = platform::rgb24(colour);
    hsb_ = ColorHSB::rgb_to_hsb(color_);
    showHex();
    showColor();
}

void ColorPickerWindow::setRGB(std::uint32_t rgb)
{
    color_ = rgb;
    hsb_ = ColorHSB::rgb_to_hsb(rgb);
    send(on::change);
}

void ColorPickerWindow::setHSB(const ColorHSB& hsb)
{
    // The HSB values stay as given and are not computed back from the RGB colour. At saturation 0
    // the colour is a grey, which would give hue 0; this way hue 200 is still there when the
    // saturation rises again.
    hsb_ = hsb;
    color_ = ColorHSB::hsb_to_rgb(hsb);
    send(on::change);
}

void ColorPickerWindow::channelChosen()
{
    channel_ = Channel(platform::toInt32(grp_->selectedValue().number()));
    showHex();
    // The sides now stand for other channels, so the place has to be computed anew and both
    // canvases repainted.
    showColor();
}

void ColorPickerWindow::stepped(bool isHSB)
{
    // Reads all three steppers of the edited model; those of the other model follow from the
    // conversion.
    const auto value = [&](Channel channel) {
        return std::uint32_t(platform::toInt32(steppers_[channel]->value()));
    };

    if (isHSB)
        setHSB({value(hue), value(saturation), value(brightness)});
    else
        setRGB(Space(red).rgbOf({value(red), value(green), value(blue)}));

    showHex();
    showColor();
}

void ColorPickerWindow::hexTyped()
{
    QString digits = hexrgb_->text().string().toUpper();
    digits.removeIf([](QChar each) { return !QStringView(u"0123456789ABCDEF").contains(each); });

    if (hexrgb_->text() != Text(digits)) {
        // Moves the caret back by the number of characters removed: with 1G2 and the caret at 2,
        // the text becomes 12 and the caret 1. If only the case changed, it stays.
        const int caret = hexrgb_->field().caret() - int(hexrgb_->text().length() - digits.size());
        hexrgb_->setText(Text(digits));
        hexrgb_->field().select(caret, caret);
    }

    // An empty entry parses as 0, black, and a short one fills the low digits: FF is blue.
    setRGB(digits.toUInt(nullptr, 16));
    // No `showHex` here: it would pad a typed F to 00000F under the user's hands.
    showColor();
}

void ColorPickerWindow::follow(ColorPickerCanvas& canvas)
{
    followed_ = &canvas;
    stage()->pointer().follow(*this, {this, &ColorPickerWindow::pointed});
    // Handles the press itself, so that a click without any movement already picks a colour.
    pointed();
}

void ColorPickerWindow::pointed()
{
    const platform::Point at = stage()->pointer().placeIn(*followed_);
    // A drag may leave the canvas; the coordinate then holds at the nearest edge.
    const auto held = [](double coordinate) { return std::clamp(platform::toInt32(coordinate), 0, kTop); };
    const bool isField = followed_ == ccc_.get();
    // Each canvas changes only its own coordinates. With red chosen at 128, pointing at (10, 20)
    // in the field gives {10, 235, 128}: blue 10, green 235, thus 0x80EB0A.
    place_ = isField ? Place{held(at.x), kTop - held(at.y), place_.p}
                     : Place{place_.x, place_.y, kTop - held(at.y)};

    const Space space(channel_);
    const Values values = space.valuesAt(place_);
    isHSB() ? setHSB({values[0], values[1], values[2]}) : setRGB(space.rgbOf(values));
    showHex();
    // Not `showColor`, which would compute the place from rounded values and shift the marker:
    // saturation at 128 rounds to 50, whose place is 127.
    showNumbers();

    // Moving in the field leaves the bar's channel alone, so the field's pixels still hold and
    // only the bar changes; with the bar it is the reverse. The field takes 65,536 conversions in
    // HSB, so there its repaint is put off.
    if (isField)
        paintBar();
    else
        isHSB() ? paintFieldSoon() : paintField();
}

// ---- What shows.

void ColorPickerWindow::showColor()
{
    // Comes first, since `showNumbers` moves the markers to this place.
    place_ = Space(channel_).placeOf(isHSB() ? valuesOf(hsb_) : valuesOf(color_));
    showNumbers();
    paintBar();
    paintField();
}

void ColorPickerWindow::showNumbers()
{
    for (int i = 0; i < 3; ++i) {
        steppers_[hue + i]->setValue(valuesOf(hsb_)[i]);
        steppers_[red + i]->setValue(valuesOf(color_)[i]);
    }

    bgBox_->setStyle(u"backgroundColor", color_);
    fgBox_->setStyle(u"color", color_);
    fieldMarker_->move(place_.x + kRim, kTop - place_.y + kRim);
    // At level 0 the shape is at 258 and its tips at 263, the bottom row of the canvas.
    barMarkers_->move(0, kTop - place_.p + kRim - 5);
}

void ColorPickerWindow::showHex()
{
    hexrgb_->setText(hexText(color_));
}

void ColorPickerWindow::paintField()
{
    const Space space(channel_);
    // The chosen channel keeps its current value throughout; the loops overwrite the other two.
    Values values = isHSB() ? valuesOf(hsb_) : valuesOf(color_);

    ccc_->paintRows([&](int level, std::span<QRgb> pixels) {
        values[space.y] = std::uint32_t(space.exact(space.y, level));

        for (int column = 0; column < kSide; ++column) {
            values[space.x] = std::uint32_t(space.exact(space.x, column));
            pixels[column] = 0xFF000000 | space.rgbOf(values);
        }
    });
}

void ColorPickerWindow::paintBar()
{
    const Space space(channel_);
    // The hue bar is shown at full saturation and brightness, since for a grey or black it would
    // be a single colour. The other bars mix with the current colour.
    Values values = channel_ == hue ? Values{0, 100, 100} : isHSB() ? valuesOf(hsb_) : valuesOf(color_);

    ccb_->paintRows([&](int level, std::span<QRgb> pixels) {
        values[space.p] = std::uint32_t(space.exact(space.p, level));
        std::ranges::fill(pixels, 0xFF000000 | space.rgbOf(values));
    });
}

// Repaints the field when a drag pauses, and sometimes during a long drag.
void ColorPickerWindow::paintFieldSoon()
{
    // The first request starts the timer and later ones restart it; the twentieth that finds it
    // running paints at once. The count runs from the last such paint, not from the last pause.
    if (!fieldTimer_->isRunning() || ++postponed_ < kMostPostponed)
        return fieldTimer_->restart();

    // Drops the pending repaint, which would only paint the same field again.
    fieldTimer_->stop();
    postponed_ = 0;
    paintField();
}

}  // namespace fl
