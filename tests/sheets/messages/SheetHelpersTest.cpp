/*
 * Checks helpers that work on the views of an open sheet: moving what lies behind a cell, stacking
 * anew, telling where objects stand, and finding annotations. Each test opens a sheet from infos,
 * calls a helper or runs a command, and then reads the views, the text of an event or what was
 * sent. Where a helper sends something, settle() comes before the reading.
 */
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/util/Annotations.h"
#include "fl/gui/vs/util/Moves.h"
#include "tests/sheets/support/ScriptedSheet.h"

using namespace fl;
using namespace mobile::script;
using namespace Qt::StringLiterals;

namespace {

// These tests need the views of a sheet.
class SheetHelpersTest : public testing::Test
{
protected:
    mobile::ScriptedSheet sheet;
};

}  // namespace

TEST_F(SheetHelpersTest, WhatLiesBehindACellMovesWithIt)
{
    sheet.openDesign({info("Text", "Here", {1, 1, 1, 1}), info("Text", "Right", {3, 1, 1, 1}),
                      info("Text", "Below", {1, 3, 1, 1}), info("Text", "Far", {3, 3, 1, 1})});
    const struct
    {
        VSUtil::Direction direction;
        std::string moved;
        std::size_t resizings;
    } cases[] = {
        {VSUtil::LEFT_CELL, "Right", 0},
        {VSUtil::RIGHT_CELL, "Here/Right", 0},
        {VSUtil::UP_CELL, "Below", 0},
        {VSUtil::UP_ROW, "Below/Far", 1},
        {VSUtil::RIGHT_COLUMN, "Below/Far/Here/Right", 1},
    };
    // The cell is (1, 1), where Here stands. RIGHT_CELL takes Here along with Right, while
    // LEFT_CELL takes only Right, which begins at column 3 of the same row. The two cases for a
    // whole row or column also resize the sheet.
    for (const auto& [direction, moved, resizings] : cases) {
        // Each case counts its own resizings, so those of the case before have to go first.
        sheet.forgetSent();
        VSUtil::moveObject(direction, Position(1, 1), sheet.pane());
        sheet.settle();
        QStringList names = sheet.last(u"MoveVSAssemblyEvent"_s).text("name").split(u'/');
        names.sort();
        EXPECT_EQ(names.join(u'/').toStdString(), moved);
        EXPECT_EQ(sheet.sent(u"ResizeViewsheetEvent"_s).size(), resizings) << moved;
    }
}

TEST_F(SheetHelpersTest, TheServerStacksObjectsAnew)
{
    sheet.openDesign({info("Text", "A"), info("Text", "B")});
    // Names and indexes belong together by their place, and Gone has no view. It must still use up
    // the 5, or A would get that instead of 6.
    sheet.run({command("SetLayerIndex", {{"names", "B::Gone::A"}, {"indexes", "4::5::6"}})});
    EXPECT_EQ(sheet.view(u"A"_s).getZIndex(), 6);
    const platform::DisplayObject& top = sheet.view(u"A"_s);
    EXPECT_GT(top.parent()->childIndex(&top), top.parent()->childIndex(&sheet.view(u"B"_s)));
}

TEST_F(SheetHelpersTest, EventsOfTheDesignerSayWhereObjectsStand)
{
    sheet.openDesign({info("SelectionList", "List"), info("Text", "Text"),
                      info("CurrentSelection", "Group").addList("assemblies", "assembly", {u"List"_s})});
    EXPECT_EQ(
        make<VSLayoutEvent>(u"List/Text", u"", VSLayoutEvent::MOVE, std::nullopt, false, -1, &sheet.pane())
            ->getText(u"movedP"),
        u"Group/ ");
    // Each half has one number for each name, in the order given. Gone has no view and is -1 in
    // both.
    EXPECT_EQ(
        make<ChangeFormatEvent>(u"Text/Gone/List", Value(), Value(), &sheet.pane())->getText(u"oindexes"),
        u"-1::-1::0/0::-1::2");
}

TEST_F(SheetHelpersTest, AnnotationsAreFoundFromEachOfTheirParts)
{
    using Annotation = AnnotationVSAssemblyInfo;
    // Text names Gone first, which no object has, so the search must go on to Note. Note in turn
    // names its line and its box.
    sheet.open({info("Text", "Text").addList("annotations", "annotation", {u"Gone"_s, u"Note"_s}),
                info("AnnotationLine", "Line"), info("AnnotationRectangle", "Box"),
                info("Annotation", "Note")
                    .set({{"type", int(Annotation::ASSEMBLY)}, {"line", "Line"}, {"rectangle", "Box"}})});
    const EVPane* pane = &sheet.pane();
    const VSAssemblyInfo* text = sheet.view(u"Text"_s).infoAs<VSAssemblyInfo>();
    EXPECT_TRUE(VSUtil::isAnnotationExist(Annotation::ASSEMBLY, pane, text));
    EXPECT_FALSE(VSUtil::isAnnotationExist(Annotation::DATA, pane, text) ||
                 VSUtil::isAnnotationExist(Annotation::VIEWSHEET, pane));
    EXPECT_EQ(VSUtil::getAnnoObj(pane, text).get(), &sheet.view(u"Note"_s));
    EXPECT_EQ(VSUtil::getAnnotationInfo(pane, u"Box").get(), sheet.view(u"Note"_s).infoAs<Annotation>());
    EXPECT_EQ(VSUtil::getParentComponent(pane, u"Note").get(), &sheet.view(u"Text"_s));
    EXPECT_TRUE(VSUtil::isAnnotationComponent(&sheet.view(u"Line"_s)));
}
