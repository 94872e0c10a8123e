/*
 * Checks how objects are selected, moved, resized, formatted, bound and marked while a sheet is
 * being designed. The first part drives a ResizeBox over a bare component and listens to its
 * events. The second part opens scripted sheets with a ProbedSheet, makes the gestures on them and
 * compares the messages that the client sends. Positions go out in grid cells of 70 by 18 pixels,
 * so many of the expected numbers are pixel distances divided by these.
 */
#include "fl/data/AttributeRef.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/output/OutputVSAssemblyInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/base/design/ObjectMover.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "platform/control/Icon.h"
#include "tests/sheets/views/Probe.h"

namespace fl {
namespace {

// In the coordinates of a resize box, up and left of its origin; a drag from here moves the
// object, where one from a corner would resize it.
constexpr Point kMoveHandle{-5, -5};

void select(ProbedSheet& sheet, const QStringList& names)
{
    // Adds to what is selected already. The sheet settles once, after the last name, so the
    // objects are ready to be dragged as a group.
    for (const QString& name : names)
        sheet.view(name).setSelected(true);
    sheet.settle();
}

// ---- The box by itself.

struct BoxTest : testing::Test
{
    // The object needs its place, size and parent before the box is made and refreshed, since the
    // box lays itself around it. Listening starts after the stage has settled, so heard holds what
    // the drags cause and nothing earlier. An entry reads "object_move moved", or just the type
    // when the event says that nothing moved.
    BoxTest()
    {
        const Ref<platform::Component> parent = make<platform::Component>();
        object->move(100, 100);
        object->setExplicitSize(200, 80);
        parent->addChild(object);
        harness.show(parent);
        box = make<ResizeBox>(object.get());
        box->refresh();
        harness.settle();
        for (const Name type : {ResizeBox::OBJECT_MOVE, ResizeBox::OBJECT_RESIZE, ResizeBox::MOVE_COMPLETE}) {
            box->listen(type, Handler(object.get(), type, [this](Event& event) {
                            const auto& end = dynamic_cast<ResizeBoxMoveEvent&>(event);
                            heard << end.type.text().string() + (end.moved() ? u" moved"_s : QString());
                        }));
        }
    }

    // Drags by mouse, for which each pixel counts.
    void drag(Point from, Point by)
    {
        platform::Pointer& pointer = harness.stage().pointer();
        pointer.press(from, platform::Pointer::Source::mouse);
        // Two steps, the first halfway: a drag by {30, 10} passes through {15, 5}.
        for (const double part : {0.5, 1.0})
            pointer.moveTo({from.x + by.x * part, from.y + by.y * part}, platform::Pointer::Source::mouse);
        pointer.release(from + by, platform::Pointer::Source::mouse);
    }

    platform::Harness harness;
    Ref<UIComponent2> object = make<UIComponent2>();
    Ref<ResizeBox> box;
    QStringList heard;
};

TEST_F(BoxTest, TwoPixelsAreNoMove)
{
    // A drag this short still ends with move_complete, but without "moved" and without
    // object_move. The longer one reports object_move once, although the pointer moved twice.
    drag({92, 92}, {2, 2});
    drag({92, 92}, {30, 10});
    EXPECT_EQ(heard, QStringList({u"move_complete"_s, u"object_move moved"_s, u"move_complete moved"_s}));
    EXPECT_EQ(box->getRectangle(), (Rect{130, 110, 200, 80}));
    // The box moves just itself, from 100 to 130; moving the object is left to those who listen.
    EXPECT_EQ(object->x(), 100);
}

TEST_F(BoxTest, EveryDragOfACornerIsAResize)
{
    // The object ends at {300, 180}, so this takes hold 3 pixels outside its lower right corner.
    drag({303, 183}, {6, 6});
    EXPECT_EQ(heard, QStringList({u"object_move moved"_s, u"object_resize"_s}));
    EXPECT_EQ(box->getRectangle(), (Rect{100, 100, 206, 86}));
    // The middle of the left edge changes x and width alone; the 50 pixels downwards are ignored.
    // The result starts from the object, still 200 by 80, and not from the 206 by 86 of the drag
    // before: 200 + 20 = 220.
    drag({97, 140}, {-20, 50});
    EXPECT_EQ(box->getRectangle(), (Rect{80, 100, 220, 80}));
}

TEST_F(BoxTest, EscapeAndALostTouchEndADragWithNothing)
{
    harness.drag({92, 92}, {150, 150});
    // Escape ends the drag while the button is still down, and the release after it adds no event
    // of its own.
    harness.key(platform::key::escape);
    harness.release();
    // Puts the box around the object again, so that the next drag finds the corner at {303, 183}.
    box->refresh();
    harness.drag({303, 183}, {350, 250});
    harness.cancel();
    EXPECT_EQ(heard, QStringList({u"move_complete"_s, u"move_complete"_s}));
}

TEST_F(BoxTest, LetsPressesThroughAndLeavesWithItsObject)
{
    // The middle of the object lies under the box, yet the pointer reaches the object.
    EXPECT_EQ(harness.stage().pointer().target({200, 140}), object.get());
    platform::Component* parent = object->parent();
    // The fixture still holds a Ref to the object, so it outlives its removal and can be added
    // again; the box follows it both ways.
    parent->removeChild(object.get());
    EXPECT_EQ(box->parent(), nullptr);
    parent->addChild(object);
    EXPECT_EQ(box->parent(), parent);
}

// ---- On a sheet.

TEST(Design, SelectedObjectsMoveTogetherInOneMessage)
{
    ProbedSheet sheet;
    sheet.openDesign(
        {info("Probe", "A", {1, 2, 2, 3}), info("Probe", "B", {1, 8, 2, 3}), text("C", {75, 300, 90, 30})});
    select(sheet, {u"A"_s, u"B"_s, u"C"_s});
    sheet.drag(*sheet.view(u"A"_s).getResizeBox(), kMoveHandle, {210, 0});

    // The drag of A's handle takes all three along, and the answer is one MultiEvent with two
    // parts: event_0 for the floating C, event_1 for A and B together.
    const Sent both = sheet.last(u"MultiEvent"_s);
    const Sent floated{both.object("event_0")}, moved{both.object("event_1")};
    EXPECT_EQ(floated.text("move_only"), u"true"_s);
    // C goes from 75 to 285 pixels, which is 4 columns of 70 and 5 pixels over. The objects in the
    // grid send the way instead: 210 / 70 = 3 columns and 0 rows.
    EXPECT_EQ(floated.object("info").attribute(u"x"), u"4"_s);
    EXPECT_EQ(floated.object("info").attribute(u"pixelOffX"), u"5"_s);
    EXPECT_THAT(moved.text("name").split(u'/'), testing::UnorderedElementsAre(u"A"_s, u"B"_s));
    EXPECT_EQ(QStringList({moved.text("x"), moved.text("y")}), QStringList({u"3"_s, u"0"_s}));
}

TEST(Design, APressSelectsWhatItMovesAtOnce)
{
    ProbedSheet sheet;
    sheet.openDesign({text("A", {75, 40, 90, 30}), text("B", {75, 100, 90, 30})});
    select(sheet, {u"B"_s});
    // The press lands on A while B is selected. A must take over the selection before the move
    // begins, or B would be the one that moves.
    sheet.drag(sheet.view(u"A"_s), {40, 15}, {70, 0});
    const Sent moved = sheet.last(u"EditPropertyOverEvent"_s);
    EXPECT_EQ(moved.object("info").child(u"name").text, u"A"_s);
    EXPECT_TRUE(sheet.view(u"A"_s).isSelected());
    EXPECT_FALSE(sheet.view(u"B"_s).isSelected());

    sheet.forgetSent();
    sheet.tap(u"B"_s);
    EXPECT_TRUE(sheet.view(u"B"_s).isSelected());
    EXPECT_EQ(sheet.sentNames(), QStringList());
}

TEST(Design, AResizeIsSentOnceAndLeavesACell)
{
    ProbedSheet sheet;
    sheet.openDesign({info("Probe", "A", {2, 4, 2, 3})});
    select(sheet, {u"A"_s});
    const auto sizeSent = [&] {
        const Sent sent = sheet.last(u"ResizeVSAssemblyEvent"_s);
        return QStringList({sent.text("x"), sent.text("y"), sent.text("width"), sent.text("height")})
            .join(u' ');
    };
    // The upper left corner goes one column left and two rows up (36 / 18), so x and y shrink by 1
    // and 2 while width and height grow by as much.
    sheet.drag(*sheet.view(u"A"_s).getResizeBox(), {1, 1}, {-70, -36});
    EXPECT_EQ(sheet.sent(u"ResizeVSAssemblyEvent"_s).size(), 1u);
    EXPECT_EQ(sizeSent(), u"1 2 3 5"_s);
    // This would take 200 pixels from a width of 140 and 100 from a height of 54. One cell each
    // way is left, and the position stays at 2 4.
    sheet.drag(*sheet.view(u"A"_s).getResizeBox(), {146, 60}, {-200, -100});
    EXPECT_EQ(sizeSent(), u"2 4 1 1"_s);
}

TEST(Design, AFloatingObjectCoversTheCellsThatItReachesInto)
{
    // The object is as wide as one column. From 69 it reaches 139 and touches columns 0 and 1;
    // from 70 it fills column 1 exactly; from 71 it reaches into column 2.
    for (const auto& [x, cells] : {std::pair(69, u"2"_s), std::pair(70, u"1"_s), std::pair(71, u"2"_s)}) {
        ProbedSheet sheet;
        sheet.openDesign({text("A", {300, 100, 70, 18})});
        as<VSFloatable>(&sheet.view(u"A"_s))->setPixelPosition({double(x), 36});
        sheet.settle();
        EXPECT_EQ(sheet.last(u"EditPropertyOverEvent"_s).object("info").attribute(u"width"), cells) << x;
    }
}

// Takes the place of the dialog for as long as it lives. It answers nothing by itself but keeps
// the callback, so a test can look at the sheet between the question and the answer.
struct ChosenOption : LayoutOptions
{
    ChosenOption() { install(this); }
    ~ChosenOption() { install(nullptr); }
    bool ask(EVPane&, VSObject&, VSObject& onto, bool, const Callback<Text>& call) override
    {
        target = onto.getName();
        answer = call;
        return true;
    }

    Text target;
    Callback<Text> answer;
};

TEST(Design, ADropOnAnotherObjectAsksHowToPlaceIt)
{
    ChosenOption dialog;
    ProbedSheet sheet;
    sheet.openDesign({info("Probe", "A", {2, 3, 1, 1}), info("Probe", "Target", {5, 1, 4, 6})});
    select(sheet, {u"A"_s});
    // A lands 4 columns right and 2 rows down, on cell {6, 5}, which lies inside Target with its
    // columns 5 to 8 and rows 1 to 6.
    sheet.drag(*sheet.view(u"A"_s).getResizeBox(), kMoveHandle, {280, 36});
    EXPECT_EQ(dialog.target, u"Target");
    EXPECT_TRUE(sheet.sent().empty());

    dialog.answer(u"right");
    sheet.step(200);
    const Sent layout = sheet.last(u"VSLayoutEvent"_s);
    EXPECT_EQ(QStringList({layout.text("moved"), layout.text("option"), layout.text("off")}),
              QStringList({u"A"_s, u"move"_s, u"7X1"_s}));

    // Between objects 64 wide, an overlap of 10 pixels is not enough and one of 11 is. For an
    // object just 8 wide, a single pixel will do.
    EXPECT_FALSE(colocated({0, 0, 64, 64}, {54, 0, 64, 64}));
    EXPECT_TRUE(colocated({0, 0, 64, 64}, {53, 0, 64, 64}));
    EXPECT_TRUE(colocated({0, 0, 8, 64}, {7, 0, 64, 64}));
}

TEST(Design, TheFirstClickSelectsTheGroupAndTheSecondItsChild)
{
    ProbedSheet sheet;
    sheet.openDesign(
        {holding(info("GroupContainer", "Group", {1, 1, 4, 6}), {u"A"_s}), info("Probe", "A", {1, 1, 2, 6})});
    sheet.step(300);
    const auto provided = [&] {
        QStringList ids;
        for (const Ref<FormatProvider>& provider : sheet.pane().formats().all())
            ids << provider->id.string();
        return ids;
    };
    sheet.tap(u"A"_s);
    EXPECT_TRUE(sheet.view(u"Group"_s).isSelected());
    EXPECT_FALSE(sheet.view(u"A"_s).isSelected());
    sheet.step(600);
    sheet.tap(u"A"_s);
    EXPECT_TRUE(sheet.view(u"A"_s).isSelected());
    EXPECT_EQ(provided(), QStringList({u"A"_s}));
    // With the child deselected, the formats come from the group again.
    sheet.view(u"A"_s).setSelected(false);
    EXPECT_EQ(provided(), QStringList({u"Group"_s}));
}

TEST(Design, AFormatGoesToAllThatIsSelected)
{
    ProbedSheet sheet;
    sheet.openDesign(
        {text("A", {80, 40, 90, 30}), text("B", {200, 40, 90, 30}), info("Probe", "C", {1, 8, 2, 3})});
    select(sheet, {u"A"_s, u"B"_s});
    as<FormatContainer>(sheet.pane().formats().current())->setWrappingValue(true);
    sheet.settle();
    QStringList undoable;
    // One change becomes one message for each of the two selected texts, and just one of the two
    // is undoable.
    for (const Sent& change : sheet.sent(u"ChangeFormatEvent"_s)) {
        undoable << change.text("undoable");
        EXPECT_THAT(change.text("lockID").toStdString(), testing::StartsWith("format-container"));
    }
    EXPECT_THAT(undoable, testing::UnorderedElementsAre(u"false"_s, u"true"_s));

    // This tap hits the title of C, so the format now belongs to "title_C" alone.
    sheet.tap(sheet.view(u"C"_s), {60, 8});
    ASSERT_EQ(sheet.pane().formats().all().size(), 1u);
    EXPECT_EQ(sheet.pane().formats().all()[0]->id, u"title_C");
    as<FormatContainer>(sheet.pane().formats().current())->setWrappingValue(true);
    sheet.run({});
    // The two messages from above are still in the list, so the title added one.
    EXPECT_EQ(sheet.sent(u"ChangeFormatEvent"_s).size(), 3u);
}

TEST(Design, MarksSayWhatIsLockedScriptedOrHidden)
{
    ProbedSheet sheet(640, 400);
    const auto rectangle = [](const Word& name, const Rect& box) {
        return infoAt("Rectangle", name, box).set({{"lineStyle", sample::kThinLine}});
    };
    sheet.openDesign({rectangle("Locked", {80, 40, 90, 60}).set({{"islocked", true}}),
                      rectangle("Scripted", {200, 40, 90, 60}).addTexts({{"script", "visible = true"}}),
                      flagged(text("Hidden", {320, 40, 90, 30}), "visible2", false)});
    // Finds an icon anywhere inside the view, so it says whether there is a mark but not which
    // one.
    const auto iconsOn = [&](const QString& name) {
        return sheet.harness.findWhere([&](platform::DisplayObject& object) {
            return as<platform::Icon>(&object) && object.isInside(&sheet.view(name));
        });
    };
    EXPECT_TRUE(iconsOn(u"Scripted"_s));
    EXPECT_FALSE(iconsOn(u"Locked"_s));
    EXPECT_NEAR(sheet.view(u"Hidden"_s).opacity(), 0.65, 0.01);

    sheet.tap(u"Locked"_s);
    // The lock shows its mark when someone tries to move the object: no edit is sent, the icon
    // appears, and after 1000 it is gone.
    sheet.drag(sheet.view(u"Locked"_s), {40, 30}, {30, 20});
    sheet.harness.save(u"design-marks"_s);
    EXPECT_TRUE(sheet.sent(u"EditPropertyOverEvent"_s).empty());
    EXPECT_TRUE(iconsOn(u"Locked"_s));
    sheet.step(1000);
    EXPECT_FALSE(iconsOn(u"Locked"_s));
}

TEST(Design, ATableThatTakesAShapeAlongMovesOnce)
{
    ProbedSheet sheet;
    sheet.openDesign({info("Probe", "A", {1, 1, 2, 3}), infoAt("Oval", "B", {347, 180, 50, 50})});
    select(sheet, {u"A"_s, u"B"_s});
    sheet.drag(*sheet.view(u"A"_s).getResizeBox(), kMoveHandle, {70, 0});
    const Sent both = sheet.last(u"MultiEvent"_s);
    EXPECT_EQ(Sent{both.object("event_1")}.text("x"), u"1"_s);
    EXPECT_FALSE(both.keys().contains(u"event_2"_s));
    // 347 + 70 = 417: the shape moved by the way of the drag once, not twice, though it is
    // selected together with the table.
    EXPECT_EQ(sheet.view(u"B"_s).x(), 417);
}

TEST(Design, WhatIsCopiedBlinksUntilItIsSelectedAgain)
{
    ProbedSheet sheet;
    sheet.openDesign({text("A", {80, 40, 90, 30})});
    select(sheet, {u"A"_s});
    sheet.view(u"A"_s).setCopySource(true);
    EXPECT_FALSE(sheet.view(u"A"_s).isSelected());
    sheet.step(50);
    const QImage first = sheet.harness.picture();
    // The two pictures are compared for any difference, so nothing else on the sheet may change in
    // these 300.
    sheet.step(300);
    EXPECT_NE(sheet.harness.picture(), first);
    select(sheet, {u"A"_s});
    EXPECT_FALSE(sheet.view(u"A"_s).copySource());
    EXPECT_FALSE(sheet.shows(u"SourceMark"_s));
}

TEST(Design, TheMenuHasWhatTheProgramCarries)
{
    const std::vector<Text> names = {u"CopyAction", u"LockAction", u"ChangeLayerAction",
                                     u"OpenFormatDialogAction"};
    // The catalog is shared by the whole program, hence the loop at the end that replaces these
    // entries with empty ones. Each factory copies its name, which becomes the label of the
    // action.
    for (const Text& name : names)
        ActionCatalog::add(name, [name](Object*, const auto&) { return make<CountedAction>(name); });
    ProbedSheet sheet;
    sheet.openDesign({info("Probe", "A", {1, 1, 2, 2}), infoAt("Oval", "B", {300, 40, 50, 50})});
    const auto menuOf = [&](const QString& name) {
        ObjectMenu menu(sheet.view(name));
        sheet.view<VSObjectObj>(name).fillMenu(menu);
        QString entries;
        // "|" stands for a separator before the entry and a blank for none. "Action" is cut out of
        // the labels below, so CopyAction reads "Copy".
        for (const ObjectMenu::Entry& entry : menu.entries())
            entries += (entry.separatorBefore ? u'|' : u' ') + entry.action->getLabel().string();
        return entries.remove(u"Action"_s);
    };
    EXPECT_EQ(menuOf(u"A"_s), u" Properties OpenFormatDialog|Copy|ChangeLayer ChangeLayer"_s);
    EXPECT_EQ(menuOf(u"B"_s), u"|Copy Lock|ChangeLayer ChangeLayer"_s);
    // Making the menu of an object selects it and deselects the one before.
    EXPECT_TRUE(sheet.view(u"B"_s).isSelected() && !sheet.view(u"A"_s).isSelected());
    for (const Text& name : names)
        ActionCatalog::add(name, {});
}

TEST(Design, ADroppedColumnBindsAnObject)
{
    const Ref<AttributeRef> amount = make<AttributeRef>(Text(), u"Amount");
    const auto column = make<DefaultDataColumnTransferable>(DataColumn(u"___quorvane_cube_Sales", amount));
    ProbedSheet sheet;
    sheet.openDesign({text("A", {80, 40, 90, 30}), infoAt("Oval", "B", {300, 40, 50, 50}),
                      info("RadioButton", "C", {1, 8, 2, 4})});
    EXPECT_FALSE(sheet.view(u"B"_s).isDragAccepted(column));
    ASSERT_TRUE(sheet.view(u"A"_s).isDragAccepted(column));
    sheet.view(u"A"_s).drop(column);
    sheet.settle();
    EXPECT_EQ(sheet.last(u"EditPropertyOverEvent"_s).text("checkTrap"), u"true"_s);
    // The status shows the cube as "Sales", without the prefix it has in the column; the function
    // around the name may be any word.
    EXPECT_THAT(sheet.view(u"A"_s).getAdvancedStatus().utf8(),
                testing::MatchesRegex("\\[Sales: [A-Za-z]+\\(Amount\\)\\]"));

    // The steps build on each other: one binding writes the name twice, a second one beside it
    // makes four, and a drop that replaces brings it back to two.
    for (const auto& [replaces, count] : {std::pair(false, 2), std::pair(false, 4), std::pair(true, 2)}) {
        sheet.view(u"C"_s).drop(column, replaces);
        sheet.settle();
        EXPECT_EQ(sheet.last(u"EditPropertyOverEvent"_s).object("info").toXml().count(u"Amount"_s), count);
    }
}

}  // namespace
}  // namespace fl
