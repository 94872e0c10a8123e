#include "tests/sheets/inputs/Inputs.h"

#include <set>

namespace mobile {
namespace {

using testing::ContainsRegex;
using testing::HasSubstr;

class PicturesTest : public InputsTest
{
protected:
    // Serves a picture of 10 by 10, whose left half has that colour.
    void serve(QRgb colour)
    {
        sheet.pictures = [colour](const QString&) {
            QImage picture(10, 10, QImage::Format_RGB32);
            for (int i = 0; i < 100; ++i)
                picture.setPixel(i % 10, i / 10, i % 10 < 5 ? colour : kRight);
            return picture;
        };
    }
    QRgb colourAt(const QString& name, platform::Point at)
    {
        const platform::Point place = sheet.view(name).localToStage(at);
        return sheet.harness.picture().pixel(int(place.x), int(place.y));
    }
    std::string lastAddress() { return sheet.fetched.value(sheet.fetched.size() - 1).toStdString(); }
    static Element gauge(const Word& value)
    {
        return infoAt("Cylinder", "G", {0, 0, 200, 100}).addTexts({{"displayValue", value}});
    }
    static Element stored(const Word& kind, const Word& name, double top, Words scaling,
                          const Word& image = "a.png")
    {
        return infoAt(kind, name, {0, top, 210, 108})
            .addTexts({{"image", image}})
            .add(element("scaleInfo").setDesigned(scaling));
    }

    static constexpr QRgb kRed = 0xFFFF0000, kGreen = 0xFF00FF00, kRight = 0xFF0000FF;
};

TEST_F(PicturesTest, EachKindOfGaugeAsksForItsContent)
{
    sheet.open();
    for (const char* kind : {"Gauge", "Thermometer", "Cylinder", "SlidingScale"}) {
        sheet.run({add(infoAt(kind, u"Sub."_s + Word(kind), {0, 0, 200, 100}))});
        EXPECT_THAT(lastAddress(),
                    ContainsRegex("operation=getAssemblyImage&vid=vs1&aid=Sub.*" + std::string(kind) +
                                  "&width=198&height=98&absolutePath=Sub&isDrawbg=false&timestamp="));
    }
    EXPECT_EQ(sheet.fetched.size(), 4);
}

TEST_F(PicturesTest, AGaugeShowsNoOldValueAndSaysWhenItsPictureIsLost)
{
    const QString notice = u"The picture could not be loaded."_s;
    serve(kRed);
    sheet.open({gauge("1")});
    sheet.pictures = [](const QString&) { return QImage(); };
    sheet.run({refresh(gauge("2"))});
    EXPECT_EQ(sheet.fetched.size(), 3);
    EXPECT_NE(colourAt(u"G"_s, {20, 50}), kRed);
    EXPECT_TRUE(sheet.shows(notice));
    sheet.harness.save(u"gauge-lost"_s);

    // A picture that is lost once is asked for again.
    serve(kGreen);
    sheet.pictures = [this, serve = sheet.pictures](const QString& address) {
        return sheet.fetched.size() == 4 ? QImage() : serve(address);
    };
    sheet.run({refresh(gauge("2"))});
    EXPECT_FALSE(sheet.shows(notice));
    EXPECT_EQ(colourAt(u"G"_s, {20, 50}), kGreen);
    EXPECT_EQ(colourAt(u"G"_s, {180, 50}), kRight);
}

TEST_F(PicturesTest, AGaugeThatGotLostWithTheLineComesBack)
{
    const QString notice = u"The picture could not be loaded."_s;
    const auto serve = sheet.server.otherwise;
    sheet.server.otherwise = [serve](const test::ReceivedRequest& request) {
        return request.address.contains("getAssemblyImage") ? test::Answer{.drop = test::Answer::Drop::read}
                                                            : serve(request);
    };
    sheet.open({gauge("1")});
    EXPECT_TRUE(sheet.shows(notice));
    sheet.server.otherwise = serve;
    sheet.step(6000);
    EXPECT_FALSE(sheet.shows(notice));
}

TEST_F(PicturesTest, AGaugeIsDrawnAnewForAZoomAndNotWhileItIsHidden)
{
    sheet.open({gauge("1").add(element("visible", {{"value", false}}))});
    EXPECT_TRUE(sheet.fetched.isEmpty());
    sheet.run({refresh(gauge("1"))});
    EXPECT_EQ(sheet.fetched.size(), 1);
    sheet.pinch({300, 300}, 2);
    sheet.step(1000);
    EXPECT_THAT(lastAddress(), HasSubstr("&width=398&height=198&"));
}

TEST_F(PicturesTest, ImagesAndBackdropsAreScaledTiledOrLeftAsTheyAre)
{
    serve(kRed);
    sheet.open();
    for (const char* kind : {"Image", "GroupContainer"}) {
        SCOPED_TRACE(kind);
        sheet.run({add(stored(kind, "Scaled", 0, {{"scaleImage", true}, {"aspect", false}})),
                   add(stored(kind, "Tiled", 108, {{"tile", true}})), add(stored(kind, "Plain", 216, {}))});
        EXPECT_THAT(lastAddress(), HasSubstr("operation=getImage&vid=vs1&imageName=a.png&aid="));
        EXPECT_THAT(lastAddress(), HasSubstr("&width=208&height=106&animate=false"));
        EXPECT_EQ(colourAt(u"Scaled"_s, {60, 80}), kRed);
        EXPECT_EQ(colourAt(u"Scaled"_s, {140, 80}), kRight);
        EXPECT_EQ(colourAt(u"Tiled"_s, {142, 80}), kRed);
        EXPECT_EQ(colourAt(u"Tiled"_s, {147, 80}), kRight);
        EXPECT_EQ(colourAt(u"Plain"_s, {3, 3}), kRed);
        EXPECT_NE(colourAt(u"Plain"_s, {142, 80}), kRed);

        sheet.run({refresh(infoAt(kind, "Tiled", {0, 108, 200, 100})),
                   refresh(infoAt(kind, "Scaled", {0, 0, 200, 100}))});
        EXPECT_NE(colourAt(u"Tiled"_s, {142, 80}), kRed);
        EXPECT_NE(colourAt(u"Scaled"_s, {60, 80}), kRed);
        EXPECT_EQ(sheet.shows(u"Image"_s), kind == std::string("Image"));
        sheet.run({script::remove("Scaled"), script::remove("Tiled"), script::remove("Plain")});
    }
}

TEST_F(PicturesTest, AnImageTakesANewSizeBeforeItsNextPictureHasCome)
{
    serve(kRed);
    const auto image = [](double width) {
        return infoAt("Image", "I", {0, 0, width, 100})
            .addTexts({{"image", "a.png"}})
            .add(element("scaleInfo").setDesigned({{"scaleImage", true}, {"aspect", false}}));
    };
    sheet.open({image(200)});
    EXPECT_EQ(colourAt(u"I"_s, {150, 50}), kRight);
    sheet.pictures = [](const QString&) { return QImage(); };
    sheet.run({refresh(image(400))});
    EXPECT_EQ(colourAt(u"I"_s, {150, 50}), kRed);
    EXPECT_EQ(colourAt(u"I"_s, {390, 50}), kRight);
}

TEST_F(PicturesTest, AnAnimatedImageFillsItsObjectAndPlays)
{
    sheet.open();
    sheet.server.otherwise = [others = sheet.server.otherwise](const test::ReceivedRequest& request) {
        return request.address.contains(".gif") ? test::Answer{.body = test::blinkingGif(0)}
                                                : others(request);
    };
    for (const char* kind : {"Image", "GroupContainer"}) {
        SCOPED_TRACE(kind);
        sheet.run({add(stored(kind, "Gif", 0, {{"scaleImage", true}, {"aspect", false}}, "a.gif")
                           .set({{"animateGIF", true}}))});
        std::set<QRgb> seen;
        for (int i = 0; i < 10; ++i) {
            sheet.step(30);
            seen.insert(colourAt(u"Gif"_s, {30, 90}));
        }
        EXPECT_EQ(seen, std::set({kRed, kRight}));
        sheet.run({script::remove("Gif")});
    }
}

TEST_F(PicturesTest, AShadowFallsToTheLowerRight)
{
    serve(kRed);
    sheet.open({gauge("1")});
    const QRgb beside = colourAt(u"G"_s, {202, 50});
    sheet.run({refresh(gauge("1").set({{"shadow", true}}))});
    sheet.harness.save(u"shadow"_s);
    EXPECT_LT(qGray(colourAt(u"G"_s, {202, 50})), qGray(beside) - 50);
    EXPECT_EQ(colourAt(u"G"_s, {20, 50}), kRed);
}

}  // namespace
}  // namespace mobile
