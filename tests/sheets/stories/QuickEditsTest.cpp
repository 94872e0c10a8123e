/*
 * Checks that edits made before the server has answered the earlier ones come to the same result
 * as edits made at leisure. An edit is a function that acts on the one object of the sheet. play()
 * runs a list of them with or without held answers, renames the object, reads its state and undoes
 * everything, so that the next run starts from the same point. expectAll() compares both ways of
 * running in two orders, while some tests hold the answers themselves, to see what becomes of an
 * edit during a conversion.
 */
#include "fl/data/vs/selection/TimeSliderVSAssemblyInfo.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "tests/sheets/stories/Elements.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using platform::Point;

// An author whose next edits of an object come before the answer to the first one.
struct QuickEdits : Elements
{
    using Edit = std::function<void()>;

    void begin(const QString& tool)
    {
        // The base's begin() is named in full, because this one hides it.
        Elements::begin();
        author.drag(author.onRow(tool), author.inCell(0, 1));
        author.unfold({u"orders"_s});
    }
    // It is renamed, too.
    fl::VSObject& object() const { return *author.pane().getObjects().front(); }
    // The name is asked for at each use, as play() changes it to "Named" in between.
    Point at(double x, double y) const { return within(object().getName().string(), x, y); }
    Point free() const { return author.inCell(14, 18); }
    void select()
    {
        // The click on an empty place first drops what was selected or being written, so the
        // second click selects the object afresh.
        author.click(free());
        author.click(at(handle.x, handle.y));
    }
    Edit drop(const QString& column, double x, double y)
    {
        // The arguments are copied, since the edit runs after drop() has returned. The place is
        // worked out when it runs, and so fits the object as it is then.
        return [=, this] { author.drag(author.onRow(column), at(x, y)); };
    }
    Edit write(const QString& text)
    {
        return [=, this] {
            author.doubleClick(at(40, 15));
            author.write(text);
            // The click elsewhere ends the writing of the title and hands the text over.
            author.click(free());
        };
    }
    Edit narrow()
    {
        return [this] {
            select();
            // The edge is measured when the edit runs. It is then pulled 70 to the left, so an
            // object 300 wide is asked to become 230.
            const Point edge = at(object().width(), object().height() / 2);
            author.drag(edge, edge - Point{70, 0});
        };
    }
    Edit press(int key, platform::ModifierKeys keys = {})
    {
        return [=, this] {
            select();
            author.key(key, keys);
        };
    }
    Edit choose(const QString& item, double y)
    {
        return [=, this] { author.chooseAt(at(20, y), item); };
    }

    // What the server has told of the object, one element a line.
    std::string state()
    {
        // The state is read after pending answers have arrived. Without this two runs could differ
        // just in their timing.
        author.rest();
        platform::Xml all("all");
        const QByteArray info = object().getAssemblyInfo()->writeXML(all).write();
        // With one element a line, a failed comparison points to the lines that differ and not to
        // one long text.
        return QString::fromUtf8(info).replace(u"><"_s, u">\n<"_s).toStdString();
    }
    std::string play(const std::vector<Edit>& edits, bool isSlow)
    {
        const std::string before = state();
        // Held from before the first edit until after the renaming, so each edit works on what the
        // host itself knows so far.
        if (isSlow)
            server.holdAnswers();
        for (const Edit& edit : edits)
            edit();
        // The dialog stays open until its answer has come.
        author.chooseAt(at(handle.x, handle.y), u"Properties..."_s);
        author.write(u"Named"_s);
        author.click(u"OK"_s);
        server.calmDown();
        const std::string after = state();
        // Some objects make a choice by themselves when they get their values.
        for (std::size_t i = 0; i <= edits.size() + 1 && state() != before; ++i) {
            author.click(free());
            author.key('Z', {.ctrl = true});
        }
        EXPECT_EQ(state(), before);
        return after;
    }
    // In this order and in the opposite one, each edit comes before and after each other one.
    void expectAll(std::vector<Edit> edits)
    {
        for (const char* order : {"forwards", "backwards"}) {
            SCOPED_TRACE(order);
            // play() puts the object back, so it makes no difference which of the two runs comes
            // first.
            EXPECT_EQ(play(edits, true), play(edits, false));
            std::ranges::reverse(edits);
        }
        EXPECT_THAT(server.errors, testing::IsEmpty());
    }

    // Where a click selects the object, and nothing in it.
    Point handle{20, 15};
};

TEST_F(QuickEdits, OfATableAllStand)
{
    begin(u"Table"_s);
    // The second pair of parentheses runs the edit at once. These columns are part of the start,
    // and play() doesn't undo them.
    drop(u"Article"_s, 40, 60)();
    drop(u"Quantity"_s, -2, 60)();
    expectAll({choose(u"Delete Column(s)"_s, 54), write(u"Goods"_s), press(platform::key::down), narrow(),
               press('B', {.ctrl = true})});
    // Still in front of the deleted column on the screen.
    const std::vector<Edit> inFront = {choose(u"Delete Column(s)"_s, 54), drop(u"Supplier"_s, 2, 60)};
    EXPECT_EQ(play(inFront, true), play(inFront, false));
    // A column goes by its new name at once.
    const Edit rename = [this] {
        author.doubleClick(at(40, 45));
        author.write(u"Ware"_s);
        author.key(platform::key::enter);
    };
    const Edit format = [this] {
        author.click(at(40, 70));
        author.key('B', {.ctrl = true});
    };
    EXPECT_EQ(play({rename, format}, true), play({rename, format}, false));
    server.holdAnswers();
    rename();
    choose(u"Delete Column(s)"_s, 54)();
    server.calmDown();
    // The deletion must reach the column under its new name. If it looked for the old one, "Ware"
    // would be left.
    EXPECT_THAT(state(), testing::Not(testing::HasSubstr("Ware")));
}

TEST_F(QuickEdits, ATableTakesNoneWhileItBecomesAFreehandTable)
{
    begin(u"Table"_s);
    drop(u"Article"_s, 40, 60)();
    server.holdAnswers();
    choose(u"Convert to Freehand Table"_s, 15)();
    // The title is written while the conversion is still unanswered. The table must come out of it
    // with its contents, as the check for "Pallets" shows.
    write(u"Goods"_s)();
    server.calmDown();
    author.rest();
    EXPECT_TRUE(author.shows(u"Pallets"_s));
}

TEST_F(QuickEdits, AFilterTakesNoneWhileItBecomesARangeSlider)
{
    begin(u"Selection List"_s);
    drop(u"Price"_s, 30, 80)();
    author.drag(author.onRow(u"Selection Container"_s), author.inCell(9, 1));
    author.click(u"SelectionList1"_s);
    author.drag(within(u"SelectionList1"_s, 40, 0), within(u"SelectionContainer1"_s, 60, 60));
    author.click(u"OK"_s);
    server.holdAnswers();
    author.chooseAt(within(u"SelectionList1"_s, 20, 10), u"Convert to Range Slider"_s);
    author.doubleClick(within(u"SelectionList1"_s, 30, 10));
    author.write(u"Goods"_s);
    author.click(free());
    server.calmDown();
    author.rest();
    const auto* slider = author.view(u"SelectionList1"_s).infoAs<fl::TimeSliderVSAssemblyInfo>();
    // The pointer is null if the object isn't a range slider, so the test stops before using it.
    ASSERT_TRUE(slider);
    // The slider must have taken over the one column of the list, neither losing nor doubling it.
    EXPECT_EQ(slider->getDataRefs()->size(), 1);
}

TEST_F(QuickEdits, OfACrosstabAllStand)
{
    begin(u"Crosstab"_s);
    drop(u"Supplier"_s, 6, 100)();
    drop(u"Quantity"_s, -30, 100)();
    expectAll({drop(u"Urgent"_s, -30, 50), write(u"Goods"_s), press(platform::key::down), narrow()});

    // expectAll() has undone the column it dropped, so it is dropped again for the edits that
    // remove it.
    drop(u"Urgent"_s, -30, 50)();
    author.pressBeside(u"Crosstab1"_s, u"Edit"_s);
    const auto remove = [this](const QString& field) {
        return [=, this] { author.choose(field, u"Remove"_s); };
    };
    expectAll({remove(u"Row: Supplier"_s), remove(u"Column: Urgent"_s),
               [this] { author.choose(u"Formula"_s, u"Average"_s); }});
}

TEST_F(QuickEdits, OfAChartAllStand)
{
    begin(u"Chart"_s);
    // A chart needs another place to be selected by. It is set before select() or play() uses it.
    handle = {210, 4};
    author.click(at(210, 144));
    drop(u"Supplier"_s, 210, -54)();
    drop(u"Quantity"_s, 10, 100)();
    author.click(u"ExitEditing"_s);
    // Opens the chart for editing and leaves it again, so the edit after it finds the chart as a
    // plain object of the sheet.
    const auto colour = [this] {
        author.pressBeside(object().getName().string(), u"Edit"_s);
        drop(u"Urgent"_s, 210, 100)();
        author.click(u"ExitEditing"_s);
    };
    expectAll({colour, press(platform::key::down), narrow()});
}

TEST_F(QuickEdits, OfOtherObjectsAllStand)
{
    // The edits are made before any of these objects exists. That works because they look for the
    // object when they are run.
    const std::tuple<QString, Edit, Edit> objects[] = {
        {u"Freehand Table"_s, drop(u"Article"_s, 60, 100), drop(u"Price"_s, 60, 100)},
        {u"Text"_s, drop(u"Price"_s, 20, 20), press('B', {.ctrl = true})},
        {u"Selection List"_s, drop(u"Supplier"_s, 30, 80), write(u"Goods"_s)},
        {u"Selection Tree"_s, drop(u"Supplier"_s, 30, 80), drop(u"Article"_s, 30, 80)},
        {u"Combo Box"_s, drop(u"Supplier"_s, 20, 10), press('B', {.ctrl = true})},
        {u"Check Box"_s, drop(u"Supplier"_s, 30, 50), write(u"Goods"_s)}};
    for (const auto& [tool, first, second] : objects) {
        SCOPED_TRACE(qPrintable(tool));
        begin(tool);
        expectAll({first, second, press(platform::key::down), narrow()});
    }
}

}  // namespace
}  // namespace host
