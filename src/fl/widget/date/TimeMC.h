#pragma once

#include "fl/util/ZandleDates.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/date/DateNames.h"

#include <array>

namespace fl {

class ComboBox2;
class Label2;
class TextInput2;

// A time of day to type, on a twelve-hour clock. The choice between morning and afternoon has no texts before
// `localize`.
class TimeMC : public UIComponent2, public virtual IContainer2
{
    CLASS_NAME(TimeMC, UIComponent2, "quorvane.fl.widget.TimeMC")
public:
    // Sent when the user presses Enter in one of the fields or chooses the other half of the day, but not
    // while typing.
    inline static const Name TIME_CHANGED = u"time_Changed";

    TimeMC();

    // Nothing while all three fields are empty. Otherwise an empty field counts as 0.
    std::optional<ZandleTime> time() const;
    void setTime(const std::optional<ZandleTime>& time);
    // Whether all three fields are filled.
    bool isValidValue() const;

    void setEnabled(bool enabled) override;
    void setFocus() override { initFocus(); }
    void initFocus();
    // The parts that can take the focus, from left to right.
    std::array<platform::Component*, 4> parts() const;
    // The first field takes this index, and its other parts take those that follow.
    void setFocusIndex(double index) override;
    double getFocusIndex() const override;
    bool mouseIn() const override { return UIComponent2::mouseIn(); }
    List<Text> getIDs() const override { return DateNames::meridians(); }
    void localize() override;
    EntryReading getAccessibilityProperties() const;

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<TextInput2> newField(const Text& name, const Text& prompt, int most);
    Ref<Label2> newColon();
    // In the order in which Tab visits them.

    Ref<TextInput2> hour_;
    Ref<TextInput2> minute_;
    Ref<TextInput2> second_;
    Ref<Label2> colon1_;
    Ref<Label2> colon2_;
    Ref<ComboBox2> apmCB_;
};

}  // namespace fl
