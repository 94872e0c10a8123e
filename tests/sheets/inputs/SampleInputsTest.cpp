#include "fl/gui/vs/object/cell/editor/ChoiceCellEditors.h"
#include "platform/control/FocusRing.h"
#include "platform/control/input/Wheel.h"
#include "platform/display/FocusManager.h"
#include "tests/sheets/support/SampleClient.h"

using namespace Qt::StringLiterals;

namespace mobile {
namespace {

// Taps an object at these shares of its width and height.
void tap(SampleClient& client, const QString& name, double x = 0.5, double y = 0.5)
{
    const fl::VSObject& view = client.view(name);
    const platform::Point place = view.localToStage({view.width() * x, view.height() * y});
    client.harness.tap(place.x, place.y);
    client.settle();
}

void tapText(SampleClient& client, const QString& text)
{
    client.tap(text);
    client.settle();
    client.settle();
}

// A tap beside the wheels closes them.
void tapBeside(SampleClient& client)
{
    client.harness.tap(20, client.harness.stage().height() - 20);
    client.settle();
}

TEST(SampleInputsTest, WhatIsChosenByTouchIsSaved)
{
    SampleClient client;
    client.open(u"Quenby Freight/Warehouse/Stock Orders"_s);
    tap(client, u"Depot"_s);
    client.harness.save(u"depot"_s);
    tapText(client, u"Fenwick"_s);
    tapBeside(client);
    tap(client, u"Vehicles"_s);
    EXPECT_EQ(client.harness.find<platform::Wheel>()->selectedItem().text(), u"2");
    client.harness.save(u"vehicles"_s);
    tapText(client, u"3"_s);
    tapBeside(client);
    tap(client, u"Day"_s, 0.9);
    client.harness.save(u"day"_s);
    tapText(client, u"13"_s);
    tapBeside(client);
    tapText(client, u"Night"_s);
    tapText(client, u"Cooling"_s);
    tap(client, u"Reserve"_s);
    tap(client, u"Remark"_s);
    client.harness.type(u"Ring twice"_s);
    tap(client, u"Save"_s);
    client.harness.save(u"saved"_s);

    const sample::Rows rows = client.server.query(
        u"SELECT printf('%s %d %s %s %s %d %s', Depot, Vehicles, Day, Shift, Extras, Reserve, Remark) FROM dispatch"_s);
    EXPECT_EQ(rows.at(0).at(0).toString().toStdString(),
              R"(Fenwick 3 2026-01-13 Night ["Tail lift","Cooling"] 25 Ring twice)");
}

TEST(SampleInputsTest, EachStopOfTabShowsItselfAndTheSpaceBarTicksABoxInARow)
{
    SampleClient client;
    client.open(u"Quenby Freight/Warehouse/Stock Orders"_s);
    const auto isRinged = [](const platform::Component& focused) {
        for (const platform::Component* part = &focused; part; part = part->parent()) {
            if (std::ranges::any_of(part->children(),
                                    [](const auto& child) { return isExactly<platform::FocusRing>(*child); }))
                return true;
        }
        return false;
    };
    int boxes = 0;
    for (int i = 0; i < 30; ++i) {
        client.harness.key(platform::key::tab);
        client.settle();
        platform::Component* focused = platform::FocusManager::focused();
        ASSERT_TRUE(focused && isRinged(*focused)) << i << "\n" << qPrintable(client.harness.dump());
        if (!as<fl::BooleanCellEditor>(focused) || ++boxes != 1)
            continue;
        client.harness.save(u"row-box"_s);
        client.harness.key(platform::key::space);
        client.settle();
    }
    EXPECT_EQ(boxes, 5);
    client.harness.tap(client.view(u"Save"_s));
    client.settle();
    EXPECT_EQ(client.server.query(u"SELECT Urgent FROM orders WHERE Article = 'Pallets'"_s)[0][0].toString(),
              u"true");
}

TEST(SampleInputsTest, TheWindowClosesWhenTheServerHasAllChanges)
{
    SampleClient client;
    const auto close = [&] { return client.harness.stage().pressButton(platform::Stage::Button::close); };
    client.start();
    client.settle();
    EXPECT_FALSE(close());

    client.open(u"Quenby Freight/Warehouse/Stock Orders"_s);
    client.server.setDelay(50);
    client.harness.tapText(u"Night"_s);
    client.harness.tap(client.view(u"Save"_s));
    EXPECT_TRUE(close());
    EXPECT_EQ(client.exits.count, 0);
    client.settle();
    EXPECT_EQ(client.exits.count, 1);
    EXPECT_EQ(client.server.query(u"SELECT Shift FROM dispatch"_s)[0][0].toString(), u"Night");
    // The answer closes the window, which asks again.
    EXPECT_FALSE(close());
}

TEST(SampleInputsTest, TabsPopUpsAndEmbeddedSheetsAnswerToTouch)
{
    SampleClient client(1024, 1100);
    client.open(u"Tamsin Energy/Grid Load"_s);
    tapText(client, u"Meters"_s);
    EXPECT_TRUE(client.view(u"Meters"_s).isVisible());
    EXPECT_FALSE(client.view(u"Day"_s).isVisible());
    tap(client, u"Sign"_s);
    EXPECT_TRUE(client.view(u"About"_s).isVisible());
    client.harness.save(u"grid-load"_s);
}

}  // namespace
}  // namespace mobile
