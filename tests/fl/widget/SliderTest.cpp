#include "fl/widget/number/Slider.h"
#include "platform/control/pane/Scroller.h"
#include "tests/fl/widget/ControlWindow.h"

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

class SliderTest : public ControlTest
{
protected:
    // A slider of 200 px from (50, 100), so that two pixels are 1.
    Ref<Slider> newSlider(bool isRange = false)
    {
        const Ref<Slider> slider = make<Slider>();
        slider->setDoublePointers(isRange);
        slider->setExplicitSize(200, 60);
        slider->setValue(30);
        note(*slider, on::change, u'c');
        note(*window, Slider::FREEZE, u'f');
        return place(slider, 50, 100);
    }
};

// The marks as a text: "0| 10| .." is a tick at 0 with its label, one without, and so on.
QString shown(const SliderScale& scale, double length, double textWidth)
{
    QString all;
    for (const SliderScale::Mark& mark : scale.marks(length, [=](const Text&) { return textWidth; }))
        all += mark.label.string() + (mark.hasTick ? u'|' : u'.') + u' ';
    return all.trimmed();
}

}  // namespace

TEST(SliderScaleTest, LabelsNeverRunIntoEachOther)
{
    SliderScale scale;
    EXPECT_EQ(shown(scale, 200, 14), u"0| . 20| . 40| . 60| . 80| . 100|");
    EXPECT_EQ(shown(scale, 400, 14), u"0| 10| 20| 30| 40| 50| 60| 70| 80| 90| 100|");
    scale.maximum = 105;
    EXPECT_EQ(shown(scale, 200, 14), u"0| . 20| . 40| . 60| . 80| . | 105|");
    scale.labels = {u"none", {}, u"some"};
    scale.maximum = 30;
    scale.showsMaximum = false;
    EXPECT_EQ(shown(scale, 400, 14), u"none| 10| some| |");

    // There are no more than a thousand intervals, and no rounding shows.
    scale = {.maximum = 5000, .increment = 1};
    EXPECT_EQ(scale.marks(200, [](const Text&) { return 0; }).size(), 1001u);
    scale = {.maximum = 1.1, .increment = 0.1};
    EXPECT_EQ(shown(scale, 2000, 14), u"0| 0.1| 0.2| 0.3| 0.4| 0.5| 0.6| 0.7| 0.8| 0.9| 1| 1.1|");
    scale = {.minimum = 0.5, .maximum = 3, .increment = 100000000};
    EXPECT_EQ(shown(scale, 200, 14), u"0.5| 3|");
    scale.maximum = 0.55;
    EXPECT_EQ(shown(scale, 200, 14), u"0.5| 0.55|");
}

TEST_F(SliderTest, ADragTellsTheValueOnce)
{
    const Ref<Slider> slider = newSlider();
    slider->setCurrentLabel(u"thirty");
    harness.settle();
    EXPECT_TRUE(harness.find(QStringLiteral("thirty")));
    // A touch that the system takes away changes nothing.
    harness.drag({110, 130}, {190, 130});
    harness.cancel();
    harness.settle();
    EXPECT_EQ(slider->getValue(), 30);
    EXPECT_EQ(logged(), u"f");
    EXPECT_TRUE(harness.find(QStringLiteral("thirty")));
    // The finger comes down beside the thumb, which it hides.
    harness.drag({110 + 18, 130}, {190, 200});
    EXPECT_EQ(slider->getValue(), 70);
    EXPECT_EQ(logged(), u"f");
    harness.release();
    EXPECT_EQ(logged(), u"c");
    harness.settle();
    EXPECT_FALSE(harness.find(QStringLiteral("thirty")));

    harness.drag({190, 130}, {390, 130});
    harness.release();
    EXPECT_EQ(slider->getValue(), 100);
    harness.tap(71, 130);
    EXPECT_EQ(slider->getValue(), 11);
    slider->setMoveInStep(true);
    // The thumb lies there by now.
    harness.step(500);
    harness.tap(79, 130);
    EXPECT_EQ(slider->getValue(), 10);
    logged();
    slider->setEnabled(false);
    harness.tap(200, 130);
    harness.drag({70, 130}, {150, 130});
    harness.release();
    EXPECT_EQ(slider->getValue(), 10);
    EXPECT_EQ(logged(), u"");
}

TEST_F(SliderTest, TheSheetStaysWhileTheThumbIsDragged)
{
    const Ref<platform::Component> sheet = make<platform::Component>();
    sheet->setExplicitSize(900, 900);
    const Ref<Slider> slider = make<Slider>();
    slider->setExplicitSize(100, 60);
    slider->setValue(50);
    sheet->addChild(slider);
    sheet->setScale(2);
    const Ref<platform::Scroller> scroller = make<platform::Scroller>();
    scroller->setContent(sheet);
    scroller->setExplicitSize(400, 300);
    place(scroller, 0, 0);
    harness.drag({100, 60}, {40, 20});
    EXPECT_EQ(slider->getValue(), 20);
    harness.release();
    EXPECT_EQ(scroller->position(), platform::Point());
    harness.drag({160, 60}, {60, 60});
    EXPECT_GT(scroller->position().x, 0);
    harness.release();
    EXPECT_EQ(slider->getValue(), 20);
}

TEST_F(SliderTest, KeysStepBetweenTheEnds)
{
    const Ref<Slider> slider = newSlider();
    slider->setMinValue(10);
    slider->setFocus();
    note(*window, on::keyDown, u'w');
    const std::pair<int, double> steps[] = {{key::right, 40}, {key::pageDown, 30}, {key::end, 100},
                                            {key::up, 100},   {key::home, 10},     {key::left, 10}};
    for (const auto& [code, value] : steps) {
        harness.key(code);
        EXPECT_EQ(slider->getValue(), value);
    }
    EXPECT_EQ(logged(), u"cccccc");
    harness.key(key::home);
    EXPECT_EQ(logged(), u"w");
    harness.wheel(60, 130, 3);
    EXPECT_EQ(slider->getValue(), 20);
    // A touch pad turns by parts of a line.
    for (int i = 0; i < 30; ++i) {
        EXPECT_EQ(slider->getValue(), 20);
        harness.wheel(60, 130, 0.1);
    }
    EXPECT_EQ(slider->getValue(), 30);
}

TEST_F(SliderTest, ARangeMovesAsOne)
{
    const Ref<Slider> slider = newSlider(true);
    slider->setLargeValue(70);
    const auto ends = [&] { return std::pair(slider->getSmallValue(), slider->getLargeValue()); };
    EXPECT_EQ(ends(), std::pair(30.0, 70.0));
    slider->setFocus();
    harness.key(key::home);
    EXPECT_EQ(ends(), std::pair(0.0, 40.0));
    harness.key(key::left);
    EXPECT_EQ(ends(), std::pair(0.0, 40.0));
    logged();

    // The range is dragged by its bar, then one end past the other.
    harness.drag({90, 130}, {130, 130});
    harness.release();
    EXPECT_EQ(ends(), std::pair(20.0, 60.0));
    harness.drag({130, 130}, {390, 130});
    harness.release();
    EXPECT_EQ(ends(), std::pair(60.0, 100.0));
    harness.drag({170, 130}, {70, 130});
    harness.release();
    EXPECT_EQ(ends(), std::pair(10.0, 100.0));
    EXPECT_EQ(logged(), u"ccfc");
}
