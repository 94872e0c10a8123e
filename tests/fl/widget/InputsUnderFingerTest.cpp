/*
 * Puts one input control at a time on a scrolling sheet and checks that a finger can both scroll
 * the sheet from there and work the control. A table describes each control by how to make it,
 * where to touch it and how to tell that it answered. The fixture builds a new stage from such an
 * entry for a given density and zoom, and the test runs a drag and a tap on separate stages.
 */
#include "fl/util/XSchema.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/button/CheckBox2.h"
#include "fl/widget/button/RadioButton2.h"
#include "fl/widget/date/DatetimeMC.h"
#include "fl/widget/date/TimeMC.h"
#include "fl/widget/keys/MnemonicTextArea.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/number/NumericStepper2.h"
#include "fl/widget/number/Slider.h"
#include "fl/widget/text/TextInput2.h"
#include "platform/control/pane/Scroller.h"
#include "platform/store/StoreFile.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

using namespace fl;

using platform::Component;
using platform::Point;

namespace {

struct Input
{
    // Lets GoogleTest print the name when a case fails.
    friend void PrintTo(const Input& input, std::ostream* out) { *out << input.name; }

    std::string name;
    std::function<Ref<Component>()> make;
    // The place where the finger comes down, in parts of the input's size.
    Point finger;
    // Whether a tap there has had its effect.
    std::function<bool(Component&)> hasAnswered;
};

// T has to be named by the caller: it picks the control to make, and it lets a lambda or a
// function template convert to the pointer type. The cast to a reference throws if the control is
// of another type.
template <class T>
Input input(const std::string& name, Point finger, bool (*hasAnswered)(T&))
{
    return {name, [] { return make<T>(); }, finger,
            [hasAnswered](Component& control) { return hasAnswered(dynamic_cast<T&>(control)); }};
}

template <class T>
bool isSelected(T& control)
{
    return control.isSelected();
}
template <class T>
bool hasFocus(T& control)
{
    return control.hasFocus();
}

std::vector<Input> inputs()
{
    constexpr Point kMiddle{0.5, 0.5};
    // A new stepper goes to 1 when it is touched near its right end, and a slider touched at 0.75
    // of its width goes to 75.
    return {
        input<Button2>("Button2", kMiddle, hasFocus),
        input<CheckBox2>("CheckBox2", kMiddle, isSelected),
        input<RadioButton2>("RadioButton2", kMiddle, isSelected),
        input<TextInput2>("TextInput2", kMiddle, hasFocus),
        input<MnemonicTextArea>("MnemonicTextArea", kMiddle, hasFocus),
        input<ComboBox2>("ComboBox2", kMiddle, [](ComboBox2& combo) { return combo.isOpen(); }),
        input<NumericStepper2>("NumericStepper2", {0.95, 0.5},
                               [](NumericStepper2& stepper) { return stepper.value() == 1; }),
        input<Slider>("Slider", {0.75, 0.4}, [](Slider& slider) { return slider.getValue() == 75; }),
        input<DatetimeMC>("DatetimeMC", {0.1, 0.5}, hasFocus),
        input<TimeMC>("TimeMC", {0.05, 0.5}, hasFocus),
    };
}

// How dense a screen is, and how far a sheet on it is zoomed.
struct Setting
{
    int density;
    double zoom;
};

class InputsUnderFingerTest : public testing::TestWithParam<Input>
{
protected:
    InputsUnderFingerTest() { platform::StoreFile::setFolder(Text(stores_.path())); }
    // Runs before the temporary folder is removed, as members are destroyed after this body.
    ~InputsUnderFingerTest() override { platform::StoreFile::setFolder({}); }

    // Shows the input on a sheet that scrolls.
    void show(const Setting& setting)
    {
        // A new stage, sheet and control for each call keep the scroll position and focus of one
        // gesture out of the next.
        harness = std::make_unique<platform::Harness>(800, 600, setting.density);
        const Ref<Component> sheet = make<Component>();
        // Larger than the scroller's 800 x 600, so that there is somewhere to scroll.
        sheet->setExplicitSize(2000, 2000);
        sheet->setScale(setting.zoom);
        scroller = make<platform::Scroller>();
        scroller->setContent(sheet);
        scroller->setExplicitSize(800, 600);
        harness->show(scroller);
        control = GetParam().make();
        control->move(40, 100);
        if (GetParam().name == "Slider")  // takes any size
            control->setExplicitSize(200, 60);
        sheet->addChild(control);
        harness->settle();
        // Needs the settled layout for the control's size. The conversion takes in the zoom: at
        // zoom 2, the control's corner at 40, 100 stands at 80, 200 on the stage.
        finger = control->localToStage(
            {GetParam().finger.x * control->width(), GetParam().finger.y * control->height()});
    }

    std::unique_ptr<platform::Harness> harness;
    Ref<platform::Scroller> scroller;
    Ref<Component> control;
    Point finger;

private:
    QTemporaryDir stores_;
};

}  // namespace

TEST_P(InputsUnderFingerTest, AnswersATapAndLeavesADragToTheSheet)
{
    for (const Setting& setting : {Setting{160, 1}, {320, 1}, {160, 2}}) {
        SCOPED_TRACE(testing::Message() << setting.density << " dpi, zoom " << setting.zoom);
        show(setting);
        // Moving the finger up by 80 has to scroll the sheet down, though the drag starts on the
        // control.
        harness->drag(finger, finger - Point{0, 80});
        harness->release();
        EXPECT_GT(scroller->position().y, 0);
        harness->settle();

        show(setting);
        // Shows that the answer found below comes from the tap and wasn't there from the start.
        EXPECT_FALSE(GetParam().hasAnswered(*control));
        harness->tap(finger.x, finger.y);
        EXPECT_TRUE(GetParam().hasAnswered(*control));
        EXPECT_EQ(scroller->position(), Point());
    }
}

// The names become part of the test names, so they have to be unique and made of letters, digits
// or underscores.
INSTANTIATE_TEST_SUITE_P(All, InputsUnderFingerTest, testing::ValuesIn(inputs()),
                         [](const auto& info) { return info.param.name; });
