/*
 * Presses on a button, a list, a table, a chart and the bare sheet, slips upwards by growing
 * distances, and checks that the pointer sees either a tap or a drag. A drag is recognised by its
 * owner or by a changed scroll place, so all places are gathered before the press and again after
 * the slip. The limit between the two must lie at 10 units at every density.
 */
#include "platform/control/pane/Scroller.h"
#include "tests/sheets/support/SampleClient.h"

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

using platform::Point;

// The places of everything that a finger can drag: the sheet, and what scrolls by bars of its own.
std::vector<double> placesOf(const platform::Component& part)
{
    // Goes through the tree depth first, so two lists compare place by place as long as the tree
    // keeps its shape. Components that are added or removed would count as a change, too.
    std::vector<double> places;
    if (const auto* bar = dynamic_cast<const platform::ScrollBar*>(&part))
        places.push_back(bar->value());
    if (const auto* scroller = dynamic_cast<const platform::Scroller*>(&part))
        places.push_back(scroller->position().y);
    for (const Ref<platform::DisplayObject>& child : part.children()) {
        if (const auto* component = dynamic_cast<const platform::Component*>(child.get()))
            std::ranges::copy(placesOf(*component), std::back_inserter(places));
    }
    return places;
}

}  // namespace

// On each screen, over each thing: a finger that slips has tapped or dragged, never both and never neither.
TEST(GesturesTest, EverySlipIsATapOrADrag)
{
    const struct
    {
        QString path, name;
    } places[] = {
        {u"Quenby Freight/Warehouse/Stock Orders"_s, u"Save"_s},
        {u"Orrin Vale Foods/Sales/Store Ranking"_s, u"Region"_s},
        {u"Orrin Vale Foods/Sales/Store Ranking"_s, u"Stores"_s},
        {u"Orrin Vale Foods/Sales/Store Ranking"_s, u"Trend"_s},
        {u"Orrin Vale Foods/Sales/Store Ranking"_s, QString()},
    };
    // Slips are in pixels, the limit is in units: at 160, slips up to 8 are taps and 10 is a drag,
    // while at 640 only a slip of 40 is one.
    for (const int density : {160, 320, 480, 640}) {
        const double dp = density / 160.0;
        SampleClient client(360 * dp, 640 * dp, density);
        platform::Pointer& pointer = client.harness.stage().pointer();
        QString shown;
        for (const auto& [path, name] : places) {
            SCOPED_TRACE(qPrintable(u"%1 at %2"_s.arg(name).arg(density)));
            // Opens a sheet only when the path differs from the last one, so neighbours in the
            // list share it.
            if (std::exchange(shown, path) != path)
                client.open(path);
            auto& scroller = *platform::findAncestor<platform::Scroller>(&client.pane());
            for (int slip = 0; slip <= 40; slip += 2) {
                Point from{5 * dp, 320 * dp};
                if (!name.isEmpty()) {
                    const fl::VSObject& view = client.view(name);
                    const double middle = view.y() + view.height() / 2;
                    // Brings the object's middle near 200 but stays 10 units short of the end, so
                    // that an upward slip still has something to scroll.
                    scroller.setPosition({0, std::clamp(middle - 200, 0.0, scroller.maximum().y - 10 * dp)});
                    client.harness.settle();
                    from = view.localToStage({view.width() / 3, view.height() / 2});
                }
                const std::vector<double> before = placesOf(client.harness.stage());
                client.harness.press(from.x, from.y);
                // Holds on to the component first pressed, since the question later is whether
                // lifting there would make a tap.
                const Ref<platform::Component> pressed(pointer.over());
                for (int step = 2; step <= slip; step += 2)
                    client.harness.moveTo(from.x, from.y - step);
                const bool isTap = pointer.makesTap(*pressed) && !pointer.dragOwner();
                const bool isDrag = pointer.dragOwner() || placesOf(client.harness.stage()) != before;
                EXPECT_NE(isTap, isDrag) << slip;
                EXPECT_EQ(isTap, slip < 10 * dp) << slip;
                // Cancelled rather than lifted, so that a short slip triggers no action and the
                // next round finds the sheet unchanged.
                client.harness.cancel();
                client.harness.step(500);
            }
        }
    }
}

}  // namespace mobile
