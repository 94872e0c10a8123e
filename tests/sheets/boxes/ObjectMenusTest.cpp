#include "fl/gui/designer/toolbar/WSToolbarPane.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/widget/button/TitleButton.h"
#include "tests/sheets/boxes/Composer.h"

using namespace Qt::StringLiterals;

namespace fl {
namespace {

using platform::Point;
using testing::ElementsAre;
using testing::IsEmpty;
namespace key = platform::key;

const QString kNew = u"New Object"_s;
const QString kEmbedded = u"Embedded\nTable"_s;
const QString kQuery = u"Database\nQuery"_s;

TEST(ObjectMenusTest, NewObjectsAreAskedForAsThePermissionAllows)
{
    Composer ws;
    for (const QString& entry : {kQuery, u"Variable"_s, u"Grouping"_s}) {
        ws.click(kNew);
        ws.click(entry);
    }
    EXPECT_THAT(ws.taken(), ElementsAre("EditSQLQuery", "EditVariable", "EditGrouping"));

    ws.harness.find<WSToolbarPane>()->setPermission(u"Query;PhysicalTable;");
    ws.click(kNew);
    EXPECT_TRUE(ws.shows(u"Variable"_s));
    EXPECT_FALSE(ws.shows(kQuery));
}

TEST(ObjectMenusTest, AListClosesAndLetsGoOfItsButton)
{
    Composer ws;
    const auto* button = platform::findAncestor<TitleButton>(ws.harness.find(kNew));
    const std::function<void()> ways[] = {[&] { ws.click(kNew); },
                                          [&] {
                                              ws.click(button->localToStage({button->width() / 2, 20}));
                                          },
                                          [&] { ws.key(key::escape); },
                                          [&] {
                                              ws.click(Point{900, 600});
                                          }};
    for (const auto& close : ways) {
        SCOPED_TRACE(&close - ways);
        ws.click(kNew);
        ASSERT_TRUE(ws.shows(u"Grouping"_s));
        close();
        EXPECT_FALSE(ws.shows(u"Grouping"_s));
        EXPECT_FALSE(button->isSelected());
    }
    EXPECT_THAT(ws.taken(), IsEmpty());
}

TEST(ObjectMenusTest, OneEmbeddedTableIsDraggedOutUnlessEscapeCallsItOff)
{
    Composer ws;
    const auto* button = platform::findAncestor<TitleButton>(ws.harness.find(kNew));
    const Point from = ws.worksheet().getGrid()->componentsPane().localToStage({80, 20});
    const Point to{from.x + 120, from.y + 65};
    const auto begin = [&] {
        ws.click(kNew);
        ws.click(kEmbedded);
        EXPECT_TRUE(button->isSelected());
    };
    begin();
    ws.key(key::escape);
    EXPECT_FALSE(button->isSelected());
    ws.drag(from, to);

    begin();
    ws.hold(from, to);
    ws.key(key::escape);
    ws.harness.stage().pointer().release(to, Composer::kMouse);
    ws.rest();
    EXPECT_THAT(ws.taken(), IsEmpty());

    begin();
    ws.drag(from, to);
    EXPECT_FALSE(button->isSelected());
    ws.drag(from, to);
    EXPECT_THAT(ws.taken(), ElementsAre("NewEmbeddedTable x=1 y=1 w=2 h=4"));
}

TEST(ObjectMenusTest, TablesAreComposedOnlyWhileTheSelectionFits)
{
    Composer ws;
    ws.addTable(u"Three", {1, 1});
    ws.addTable(u"Four", {1, 9}, 4);
    ws.addTable(u"Other", {1, 17});
    const auto title = [&](const Text& name) { return ws.titleOf(*ws.worksheet().getObject(name)); };
    ws.click(title(u"Three"));
    ws.click(u"Join Table"_s);
    EXPECT_FALSE(ws.shows(u"Cross Join"_s));

    ws.click(title(u"Other"), {.ctrl = true});
    ws.click(u"Concatenate Table"_s);
    ws.click(u"Minus"_s);
    ws.click(title(u"Four"), {.ctrl = true});
    ws.click(u"Concatenate Table"_s);
    EXPECT_FALSE(ws.shows(u"Union"_s));
    ws.click(u"Join Table"_s);
    ws.click(u"Cross Join"_s);
    EXPECT_THAT(ws.taken(), ElementsAre("ConcatenateTable op=4608", "MergeCross"));
}

}  // namespace
}  // namespace fl
