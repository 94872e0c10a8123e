/*
 * Compares the screens of a dashboard whose picture requests fail now and then with those of an
 * undisturbed run, and expects the same pixels after each tap.
 */
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/sheets/support/SampleClient.h"

using namespace Qt::StringLiterals;

namespace mobile {
namespace {

// Taps the first rows of a list one after the other, and gives what the screen shows after each.
std::vector<QImage> filter(const QString& dashboard, const QString& list, bool losesPictures)
{
    SampleClient client(1024, 1100);
    int count = 0;
    // Setting this handler also takes over the recording into client.asked. The 10th, 20th and
    // each further tenth picture request makes the server fail tiles.
    client.server.log = [&](const QString& line) {
        client.asked << line;
        if (losesPictures && line.startsWith(u"getAssemblyImage") && ++count % 10 == 0)
            client.server.failTiles();
    };
    client.open(dashboard);
    std::vector<QImage> screens{client.harness.picture()};
    for (int row = 0; row < 4; ++row) {
        const fl::VSObject& view = client.view(list);
        // Rows are 28 apart, so the taps land at heights 27, 55, 83 and 111 within the list.
        client.harness.tap(view.localToStage({60, 27 + row * 28.0}).x,
                           view.localToStage({60, 27 + row * 28.0}).y);
        client.settle();
        screens.push_back(client.harness.picture());
    }
    return screens;
}

}  // namespace

TEST(LostPicturesTest, EveryTenthPictureIsMissedByNobody)
{
    const std::vector<QImage> good = filter(u"Company Overview"_s, u"Region"_s, false);
    // If the taps changed nothing on the screen, the comparison below would prove little.
    EXPECT_NE(good.front(), good.back());
    EXPECT_EQ(filter(u"Company Overview"_s, u"Region"_s, true), good);
}

}  // namespace mobile
