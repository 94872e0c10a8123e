/*
 * Runs two session commands against a view context without a server: one replaces the shared list
 * of built-in calculations, the other hands face IDs to the context by type. Their input is set
 * with putObject before execute.
 */
#include "fl/control/vs/command/SessionCommands.h"
#include "fl/data/graph/Calculators.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/util/ItemList.h"
#include "mobile/MobileExploreViewContext.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(SessionCommandsTest, TheServersCalculationsReplaceThoseBefore)
{
    registerChartClasses();
    const auto context = make<mobile::MobileExploreViewContext>();
    const auto command = make<ApplyBuildInCalcsCommand>();
    const auto items = make<ItemList>();
    items->parseXML(Xml::parse(QByteArray(
        R"(<list><calc class="quorvane.report.composition.graph.calc.PercentCalc" alias="Share"/></list>)")));
    command->putObject(u"BuildInCalcs", items);
    command->execute(*context);
    ASSERT_EQ(AbstractCalc::getBuildInCalcs()->size(), 1);
    EXPECT_EQ(AbstractCalc::getBuildInCalcs()->at(0)->getName(), u"Share");
    // A command that carries no items empties the list rather than leaving "Share" in it.
    make<ApplyBuildInCalcsCommand>()->execute(*context);
    EXPECT_TRUE(AbstractCalc::getBuildInCalcs()->isEmpty());
}

TEST(SessionCommandsTest, FacesOfAKindThatIsNoNumberAreSkipped)
{
    struct Context : mobile::MobileExploreViewContext
    {
        void setFaceIDs(int type, const List<Text>&) override { types.push_back(type); }
        std::vector<int> types;
    };
    const auto context = make<Context>();
    const auto command = make<LoadFaceIDsCommand>();
    // One more than the largest 32-bit int, 2147483647, so this key gives no type and only 1
    // reaches the context.
    command->putObject(u"2147483648", u"a");
    command->putObject(u"1", u"b");
    command->execute(*context);
    EXPECT_EQ(context->types, std::vector{1});
}
