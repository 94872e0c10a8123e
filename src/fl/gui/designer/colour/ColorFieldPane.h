#pragma once

#include "fl/widget/base/Panes.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

class Label2;
class TextInput2;

// Forty swatches, an entry for any other colour and the way to the picker. A colour is 0xRRGGBB, and NaN is
// transparent. Each choice sends `change`.
class ColorFieldPane : public UIComponent2, public virtual IContainer2
{
    CLASS_NAME(ColorFieldPane, UIComponent2, "quorvane.fl.widget.ColorFieldPane")
public:
    using Palette = std::array<double, 40>;

    // Panes of one history id share their last colour, also from run to run.
    explicit ColorFieldPane(const Text& hid = u"color", bool mouseConsumed = false, bool keysConsumed = false,
                            bool transparent = false);

    void setHistoryID(const Text& hid) { hid_ = hid; }
    double color() const { return scolor_; }
    void setColor(double colour);
    // What the latest choice replaced.
    double lastColor() const;

    bool transparentEnabled() const { return transEnabled_; }
    void setTransparentEnabled(bool enabled);
    bool backgroundPalette() const { return bg_; }
    void setBackgroundPalette(bool pale) { bg_ = pale; }
    Palette colors() const;
    void setColors(const Palette& colours) { colors_ = colours; }

    // Reads the last colour from the store, and writes the entry.
    void populate();
    // Chooses what was typed into the entry, if that is another number.
    void applyColor();
    // Whether the picker shows.
    bool open() const;
    // Under the pointer, or reached by the keys; -1 for none.
    int activeField() const { return activeFieldIdx_; }

    // The cross that stands for no colour.
    static void paintTransparent(platform::Surface& surface, double x1, double y1, double x2, double y2);

    void setFocus() override;
    void setFocusIndex(double index) override;
    double getFocusIndex() const override { return focusIndex_; }
    List<Text> getIDs() const override { return listOf<Text>({u"Color Picker", u"OK", u"Cancel"}); }
    void localize() override {}
    bool mouseIn() const override { return UIComponent2::mouseIn(); }

protected:
    void createChildren() override;
    void commitProperties() override;
    void measure() override { setMeasured(150, 130); }
    void updateDisplayList(double width, double height) override;
    void paint() override;

private:
    double typedColor() const;
    // Among the swatches: what was typed, or else the current colour.
    double selectedColor() const;
    void selectColor(double colour);
    void setActive(int index, bool exact = true);
    void editColor();

    void entryKeyReleased(platform::KeyEvent& event);
    void gridKeyReleased(platform::KeyEvent& event);
    void gridFocused();
    void moved(platform::PointerEvent& event);
    void clicked(platform::PointerEvent& event);

    const Ref<Label2> label_;
    const Ref<platform::Icon> pickerIcon_;
    const Ref<TextInput2> rgbInput_;
    // Draws nothing, and takes the keys for the swatches.
    const Ref<UIComponent2> grid_;
    Weak<platform::Component> picker_;

    Text hid_;
    double scolor_ = kNaN;
    double lastcolor_ = kNaN;
    std::optional<Palette> colors_;
    bool transEnabled_ = true;
    bool bg_ = false;
    int activeFieldIdx_ = -1;
    // Whether the frame is around the current colour, and not around `selectedColor`.
    bool isExact_ = true;
    double focusIndex_ = -1;
};

}  // namespace fl
