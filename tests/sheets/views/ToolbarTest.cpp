/*
 * Checks that actions reach the user as buttons and run when those are tapped. In the sheet tests
 * a probe object is given a list of actions, a tap on the object brings them into the sheet's
 * toolbar, and a tap on a button raises the run count of its action. The tests keep references to
 * the same actions they hand over, which is how they can read the counts afterwards. The last
 * tests need no sheet: they show a button or a title toolbar directly in a platform harness.
 */
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/ws/MiniToolbar.h"
#include "fl/widget/button/TitleButton.h"
#include "mobile/components/ActionButton.h"
#include "mobile/components/ActionCallout.h"
#include "mobile/components/MiniToolbar.h"
#include "platform/app/Application.h"
#include "tests/sheets/views/Probe.h"

namespace fl {
namespace {

// Takes the first actions of a fixed list of ten, so count must lie between 0 and 10. The order
// matters to callers: index 1 is Filter and index 4 is Search. Two calls with the same count give
// separate objects that describe the same actions.
Actions actionsOf(int count)
{
    const std::pair<Text, Text> known[] = {{u"Show Details", u"table"},   {u"Filter", u"filter"},
                                           {u"Zoom", u"zoom-in"},         {u"Max Mode", u"full-screen"},
                                           {u"Search", u"search"},        {u"Refresh", u"refresh"},
                                           {u"Clear Brushing", u"clear"}, {u"Edit", u"edit"},
                                           {u"Print", u"print"},          {u"Share", u"share"}};
    Actions actions;
    for (int i = 0; i < count; ++i)
        actions.push_back(make<CountedAction>(known[i].first, known[i].second));
    return actions;
}

// Works for actions that are a CountedAction, as those from actionsOf are.
int runsOf(const Ref<AnalyzerAction>& action)
{
    return as<CountedAction>(action)->runs;
}

TEST(ObjectToolbar, ShowsWhatTheTappedObjectOffers)
{
    ProbedSheet sheet(320, 568);
    sheet.open({info("Probe", "A", {0, 0, 2, 4}).addTexts({{"actionNames", "Zoom"}}),
                info("Probe", "B", {2, 0, 2, 4}), text("Plain", {0, 100, 100, 30})});
    // The list is stored in the view and kept here as well, so a run started from the toolbar
    // shows in actions[1].
    const Actions actions = sheet.probe(u"A"_s).actions = actionsOf(3);
    sheet.probe(u"B"_s).actions = {make<CountedAction>(u"Other")};
    sheet.tap(u"A"_s);
    EXPECT_TRUE(sheet.shows(u"Filter"_s));
    // Zoom is among the three actions offered, but the info of A names it in actionNames, and that
    // keeps it out of the toolbar.
    EXPECT_FALSE(sheet.shows(u"Zoom"_s));
    sheet.tap(u"Filter"_s);
    EXPECT_EQ(runsOf(actions[1]), 1);

    sheet.tap(u"B"_s);
    // A is no longer the tapped object, so a refresh of its actions must not push those of B out
    // of the toolbar.
    sheet.probe(u"A"_s).refreshMobileActions();
    sheet.settle();
    EXPECT_TRUE(sheet.shows(u"Other"_s));
    EXPECT_FALSE(sheet.shows(u"Filter"_s));

    sheet.tap(u"Plain"_s);
    EXPECT_FALSE(sheet.toolbar().isShowing());
}

TEST(ObjectToolbar, HidesAtAPressOnTheSheetAtASwipeDownAndWithItsObject)
{
    ProbedSheet sheet(320, 568);
    sheet.open({info("Probe", "A", {0, 0, 2, 4})});
    sheet.probe(u"A"_s).actions = actionsOf(1);
    sheet.tap(u"A"_s);
    sheet.harness.tap(250, 300);
    EXPECT_FALSE(sheet.toolbar().isShowing());

    sheet.tap(u"A"_s);
    // A short pull that starts lower in the toolbar leaves it open, while the next one, starting
    // at its top and going 40 down, hides it.
    sheet.drag(sheet.toolbar(), {20, 40}, {0, 15});
    EXPECT_TRUE(sheet.toolbar().isShowing());
    sheet.drag(sheet.toolbar(), {20, 2}, {0, 40});
    EXPECT_FALSE(sheet.toolbar().isShowing());

    sheet.tap(u"A"_s);
    sheet.run({mobile::script::remove("A")});
    sheet.step(400);
    EXPECT_FALSE(sheet.toolbar().isShowing());
}

TEST(ObjectToolbar, WhatDoesNotFitStandsInACalloutThatClosesAfterUse)
{
    ProbedSheet sheet(320, 568);
    sheet.open({info("Probe", "A", {0, 0, 2, 4})});
    sheet.probe(u"A"_s).actions = actionsOf(4);
    sheet.tap(u"A"_s);
    // Four actions fit at this width, so asking for all of them opens no callout. With five,
    // Search is the one left over.
    sheet.toolbar().showAllActions();
    EXPECT_FALSE(sheet.harness.find<mobile::ActionCallout>());

    const Actions actions = sheet.probe(u"A"_s).actions = actionsOf(5);
    sheet.step(600);
    sheet.tap(u"A"_s);
    EXPECT_FALSE(sheet.shows(u"Search"_s));
    // The button that opens the callout stands at the right end of the toolbar, so it is reached
    // by position, 30 in from the edge.
    const auto openMore = [&] { sheet.tap(sheet.toolbar(), {sheet.toolbar().width() - 30, 25}); };
    openMore();
    sheet.tap(*platform::findAncestor<mobile::ActionButton>(sheet.harness.find(u"Search"_s)), {32, 18});
    EXPECT_EQ(runsOf(actions[4]), 1);
    EXPECT_FALSE(sheet.shows(u"Search"_s));
    // Using an action from the callout closes just the callout, not the toolbar under it.
    EXPECT_TRUE(sheet.toolbar().isShowing());

    openMore();
    ASSERT_TRUE(sheet.shows(u"Search"_s));
    // An update of the object brings the same actions.
    sheet.toolbar().setActions(actions, true);
    sheet.settle();
    ASSERT_TRUE(sheet.shows(u"Search"_s));
    sheet.tap(u"A"_s);
    EXPECT_FALSE(sheet.shows(u"Search"_s));

    // On its side the screen is 568 wide, and Search is in view without opening the callout.
    sheet.harness.rotate();
    sheet.step(500);
    EXPECT_TRUE(sheet.shows(u"Search"_s));
}

TEST(ObjectToolbar, AStatusMovesNoButtonAwayUnderTheFinger)
{
    ProbedSheet sheet(360, 640);
    sheet.open({info("Probe", "A", {0, 0, 2, 4})});
    const Actions actions = sheet.probe(u"A"_s).actions = actionsOf(2);
    sheet.tap(u"A"_s);
    const auto place = [&] { return sheet.harness.find(u"Filter"_s)->localToStage({}).x; };
    const double before = place();
    // Both rounds start with an empty status, which puts Filter back at its first place. The
    // status then arrives during the press: the button must stay put until the press ends, and
    // only then move right to make room.
    for (const bool isCancelled : {true, false}) {
        sheet.toolbar().setStatus({});
        sheet.settle();
        sheet.harness.press(before + 5, sheet.toolbar().localToStage({0, 30}).y);
        sheet.toolbar().setStatus(u"41 (1200)");
        sheet.settle();
        EXPECT_EQ(place(), before);
        isCancelled ? sheet.harness.cancel() : sheet.harness.release();
        sheet.settle();
        EXPECT_GT(place(), before);
    }
    // Two presses give one run, because the cancelled one does not count.
    EXPECT_EQ(runsOf(actions[1]), 1);
}

TEST(ObjectToolbar, SwitchesMultiSelectAndSortsAnAxis)
{
    ProbedSheet sheet;
    sheet.open({info("Probe", "A", {0, 0, 2, 4})});
    ProbeObj& view = sheet.probe(u"A"_s);
    view.offersMulti = true;
    view.actions = {ActionCatalog::make(u"MobileChartSortAction", &view, {u"Asc", u"Region"})};
    sheet.tap(u"A"_s);
    // The switch is the last of the toolbar's actions, added because offersMulti is set. The first
    // tap turns it on and the second off, in the view and in the action alike.
    for (const bool isOn : {true, false}) {
        sheet.tap(u"Multi-select"_s);
        EXPECT_EQ(view.isMulti, isOn);
        EXPECT_EQ(sheet.toolbar().getActions()->back()->isSelected(), isOn);
    }
    EXPECT_TRUE(view.actions[0]->getIconResource());
    sheet.tap(u"Sort"_s);
    const Sent sort = sheet.last(u"SortAxisEvent"_s);
    EXPECT_EQ(QStringList({sort.text("name"), sort.text("sortOp"), sort.text("field")}),
              QStringList({u"A"_s, u"Asc"_s, u"Region"_s}));
}

TEST(ObjectToolbar, EveryButtonIsOnTheScreen)
{
    const struct
    {
        const char* name;
        double width, height;
        int density;
        bool isIOS = false;
    } devices[] = {{"phone", 1080, 1920, 480}, {"tablet", 2048, 1536, 320}, {"ios", 640, 1136, 320, true}};
    for (const auto& device : devices) {
        ProbedSheet sheet(device.width, device.height, device.density);
        platform::Application& application = platform::Application::current();
        const platform::Readings readings = application.readings();
        platform::Readings own = readings;
        own.isIOS = device.isIOS;
        // The readings belong to the application and not to the sheet, so they are changed before
        // the sheet opens and put back at the end of the round.
        application.setReadings(own);
        sheet.open({info("Probe", "A", {0, 0, 8, 20})});
        sheet.probe(u"A"_s).actions = actionsOf(10);
        sheet.tap(u"A"_s);
        sheet.toolbar().setStatus(u"41 (1200)");
        sheet.settle();
        sheet.toolbar().showAllActions();
        sheet.settle();
        // The picture is saved ahead of the checks, so it is there to look at when one of them
        // fails.
        sheet.harness.save(u"toolbar-"_s + QLatin1String(device.name));
        for (const Ref<AnalyzerAction>& action : sheet.probe(u"A"_s).actions) {
            const auto* button =
                platform::findAncestor<mobile::ActionButton>(sheet.harness.find(action->getLabel().string()));
            ASSERT_TRUE(button) << action->getLabel().utf8();
            // Both edges are taken in stage coordinates, since a button's own position is relative
            // to its parent.
            EXPECT_GE(button->localToStage({}).x, 0);
            EXPECT_LE(button->localToStage({button->width(), 0}).x, device.width);
        }
        application.setReadings(readings);
    }
}

// ---- Actions by themselves, and in a title.

class ThrowingAction : public CountedAction
{
    CLASS_NAME(ThrowingAction, CountedAction, "quorvane.test.ThrowingAction")

public:
    // The exception must end inside run(), which turns it into the trace "Action error: broken".
    void actionPerformed(Event*) override { throw std::runtime_error("broken"); }
};

TEST(Action, ItsButtonRunsItOnlyWhileEnabled)
{
    platform::Harness harness;
    const Ref<CountedAction> action = make<CountedAction>(u"Go");
    const Ref<TitleButton> button = action->createTitleButton();
    button->setImageSize(20);
    harness.show(button);
    harness.tap(*button);
    // Only the field changes here; the button is told later by checkEnabled(). The tap in between
    // must still run nothing, so the count stays at 1.
    action->enabled = false;
    harness.tap(*button);
    EXPECT_EQ(action->runs, 1);
    action->checkEnabled();
    EXPECT_FALSE(button->isEnabled());

    make<ThrowingAction>()->run();
    EXPECT_THAT(harness.traces(), testing::ElementsAre(Text(u"Action error: broken")));
    // Equality goes by the kind of action and not by its label: Go equals Other, but a
    // ThrowingAction differs although it derives from CountedAction.
    EXPECT_TRUE(action->equals(make<CountedAction>(u"Other")));
    EXPECT_FALSE(action->equals(make<ThrowingAction>()));
}

// Adds no code of its own; the second base is what makes the toolbar wait for a valid form.
class SortAction : public CountedAction, public NeedsValidForm
{};

class Form : public platform::Component, public FormHolder
{
public:
    bool commitForm() override { return isValid; }
    bool isValid = false;
};

TEST(TitleToolbar, IsRebuiltOnlyForOtherActionsAndFollowsTheKeys)
{
    platform::Harness harness;
    const Ref<MiniToolbar> toolbar = make<MiniToolbar>();
    const Actions actions = actionsOf(3);
    EXPECT_TRUE(toolbar->setActions(actions));
    EXPECT_EQ(toolbar->measuredWidth(), 57);
    harness.show(toolbar);
    EXPECT_EQ(toolbar->bounds(), (Rect{0, 0, 57, 17}));
    // New objects that equal the present ones change nothing, so the toolbar reports false and
    // keeps its first actions. That is why the run below is counted in the first list.
    EXPECT_FALSE(toolbar->setActions(actionsOf(3)));

    namespace key = platform::key;
    // End moves to the last of the three buttons, right finds nothing beyond it, left steps back
    // to the middle one, and space runs that.
    for (const int code : {key::left, key::end, key::right, key::left, key::space})
        toolbar->processKeyboardEvent(*make<platform::KeyEvent>(platform::on::keyDown, code));
    EXPECT_EQ(runsOf(actions[1]), 1);
    EXPECT_TRUE(toolbar->setActions(actionsOf(4)));
    EXPECT_EQ(toolbar->toolbarFocusIndex(), 2);
}

TEST(TitleToolbar, NoSortWhileTheFormIsWrong)
{
    platform::Harness harness;
    const Ref<Form> form = make<Form>();
    const Ref<MiniToolbar> toolbar = make<MiniToolbar>();
    const Ref<SortAction> sort = make<SortAction>();
    toolbar->setActions({sort});
    // The toolbar stands inside the form, so the answer of commitForm() decides whether the tap on
    // the sort action goes through.
    form->addChild(toolbar);
    harness.show(form);
    harness.tap(8, 8);
    EXPECT_EQ(sort->runs, 0);
    form->isValid = true;
    harness.tap(8, 8);
    EXPECT_EQ(sort->runs, 1);
}

}  // namespace
}  // namespace fl
