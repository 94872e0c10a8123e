#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/table/VSEmbeddedTableObj.h"
#include "fl/gui/vs/object/table/cell/ComboBoxCellEditor.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/app/Window.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/navigation/Navigator.h"
#include "platform/text/TextField.h"
#include "tests/sheets/support/Studio.h"
#include "tests/sheets/tables/Tables.h"

#include <QInputMethodEvent>

using namespace tables;

namespace {

const QString kEdit = u"EditFormTableEvent"_s;
const QString kEmbeddedEdit = u"EditEmbeddedTableEvent"_s;

Element choices()
{
    Element list = element("listData", {{"class", "quorvane.uql.viewsheet.ListData"}})
                       .addTexts({{"dataType", "string"}});
    list.addTexts({{"label", "North"}, {"value", "n"}, {"label", "South"}, {"value", "s"}});
    return option("ComboBox").set({{"sourceType", 1}}).add(list);
}

class Editing : public testing::Test, public ScriptedSheet
{
protected:
    fl::VSTableObj& table() const { return view<fl::VSTableObj>(u"T"_s); }
    void tapCell(CellPlace place)
    {
        harness.tap(cellAt(table(), place));
        settle();
    }
    void act(CellPlace place, const QString& label)
    {
        tapCell(place);
        tapAction(harness, label);
        settle();
    }
    void edit(CellPlace place) { act(place, u"Edit Cell"_s); }
    void enter(const QString& text = {})
    {
        if (!text.isEmpty())
            harness.type(text);
        harness.key(platform::key::enter);
        settle();
    }
    bool isEditing(CellPlace place) const { return cellAt(table(), place).isEditing(); }
};

// A form whose columns are a text, a number from 1 to 99, a choice and a check box.
class Form : public Editing
{
protected:
    Form()
    {
        for (std::size_t row = 1; row < block.cells.size(); ++row) {
            block.cells[row][0].value = u" C:\\new "_s;
            block.cells[row][1] = {.text = u"$10.00"_s, .look = block.cells[row][1].look, .value = u"10"_s};
            block.cells[row][2].value = row == 1 ? u"n"_s : u"elsewhere"_s;
            block.cells[row][3].value = u"false"_s;
        }
        open({form});
        run({load(block)});
    }

    Element form = formInfo({option("Text"), option("Integer").set({{"minimum", 1}, {"maximum", 99}}),
                             choices(), option("Boolean")});
    const Element save = infoAt("Submit", "Save", {400, 10, 80, 30})
                             .set({{"scriptEnabled", true}})
                             .addTexts({{"labelName", "Save"}, {"onClick", "save()"}});
    sample::Block block = blockOf(4, 0, 30);
};

class Embedded : public Editing
{
protected:
    void show(bool submitsOnChange)
    {
        open({tableInfo("EmbeddedTable", 4).setDesigned({{"submitOnChange", submitsOnChange}})});
        run({load(blockOf(4, 0, 30))});
    }
    void type(CellPlace place, const QString& text)
    {
        edit(place);
        enter(text);
    }
    // The values of each edit that was sent.
    std::string edits() const
    {
        QStringList all;
        for (const Sent& event : sent(kEmbeddedEdit)) {
            QStringList values;
            for (const QString& key : event.keys().filter(u"data"))
                values << event.text(key);
            all << values.join(u',');
        }
        return all.join(u'|').toStdString();
    }
    void answerCheck(const char* word)
    {
        answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", word}})});
    }
};

}  // namespace

// A cell has another size of font than an input, which has 12.
TEST_F(Form, AnEditorWritesAsLargeAsItsCell)
{
    edit({4, 0});
    const auto* input = dynamic_cast<platform::TextField*>(platform::FocusManager::focused());
    ASSERT_TRUE(input);
    EXPECT_EQ(input->format().size, 13);
}

TEST_F(Editing, NoColumnGetsTheNameOfAnotherOne)
{
    openDesign({tableInfo("Table", 3)});
    run({load(blockOf(3, 0, 10))});
    const auto isRenamed = [&](int col, const QString& name) {
        forgetSent();
        const platform::Point header =
            cellAt(table(), {fl::VSTableObj::HEADER_ROW, col}).localToStage({30, 9});
        harness.click(header.x, header.y);
        harness.click(header.x, header.y);
        settle();
        harness.key(platform::key::del);
        enter(name);
        const bool isSent = !sent(u"ApplyVSAssemblyInfoEvent"_s).empty();
        step(600);
        if (!isSent)
            tap(u"OK"_s);
        step(600);
        return isSent;
    };
    EXPECT_TRUE(isRenamed(0, u"X"_s));
    EXPECT_FALSE(isRenamed(1, u"X"_s));
    EXPECT_TRUE(isRenamed(1, u"A"_s));
    // Without a name of its own, the first column would be "A" again.
    EXPECT_FALSE(isRenamed(0, {}));
    EXPECT_TRUE(isRenamed(1, {}));
    EXPECT_TRUE(isRenamed(0, {}));
}

TEST_F(Editing, AHalfHiddenColumnComesIntoSight)
{
    open({tableInfo("EmbeddedTable", 6)});
    run({load(blockOf(6, 0, 30))});
    swipe(harness, table(), {-40, 0});
    const double hidden = -cellAt(table(), {2, 0}).x();
    EXPECT_GT(hidden, 10);
    table().startEditing({2, 0});
    settle();
    EXPECT_TRUE(isEditing({2, 0}));
    EXPECT_EQ(cellAt(table(), {2, 0}).x(), 0);
}

TEST_F(Form, EditStartsFromTheValueAndIsSentOnce)
{
    tapCell({4, 1});
    EXPECT_FALSE(isEditing({4, 1}));
    EXPECT_EQ(offered(table()), "Insert Row|Append Row|Delete Row|Edit Cell");
    tapAction(harness, u"Edit Cell"_s);
    EXPECT_TRUE(shows(u"10"_s));
    enter(u"12"_s);

    EXPECT_FALSE(isEditing({4, 1}));
    ASSERT_EQ(sent().size(), 1u);
    EXPECT_EQ(last(kEdit).keys().first(7).join(u' '), u"name isEdit row col val start data");
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "col", "val", "start", "data"}), "5|1|12|0|12");
}

TEST_F(Form, EnterEditsTheCellUnderTheCursor)
{
    tapCell({-1, 0});
    harness.key(platform::key::down);
    harness.key(platform::key::right);
    enter();
    EXPECT_TRUE(isEditing({0, 1}));
    enter(u"12"_s);
    ASSERT_EQ(sent().size(), 1u);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "col", "val"}), "1|1|12");
    harness.key(platform::key::down);
    enter();
    EXPECT_TRUE(isEditing({1, 1}));
}

TEST_F(Form, KeysGoOnAfterADoubleTapHasSelectedATextForCopying)
{
    const platform::Point at = cellAt(table(), {1, 0}).localToStage({10, 8});
    harness.tap(at.x, at.y);
    harness.tap(at.x, at.y);
    settle();
    const auto* selected = dynamic_cast<platform::TextField*>(platform::FocusManager::focused());
    ASSERT_TRUE(selected && !selected->isEditable());
    harness.key(platform::key::right);
    enter();
    EXPECT_TRUE(isEditing({1, 1}));
}

TEST_F(Form, EscapeCallsAnEditOff)
{
    for (const int col : {0, 1, 2}) {
        edit({4, col});
        harness.type(u"7"_s);
        harness.key(platform::key::escape);
        settle();
        EXPECT_FALSE(isEditing({4, col})) << col;
        EXPECT_TRUE(table().hasFocus()) << col;
    }
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Form, TheArrowsStartAtTheCellThatWasClicked)
{
    tapCell({4, 0});
    // A message takes the focus and gives it back.
    fl::AlertManager::alert(u"Wait");
    tap(u"OK"_s);
    harness.key(platform::key::right);
    enter();
    EXPECT_TRUE(isEditing({4, 1}));
}

TEST_F(Form, ANumberInAnotherLanguageIsReadInOneWayOrRefused)
{
    QLocale::setDefault(QLocale(u"de-DE"_s));
    edit({4, 1});
    enter(u"10.000"_s);
    harness.save(u"form-german"_s);
    QLocale::setDefault(QLocale::c());
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Form, CellThatWasOnlyOpenedSendsNothing)
{
    edit({0, 0});
    enter();
    for (const CellPlace place : {CellPlace{0, 1}, {0, 2}, {1, 2}, {5, 0}})
        edit(place);
    harness.tap(800, 400);
    settle();
    EXPECT_THAT(sent(), IsEmpty());
    EXPECT_EQ(rowText(table(), 1), "A2|$10.00|C2|D2");
}

// The server sends no cells for it.
TEST_F(Form, AHiddenColumnLeavesTheOthersTheirEditorsAfterAChange)
{
    block.names.removeAt(1);
    for (std::vector<sample::Cell>& row : block.cells)
        row.erase(row.begin() + 1);
    run({refresh(form), load(block)});
    answer(kEdit, {refresh(form), load(block)});
    edit({0, 0});
    enter(u"new"_s);
    edit({0, 1});
    harness.tap(cellAt(table(), {0, 1}));
    harness.step(1000);
    EXPECT_TRUE(shows(u"South"_s));
}

TEST_F(Form, TapElsewhereCommits)
{
    edit({0, 0});
    harness.type(u"one"_s);
    tapCell({3, 0});
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "1|one");
    edit({1, 0});
    harness.type(u"two"_s);
    harness.tap(800, 400);
    settle();
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "2|two");
    EXPECT_EQ(sent().size(), 2u);
}

TEST_F(Form, ChoiceSendsItsValueBesideItsLabel)
{
    for (const auto& [row, label] : {std::pair(0, u"South"_s), {1, u"North"_s}}) {
        edit({row, 2});
        harness.tap(cellAt(table(), {row, 2}));
        harness.step(1000);
        harness.tapText(label);
        harness.step(1000);
        tapCell({8, 0});
    }
    ASSERT_EQ(sent().size(), 2u);
    EXPECT_EQ(valuesOf(sent()[0], {"row", "val", "data"}), "1|South|s");
    EXPECT_EQ(valuesOf(sent()[1], {"row", "val", "data"}), "2|North|n");
}

TEST_F(Form, CheckBoxSendsEachTap)
{
    tapCell({2, 3});
    tapCell({2, 3});
    tapCell({5, 0});
    ASSERT_EQ(sent().size(), 2u);
    EXPECT_EQ(valuesOf(sent()[0], {"row", "col", "val"}), "3|3|true");
    EXPECT_EQ(valuesOf(sent()[1], {"row", "col", "val"}), "3|3|false");
}

TEST_F(Form, SwipeOverCheckBoxesScrolls)
{
    const platform::Point from = table().localToStage({245, 150});
    harness.drag(from, from + platform::Point{0, -54});
    harness.release();
    step(250);
    EXPECT_EQ(table().getDataIndex(), 3);
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Form, RefusedValueIsNotSent)
{
    edit({0, 1});
    enter(u"100"_s);
    step(500);
    tap(u"OK"_s);
    EXPECT_THAT(sent(), IsEmpty());
    EXPECT_FALSE(isEditing({0, 1}));
    enter();
    EXPECT_TRUE(isEditing({0, 1}));
}

TEST_F(Form, OpenEditorOutlivesTheAnswerToTheEditBeforeAndAResize)
{
    answer(kEdit, {refresh(form), load(block), count(30)});
    hold(kEdit);
    edit({0, 0});
    enter(u"one"_s);
    edit({1, 0});
    harness.type(u"tw"_s);
    release();
    harness.stage().resize(1024, 400);
    step(1000);
    enter(u"o"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "2|two");
}

TEST_F(Form, AChoiceByKeysIsSavedWithTheForm)
{
    run({add(save)});
    edit({0, 2});
    for (const int key : {platform::key::down, platform::key::down, platform::key::enter}) {
        harness.key(key);
        harness.step(500);
    }
    for (int i = 0; i < 9 && !view(u"Save"_s).hasFocus(); ++i)
        harness.key(platform::key::tab);
    harness.key(platform::key::enter);
    step(500);
    EXPECT_TRUE(sentNames().join(u' ').startsWith(u"EditFormTableEvent OnClickEvent"));
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val", "data"}), "1|South|s");
}

TEST_F(Form, TabAndEnterLeaveAChoiceToItsTable)
{
    for (const int last : {platform::key::tab, platform::key::enter}) {
        edit({0, 2});
        for (const int key : {platform::key::down, platform::key::down, last}) {
            harness.key(key);
            harness.step(500);
        }
        settle();
        EXPECT_TRUE(table().hasFocus());
        EXPECT_EQ(valuesOf(this->last(kEdit), {"row", "val", "data"}), "1|South|s");
        forgetSent();
    }
}

TEST(FormOnADesktop, TabLeavesAChoiceAndADateToTheirTable)
{
    host::Studio studio(host::Host::Options{.kind = host::Host::Kind::viewer});
    studio.sheetKeys = {{u"formTable"_s, u"true"_s}};
    studio.openViewsheet({formInfo({choices(), option("Date")})});
    sample::Block block = blockOf(2, 0, 30);
    block.cells[2][0].value = u"n"_s;
    block.cells[2][1].value = u"2024-03-05"_s;
    studio.run({load(block)});
    auto& table = studio.view<fl::VSTableObj>(u"T"_s);
    for (const int column : {0, 1}) {
        table.startEditing({1, column});
        studio.settle();
        for (int step = 0; step < 2 && column == 0; ++step) {
            studio.harness.key(platform::key::down);
            studio.step(500);
        }
        studio.harness.key(platform::key::tab);
        studio.settle();
        const platform::Component* focused = platform::FocusManager::focused();
        EXPECT_TRUE(focused && focused->isInside(&table)) << column;
    }
    EXPECT_EQ(valuesOf(studio.last(kEdit), {"row", "val", "data"}), "2|South|s");
}

TEST_F(Form, OpenEditorFollowsItsRecord)
{
    edit({1, 0});
    harness.type(u"tw"_s);
    block.cells[2][3].text = u"changed"_s;
    run({load(block)});
    EXPECT_TRUE(isEditing({1, 0}));
    block.cells.insert(block.cells.begin() + 1, block.cells[9]);
    run({load(block)});
    enter(u"o"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "3|two");

    edit({2, 0});
    harness.type(u"lost"_s);
    block.cells.erase(block.cells.begin() + 3);
    run({load(block)});
    step(500);
    EXPECT_FALSE(isEditing({2, 0}));
    EXPECT_TRUE(harness.find(u"The edited row is gone. Not stored: lost"_s));
}

TEST_F(Form, OpenEditorFollowsItsRecordWhenItsInfoHadToWait)
{
    edit({2, 0});
    harness.type(u"two"_s);
    block.cells.erase(block.cells.begin() + 1);
    answer(u"TouchAssetEvent"_s, {refresh(form), load(block)});
    hold(u"VSRefreshEvent"_s);
    pane().fireAssetEvent(make<fl::TouchAssetEvent>());
    step(500);
    EXPECT_TRUE(isEditing({1, 0}));
    enter();
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "2|two");
}

TEST_F(Editing, APasswordWhoseRowIsGoneIsntShown)
{
    open({formInfo({option("Password")})});
    sample::Block block = blockOf(1, 0, 9);
    run({load(block)});
    edit({2, 0});
    harness.type(u"lost"_s);
    block.cells.erase(block.cells.begin() + 3);
    run({load(block)});
    step(500);
    EXPECT_TRUE(harness.find(u"The edited row is gone. Not stored: ****"_s));
    tap(u"OK"_s);

    // Behind the change of an input, too.
    block.cells.erase(block.cells.begin() + 3);
    answer(u"SetInputObjectValueEvent"_s, {load(block)});
    hold(u"SetInputObjectValueEvent"_s);
    pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
    settle();
    edit({2, 0});
    enter(u"lost"_s);
    release();
    EXPECT_TRUE(harness.find(u"The edited row is gone. Not stored: ****"_s));
}

TEST_F(Form, OpenListOfChoicesFollowsItsRecord)
{
    const auto addRowAbove = [&] {
        block.cells.insert(block.cells.begin() + 1, block.cells[9]);
        run({load(block)});
        step(500);
    };
    edit({1, 2});
    addRowAbove();
    EXPECT_TRUE(isEditing({2, 2}));
    EXPECT_FALSE(harness.find(u"OK"_s));
    harness.find<fl::ComboBox2>()->setSelectedIndex(0);
    addRowAbove();
    tapCell({6, 1});
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "4|North");

    // Nothing is lost with a text that nobody touched.
    edit({3, 0});
    block.cells.erase(block.cells.begin() + 4);
    run({load(block)});
    step(500);
    EXPECT_FALSE(isEditing({3, 0}));
    EXPECT_FALSE(harness.find(u"OK"_s));
}

TEST_F(Form, AMarkedChoiceIsMadeWhateverRowsComeMeanwhile)
{
    for (const bool isMoved : {false, true}) {
        edit({0, 2});
        harness.key(platform::key::down);
        step(500);
        harness.key(platform::key::down);
        if (isMoved)
            block.cells.insert(block.cells.begin() + 1, block.cells[9]);
        run({load(block)});
        step(500);
        harness.key(platform::key::enter);
        settle();
        EXPECT_EQ(valuesOf(last(kEdit), {"row", "val", "data"}), isMoved ? "2|South|s" : "1|South|s");
        EXPECT_TRUE(table().hasFocus());
        forgetSent();
    }
}

// The answer to an input's change brings the rows in another order, or others, while edits wait for it.
TEST_F(Form, AnEditBehindAnInputGoesToItsRecordOrIsToldAsLost)
{
    run({add(save)});
    const auto changeInput = [&] {
        hold(u"SetInputObjectValueEvent"_s);
        pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
        settle();
    };
    std::swap(block.cells[2], block.cells[5]);
    answer(u"SetInputObjectValueEvent"_s, {load(block)});
    changeInput();
    edit({1, 0});
    enter(u"two"_s);
    edit({0, 1});
    enter(u"12"_s);
    EXPECT_EQ(sentNames().size(), 1);
    release();
    EXPECT_EQ(valuesOf(sent(kEdit).at(0), {"row", "val"}), "5|two");
    EXPECT_EQ(valuesOf(sent(kEdit).at(1), {"row", "val"}), "1|12");

    forgetSent();
    block.cells.erase(block.cells.begin() + 5);
    answer(u"SetInputObjectValueEvent"_s, {load(block)});
    changeInput();
    edit({4, 0});
    enter(u"lost"_s);
    edit({0, 0});
    harness.type(u"go"_s);
    release();
    EXPECT_TRUE(harness.find(u"The edited row is gone. Not stored: lost"_s));
    tap(u"OK"_s);
    enter(u" on"_s);
    EXPECT_EQ(sent(kEdit).size(), 1u);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "1|go on");

    std::swap(block.cells[2], block.cells[5]);
    answer(u"SetInputObjectValueEvent"_s, {load(block)});
    changeInput();
    act({1, 0}, u"Delete Row"_s);
    tap(u"Save"_s);
    release();
    EXPECT_TRUE(harness.find(u"The edited row is gone. Not stored: Delete Row"_s));
    tap(u"OK"_s);
    step(500);
    EXPECT_TRUE(harness.find(u"This was not sent: Save"_s));
}

// The answer to the change before brings rows without it.
TEST_F(Form, OpenEditorStaysInARowThatWasJustAdded)
{
    answer(u"SetInputObjectValueEvent"_s, {load(block)});
    hold(u"SetInputObjectValueEvent"_s);
    pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
    settle();
    act({0, 0}, u"Insert Row"_s);
    edit({0, 0});
    harness.type(u"ne"_s);
    release();
    enter(u"w"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "1|new");
}

// The user has been asked about the edits that a filter drops before he made this one.
TEST_F(Editing, AnEditGoesBehindAFilterThatWaitedForIt)
{
    sheetKeys = {{u"formTable"_s, u"true"_s}};
    open({formInfo({option("Text")})});
    sample::Block block = blockOf(1, 0, 9);
    run({load(block)});
    answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataNoChanged"}})});
    hold(u"CheckFormDataEvent"_s);
    fl::VSUtil::checkFormData(
        table(), {&table(), [&] { pane().fireAssetEvent(make<fl::ApplySelectionListEvent>(u"L")); }});
    edit({3, 0});
    harness.type(u"mine"_s);
    release();
    EXPECT_EQ(sentNames().join(u' '), u"CheckFormDataEvent");
    block.cells.erase(block.cells.begin() + 1);
    answer(u"ApplySelectionListEvent"_s, {load(block)});
    enter();
    EXPECT_EQ(sentNames().join(u' '), u"CheckFormDataEvent ApplySelectionListEvent EditFormTableEvent");
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "3|mine");
}

TEST_F(Form, AnEditOfTheLastRowIsToldAsLostWhenTheOthersStayWhereTheyAre)
{
    block.cells.resize(4);
    run({load(block), count(4)});
    block.cells.pop_back();
    answer(u"SetInputObjectValueEvent"_s, {load(block), count(3)});
    hold(u"SetInputObjectValueEvent"_s);
    pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
    settle();
    edit({2, 0});
    enter(u"lost"_s);
    release();
    EXPECT_TRUE(harness.find(u"The edited row is gone. Not stored: lost"_s));
    EXPECT_THAT(sent(kEdit), IsEmpty());
}

// The server has done it, and brings no rows when it is told again. The refresh that brings them doesn't wait
// for a question behind the edit.
TEST_F(Form, AnEditBehindAnInputWhoseAnswerWasLostWaitsForTheRows)
{
    std::swap(block.cells[2], block.cells[5]);
    answer(u"VSRefreshEvent"_s, {load(block)});
    hold(u"SetInputObjectValueEvent"_s);
    pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
    settle();
    edit({1, 0});
    enter(u"two"_s);
    pane().getEntry()->setObjProperty(u"formTable", u"true");
    fl::VSUtil::checkFormData(table(), {});
    harness.step(130'000);
    settle();
    lose(u"VSRefreshEvent"_s);
    release();
    EXPECT_THAT(sent(kEdit), IsEmpty());
    tap(u"Yes"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "5|two");
}

TEST_F(Form, AnEditIsntSentWhenTheRowsThatItWaitsForAreRefused)
{
    run({add(save)});
    hold(u"SetInputObjectValueEvent"_s);
    pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
    settle();
    edit({1, 0});
    enter(u"two"_s);
    tap(u"Save"_s);
    harness.step(130'000);
    settle();
    fail(u"VSRefreshEvent"_s);
    release();
    EXPECT_THAT(sent(kEdit), IsEmpty());
    tap(u"OK"_s);
    step(500);
    EXPECT_TRUE(shows(u"This was not sent: Save"_s));
    EXPECT_EQ(rowTexts(table(), 1).value(0), u"A2"_s);
    takeTraces();
}

TEST_F(Form, AnEditIsntSentWhenOnlyAnErrorComesInPlaceOfItsRows)
{
    hold(u"SetInputObjectValueEvent"_s);
    pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
    settle();
    edit({1, 0});
    enter(u"two"_s);
    harness.step(130'000);
    settle();
    answer(u"VSRefreshEvent"_s, {sample::message(sample::Level::Error, u"No rows."_s)});
    release();
    EXPECT_THAT(sent(kEdit), IsEmpty());
    takeTraces();
}

TEST_F(Form, RowsFarDownComeWhileAnEditIsUnderWay)
{
    serveRows(*this, 4, 1000);
    run({load(blockOf(4, 0, 100), false), count(1000)});
    hold(kEdit);
    tapCell({1, 3});
    table().scroller().vertical.moveTo(450);
    table().invalidate();
    settle();
    EXPECT_EQ(rowTexts(table(), 450).value(0), u"A451");
}

TEST_F(Form, ATableBeginsAtItsTopAgainAfterAFilterOnly)
{
    serveRows(*this, 4, 250);
    const Commands rows{load(blockOf(4, 0, 100), false), count(250)};
    run(rows);
    const auto placeAfter = [&](const QString& name, const Ref<fl::AssetEvent>& event) {
        answer(name, rows);
        table().scroller().vertical.moveTo(150);
        table().invalidate();
        settle();
        pane().fireAssetEvent(event);
        settle();
        return table().scroller().vertical.value();
    };
    EXPECT_EQ(placeAfter(u"SetInputObjectValueEvent"_s,
                         make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"}))),
              150);
    EXPECT_EQ(placeAfter(u"OnClickEvent"_s, make<fl::OnClickEvent>(u"Save")), 150);
    EXPECT_EQ(placeAfter(u"ApplySelectionListEvent"_s, make<fl::ApplySelectionListEvent>(u"L")), 0);
}

TEST_F(Form, OpenEditorFarDownOutlivesTheAnswerToTheEditBefore)
{
    serveRows(*this, 4, 250);
    run({load(blockOf(4, 0, 100), false), count(250)});
    table().scroller().vertical.moveTo(150);
    table().invalidate();
    settle();
    answer(kEdit, {load(blockOf(4, 0, 100), false), count(250)});
    hold(kEdit);
    edit({151, 0});
    enter(u"one"_s);
    edit({152, 0});
    harness.type(u"tw"_s);
    release();
    enter(u"o"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "153|two");
}

TEST_F(Form, OpenEditorOutlivesTheAnswerToADeletionOnTheLastPage)
{
    const auto editWhileOneIsDeleted = [&](const QString& typed) {
        run({load(block)});
        table().scroller().vertical.moveTo(100);
        table().invalidate();
        settle();
        sample::Block left = block;
        left.cells.erase(left.cells.begin() + 26);
        answer(kEdit, {load(left)});
        hold(kEdit);
        act({25, 0}, u"Delete Row"_s);
        edit({26, 0});
        harness.type(typed);
        release();
    };
    const auto isAtEnd = [&] {
        settle();
        return table().scroller().vertical.value() == table().scroller().vertical.maximum();
    };
    editWhileOneIsDeleted(u"tw"_s);
    EXPECT_FALSE(isAtEnd());
    enter(u"o"_s);
    EXPECT_TRUE(isAtEnd());
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "27|two");

    // What is pressed stays in its place until it is let go.
    editWhileOneIsDeleted({});
    const platform::Point at = cellAt(table(), {22, 0}).localToStage({30, 8});
    harness.stage().pointer().press(at, platform::Pointer::Source::mouse);
    EXPECT_FALSE(isAtEnd());
    harness.stage().pointer().release(at, platform::Pointer::Source::mouse);
    EXPECT_TRUE(isAtEnd());
    EXPECT_EQ(table().selectedCells().at(0)->getText(), u"A23");
}

// The press has ended the word, but the keyboard takes it up anew.
TEST_F(Form, AWordThatIsComposedCountsWhenAFingerScrollsTheTable)
{
    const auto editAndScroll = [&](int col, const QString& typed, const QString& composed) {
        edit({1, col});
        harness.type(typed);
        const platform::Point from = cellAt(table(), {6, 0}).localToStage({30, 8});
        harness.press(from.x, from.y);
        platform::Window::compose(QInputMethodEvent(composed, {}));
        for (int way = 10; way <= 90; way += 10) {
            harness.step(16);
            harness.moveTo(from.x, from.y - way);
        }
        harness.release();
        step(500);
    };
    editAndScroll(1, {}, u"100"_s);
    EXPECT_THAT(sent(kEdit), IsEmpty());
    tap(u"OK"_s);
    table().scroller().vertical.moveTo(0);
    table().invalidate();
    settle();
    editAndScroll(0, u"leave "_s, u"now"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "2|leave now");
}

TEST_F(Form, AWordThatIsComposedFollowsItsRecord)
{
    edit({1, 0});
    platform::Window::compose(QInputMethodEvent(u"now"_s, {}));
    block.cells.insert(block.cells.begin() + 1, block.cells[9]);
    run({load(block)});
    enter();
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "3|now");
}

TEST_F(Form, TheFirstLetterReplacesTheTextOfARecordThatHasMoved)
{
    edit({1, 0});
    block.cells.insert(block.cells.begin() + 1, block.cells[9]);
    run({load(block)});
    enter(u"now"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), "3|now");
}

// Somebody else has deleted a row further up, so the last page begins one row higher.
TEST_F(Form, OpenEditorFollowsTheFirstRecordOfTheLastPage)
{
    run({load(block), count(30)});
    table().scroller().vertical.moveTo(100);
    table().invalidate();
    settle();
    const int first = table().scroller().vertical.value();
    edit({first, 0});
    harness.type(u"tw"_s);
    block.cells.erase(block.cells.begin() + 2);
    run({load(block), count(29)});
    enter(u"o"_s);
    ASSERT_THAT(sent(kEdit), testing::SizeIs(1));
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val"}), std::to_string(first) + "|two");
}

TEST_F(Form, RowsFarDownStayAfterATickUntilTheNewOnesHaveCome)
{
    serveRows(*this, 4, 250);
    run({load(blockOf(4, 0, 100), false), count(250)});
    table().scroller().vertical.moveTo(150);
    table().invalidate();
    settle();
    answer(kEdit, {load(blockOf(4, 0, 100), false), count(250)});
    on(u"LoadTableLensEvent"_s, [](const Sent&, sample::Answer& answer) {
        sample::Block block = blockOf(4, 100, 100);
        block.cells[53][0].text = u"New"_s;
        sample::Bytes bytes;
        block.write(bytes, 1);
        answer.add(load(block), sample::binaryKeys(load(block)).present().raw(bytes.data));
    });
    hold(u"LoadTableLensEvent"_s);
    tapCell({151, 3});
    EXPECT_EQ(columnText(table(), 0), "A|A151|A152|A153|A154|A155|A156|A157|A158|A159|A160");
    EXPECT_EQ(table().getEditValue({151, 3}), u"true");
    release();
    EXPECT_EQ(columnText(table(), 0), "A|A151|A152|New|A154|A155|A156|A157|A158|A159|A160");
    EXPECT_EQ(valuesOf(last(u"LoadTableLensEvent"_s), {"start", "num"}), "100|100");

    // This tick takes a row away, so the others have new numbers.
    answer(kEdit, {load(blockOf(4, 0, 100), false), count(249)});
    hold(u"LoadTableLensEvent"_s);
    tapCell({151, 3});
    EXPECT_EQ(columnText(table(), 0), "A");
    release();
    EXPECT_EQ(table().getRowCount(), 248);
}

TEST_F(Form, RowsAreAddedAndDeleted)
{
    act({4, 0}, u"Append Row"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"isAdd", "isAppend", "row"}), "true|true|5");
    EXPECT_EQ(columnText(table(), 0), "A|A1|A2|A3|A4|A5||A6|A7|A8|A9");
    edit({5, 0});
    EXPECT_FALSE(shows(u"null"_s));
    act({0, 0}, u"Insert Row"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"isAppend", "row"}), "false|1");
    act({1, 0}, u"Delete Row"_s);
    EXPECT_EQ(valuesOf(last(kEdit), {"isDelete", "row"}), "true|2");
    EXPECT_EQ(columnText(table(), 0), "A||A2|A3|A4|A5||A6|A7|A8|A9");
}

// They lie over the last row and the last column there.
TEST_F(Editing, ScrollBarsTakeNoTapOnATouchScreen)
{
    open({formInfo(std::vector(5, option("Text")))});
    run({load(blockOf(5, 0, 30))});
    tapCell({0, 0});
    for (const auto& [place, at] : {std::pair(CellPlace{9, 1}, platform::Point{35, 14}), {{4, 3}, {66, 9}}}) {
        tap(cellAt(table(), place), at);
        tapAction(harness, u"Delete Row"_s);
        settle();
    }
    EXPECT_EQ(columnText(table(), 0), "A|A1|A2|A3|A4|A6|A7|A8|A9|A11|A12");
}

TEST_F(Form, OnlyChosenRowsAreDeleted)
{
    const auto menuAt = [&](CellPlace place) {
        const platform::Point at = cellAt(table(), place).localToStage({20, 9});
        harness.hover(at.x, at.y);
        fl::ObjectMenu menu(table());
        table().createTableMenu(menu);
        return std::ranges::find(menu.entries(), Text(u"Delete Row"),
                                 [](const auto& entry) { return entry.action->getLabel(); })
            ->action;
    };
    // One was selected before the menu of another was opened, and then a row above it goes.
    tapCell({1, 0});
    const Ref<fl::AnalyzerAction> remove = menuAt({4, 0});
    block.cells.erase(block.cells.begin() + 1);
    run({load(block)});
    remove->run();
    settle();
    EXPECT_EQ(columnText(table(), 0), "A|A2|A3|A4|A6|A7|A8|A9|A10|A11|A12");

    table().tapCell(cellAt(table(), {1, 0}), false, false);
    table().tapCell(cellAt(table(), {3, 0}), true, false);
    settle();
    for (const QString& action : {u"Insert Row"_s, u"Delete Row"_s}) {
        tapAction(harness, action);
        settle();
    }
    EXPECT_EQ(columnText(table(), 0), "A|A2||A4|A7|A8|A9|A10|A11|A12|A13");
}

TEST_F(Form, ASlowServerAddsARowOnce)
{
    serveRows(*this, 4, 30);
    hold(kEdit);
    act({0, 0}, u"Insert Row"_s);
    step(130'000);
    release();
    EXPECT_EQ(sent(kEdit).size(), 1u);
    // This server has no undo points that would tell whether it was done.
    EXPECT_TRUE(shows(u"No answer has come. It may have been done all the same."_s));
    tap(u"OK"_s);
    EXPECT_TRUE(sentNames().contains(u"VSRefreshEvent"_s));
}

TEST_F(Form, ShowsNothingThatTheServerDidNotTake)
{
    fail(kEdit);
    serveRows(*this, 4, 30);
    const auto acknowledge = [&] {
        step(500);
        tap(u"OK"_s);
        step(500);
        takeTraces();
    };
    edit({0, 0});
    enter(u"lost"_s);
    acknowledge();
    EXPECT_EQ(rowText(table(), 0), "A1|$10.00|C1|D1");
    act({0, 0}, u"Delete Row"_s);
    acknowledge();
    EXPECT_EQ(rowTexts(table(), 0).value(0), u"A1");
}

TEST_F(Form, ChangesGoOneAtATimeAndShowMeanwhile)
{
    answer(kEdit, {load(block)});
    hold(kEdit);
    edit({1, 1});
    enter(u"12"_s);
    act({0, 0}, u"Insert Row"_s);
    edit({0, 0});
    enter(u"new"_s);
    tapCell({2, 3});
    EXPECT_EQ(sent().size(), 1u);
    EXPECT_EQ(rowText(table(), 2), "A2|12|C2|true");

    // An edit that goes back to the server's value is a change, too.
    edit({2, 1});
    enter(u"10"_s);
    act({-1, 0}, u"Sort Column"_s);

    // The rows that answer the first edit know nothing of the others.
    answer(kEdit, {});
    release();
    EXPECT_EQ(rowTexts(table(), 1).value(0), u"A1");
    std::string all;
    for (const Sent& event : sent(kEdit))
        all += valuesOf(event, {"row", "val"}) + " ";
    EXPECT_EQ(all, "2|12 1| 1|new 3|true 3|10 ");
    EXPECT_EQ(sentNames().last(), u"SortVSColumnEvent");
}

TEST_F(Form, NoRowIsTouchedWhileOthersMayCome)
{
    const Ref<fl::AssetEvent> events[] = {make<fl::VSUndoEvent>(),
                                          make<fl::EditBookmarkEvent>(u"goto", u"Q1"),
                                          make<fl::ApplySelectionListEvent>(u"L")};
    for (const Ref<fl::AssetEvent>& event : events) {
        const std::string name(event->classInfo().bareName());
        hold(QString::fromStdString(name));
        pane().fireAssetEvent(event);
        settle();
        table().setAssemblyInfo(table().getAssemblyInfo());
        settle();
        tapCell({1, 0});
        EXPECT_FALSE(cellAt(table(), {1, 0}).isSelected()) << name;
        release();
        step(500);
        tapCell({1, 0});
        EXPECT_TRUE(cellAt(table(), {1, 0}).isSelected()) << name;
        tapCell({5, 0});
    }
}

TEST_F(Form, WhatCountedOnARefusedRowIsNotSent)
{
    run({add(save)});
    serveRows(*this, 4, 30);
    answer(kEdit, {sample::message(sample::Level::Error, u"No more rows."_s)});
    hold(kEdit);
    act({0, 0}, u"Insert Row"_s);
    edit({0, 0});
    enter(u"new"_s);
    tap(u"Save"_s);
    step(500);
    release();
    step(500);
    tap(u"OK"_s);
    EXPECT_EQ(sentNames().join(u' '), u"EditFormTableEvent LoadTableLensEvent VSRefreshEvent");
    EXPECT_EQ(rowTexts(table(), 0).value(0), u"A1");
}

TEST_F(Form, MenuOffersRowsAlsoOnTheHeaderOfAnEmptyOne)
{
    const auto menuAt = [&](CellPlace place) {
        tapCell(place);
        fl::ObjectMenu menu(table());
        table().createTableMenu(menu);
        QStringList labels;
        for (const fl::ObjectMenu::Entry& entry : menu.entries())
            labels << entry.action->getLabel().string();
        return labels.filter(u" Row").join(u'|');
    };
    EXPECT_EQ(menuAt({2, 0}), u"Insert Row|Append Row|Delete Row");
    EXPECT_EQ(menuAt({-1, 0}), u"");
    run({load(blockOf(4, 0, 1))});
    EXPECT_EQ(menuAt({-1, 1}), u"Append Row");
    // On a touch screen there is no menu.
    tapAction(harness, u"Append Row"_s);
    settle();
    EXPECT_EQ(valuesOf(last(kEdit), {"isAdd", "isAppend", "row"}), "true|true|0");
}

TEST_F(Form, RowsAddedOnTheClientMoveTheBlocksThatAreAskedFor)
{
    fl::ViewsheetTableModel& model = *table().getModel();
    model.setCount(1000);
    model.editCell(3, 0, u"x");
    EXPECT_TRUE(model.isDataChanged());
    model.addRow(2, false);
    EXPECT_EQ(model.getValueAt(4, 0), u"x");
    for (const auto& [row, start] : {std::pair(525, u"501"_s), {500, u"401"_s}}) {
        EXPECT_EQ(model.getValueAt(row - 1, 0), u"_null_");
        settle();
        EXPECT_EQ(last(u"LoadTableLensEvent"_s).text("start"), start);
    }
}

TEST_F(Form, EditingMovesOnToTheNextRow)
{
    edit({9, 0});
    harness.type(u"one"_s);
    table().editNext(cellAt(table(), {9, 0}), 0, 1);
    settle();
    enter(u"two"_s);
    ASSERT_EQ(sent().size(), 2u);
    EXPECT_EQ(valuesOf(last(kEdit), {"row", "val", "start"}), "11|two|1");
}

TEST_F(Embedded, FailedApplyKeepsItsEdits)
{
    show(false);
    fail(kEmbeddedEdit);
    type({0, 0}, u"one"_s);
    act({5, 0}, u"Apply"_s);
    step(500);
    tap(u"OK"_s);
    step(500);
    takeTraces();
    answer(kEmbeddedEdit, {});
    forgetSent();
    act({5, 0}, u"Apply"_s);
    EXPECT_EQ(edits(), "one");
}

TEST_F(Embedded, EditsWaitForApplyAndShowMeanwhile)
{
    show(false);
    type({0, 0}, u"a<b"_s);
    type({0, 0}, u"x<y"_s);
    type({1, 1}, u"z"_s);
    run({load(blockOf(4, 0, 30))});
    EXPECT_EQ(rowText(table(), 0), "x<y|B1|C1|D1");
    EXPECT_EQ(edits(), "");

    act({5, 0}, u"Apply"_s);
    EXPECT_EQ(edits(), "x<y,z");
    act({5, 0}, u"Apply"_s);
    EXPECT_EQ(edits(), "x<y,z") << "nothing new is nothing to apply";
    type({2, 0}, u"gone"_s);
    act({5, 0}, u"Reset"_s);
    EXPECT_EQ(edits(), "x<y,z|");
    EXPECT_EQ(rowText(table(), 2), "A3|B3|C3|D3");
}

TEST_F(Embedded, AnEditThatWaitsFollowsItsRecord)
{
    show(false);
    type({1, 0}, u"mine"_s);
    edit({2, 0});
    harness.type(u"typ"_s);
    const sample::Block all = blockOf(4, 0, 30);
    sample::Block others = all;
    std::swap(others.cells[2], others.cells[5]);
    std::swap(others.cells[3], others.cells[7]);
    run({load(others)});
    EXPECT_EQ(columnText(table(), 0).substr(0, 18), "A|A1|A5|A7|A4|mine");
    EXPECT_TRUE(isEditing({6, 0}));
    harness.type(u"ed"_s);
    enter();

    // A filter leaves both rows out.
    others.cells.erase(others.cells.begin() + 5, others.cells.begin() + 8);
    run({load(others)});
    EXPECT_FALSE(shows(u"mine"_s) || shows(u"typed"_s));
    run({load(all)});
    act({5, 0}, u"Apply"_s);
    EXPECT_EQ(edits(), "mine,typed");
}

TEST_F(Embedded, AnEditThatWaitsIsAppliedToItsRecord)
{
    using Rows = std::vector<std::vector<sample::Cell>>;
    struct Case
    {
        int row;
        std::function<void(Rows&)> change;
        const char* applied;
    };
    serveRows(*this, 4, 250);
    show(false);
    for (const auto& [row, change, applied] :
         {Case{1, [](Rows& rows) { rows.push_back(rows[2]); }, "1"},
          Case{1, [](Rows& rows) { rows[2][1].text = u"changed"_s; }, "1"},
          Case{1, [](Rows& rows) { rows.insert(rows.begin() + 1, rows[9]); }, "2"},
          Case{150, [](Rows&) {}, "150"}}) {
        sample::Block block = blockOf(4, 0, 100);
        run({load(block, false), count(250)});
        table().scroller().vertical.moveTo(row > 9 ? row : 0);
        table().invalidate();
        settle();
        type({row, 0}, u"mine"_s);
        change(block.cells);
        run({load(block, false), count(250)});
        act({row + 2, 0}, u"Apply"_s);
        EXPECT_EQ(sample::Event(last(kEmbeddedEdit).xml).object("ref0").attribute(u"row").toStdString(),
                  applied);
    }
}

// An edit without cells would reset the table.
TEST_F(Embedded, ApplySendsNothingForARecordThatAFilterLeavesOut)
{
    show(false);
    type({1, 0}, u"mine"_s);
    sample::Block others = blockOf(4, 0, 30);
    others.cells[2][3].text = u"another"_s;
    answer(u"ApplySelectionListEvent"_s, {load(others)});
    pane().fireAssetEvent(make<fl::ApplySelectionListEvent>(u"L"));
    settle();
    act({5, 0}, u"Apply"_s);
    EXPECT_THAT(sent(kEmbeddedEdit), IsEmpty());
    step(500);
    tap(u"OK"_s);
    run({load(blockOf(4, 0, 30))});
    act({5, 0}, u"Apply"_s);
    EXPECT_EQ(edits(), "mine");
}

TEST_F(Embedded, ACellIsEditedAgainWhileTheFirstAnswerComes)
{
    show(true);
    sample::Block block = blockOf(4, 0, 30);
    block.cells[1][1].text = u"450"_s;
    answer(kEmbeddedEdit, {load(block)});
    hold(kEmbeddedEdit);
    type({0, 1}, u"450"_s);
    edit({0, 1});
    harness.type(u"450"_s);
    release();
    enter(u"0"_s);
    EXPECT_EQ(edits(), "450|4500");
}

TEST_F(Embedded, AnEditBehindAnInputGoesToItsRecordOrIsToldAsLost)
{
    show(true);
    sample::Block block = blockOf(4, 0, 30);
    std::swap(block.cells[2], block.cells[5]);
    for (const bool isThere : {true, false}) {
        if (!isThere)
            block.cells.erase(block.cells.begin() + 2);
        answer(u"SetInputObjectValueEvent"_s, {load(block)});
        hold(u"SetInputObjectValueEvent"_s);
        pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
        settle();
        type({1, 1}, u"450"_s);
        release();
        EXPECT_EQ(sent(kEmbeddedEdit).size(), 1u);
        EXPECT_EQ(last(kEmbeddedEdit).object("ref0").attribute(u"row"), u"4");
    }
    EXPECT_TRUE(harness.find(u"The edited row is gone. Not stored: 450"_s));
}

TEST_F(Embedded, AnEditThatWaitsIsLostNeitherByATurnNorByLeaving)
{
    show(false);
    type({1, 0}, u"mine"_s);
    run({initGrid(QString::fromLatin1(kSheet), 0, u"Sales/Q1"_s),
         add(tableInfo("EmbeddedTable", 4).setDesigned({{"submitOnChange", false}})),
         load(blockOf(4, 0, 30))});
    EXPECT_EQ(rowTexts(table(), 1).value(0), u"mine");

    harness.back();
    step(600);
    tap(u"No"_s);
    EXPECT_EQ(navigator->depth(), 2);
    act({5, 0}, u"Apply"_s);
    EXPECT_EQ(edits(), "mine");
    harness.back();
    step(600);
    EXPECT_EQ(navigator->depth(), 1);
}

TEST_F(Embedded, AValueThatIsPutBackIsNoEdit)
{
    show(false);
    const QString before = rowTexts(table(), 1).value(0);
    type({1, 0}, u"mine"_s);
    type({1, 0}, before);
    harness.back();
    step(600);
    EXPECT_EQ(navigator->depth(), 1);
}

TEST_F(Embedded, WhatIsTypedWhileApplyWaitsIsKept)
{
    sheetKeys = {{u"formTable"_s, u"true"_s}};
    show(false);
    answerCheck("dataNoChanged");
    hold(u"CheckFormDataEvent"_s);
    type({0, 0}, u"one"_s);
    act({5, 0}, u"Apply"_s);
    type({1, 0}, u"two"_s);
    release();
    EXPECT_EQ(edits(), "one");
    act({5, 0}, u"Apply"_s);
    release();
    EXPECT_EQ(edits(), "one|two");
}

TEST_F(Embedded, QuickEditsOfTwoCellsBothArrive)
{
    sheetKeys = {{u"formTable"_s, u"true"_s}};
    show(true);
    answerCheck("dataNoChanged");
    type({0, 0}, u"one"_s);
    type({1, 0}, u"two"_s);
    step(400);
    EXPECT_EQ(edits(), "one|two");

    answerCheck("dataChanged");
    type({2, 0}, u"three"_s);
    step(400);
    step(500);
    tap(u"No"_s);
    EXPECT_EQ(edits(), "one|two");
    EXPECT_EQ(rowText(table(), 2), "A3|B3|C3|D3");
}

TEST(SeenRow, IsFoundByItsTexts)
{
    const auto rowsOf = [](const char* texts) {
        fl::RowTexts rows;
        for (const QString& row : QString::fromLatin1(texts).split(u' '))
            rows[int(rows.size())] = {Text(row.first(1)), Text(row.last(1))};
        return rows;
    };
    constexpr int kNone = -1;
    struct Case
    {
        const char* before;
        int row;
        const char* now;
        int found;
        int foundAmongOthers;
    };
    for (const auto& [before, row, now, found, foundAmongOthers] :
         {Case{"a1 b2 c3", 1, "a1 b2 c3", 1, 1}, Case{"a1 b2 c3", 1, "c3 a1 b2", 2, 2},
          // Its own text has changed, or all have.
          Case{"a1 b2 c3", 1, "a1 b9 c3", 1, kNone}, Case{"a1 b2 c3", 1, "a7 b8 c9", 1, kNone},
          Case{"a1 a2 c3", 0, "a2 a2 c3", 0, kNone},
          // It has gone.
          Case{"a1 b2 c3", 1, "a1 c3", kNone, kNone}, Case{"a1 b2 c3", 2, "a1 b2", kNone, kNone},
          // There are several like it.
          Case{"a1 b2 b2 c3", 2, "c3 a1 b2 b2", 3, 3}, Case{"a1 b2 c3", 1, "b2 b2 a1", 1, 1}}) {
        const fl::SeenRow seen{row, std::make_shared<fl::RowTexts>(rowsOf(before))};
        EXPECT_EQ(seen.findIn(rowsOf(now), true).value_or(kNone), found) << before << " -> " << now;
        EXPECT_EQ(seen.findIn(rowsOf(now), false).value_or(kNone), foundAmongOthers)
            << before << " -> " << now;
    }
}

TEST(ComboBoxCellEditor, GoesByLabelsAndReportsOnlyWhileItShows)
{
    Harness harness;
    const auto editor = make<fl::ComboBoxCellEditor>();
    editor->setItems(listOf<Value>({fl::recordOf({{u"label", u"North"}, {u"data", u"n"}}),
                                    fl::recordOf({{u"label", u"South"}, {u"data", u"s"}})}));
    harness.show(editor);
    std::vector<Text> heard;
    editor->setPropertyChangeListener(
        [&](const Text&, const Text&, const Text& label) { heard.push_back(label); });

    editor->setValue(u"s");
    EXPECT_EQ(editor->getValue().text(), u"n");
    editor->setValue(u"South");
    editor->stopEditing();
    editor->stopEditing();
    EXPECT_EQ(heard, std::vector<Text>{u"South"});
}
