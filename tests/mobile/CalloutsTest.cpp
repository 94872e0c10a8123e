/*
 * Opens callouts, bubbles and toasts on a 360 by 640 stage and checks what they pick, when they
 * close and which touches still reach what lies beneath. The fixture shows one owner and counts
 * its presses, which tells whether a press was swallowed. Wheels are turned by a drag; a test then
 * either steps the clock until the wheel rests or closes the callout while it still turns. Many
 * tests keep a pointer to a callout after it closes and use it again at the next opening.
 */
#include "fl/data/RepositoryEntry.h"
#include "fl/util/Boxed.h"
#include "fl/util/ZandleDates.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/tip/Feedback.h"
#include "mobile/components/CalloutNumericStepper.h"
#include "mobile/components/FeedbackBubble.h"
#include "mobile/components/MobileDateSpinner.h"
#include "mobile/components/MonthSpinnerCallout.h"
#include "mobile/components/SpinnerCallout.h"
#include "mobile/components/TimeSpinnerCallout.h"
#include "mobile/components/Toast.h"
#include "mobile/components/TouchComponents.h"
#include "mobile/components/renderer/PortalListItemRenderer.h"
#include "mobile/event/MobileEvent.h"
#include "platform/app/Locale.h"
#include "platform/control/input/TextInput.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;
using namespace mobile;
using Mode = platform::PopUps::Mode;
using platform::localTime;
using platform::Wheel;

namespace {

// Members are built in the order of their declaration, so the harness is there before the owner
// and outlives it.
class CalloutsTest : public testing::Test
{
protected:
    CalloutsTest()
    {
        owner->setExplicitSize(100, 40);
        owner->setHitWhole(true);
        owner->listen(on::press, Handler(owner.get(), u"p", [this] { ++presses; }));
        h.show(owner, 130, 40);
    }
    // Turns a wheel by rows, and lifts the finger.
    void turn(const Wheel& wheel, double rows)
    {
        const platform::Point middle = wheel.localToStage({wheel.width() / 2, wheel.height() / 2});
        // A row is a fifth of the wheel's height, and 10 more are added in the direction of the
        // turn. On a wheel 200 high, 1 row moves the finger 50 up and -1 row moves it 50 down.
        // Positive rows lead to later items.
        h.drag(middle, middle - platform::Point{0, rows * wheel.height() / 5 + (rows > 0 ? 10 : -10)});
        h.step(100);
        h.release();
    }

    platform::Harness h{360, 640};
    const Ref<platform::Component> owner = make<platform::Component>();
    int presses = 0;
};

}  // namespace

TEST_F(CalloutsTest, AGlassTakesThePressThatCloses)
{
    const Ref<GlassyCallout> callout = make<GlassyCallout>();
    int backs = 0, closes = 0;
    // The count stays 0 as long as an open callout takes the back button for itself, and rises
    // once nothing is open.
    h.stage().onButton(platform::Stage::Button::back, owner.get(), [&] { return ++backs; });
    callout->listen(on::close, Handler(callout.get(), u"c", [&] { ++closes; }));

    // When modal, the press on the owner closes the callout and goes no further. Without that
    // mode, as in the next opening, the owner gets its press and the callout stays.
    callout->open(owner.get(), Mode::modal);
    h.tap(*owner);
    EXPECT_EQ(presses, 0);
    EXPECT_FALSE(callout->isOpen());

    callout->open(owner.get());
    h.tap(*owner);
    EXPECT_EQ(presses, 1);
    EXPECT_TRUE(callout->isOpen());
    h.back();
    EXPECT_FALSE(callout->isOpen());
    EXPECT_EQ(backs, 0);
    h.back();
    EXPECT_EQ(backs, 1);

    callout->open(owner.get(), Mode::modal);
    // An owner that leaves the stage takes its callout along. This is the third close, after the
    // glass and the back button, and each was told once.
    h.application().removeChild(owner.get());
    EXPECT_FALSE(callout->isOpen());
    EXPECT_EQ(closes, 3);
}

TEST_F(CalloutsTest, AListTellsEachTurn)
{
    const Ref<SpinnerCallout> callout = make<SpinnerCallout>();
    QStringList told;
    callout->listen(MobileEvent::SPINNER_CHANGE, Handler(callout.get(), u"s", [&](Event& event) {
                        told << event.data.record()->get(u"selectedItem").text().string();
                    }));
    // The index is set before there are any items, so it has to be kept until they arrive and then
    // point to C. Nothing set by code is told as a change.
    callout->setSelectedIndex(2);
    callout->setDataProvider(listOf<Value>({u"A", u"B", u"C", u"D", u"E"}));
    callout->open(owner.get(), Mode::modal);
    EXPECT_EQ(callout->selectedItem(), Value(u"C"));
    EXPECT_EQ(told.size(), 0);

    turn(*h.find<Wheel>(), 1);
    h.step(1000);
    // 2 is the index that code set last, so setting it again must not undo the turn to D that the
    // finger made.
    callout->setSelectedIndex(2);
    h.settle();
    EXPECT_EQ(callout->selectedItem(), Value(u"D"));
    h.tap(*h.find<Wheel>());
    EXPECT_TRUE(callout->isOpen());

    // A wheel that is closed while it turns has settled for its owner.
    turn(*h.find<Wheel>(), 1);
    // The press lands outside the callout and closes it before any time has passed for the wheel
    // to come to rest. E is told all the same, and only once.
    h.press(5, 635);
    EXPECT_FALSE(callout->isOpen());
    EXPECT_EQ(callout->selectedItem(), Value(u"E"));
    EXPECT_EQ(told, QStringList({u"D"_s, u"E"_s}));
}

TEST_F(CalloutsTest, ADateIsTakenByATapOnIt)
{
    const Ref<SpinnerCallout> callout = make<SpinnerCallout>();
    callout->setType(u"date");
    MobileDateSpinner& dates = *callout->dateSpinner();
    dates.setStyle(u"locale", u"en-US");
    dates.setSelectedDate(localTime(2024, 1, 31));
    Value told;
    callout->listen(MobileEvent::SPINNER_CHANGE,
                    Handler(callout.get(), u"s", [&](Event& event) { told = event.data; }));
    callout->open(owner.get(), Mode::modal);
    h.save(u"callout-date"_s);

    // One month after January 31 would be February 31, so the day is drawn back to the last one of
    // that month, 29 in 2024.
    turn(*dates.wheel(platform::DateField::month), 1);
    h.press(5, 635);
    h.release();
    EXPECT_EQ(dates.selectedDate(), localTime(2024, 2, 29));
    // The event carries the date boxed in a record, so the pointer is tested before it is used.
    const auto* date = fl::unboxed<fl::ZandleDateTime>(told.record()->get(u"selectedDate"));
    ASSERT_TRUE(date);
    EXPECT_EQ(date->getDateString(), u"2024-02-29");

    callout->open(owner.get(), Mode::modal);
    const platform::Point place = dates.localToStage({20, dates.height() / 2});
    // A fifth of the height above the middle is the row before the chosen one. A tap there leaves
    // the callout open, and the second that follows gives the wheel time to come to rest.
    h.tap(place.x, place.y - dates.height() / 5);
    EXPECT_TRUE(callout->isOpen());
    h.step(1000);
    // A press on the middle row closes the wheels, however far the finger slips there.
    h.press(place.x, place.y);
    h.release(place.x + 15, place.y);
    EXPECT_FALSE(callout->isOpen());
}

TEST_F(CalloutsTest, SchedulesPickByTwoWheelsAndByTheClock)
{
    const auto month = make<MonthSpinnerCallout>(listOf<Value>({u"1st", u"2nd", u"3rd"}),
                                                 listOf<Value>({u"Sun", u"Mon", u"Tue", u"Wed", u"Thu"}));
    month->setData(listOf<Value>({2, 4}));
    month->open(owner.get(), Mode::modal);
    // The data are two indices, here 3rd and Thu. The wheel found here is the one for the day, as
    // the second index goes from 4 to 3 and the first stays 2.
    turn(*h.find<Wheel>(), -1);
    month->close();
    EXPECT_EQ(month->getData().list()->items(), std::vector<Value>({2, 3}));

    const auto time = make<TimeSpinnerCallout>(u"time", localTime(2024, 3, 5, 15, 40));
    time->open(owner.get(), Mode::modal);
    EXPECT_TRUE(h.find(u"15"_s));
    EXPECT_TRUE(h.find(u"40"_s));
    // The seconds of this time are 0, so the absence of 00 shows that they get no wheel.
    EXPECT_FALSE(h.find(u"00"_s));
    EXPECT_EQ(time->getTime(), localTime(2024, 3, 5, 15, 40));
}

TEST_F(CalloutsTest, NumbersArePickedFromAWheel)
{
    const auto stepper = make<CalloutNumericStepper>();
    stepper->setMaximum(2);
    stepper->setStepSize(0.25);
    stepper->triggerPostEvent = true;
    int changes = 0;
    stepper->listen(on::change, Handler(stepper.get(), u"c", [&] { ++changes; }));
    h.show(stepper, 100, 100);

    h.tap(*stepper);
    auto* callout = h.find<SpinnerCallout>();
    ASSERT_TRUE(callout);
    // Two rows at a step of 0.25 make 0.5. The row passed on the way is not told, so there is one
    // change, and the callout stays open after it.
    turn(*h.find<Wheel>(), 2);
    h.step(1000);
    EXPECT_EQ(stepper->value(), 0.5);
    EXPECT_EQ(changes, 1);
    EXPECT_TRUE(callout->isOpen());
    // Rows are written with two decimals. A tap on the row that is already chosen only closes the
    // callout and leaves the value alone.
    h.tapText(u"0.50"_s);
    EXPECT_FALSE(callout->isOpen());
    EXPECT_EQ(stepper->value(), 0.5);

    h.tap(*stepper);
    // The pointer from the first opening is still used here, so the stepper has to keep one
    // callout for all its openings. The second tap on the stepper closes it again.
    EXPECT_TRUE(callout->isOpen());
    h.tap(*stepper);
    EXPECT_FALSE(callout->isOpen());
}

TEST_F(CalloutsTest, AComboBoxOpensAWheel)
{
    // The combo box is made after this call, and opening it then gives a SpinnerCallout.
    installTouchComponents();
    const auto combo = make<fl::ComboBox2>();
    combo->setItems(listOf<Value>({u"A", u"B", u"C"}));
    combo->setExplicitSize(200, 24);
    int changes = 0;
    combo->listen(on::change, Handler(combo.get(), u"c", [&] { ++changes; }));
    h.show(combo, 80, 200);
    EXPECT_EQ(combo->text(), u"A");
    // A combo box that can't be edited is a button over its whole width, so a tap anywhere on it
    // opens the wheel.
    EXPECT_EQ(combo->part(u"openButton")->width(), 200);

    h.tap(*combo);
    auto* callout = h.find<SpinnerCallout>();
    ASSERT_TRUE(callout);
    // The arrow stands between the round corners, however short the texts are.
    EXPECT_GE(callout->width(), 18 + 8 + 36 + 8 + 18);
    turn(*h.find<Wheel>(), 2);
    h.step(1000);
    EXPECT_EQ(combo->selectedIndex(), 2);
    EXPECT_EQ(changes, 1);
    // The tap on the chosen row must close both the callout and the combo box, or the next tap
    // would close instead of open.
    h.tap(*h.find<Wheel>());
    EXPECT_FALSE(callout->isOpen());
    EXPECT_FALSE(combo->isOpen());

    h.tap(*combo);
    // The wheel comes back at the row picked before, not at the first one.
    EXPECT_EQ(callout->selectedIndex(), 2);
    h.back();
    EXPECT_FALSE(combo->isOpen());
    h.tap(*combo);
    EXPECT_TRUE(callout->isOpen());
    // Disabling must close an open callout, as it could otherwise still change a combo box that is
    // out of use.
    combo->setEnabled(false);
    EXPECT_FALSE(callout->isOpen());

    combo->setEnabled(true);
    combo->setEditable(true);
    h.settle();
    // Once editable, the button leaves the text its place and begins at 182 of 200. Switching over
    // is not told as a change.
    EXPECT_EQ(combo->part(u"openButton")->x(), 182);
    EXPECT_EQ(combo->textField()->width(), 183);
    EXPECT_EQ(changes, 1);
}

TEST_F(CalloutsTest, ABubbleSaysWhatIsUnderTheFinger)
{
    int value = 7;
    // No reference to the bubble is kept here, so its life hangs on the owner. The text comes from
    // a function that is asked again as the finger moves, which is how 7 becomes 8.
    make<FeedbackBubble>(*owner, [&] { return Value(value); })->setTrackMove(true);
    const Ref<platform::Component> other = make<platform::Component>();
    other->setExplicitSize(100, 40);
    other->setHitWhole(true);
    h.show(other, 130, 300);
    // From here on, texts attached through fl::Feedback show in a FeedbackBubble too, so the other
    // component needs no bubble of its own.
    FeedbackBubble::install();
    fl::Feedback::get().attach(*other, [] { return Value(u"Last Month"); });

    h.press(180, 60);
    h.settle();
    ASSERT_TRUE(h.find(u"7"_s));
    // The bubble lies below the finger, as there is no room above.
    EXPECT_GE(h.find<FeedbackBubble>()->y(), 80);
    value = 8;
    h.moveTo(190, 60);
    h.settle();
    EXPECT_TRUE(h.find(u"8"_s));
    h.release(5, 630);
    EXPECT_FALSE(h.find<FeedbackBubble>());

    h.press(180, 310);
    h.settle();
    const auto* bubble = h.find<FeedbackBubble>();
    ASSERT_TRUE(h.find(u"Last Month"_s));
    // The other component begins at 300 and has room above it, so the bubble ends right at its
    // upper edge.
    EXPECT_NEAR(bubble->y() + bubble->height(), 300, 1);
    h.save(u"bubble"_s);
    // This bubble does not track moves, so a slip of 10 hides it, whereas the owner's bubble
    // stayed under the same slip.
    h.moveTo(190, 310);
    EXPECT_FALSE(h.find<FeedbackBubble>());
    h.release();
}

TEST_F(CalloutsTest, ABubbleGoesWhenItsTargetHasGone)
{
    Ref<platform::Component> cell = make<platform::Component>();
    cell->setExplicitSize(100, 40);
    cell->setHitWhole(true);
    h.show(cell, 130, 300);
    make<FeedbackBubble>(*cell, u"Shop");
    h.press(180, 310);
    h.settle();
    EXPECT_TRUE(h.find<FeedbackBubble>());
    cell->parent()->removeChild(cell.get());
    // The test gives up its last reference while the finger is still down, so neither the bubble
    // nor the release may rely on the cell being there.
    cell.reset();
    h.release();
    EXPECT_FALSE(h.find<FeedbackBubble>());
}

TEST_F(CalloutsTest, ADescriptionOfManyLinesShowsOneAndTheOthersInABubble)
{
    const auto list = make<platform::ListBox>();
    list->setRowFactory([] { return make<PortalListItemRenderer>(); });
    list->setRowHeight(60);
    list->setExplicitSize(300, 200);
    const auto entries = make<platform::ValueList>();
    // The first text has two lines and is cut to one with dots. The second begins with an empty
    // line, which is skipped; its only real line shows whole, so it needs no bubble.
    for (const Text& description : {Text(u"By region\nand month"), Text(u"\nBy branch")}) {
        const auto entry = make<fl::RepositoryEntry>(u"Sales", fl::RepositoryEntry::VIEWSHEET);
        entry->setDescription(description);
        entries->add(entry);
    }
    list->setItems(entries);
    h.show(list, 0, 200);
    EXPECT_TRUE(h.find(u"By region..."_s));
    EXPECT_TRUE(h.find(u"By branch"_s));
    h.press(100, 230);
    h.settle();
    EXPECT_TRUE(h.find(u"By region\nand month"_s));
    h.release();
    // Rows are 60 high from 200 on, so 230 is the middle of the first and 290 that of the second.
    h.press(100, 290);
    h.settle();
    EXPECT_FALSE(h.find<FeedbackBubble>());
    h.release();
}

TEST_F(CalloutsTest, ABubbleShowsAWholeDescription)
{
    make<FeedbackBubble>(*owner,
                         u"The sales of all regions and stores by quarter, with the plan and what lacks");
    h.press(180, 60);
    const auto* bubble = h.find<FeedbackBubble>();
    ASSERT_TRUE(bubble);
    // The owner spans only 130 to 230, so a long text reaches beyond it on both sides and has to
    // be held within the stage.
    EXPECT_GE(bubble->x(), 0);
    EXPECT_LE(bubble->x() + bubble->width(), 360);
    h.release();
}

TEST_F(CalloutsTest, AToastGoesByItselfAndBlocksNothing)
{
    const Ref<Toast> first = Toast::makeText(u"There is a new version!", 3000);
    first->show();
    // Toasts end 80 above the lower edge of the stage, 640 - 80 = 560, and both take the same
    // place.
    EXPECT_NEAR(first->y() + first->height(), 560, 1);
    EXPECT_EQ(first->x(), std::round((360 - first->width()) / 2));
    const Ref<Toast> second =
        Toast::makeText(u"Sales.pdf saved\nSaved to /home/user/Documents/Download/Reports/2024/Sales.pdf");
    second->show();
    h.settle();
    EXPECT_LE(second->width(), 360);
    EXPECT_NEAR(second->y() + second->height(), 560, 1);
    h.save(u"toast"_s);

    // The owner now spans 520 to 560, under the toasts, and a tap on it must still arrive.
    owner->move(130, 520);
    h.tap(*owner);
    EXPECT_EQ(presses, 1);
    // Each toast has its own clock. The second, without a given duration, is gone by now; the
    // first stays until its 3000 are over.
    h.step(2000);
    EXPECT_FALSE(second->isOpen());
    EXPECT_TRUE(first->isOpen());
    h.step(1000);
    EXPECT_FALSE(first->isOpen());
}
