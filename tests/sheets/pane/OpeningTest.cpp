/*
 * Opens a sheet and checks that its content arrives: first one scripted with a single text, whose
 * place is compared too, then one opened by its name through the sample client.
 */
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/support/ScriptedSheet.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;

TEST(OpeningTest, ASheetWithOneTextShows)
{
    ScriptedSheet sheet;
    sheet.open(
        {withLook(infoAt("Text", "Title", {10, 10, 200, 30}), {.size = 20}).addTexts({{"text", "Sales"}})});
    EXPECT_TRUE(sheet.shows(u"Sales"_s));
    EXPECT_EQ(sheet.view(u"Title"_s).bounds(), (platform::Rect{10, 10, 200, 30}));
    sheet.harness.save(u"one-text"_s);
}

TEST(OpeningTest, Sample)
{
    SampleClient client;
    client.open(u"Company Overview"_s);
    client.harness.save(u"overview"_s);
    EXPECT_TRUE(client.pane().getObject(u"Revenue"));
}

}  // namespace mobile
