#pragma once

#include "fl/widget/number/SliderBase.h"
#include "fl/widget/number/SliderScale.h"
#include "platform/text/TextFormat.h"

#include <array>

namespace fl {

class Button2;
class Label2;
class UITextField2;

// A number on a scale, to drag, to tap, or to change by keys. It can also hold a range, with two thumbs and a
// bar between them.
//
// `change` is sent when the user has decided on a value: when a thumb is let go, after a tap, and for each
// step of a key or the wheel.
class Slider : public SliderBase
{
    CLASS_NAME(Slider, SliderBase, "quorvane.fl.widget.Slider")
public:
    // Bubbles from a thumb that is pressed, so that the sheet around it doesn't scroll until the finger is
    // lifted.
    inline static const Name FREEZE = u"freeze";

    explicit Slider(bool mouseConsumed = false, bool keysConsumed = false, bool transparent = false);

    // To be set before it is shown.
    void setDoublePointers(bool isRange) { isRange_ = isRange; }
    bool doublePointers() const { return isRange_; }

    // The value. In a range, it is that of the thumb that was moved last. Setting NaN changes nothing.
    double getValue() const { return thumb().value; }
    void setValue(double value);
    // The ends of the range; NaN when there is only one thumb.
    double getSmallValue() const;
    double getLargeValue() const;
    void setSmallValue(double value);
    void setLargeValue(double value);

    double getMinValue() const { return scale_.minimum; }
    double getMaxValue() const { return scale_.maximum; }
    double getIncrement() const { return scale_.increment; }
    void setMinValue(double value) { change(scale_.minimum, value); }
    void setMaxValue(double value) { change(scale_.maximum, value); }
    // With 0 or less there is no increment: values are whole numbers, and only the ends have ticks.
    void setIncrement(double increment);
    // Whether the user can only choose values that lie on the scale.
    void setMoveInStep(bool inStep) { movesInStep_ = inStep; }

    // A label for each interval, in order. Where one is missing, the value itself is shown.
    void setLabels(const std::vector<Text>& labels) { change(scale_.labels, labels); }
    // The format of those labels.
    void setFormat(const platform::TextFormat& format) { change(format_, format); }
    // The text that stands for the value until the user changes it. With none, the value itself is shown.
    void setCurrentLabel(const Text& label) { change(valueLabel_, label); }

    // These show or hide the whole scale, the ticks at its ends, the labels at its ends, the labels in
    // between, and the value above the thumb.
    void setTickVisible(bool visible) { change(scale_.isShown, visible); }
    void setMinTickVisible(bool visible) { change(scale_.showsMinimum, visible); }
    void setMaxTickVisible(bool visible) { change(scale_.showsMaximum, visible); }
    void setShowMinMaxValueVisible(bool visible) { change(scale_.showsEndLabels, visible); }
    void setValueVisible(bool visible) { change(scale_.showsLabels, visible); }
    void setCurrentValueVisible(bool visible) { change(showsCurrent_, visible); }
    void setShowFocusOnTrack(bool shows);
    // Enlarges the thumb and track of a slider with one thumb, to match larger fonts.
    void setMarkScale(double scale) { change(markScale_, scale); }

    void setEnabled(bool enabled) override;
    // Handles a key. Owners may pass their keys on to it.
    void keyDownListener(platform::KeyEvent& event);

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    struct Thumb
    {
        double value = kNaN;
        Ref<Button2> button;
    };

    template <class T>
    void change(T& member, const T& value)
    {
        if (member == value)
            return;
        member = value;
        requestLayout();
    }
    const Thumb& thumb() const { return thumbs_[std::size_t(active_)]; }
    // The index of the thumb with the lower value.
    int lower() const;

    void createThumb();
    void createRange();
    Ref<Button2> addButton(const Ref<Button2>& button, Name styleName, const Text& pictures,
                           platform::Size size);
    double trackHeight() const;
    void showScale(double width, double height);
    UITextField2& scaleLabel(std::size_t number);
    void showCurrent(double thumbTop);
    void placeThumbs();
    void placeBar();

    void follow(double x);
    // Changes the value for a key or the wheel.
    void step(double value);
    bool stepOne(int key);
    bool stepBoth(int key);
    void beginDrag();

    void thumbPressed(int thumb);
    void dragged(platform::PointerEvent& event);
    void barPressed(platform::PointerEvent& event);
    void released(platform::PointerEvent& event);
    void tapped(platform::PointerEvent& event);
    void wheelTurned(platform::PointerEvent& event);

    SliderScale scale_;
    std::array<Thumb, 2> thumbs_;
    int active_ = 0;
    Text valueLabel_;
    platform::TextFormat format_;
    double markScale_ = 1;
    bool isRange_ = false;
    bool movesInStep_ = false;
    bool showsCurrent_ = true;
    bool showsFocusOnTrack_ = false;
    // While the bar between the thumbs is dragged: how far from its start the finger holds it, and its
    // length. `hold_` is NaN otherwise.
    double hold_ = kNaN;
    double span_ = 0;
    // What to go back to when the system takes a touch away.
    std::array<double, 2> valuesAtPress_{};
    Text labelAtPress_;

    Ref<Button2> track_;
    Ref<Button2> bar_;
    Ref<Button2> grip_;
    Ref<platform::DisplayObject> ticks_;
    std::vector<Ref<UITextField2>> labels_;
    Ref<Label2> currentLabel_;
};

}  // namespace fl
