#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/designer/shell/CloseTabAction.h"
#include "fl/widget/tab/TabbedPane.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/Studio.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using namespace mobile::script;
using testing::ElementsAre;

TEST(DesignerTest, SheetsOpenInTabsAndTheOneInFrontIsCurrent)
{
    Studio studio;
    studio.openViewsheet({infoAt("Text", "Title", {10, 10, 200, 30}).addTexts({{"text", "Sales"}})});
    studio.openWorksheet();
    studio.harness.save(u"shell-worksheet"_s);
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1", u"Orders"));

    studio.click(u"Q1"_s);
    studio.harness.save(u"shell-viewsheet"_s);
    EXPECT_EQ(studio.analyzer().getCurrentContext()->getID(), u"vs1");
    EXPECT_FALSE(studio.pane().isPreviewPane());
    EXPECT_THAT(studio.sentNames(), ElementsAre(u"SetWSTreeModelEvent", u"VSRefreshEvent"));
    EXPECT_EQ(studio.last(u"VSRefreshEvent"_s).text("_isEV_"), u"false");
}

}  // namespace
}  // namespace host
