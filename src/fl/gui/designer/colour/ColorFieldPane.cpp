/*
 * Lets the user pick a colour from a grid of 40 cells, type it in hexadecimal, take the last one
 * again or open a colour picker. All these ways end in selectColor(), which remembers the former
 * colour, stores it under the history ID, sets the new one and sends a change. NaN stands for no
 * colour throughout. The pane draws the swatches itself and finds the cell under the pointer by
 * calculation; the grid child is there for focus and keys. populate() brings the entry and the
 * last colour up to date, both on opening and after a property has changed.
 */
#include "fl/gui/designer/colour/ColorFieldPane.h"

#include "fl/ContextManager.h"
#include "fl/gui/designer/colour/ColorPickerWindow.h"
#include "fl/widget/text/Label2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/WinManager.h"
#include "platform/control/Icon.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "platform/store/SharedStore.h"

namespace fl {

using Palette = ColorFieldPane::Palette;

namespace {

// Five full rows of eight. The arrow keys rely on the rows being full when they wrap around.
constexpr int kCount = 40;
constexpr int kPerRow = 8;
constexpr double kGap = 6;
constexpr double kSwatch = 12;
constexpr Rect kCurrent{6, 12, kSwatch, kSwatch};
// One gap to the right of the current colour, which ends at 18.
constexpr Rect kLast{24, 12, kSwatch, kSwatch};
constexpr std::uint32_t kSwatchBorder = 0xCCCCCC;
constexpr std::uint32_t kFrame = 0x0000FF;
constexpr int kF4 = key::f1 + 3;

// clang-format off
constexpr Palette kStrong = {
    0x000000, 0x993300, 0x333300, 0x003300, 0x003366, 0x000080, 0x333399, 0x333333,
    0x800000, 0xFF6600, 0x808000, 0x008000, 0x008080, 0x0000FF, 0x666699, 0x808080,
    0xFF0000, 0xFF9900, 0x99CC00, 0x339966, 0x33CCCC, 0x3366FF, 0x800080, 0x969696,
    0xFF00FF, 0xFFCC00, 0xFFFF00, 0x00FF00, 0x00FFFF, 0x00CCFF, 0x993366, 0xC0C0C0,
    0xFF99CC, 0xFFCC99, 0xFFFF99, 0xCCFFCC, 0xCCFFFF, 0x99CCFF, 0xCC99FF, 0xFFFFFF};

constexpr Palette kPale = {
    0xFFFFFF, 0xEEEEEE, 0xDDDDDD, 0xCCCCCC, 0xBBBBBB, 0xAAAAAA, 0x999999, 0x888888,
    0xE8EFE8, 0xECEBE6, 0xFFF8DE, 0xFFFAC3, 0xFAF1A2, 0xF4F3B0, 0xFEE893, 0xFFE19B,
    0xFFE4B7, 0xFEE4CB, 0xFDCDA7, 0xFDD2C2, 0xF9C8CB, 0xF8CAD7, 0xFEEAE9, 0xE9D0E5,
    0xC2A1DA, 0xCCB2D5, 0xB6B2D7, 0xAEB0D7, 0x8CA4D4, 0xD2E3F3, 0xBAE3F7, 0xD6E9F8,
    0xDBF2F8, 0xCEECEC, 0xC1E4DD, 0xD0EADD, 0xCCE6BF, 0xC5D9A6, 0xDBE9C6, 0xF0F6E8};
// clang-format on

// Adds the transparent cell at the start, and removes one colour to make room for it.
Palette withTransparent(Palette palette, double dropped)
{
    // The dropped colour must be in the palette, or the rotation would run past the end. It is
    // moved to the front and then overwritten: 0, 0x993300, 0x333300 becomes NaN, 0, 0x993300, and
    // the later cells keep their places.
    const auto gone = std::ranges::find(palette, dropped);
    std::rotate(palette.begin(), gone, gone + 1);
    palette.front() = kNaN;
    return palette;
}

// The index of a colour, or -1. The transparent cell doesn't count.
int indexIn(const Palette& palette, double colour)
{
    const auto found = std::ranges::find(palette, colour);
    return found == palette.end() ? -1 : int(found - palette.begin());
}

bool has(const Palette& palette, double colour)
{
    return std::ranges::any_of(palette, [&](double each) { return platform::sameNumber(each, colour); });
}

// Cell 11 is in column 3 of row 1, so it lies at x = 6 + 18 * 3 = 60 and y = 41 + 18 = 59.
Rect cellAt(int index)
{
    return {kGap + (kSwatch + kGap) * (index % kPerRow), 41 + (kSwatch + kGap) * (index / kPerRow), kSwatch,
            kSwatch};
}

// The gaps between the cells belong to none of them and give -1.
int cellUnder(platform::Point point)
{
    for (int i = 0; i < kCount; ++i) {
        if (cellAt(i).contains(point))
            return i;
    }

    return -1;
}

// The box stays empty if `fill` is NaN.
void paintBox(platform::Surface& surface, const Rect& box, std::uint32_t border, double fill)
{
    surface.lineStyle({.colour = border, .snapped = true});

    if (!std::isnan(fill))
        surface.fill(platform::rgb24(fill));

    surface.rect(box.x, box.y, box.width, box.height);
    surface.endFill();
}

// Also the measure by which applyColor() tells whether the text was edited.
Text entryOf(double colour)
{
    return std::isnan(colour) ? Text(u"") : hexText(platform::rgb24(colour));
}

void paintSwatch(platform::Surface& surface, const Rect& box, double colour)
{
    paintBox(surface, box, kSwatchBorder, std::isnan(colour) ? 0xFFFFFF : colour);

    if (std::isnan(colour))
        ColorFieldPane::paintTransparent(surface, box.x, box.y, box.right(), box.bottom());
}

}  // namespace

ColorFieldPane::ColorFieldPane(const Text& hid, bool mouseConsumed, bool keysConsumed, bool transparent)
    : UIComponent2(mouseConsumed, keysConsumed, transparent),
      label_(make<Label2>()),
      pickerIcon_(make<platform::Icon>()),
      rgbInput_(make<TextInput2>()),
      grid_(make<UIComponent2>()),
      hid_(hid)
{}

// ---- Colours.

void ColorFieldPane::setColor(double colour)
{
    // Sends no change. The request for properties leads to populate(), which writes the new colour
    // into the entry.
    scolor_ = colour;
    requestProperties();
    requestLayout();
}

double ColorFieldPane::lastColor() const
{
    // Where no colour isn't allowed, the first cell stands in for a last colour that is not known
    // yet: black in the strong palette, white in the pale one.
    return !transEnabled_ && std::isnan(lastcolor_) ? colors().front() : lastcolor_;
}

void ColorFieldPane::setTransparentEnabled(bool enabled)
{
    transEnabled_ = enabled;
    requestProperties();
    requestLayout();
}

Palette ColorFieldPane::colors() const
{
    // A palette set from outside is used as it is, without an added transparent cell, even if
    // transparent is enabled.
    if (colors_)
        return *colors_;

    if (!transEnabled_)
        return bg_ ? kPale : kStrong;

    return bg_ ? withTransparent(kPale, 0x888888) : withTransparent(kStrong, 0x333300);
}

// Reads the entry as a hexadecimal number, with NaN if there are no digits. "-12" gives -18, and
// "12-3" gives 18, as reading stops at a later minus. Six characters at most keep the number well
// within an int.
double ColorFieldPane::typedColor() const
{
    const Text typed = rgbInput_->text();
    const bool isNegative = typed.view().startsWith(u'-');
    const QStringView rest = typed.view().mid(isNegative);
    // Apart from digits, the field only accepts a minus.
    const QStringView digits = rest.left(rest.indexOf(u'-'));
    return digits.isEmpty() ? kNaN : digits.toInt(nullptr, 16) * (isNegative ? -1 : 1);
}

// The entry goes first: an empty one means transparent if that is allowed, and a typed colour
// counts if the palette has it. Otherwise it is the current colour, or the first cell if that
// isn't in the palette either.
double ColorFieldPane::selectedColor() const
{
    const Palette palette = colors();
    const double typed = typedColor();

    if (std::isnan(typed) ? transEnabled_ : has(palette, typed))
        return typed;

    return has(palette, scolor_) ? scolor_ : palette.front();
}

void ColorFieldPane::selectColor(double colour)
{
    const Ref<platform::SharedStore> store = ContextManager::getShared();
    // Must come before setColor(), which overwrites scolor_. Choosing the current colour again
    // makes it the last one too.
    lastcolor_ = scolor_;

    // No colour is never stored. Panes with the same history ID share the stored value.
    if (store && !std::isnan(lastcolor_))
        store->put(u"LC." + hid_, platform::numberText(lastcolor_));

    setColor(colour);
    // Sent last, so that a listener already reads the new colour.
    send(on::change);
}

void ColorFieldPane::applyColor()
{
    // An entry that is empty, or still shows the current colour, causes no change.
    if (const double typed = typedColor(); !std::isnan(typed) && rgbInput_->text() != entryOf(scolor_))
        selectColor(typed);
}

void ColorFieldPane::populate()
{
    const Ref<platform::SharedStore> store = ContextManager::getShared();

    // The stored value replaces the one in memory, so a colour left by another pane with this ID
    // shows up here.
    if (const Text stored = store ? store->get(u"LC." + hid_).text() : Text(); stored.isFilled())
        lastcolor_ = platform::readInt(stored);

    rgbInput_->setText(entryOf(scolor_));
    // Without a current colour no cell is active; otherwise the active one stays.
    setActive(std::isnan(scolor_) ? -1 : activeFieldIdx_);
}

bool ColorFieldPane::open() const
{
    return picker_ && picker_->isOnStage();
}

void ColorFieldPane::editColor()
{
    auto* root = as<platform::DisplayObject>(ContextManager::getRoot());
    const Ref<TitleWindow2> window = WinManager::showWindow(
        root ? root : stage(), true, ColorPickerWindow::kClass, ContextManager::getString(u"Color Picker"));
    auto* picker = as<ColorPickerWindow>(window);
    picker->setColor(scolor_);
    picker->listen(on::close, Handler(this, u"picked", [this, picker] {
                       // The colour is read before the window is destroyed. NaN leaves the current
                       // colour alone.
                       const double picked = picker->getColor();
                       WinManager::destroyWindow(picker);

                       if (!std::isnan(picked))
                           selectColor(picked);
                   }));
    picker_ = picker;
}

// ---- Keys and the pointer.

void ColorFieldPane::setFocus()
{
    // A colour that has no cell can only be edited as text, so the entry gets the focus then.
    has(colors(), scolor_) ? grid_->setFocus() : rgbInput_->setFocus();
}

void ColorFieldPane::setFocusIndex(double index)
{
    focusIndex_ = index;
    rgbInput_->setTabIndex(platform::toInt32(index) + 1);
    grid_->setTabIndex(platform::toInt32(index) + 2);
}

// If exact, paint() frames the cell of the current colour. If not, it frames that of
// selectedColor(), which looks at the entry first.
void ColorFieldPane::setActive(int index, bool exact)
{
    activeFieldIdx_ = index;
    isExact_ = exact;
    requestLayout();
}

void ColorFieldPane::entryKeyReleased(platform::KeyEvent& event)
{
    // An empty entry can be confirmed only where transparent is allowed, and then chooses it.
    if ((event.code == key::enter || event.code == kF4) && (transEnabled_ || !std::isnan(typedColor())))
        selectColor(typedColor());
}

void ColorFieldPane::gridKeyReleased(platform::KeyEvent& event)
{
    // Left and right move by one cell, up and down by a row of eight.
    const int step = (event.code == key::right) - (event.code == key::left) +
                     kPerRow * ((event.code == key::down) - (event.code == key::up));
    // Without an active cell the move starts at the current colour, or at the first cell if there
    // is none. A colour outside the palette gives -1, from which the right arrow leads to cell 0.
    const int start = activeFieldIdx_ >= 0  ? activeFieldIdx_
                      : std::isnan(scolor_) ? 0
                                            : indexIn(colors(), scolor_);

    if (step != 0)
        setActive((start + step + kCount) % kCount);
    else if ((event.code == key::enter || event.code == key::space || event.code == kF4) &&
             activeFieldIdx_ >= 0)
        selectColor(colors()[activeFieldIdx_]);
}

void ColorFieldPane::gridFocused()
{
    const int index = indexIn(colors(), selectedColor());
    // If no cell matches, the one that was active stays so.
    setActive(index < 0 ? activeFieldIdx_ : index, false);
}

void ColorFieldPane::moved(platform::PointerEvent& event)
{
    // Only a change of cell asks for a new layout, not each movement within one. Leaving the cells
    // gives -1 and clears the active one.
    if (const int index = cellUnder(event.local()); index != activeFieldIdx_)
        setActive(index);
}

void ColorFieldPane::clicked(platform::PointerEvent& event)
{
    // The two boxes at the top end at 24 and the cells begin at 41, so at most one of these tests
    // succeeds. A tap elsewhere chooses nothing.
    if (const int index = cellUnder(event.local()); index >= 0)
        selectColor(colors()[index]);
    else if (kLast.contains(event.local()))
        selectColor(lastColor());
    else if (kCurrent.contains(event.local()))
        selectColor(scolor_);
}

// ---- Looks.

void ColorFieldPane::createChildren()
{
    UIComponent2::createChildren();
    label_->setText(u"RGB:#");
    pickerIcon_->setName(u"Color Picker");
    pickerIcon_->setSource(style(u"colorIcon"));
    pickerIcon_->setToolTip(ContextManager::getString(u"Color Picker"));
    pickerIcon_->setTakesPointer(true);
    pickerIcon_->setHitWhole(true);
    pickerIcon_->listen(on::tap, Handler(this, &ColorFieldPane::editColor));
    rgbInput_->setName(u"rgbInput");
    rgbInput_->setStyleName(u"hexEntry");
    // A minus takes up one of the six characters, which leaves five digits for a negative number.
    rgbInput_->field().setMaxLength(6);
    rgbInput_->field().setPermitted(u"0-9A-Fa-f-");
    // While the user is typing, no colour is reported.
    rgbInput_->listen(on::change, Handler(this, u"typed", [](Event& event) { event.stop(); }));
    rgbInput_->listen(on::keyUp, Handler(this, &ColorFieldPane::entryKeyReleased));
    // While the entry has the focus no cell is active, and the frame follows the typed colour.
    rgbInput_->listen(on::focusIn, Handler(this, u"typing", [this] { setActive(-1, false); }));
    grid_->setCanFocus(true);
    grid_->setTabStop(true);
    grid_->listen(on::keyUp, Handler(this, &ColorFieldPane::gridKeyReleased));
    grid_->listen(on::focusIn, Handler(this, &ColorFieldPane::gridFocused));
    listen(on::move, Handler(this, &ColorFieldPane::moved));
    listen(on::tap, Handler(this, &ColorFieldPane::clicked));

    addChild(label_);
    addChild(pickerIcon_);
    addChild(rgbInput_);
    addChild(grid_);
}

void ColorFieldPane::commitProperties()
{
    UIComponent2::commitProperties();
    // This rewrites the entry, so text not yet confirmed is lost when a property changes.
    populate();
}

void ColorFieldPane::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    // The entry takes what is left between label and icon. With a width of 150 and a label of 30
    // it starts at 72 and is 132 - 72 - 3 = 57 wide.
    const double entryLeft = 40 + label_->preferredWidth() + 2, iconLeft = width - 18;
    label_->setActualSize(label_->preferredWidth(), label_->preferredHeight());
    label_->move(40, 7 + std::trunc((22 - label_->preferredHeight()) / 2));
    pickerIcon_->setActualSize(15, 15);
    pickerIcon_->move(iconLeft, 10);
    rgbInput_->setActualSize(iconLeft - entryLeft - 3, 22);
    rgbInput_->move(entryLeft, 7);
    grid_->setActualSize(width - 6, height - 41);
    // Just high enough to take in the frame of the first cell, which begins at 4 and 39.
    grid_->move(3, 39);
}

// Draws two diagonals and no fill, so the caller has to paint the ground first. ColorEditor uses
// it for its swatch too.
void ColorFieldPane::paintTransparent(platform::Surface& surface, double x1, double y1, double x2, double y2)
{
    surface.lineStyle({.colour = kSwatchBorder});
    surface.moveTo(x1, y1);
    surface.lineTo(x2, y2);
    surface.moveTo(x2, y1);
    surface.lineTo(x1, y2);
}

void ColorFieldPane::paint()
{
    const Palette palette = colors();
    const double framed = isExact_ ? scolor_ : selectedColor();
    surface().clear();
    paintBox(surface(), {0, 0, width() - 1, height() - 1}, platform::rgb24(styleNumber(u"defaultBorder")),
             styleNumber(u"defaultBackground"));
    paintSwatch(surface(), kCurrent, scolor_);
    paintSwatch(surface(), kLast, lastColor());

    for (int i = 0; i < kCount; ++i) {
        // The frame stands out by two on each side: cell 0 at 6 and 41 gets a box of 16 by 16 at 4
        // and 39.
        const Rect cell = cellAt(i), around{cell.x - 2, cell.y - 2, kSwatch + 4, kSwatch + 4};
        paintSwatch(surface(), cell, palette[i]);

        // The active cell is painted over with the larger box in its own colour and so looks
        // enlarged. A cell that is only the chosen one gets just the outline.
        if (i == activeFieldIdx_ || platform::sameNumber(palette[i], framed))
            paintBox(surface(), around, kFrame, i == activeFieldIdx_ ? palette[i] : kNaN);
    }
}

}  // namespace fl
