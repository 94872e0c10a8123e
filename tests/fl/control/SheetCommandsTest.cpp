/*
 * Executes commands as if they had come from the server and checks what they do to a sheet and to
 * the application around it. The context stands in for the application: it creates a sheet when
 * told to open one, and records what was opened and closed. The sheet in turn keeps what it is
 * given in public fields. Questions to the user go to the client double, which the tests answer,
 * and StepClock moves the time between them.
 */
#include "fl/control/ws/command/InitGridCommand.h"
#include "fl/control/ws/command/ReloadSheetCommand.h"
#include "fl/data/AssetEntry.h"
#include "platform/base/StepClock.h"
#include "tests/fl/ClientDouble.h"
#include "tests/fl/SheetDouble.h"

#include <gtest/gtest.h>

using namespace fl;
using platform::StepClock;

namespace {

// Keeps what the commands set, so that the tests can compare it. Each field starts with a value
// that shows whether a command has touched it.
class OpenSheet : public SheetDouble
{
    CLASS_NAME(OpenSheet, SheetDouble, "quorvane.test.OpenSheet")
public:
    using SheetDouble::SheetDouble;
    bool isEditable() const override { return editable; }
    void setEditable(bool flag) override { editable = flag; }
    void setViewSize(const Dimension& size) override { viewSize = size; }
    void setLockOwner(const Text& user) override { lockOwner = user; }
    void setParentID(const Text& id) override { parent = id; }
    void setRScaleFont(double scale) override { fontScale = scale; }
    Ref<AssetEntry> getEntry() const override { return entry; }
    // Only the columns are kept; the row heights are dropped.
    void resetGrid(const List<double>& rows, const List<double>& cols) override { widths = cols->items(); }

    bool editable = true;
    Dimension viewSize;
    Text lockOwner;
    Text parent;
    double fontScale = 1;
    Ref<AssetEntry> entry = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, u"Sales");
    std::vector<double> widths;
};

// Opens sheets as the application would, and writes down which.
class Context : public ContextDouble
{
    CLASS_NAME(Context, ContextDouble, "quorvane.test.Context")
public:
    void editWorksheet(const SheetOpening& sheet) override { open(sheet); }
    void editViewsheet(const SheetOpening& sheet) override { open(sheet); }
    void closePane(const Text& id, const Ref<AssetEntry>& entry, bool) override
    {
        // Gives "vs1 Sales" for the sheet vs1 with its entry, and ends in a blank if there is no
        // entry.
        closed.push_back(id + u" " + (entry ? entry->getPath() : Text()));
    }
    // Worksheets and viewsheets are opened alike. The new sheet is registered under its ID before
    // this returns, so the command finds it when it goes on to set it up.
    void open(const SheetOpening& sheet)
    {
        opened = sheet;
        setContext(sheet.id, make<OpenSheet>(*this, sheet.id));
    }
    // Throws std::bad_cast if the context under this ID is of another class. The reference is good
    // only while that sheet stays registered.
    OpenSheet& sheet(const Text& id) { return dynamic_cast<OpenSheet&>(*getContext(id).object()); }

    SheetOpening opened;
    std::vector<Text> closed;
};

class SheetCommandsTest : public testing::Test
{
protected:
    ClientDouble client;
    Ref<Context> context = make<Context>();
};

// Only the layout is parsed from the element; tests add the keyed values afterwards.
Ref<InitGridCommand> grid(const QByteArray& element)
{
    const auto command = make<InitGridCommand>();
    command->parseXML(Xml::parse("<assetContainer>" + element + "</assetContainer>"));
    return command;
}

}  // namespace

TEST_F(SheetCommandsTest, GridOpensItsSheetAndSetsItUp)
{
    // Indexes count from 0. Column 1 gets 120, index 3 lies outside the three columns and is
    // ignored, and the rest take the default of 70. Row 0 gets 5, row 1 the default of 18.
    const auto command = grid(
        R"(<id value="vs1" colCount="3" rowCount="2"/><c idx="1" w="120"/><c idx="3" w="9"/><r idx="0" h="5"/>)");
    // Makes the command open the sheet first; without it the sheet has to be there already.
    command->putFlag(u"initing", true);
    command->putObject(u"entry", make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, u"Sales"));
    command->putObject(u"__vsexporttype__", u"pdf");
    command->putObject(u"viewWidth", u"300.5");
    command->putObject(u"lockOwner", u"ann");
    command->putObject(u"_rscaleFont_", u"0.75");
    command->execute(*context);

    EXPECT_EQ(context->opened.name, u"Sales");
    EXPECT_EQ(context->opened.cols->items(), (std::vector<double>{70, 120, 70}));
    EXPECT_EQ(context->opened.rows->items(), (std::vector<double>{5, 18}));
    EXPECT_EQ(context->opened.entry->getObjProperty(u"__vsexporttype__"), u"pdf");
    OpenSheet& sheet = context->sheet(u"vs1");
    EXPECT_TRUE(sheet.editable);
    // The fraction of 300.5 is cut off, and the height, which wasn't given, is 0.
    EXPECT_EQ(sheet.viewSize, Dimension(300, 0));
    EXPECT_EQ(sheet.lockOwner, u"ann");
    EXPECT_EQ(sheet.fontScale, 0.75);

    // A copy that opens nothing resets the grid; the right to edit is only taken away.
    const auto reset = cloneOf(command);
    reset->remove(u"initing");
    reset->putObject(u"editable", u"false");
    reset->execute(*context);
    // The same widths as before, so the layout has survived the cloning too.
    EXPECT_EQ(sheet.widths, (std::vector<double>{70, 120, 70}));
    EXPECT_FALSE(sheet.editable);
    reset->putObject(u"editable", u"true");
    reset->execute(*context);
    EXPECT_FALSE(sheet.editable);
}

TEST_F(SheetCommandsTest, GridThatCannotBeLaidOutDoesNothing)
{
    // The sheet exists, so a command that went on in spite of its grid would leave the lock owner
    // on it.
    context->setContext(u"vs1", make<OpenSheet>(*context, u"vs1"));
    // In turn: no ID at all, far too many columns, a negative number of columns, and none given.
    for (const char* element :
         {"", R"(<id value="vs1" colCount="2000000000" rowCount="1"/>)",
          R"(<id value="vs1" colCount="-1" rowCount="1"/>)", R"(<id value="vs1" rowCount="1"/>)"}) {
        const auto command = grid(element);
        command->putObject(u"lockOwner", u"ann");
        command->execute(*context);
        EXPECT_FALSE(context->sheet(u"vs1").lockOwner) << element;
    }
}

TEST_F(SheetCommandsTest, SheetIsAskedAboutOnceAndNotAgainForAWhile)
{
    context->setContext(u"vs1", make<OpenSheet>(*context, u"vs1"));
    OpenSheet& sheet = context->sheet(u"vs1");
    // Sends the reload command and tells whether a new question was shown. The beat is switched on
    // before each call, to show that the command stops it even when it asks nothing.
    const auto ask = [&] {
        sheet.isBeating = true;
        const std::size_t before = client.shown.size();
        const auto command = make<ReloadSheetCommand>();
        command->putObject(u"id", u"vs1");
        command->putObject(u"msg", u"Reload");
        command->execute(*context);
        EXPECT_FALSE(sheet.isBeating);
        return client.shown.size() > before;
    };

    // The second call finds the first question still open and adds none.
    EXPECT_TRUE(ask());
    EXPECT_FALSE(ask());
    // A refusal is followed by 20 seconds of silence: after 19,000 ms nothing is asked, after
    // 1,000 more the question returns.
    client.answer(Answer::NO);
    StepClock::step(19'000);
    EXPECT_FALSE(ask());
    StepClock::step(1'000);
    EXPECT_TRUE(ask());
    EXPECT_TRUE(context->closed.empty());

    // A question that another message replaces counts as refused.
    client.answered = {};
    StepClock::step(20'000);
    EXPECT_TRUE(ask());

    client.answer(Answer::YES);
    EXPECT_EQ(context->closed, std::vector<Text>{u"vs1 Sales"});
    // Agreeing starts no such silence, so one second is enough here.
    StepClock::step(1'000);
    EXPECT_TRUE(ask());
    // Leaves neither an open question nor a silence that is still running.
    client.answer(Answer::NO);
    StepClock::step(20'000);
}
