#pragma once

#include "fl/gui/designer/colour/ColorHSB.h"
#include "fl/widget/base/DisplayNames.h"
#include "fl/widget/window/TitleWindow2.h"

#include <array>

namespace fl {

class Button2;
class ColorPickerCanvas;
class HGroup2;
class Label2;
class NumericStepper2;
class RadioButton2;
class TextInput2;

// Any colour, from a field and a bar: the bar has the channel that is chosen, the field the other two of its
// model. It sends `change` for each edit and `close` at its end; who opened it takes it away.
class ColorPickerWindow : public TitleWindow2
{
    CLASS_NAME(ColorPickerWindow, TitleWindow2, "quorvane.fl.widget.colorpicker.ColorPickerWindow")
public:
    enum Channel { hue, saturation, brightness, red, green, blue };

    // A point of the field, upwards, and a level of the bar: each from 0 to 255.
    struct Place
    {
        int x = 0;
        int y = 0;
        int p = 0;
    };

    ColorPickerWindow();

    // NaN is black.
    void setColor(double colour);
    // NaN unless it was closed with OK.
    double getColor() const { return isApplied_ ? color_ : kNaN; }
    void close_window();

    List<Text> getIDs() const override;
    void localize() override;
    void initFocus() override;
    void setFocusIndex(double index) override;

protected:
    void createChildren() override;
    void entered(platform::KeyEvent&) override { apply(); }
    void escaped(platform::KeyEvent&) override { close_window(); }

private:
    Ref<platform::Container> createCanvases();
    Ref<platform::Container> createNumbers();
    Ref<platform::Container> createButtons();
    void apply();

    bool isHSB() const { return channel_ < red; }
    void setRGB(std::uint32_t rgb);
    void setHSB(const ColorHSB& hsb);
    void channelChosen();
    void stepped(bool isHSB);
    void hexTyped();

    void follow(ColorPickerCanvas& canvas);
    void pointed();

    // Updates all but the hex entry, into which the user may be typing.
    void showColor();
    void showNumbers();
    void showHex();
    void paintField();
    void paintBar();
    void paintFieldSoon();

    const Ref<ColorPickerCanvas> ccc_;
    const Ref<ColorPickerCanvas> ccb_;
    const Ref<platform::Shape> fieldMarker_;
    const Ref<platform::Shape> barMarkers_;
    const Ref<platform::RadioGroup> grp_;
    std::array<Ref<RadioButton2>, 6> radios_;
    std::array<Ref<NumericStepper2>, 6> steppers_;
    const Ref<TextInput2> hexrgb_;
    const Ref<HGroup2> bgBox_;
    const Ref<Label2> fgBox_;
    const Ref<Button2> okBtn_;
    const Ref<Button2> cancelBtn_;

    // The same colour twice: neither can be had from the other without loss.
    std::uint32_t color_ = 0;
    ColorHSB hsb_;
    Channel channel_ = red;
    Place place_;
    bool isApplied_ = false;

    // The canvas that the pointer was pressed on.
    ColorPickerCanvas* followed_ = nullptr;
    Ref<Timer> fieldTimer_;
    int postponed_ = 0;
};

}  // namespace fl
