#include "platform/data/PictureDecoder.h"
#include "platform/data/PictureMemory.h"
#include "platform/display/Bitmap.h"
#include "platform/net/PictureLoad.h"
#include "tests/support/RecordingServer.h"
#include "tests/support/RunUntil.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <QBuffer>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QImageWriter>

using namespace platform;
using test::RecordingServer;
using test::runUntil;

namespace {

QImage smallPicture()
{
    QImage picture(3, 2, QImage::Format_ARGB32);
    picture.fill(QColor(255, 0, 0, 128));
    return picture;
}

QByteArray encoded(const char* format, const QImage& picture = smallPicture())
{
    QBuffer buffer;
    picture.save(&buffer, format);
    return buffer.data();
}

// One red and one blue frame of 1 x 1, as small as they get.
const QByteArray kGif = QByteArray::fromHex(
    "47494638396101000100800100ff00000000ff21f90400010000002c00000000010001000002024401003b");

QByteArray drawing(const QByteArray& content, const QByteArray& size = "width='4' height='2'")
{
    return "<?xml version='1.0'?><svg xmlns='http://www.w3.org/2000/svg' "
           "xmlns:xlink='http://www.w3.org/1999/xlink' " +
           size + ">" + content + "</svg>";
}

QByteArray held(const QByteArray& picture, const QByteArray& kind = "png")
{
    return "<image width='4' height='2' xlink:href='data:image/" + kind + ";base64," + picture.toBase64() +
           "'/>";
}

// Groups that hold the one before several times. The outer ones come first if the order is turned around.
QByteArray usedDrawing(int groups, int times, bool isTurned = false)
{
    QByteArray parts;
    for (int i = 0; i < groups; ++i) {
        const QByteArray use = "<use xlink:href='#a" + QByteArray::number(i - 1) + "'/>";
        const QByteArray part = "<g id='a" + QByteArray::number(i) + "'>" +
                                (i == 0 ? "<circle r='3'/>" : use.repeated(times)) + "</g>";
        parts.insert(isTurned ? 0 : parts.size(), part);
    }
    return drawing(parts);
}

// A line that goes to and fro.
QByteArray dashedDrawing(int times)
{
    return drawing("<polyline stroke='red' stroke-width='5' stroke-dasharray='0.1' points='" +
                       QByteArray("0 0 900 0 ").repeated(times) + "'/>",
                   "width='900' height='9'");
}

QByteArray drawingWithEntities(int uses, const QByteArray& encoding = "utf-8",
                               const QByteArray& entity = "red")
{
    return "<?xml version='1.0' encoding='" + encoding + "'?><!DOCTYPE svg [<!ENTITY a '" + entity + "'>]>" +
           drawing("<desc>" + QByteArray("&a;").repeated(uses) + "</desc>").mid(21);
}

// Circles that cover the drawing, more than anybody can wait for.
QByteArray slowDrawing(const QByteArray& name)
{
    return drawing("<g id='" + name + "'>" + QByteArray("<circle r='12000'/>").repeated(140'000) + "</g>",
                   "width='8000' height='8000'");
}

// A picture that says it has 60000 x 60000 pixels.
const QByteArray kHugePng = QByteArray::fromHex(
    "89504e470d0a1a0a0000000d494844520000ea600000ea60080600000080d275420000000b49444154789c6360800100000a0001"
    "7f80745e");

}  // namespace

TEST(PictureLoadTest, DecodesWhatServersSendAndNothingThatHurts)
{
    const QByteArray levels = QByteArray("<g>").repeated(100'000) + QByteArray("</g>").repeated(100'000);
    const QImage wide = smallPicture().scaled(2000, 1000);
    struct Case
    {
        const char* name;
        QByteArray bytes;
        QSize size;
    };
    const Case cases[] = {
        {"png", encoded("PNG"), {3, 2}},
        {"jpeg", encoded("JPEG"), {3, 2}},
        {"gif", kGif, {1, 1}},
        {"drawing", drawing("<rect width='4' height='2' fill='#0000ff'/>"), {4, 2}},
        {"bmp", encoded("BMP"), {0, 0}},
        {"nothing", "", {0, 0}},
        {"text", "no picture", {0, 0}},
        {"cut png", encoded("PNG").left(30), {0, 0}},
        {"huge png", kHugePng, {0, 0}},
        {"huge drawing", drawing("", "width='100000' height='100000'"), {0, 0}},
        {"drawing of a file", drawing("<image xlink:href='/dev/zero' width='1' height='1'/>"), {0, 0}},
        {"drawing with the styles of a file", "<?xml-stylesheet href='/dev/zero'?>" + drawing(""), {0, 0}},
        {"drawing with a packet", drawing("<?xpacket begin='' id='a'?><?xpacket end='w'?>"), {4, 2}},
        {"drawing with dashes", dashedDrawing(2), {900, 9}},
        {"drawing with more dashes than fit into memory", dashedDrawing(200), {0, 0}},
        {"drawing with entities", drawingWithEntities(9), {4, 2}},
        {"drawing of an older program", drawingWithEntities(9, "iso-8859-1"), {4, 2}},
        {"drawing with endless entities", drawingWithEntities(20'000), {0, 0}},
        {"drawing with a long entity", drawingWithEntities(9, "utf-8", QByteArray(1000, 'a')), {0, 0}},
        {"drawing that could hide them", drawingWithEntities(9, "utf-7"), {0, 0}},
        {"drawing with a picture", drawing(held(encoded("PNG")) + held(encoded("JPEG"), "jpeg")), {4, 2}},
        {"drawing with a drawing", drawing(held(drawing(""), "svg+xml")), {0, 0}},
        {"drawing with large pictures", drawing(held(encoded("PNG", wide)).repeated(5)), {0, 0}},
        {"drawing with endless text", drawing("<text>" + QByteArray(2'000'000, 'a') + "</text>"), {0, 0}},
        {"drawing without end", drawing(levels), {0, 0}},
        {"cut drawing", drawing("<g>"), {0, 0}},
        {"drawing of letters", usedDrawing(2, 300), {4, 2}},
        {"drawing that uses its parts without end", usedDrawing(5, 100), {0, 0}},
        {"the same from the end", usedDrawing(5, 100, true), {0, 0}},
        {"drawing whose parts lie too deep in each other", usedDrawing(300, 1), {0, 0}},
        {"drawing that uses itself", drawing("<g id='a'><g id='b'><use xlink:href='#a'/></g></g>"), {0, 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(decodePicture(c.bytes).size(), c.size);
    }
    EXPECT_EQ(decodePicture(encoded("PNG")).pixelColor(2, 1), QColor(255, 0, 0, 128));
    EXPECT_EQ(decodePicture(cases[3].bytes).pixelColor(3, 1), QColor(0, 0, 255));

    // Texts may unpack to gigabytes, and nobody reads them.
    QImage described = smallPicture();
    described.setText(QStringLiteral("Comment"), QString(5000, u'a'));
    EXPECT_EQ(decodePicture(encoded("PNG", described)).textKeys(), QStringList());
}

TEST(PictureLoadTest, AProgressivePhotographComesUnlessItFillsTheMemoryFirst)
{
    const struct
    {
        QSize size;
        bool comes;
    } cases[] = {{{4640, 3480}, true}, {{6800, 5200}, false}};
    for (const auto& [size, comes] : cases) {
        QImage photograph(size, QImage::Format_RGB32);
        photograph.fill(Qt::blue);
        QBuffer jpeg;
        QImageWriter writer(&jpeg, "jpeg");
        writer.setProgressiveScanWrite(true);
        ASSERT_TRUE(writer.write(photograph));
        EXPECT_EQ(!decodePicture(jpeg.data()).isNull(), comes) << size.width();
    }
}

TEST(PictureLoadTest, LargePicturesShareOneBoundAndKeepTheirSizes)
{
    const qsizetype before = PictureMemory::allowance();
    QImage flat(6000, 5000, QImage::Format_RGB32);
    flat.fill(Qt::blue);
    QBuffer png;
    flat.save(&png, "PNG");
    flat = {};
    const QByteArray wide =
        drawing("<rect width='8000' height='4000' fill='#ff0000'/>", "width='8000' height='4000'");
    {
        std::vector<QImage> pictures;
        qsizetype taken = 0;
        for (int i = 0; i < 20; ++i) {
            const bool isDrawing = i % 2 == 0;
            pictures.push_back(decodePicture(isDrawing ? wide : png.data()));
            const QImage& picture = pictures.back();
            taken += picture.sizeInBytes();
            const Size natural = make<Bitmap>(picture)->naturalSize();
            EXPECT_DOUBLE_EQ(natural.width, isDrawing ? 8000 : 6000);
            EXPECT_NEAR(natural.height, isDrawing ? 4000 : 5000, 20);
            EXPECT_EQ(picture.pixelColor(picture.width() / 2, picture.height() / 2),
                      isDrawing ? QColor(Qt::red) : QColor(Qt::blue));
        }
        EXPECT_LT(taken, 8 * before);
        EXPECT_GT(pictures.back().width(), 200);
        // A small picture still fits.
        EXPECT_EQ(decodePicture(encoded("PNG")).size(), QSize(3, 2));
    }
    EXPECT_EQ(PictureMemory::allowance(), before);
}

TEST(PictureLoadTest, AsksTwiceTellsItsEndOnceAndBringsBytesAndPicture)
{
    RecordingServer server;
    const test::Answer picture{.body = encoded("PNG")}, page{.body = "<html>Not found</html>"},
        lost{.body = "0123456789", .cutAfter = 5};
    // Its rest would be skipped.
    const test::Answer large{.body = encoded("PNG") + QByteArray(17 << 20, 'x')};
    for (const test::Answer& answer :
         {picture, lost, picture, page, picture, page, page, lost, lost, large, large})
        server.prepare(answer);
    std::string heard;
    for (int i = 0; i < 6; ++i) {
        const auto load = make<PictureLoad>();
        load->complete = [&heard, load] {
            heard += 'c';
            EXPECT_EQ(load->picture().size(), QSize(3, 2));
            EXPECT_EQ(load->bytes(), encoded("PNG"));
        };
        load->failed = [&heard](const Text&) { heard += 'f'; };
        load->load(Text(server.address() + QStringLiteral("?index=[0]")));
        ASSERT_TRUE(runUntil([&] { return int(heard.size()) > i; }));
        EXPECT_FALSE(load->isOpen());
    }
    EXPECT_EQ(heard, "cccfff");
    EXPECT_EQ(server.count(), 11);
    EXPECT_EQ(server.requests().front().address, "/app?index=%5B0%5D");
}

TEST(PictureLoadTest, StopsSilentlyAsOneOfTheOpenLoads)
{
    RecordingServer server;
    server.otherwise = [](const auto&) { return test::Answer{.isHeld = true}; };
    Weak<PictureLoad> watched;
    bool heard = false;
    {
        const auto load = make<PictureLoad>();
        watched = load;
        load->failed = [&heard, load](const Text&) { heard = true; };
        load->load(Text(server.address()));
        ASSERT_TRUE(runUntil([&] { return server.count() == 1; }));
        as<Abortable>(load)->abort();
    }
    EXPECT_FALSE(watched);
    EXPECT_TRUE(runUntil([&] { return server.connections() == 0; }));
    EXPECT_FALSE(heard);
}

TEST(PictureLoadTest, APictureComesAsideAndOnlyToALoadThatStillWantsIt)
{
    RecordingServer server;
    const QByteArray photograph = encoded("PNG", smallPicture().scaled(2000, 1500));
    const QByteArray plan =
        drawing("<rect width='2000' height='9' fill='#0000ff'/>", "width='2000' height='1000'");
    const QByteArray answers[] = {photograph, photograph, photograph, encoded("PNG"), plan};
    for (const QByteArray& answer : answers)
        server.prepare({.body = answer});

    std::vector<QSize> shown;
    const auto begin = [&] {
        const auto load = make<PictureLoad>();
        load->complete = [&shown, load = load.get()] { shown.push_back(load->picture().size()); };
        load->load(Text(server.address()));
        EXPECT_TRUE(runUntil([&] { return !load->bytes().isEmpty(); }));
        EXPECT_TRUE(load->isOpen());
        return load;
    };
    begin();
    begin()->abort();
    const Ref<PictureLoad> other = begin();
    other->load(Text(server.address()));
    ASSERT_TRUE(runUntil([&] { return !other->isOpen(); }));
    begin();
    ASSERT_TRUE(runUntil([&] { return shown.size() == 3; }));
    EXPECT_THAT(shown, testing::UnorderedElementsAre(QSize(2000, 1500), QSize(3, 2), QSize(2000, 1000)));
}

TEST(PictureLoadTest, OnlySomeFilesComeAtATimeAndTheOthersFollow)
{
    RecordingServer servers[2];
    for (RecordingServer& server : servers)
        server.otherwise = [](const auto&) { return test::Answer{.body = encoded("PNG"), .isHeld = true}; };
    const auto asked = [&] { return servers[0].count() + servers[1].count(); };
    int shown = 0;
    std::vector<Ref<PictureLoad>> loads;
    for (int i = 0; i < 10; ++i) {
        loads.push_back(make<PictureLoad>());
        loads[i]->complete = [&] { ++shown; };
        loads[i]->load(Text(servers[i % 2].address()));
    }
    ASSERT_TRUE(runUntil([&] { return asked() == 6; }));
    QElapsedTimer rest;
    rest.start();
    ASSERT_TRUE(runUntil([&] { return rest.elapsed() > 100; }));
    EXPECT_EQ(asked(), 6);

    loads[0]->abort();
    loads[9]->abort();
    for (RecordingServer& server : servers) {
        server.otherwise = [](const auto&) { return test::Answer{.body = encoded("PNG")}; };
        for (int i = 0; i < 3; ++i)
            server.release(i);
    }
    EXPECT_TRUE(runUntil([&] { return shown == 8; }));
    EXPECT_EQ(asked(), 9);
}

TEST(PictureLoadDeathTest, TheProgramMayEndWhileADrawingIsDecoded)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto end = [] {
        const QByteArray texts = QByteArray("<text font-size='9'>Plan</text>").repeated(3000);
        decodePictureAside(drawing(texts, "width='900' height='900'"), [](const QImage&) {});
        qApp->~QCoreApplication();
        std::_Exit(0);
    };
    EXPECT_EXIT(end(), testing::ExitedWithCode(0), "");
}

TEST(PictureLoadDeathTest, OthersComeWhileSlowDrawingsAreGivenUp)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto decode = [](const QByteArray& bytes) {
        std::optional<QSize> size;
        decodePictureAside(bytes, [&](const QImage& picture) { size = picture.size(); });
        return runUntil([&] { return size.has_value(); }) ? *size : QSize(-1, -1);
    };
    const auto play = [&] {
        const QByteArray slow = slowDrawing("a");
        // Two places of a sheet may show the same.
        decodePictureAside(slow, [](const QImage&) {});
        decodePictureAside(slowDrawing("b"), [](const QImage&) {});
        const bool isGivenUp = decode(slow).isEmpty();
        QElapsedTimer again;
        again.start();
        for (int i = 0; i < 5; ++i)
            decode(slow);
        const bool isReadAgain = again.elapsed() > 4000;
        const bool othersCome = decode(encoded("PNG")) == QSize(3, 2);
        // These take the last threads, and then nothing is left to wait for.
        decodePictureAside(slowDrawing("c"), [](const QImage&) {});
        decode(slowDrawing("d"));
        const bool isOver = decode(encoded("PNG")).isEmpty();
        std::_Exit(isGivenUp && !isReadAgain && othersCome && isOver ? 0 : 1);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
}
