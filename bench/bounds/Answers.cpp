/*
 * Feeds the program very large, endless or unasked-for input and measures what that costs. A case
 * builds its input in memory and hands it over inside `turn`, or lets its server function give it
 * by address, and leaves time and memory to the runner of the cases. Server functions run in the
 * first process and the bodies in a child, so they share no variables, and what the server counted
 * must be asked for over HTTP. Some cases print a result of their own with `bench::figure`; some
 * abort when the work wasn't really done, which makes the child count as dead.
 */
#include "bench/bounds/Bounds.h"
#include "bench/mobile/Sheet.h"
#include "fl/ContextManager.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/Condition.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "fl/graph/region/DefaultArea.h"
#include "mobile/util/Download.h"
#include "platform/app/Browser.h"
#include "platform/display/Picture.h"
#include "platform/net/Http.h"
#include "platform/store/Files.h"
#include "platform/store/StoreFile.h"
#include "sample/kit/wire/Look.h"

#include <sys/wait.h>
#include <unistd.h>
#include <zlib.h>

#include <QBuffer>
#include <QDir>
#include <QImageWriter>
#include <QRandomGenerator>
#include <QSaveFile>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;
using namespace platform;
using bench::Sheet;
using bench::turn;
using bench::turnsUntil;
using sample::Element;
using sample::element;

namespace {

constexpr int kMany = 3'000;

// The place is told twice: as a cell of 70 by 18 pixels, and as the pixels left over within that
// cell. An x of 204 gives cell 2 and offset 64; a y of 100 gives cell 5 and offset 10. The size in
// cells is fixed, and the real size goes only into `pixelWidth` and `pixelHeight`.
Element object(const char* kind, const QString& name, const Rect& box)
{
    return element("assemblyInfo",
                   {{"class", u"quorvane.uql.viewsheet.internal.%1VSAssemblyInfo"_s.arg(QLatin1String(kind))},
                    {"x", int(box.x / 70)},
                    {"y", int(box.y / 18)},
                    {"width", 3},
                    {"height", 5},
                    {"pixelOffX", int(box.x) % 70},
                    {"pixelOffY", int(box.y) % 18},
                    {"pixelWidth", box.width},
                    {"pixelHeight", box.height}})
        .addTexts({{"name", name}, {"absoluteName", name}})
        .add(element("formatInfo", {{"class", "quorvane.uql.viewsheet.FormatInfo"}}));
}

QStringList numbered(const QString& word, int count)
{
    QStringList all;
    for (int i = 0; i < count; ++i)
        all << word + QString::number(i);
    return all;
}

// Opens these objects, as the answer to one request does.
void open(Sheet& sheet, std::vector<Element> objects, const char* command = "AddVSObject")
{
    // The reply is finished before `turn` starts, so building and packing it isn't timed. The
    // elements are moved out of `objects`, which is why that is taken by value.
    const QByteArray reply = [&] {
        sample::Answer answer(false);
        for (Element& each : objects)
            Sheet::addCommand(answer, command, std::exchange(each, {}));
        return answer.toReply();
    }();
    turn([&] { sheet.carryOut(reply); });
}

void openMany(const char* kind)
{
    // The objects lie in a grid of 10 columns and 15 rows, and after 150 of them the next layer
    // starts on top. Number 163 is in column 3 and row 1, at 612, 100; 3,000 objects make 20
    // layers.
    std::vector<Element> objects;
    for (int i = 0; i < kMany; ++i)
        objects.push_back(object(kind, QLatin1String(kind) + QString::number(i),
                                 {i % 10 * 204.0, i / 10 % 15 * 100.0, 200, 90}));
    Sheet sheet;
    open(sheet, objects);
}

void openChoices(const char* kind, const Rect& box)
{
    // Labels and values are two lists of the same length: the label at an index belongs to the
    // value at the same index.
    constexpr int kValues = 100'000;
    Sheet sheet;
    open(sheet, {object(kind, u"Choices"_s, box)
                     .set({{"dataType", "string"}})
                     .addList("labels", "label", numbered(u"Label "_s, kValues))
                     .addList("values", "value", numbered(u"value "_s, kValues))});
}

// The piece is repeated as it is, so it must close the tags that it opens, or the nesting would
// grow with each repetition.
void showMarkup(const QString& piece)
{
    constexpr int kTimes = 20'000;
    Sheet sheet;
    open(sheet, {object("Text", u"Note"_s, {0, 0, 1000, 700})
                     .addTexts({{"text", u"<html>"_s + piece.repeated(kTimes) + u"</html>"_s}})});
}

// One colour packs into a small file, while the unpacked picture keeps its full size: 5,700 by
// 5,700 pixels of four bytes are about 130 MB.
QByteArray flatPng(int side, QImage::Format format = QImage::Format_RGB32)
{
    QImage picture(side, side, format);
    picture.fill(Qt::blue);
    QBuffer png;
    picture.save(&png, "PNG");
    return png.data();
}

QByteArray flatJpeg(int side)
{
    QImage picture(side, side, QImage::Format_RGB32);
    picture.fill(Qt::blue);
    QBuffer jpeg;
    QImageWriter writer(&jpeg, "jpeg");
    // A progressive file is written as several scans, each refining the picture. `endlessJpeg`
    // needs that, as it repeats the last of them.
    writer.setProgressiveScanWrite(true);
    writer.write(picture);
    return jpeg.data();
}

// Each scan goes over the whole picture, and has only some bytes.
QByteArray endlessJpeg(int side)
{
    QByteArray jpeg = flatJpeg(side);
    // These two bytes are the marker that begins a scan. The last one is taken, so that what
    // follows it is one scan and the end of the file.
    const qsizetype scan = jpeg.lastIndexOf("\xff\xda");
    // `chopped(2)` leaves out the marker that ends the file, or a reader would stop after the
    // first copy. The copies go in before the original scan, so the file has that scan 3,001 times
    // and still ends properly.
    return jpeg.insert(scan, jpeg.mid(scan).chopped(2).repeated(3'000));
}

// As large a file as a good camera writes.
QByteArray photograph()
{
    QImage picture(6'000, 4'000, QImage::Format_RGB32);
    auto* pixels = reinterpret_cast<quint32*>(picture.bits());
    // Noise packs badly, which makes the file large. The seed is fixed, so the picture is the same
    // in each run.
    QRandomGenerator(1).fillRange(pixels, picture.sizeInBytes() / 4);
    // Each colour keeps its low five bits and gets 0x60 added, so it lies between 96 and 127 and
    // can't carry into its neighbour: 0xe5 becomes 0x05, then 0x65. The top byte becomes 0xff.
    for (qsizetype i = 0; i < picture.sizeInBytes() / 4; ++i)
        pixels[i] = (pixels[i] & 0x1f1f1f) + 0xff606060;
    QBuffer jpeg;
    picture.save(&jpeg, "JPEG", 90);
    return jpeg.data();
}

QByteArray commentedPng()
{
    // `qCompress` puts four bytes with the size before the zlib stream, which a PNG doesn't have
    // there. The text is 7 MiB, and 200 copies of its part unpack to 1,400 MiB.
    const QByteArray text = qCompress(QByteArray(7 << 20, 'x')).mid(4);
    // After the keyword come the null that ends it and a zero for the method of compression, hence
    // nine bytes. The length is given because the text would otherwise end at the first null.
    const sample::Bytes comment = sample::Bytes().raw("zTXt").raw(QByteArray("Comment\0\0", 9)).raw(text);
    const auto sum = crc32(0, reinterpret_cast<const Bytef*>(comment.data.data()), uInt(comment.data.size()));
    // A part of a PNG is its length, its type, its data and a checksum. The length leaves out the
    // four letters of the type, but the checksum covers them. With either one wrong a reader could
    // drop the part without unpacking it.
    const sample::Bytes part = sample::Bytes().int32(comment.data.size() - 4).raw(comment.data).int32(sum);
    // After the signature and the part with the size.
    return flatPng(10).insert(33, part.data.repeated(200));
}

QByteArray drawing(const QByteArray& content)
{
    return "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' width='8000' "
           "height='8000'>" +
           content + "</svg>";
}

// Makes a file differ from others, as the same one is read only once.
QByteArray comment(const QByteArray& text)
{
    return "<!--" + text + "-->";
}

// The address goes in between single quotes and isn't escaped, so it mustn't contain a quote, `&`
// or `<`.
QByteArray held(const QByteArray& address)
{
    return "<image width='800' height='800' xlink:href='" + address + "'/>";
}

// The circles have their centre at 0, 0. The farthest corner of the drawing is about 11,314 away,
// less than the radius of 12,000, so each circle fills the whole drawing and none can be skipped
// for lying outside.
QByteArray endlessDrawing()
{
    return drawing(QByteArray("<circle r='12000'/>").repeated(100'000));
}

// Each of them must be shown or refused. Tells how many were refused.
int showPictures(int count = 30)
{
    const Sheet sheet;
    // `ended` counts pictures that were shown or refused, `refused` only the latter. The wait
    // below relies on one event of either kind for each picture; a picture that never reports
    // would keep the case running.
    int ended = 0, refused = 0;
    std::vector<Ref<Picture>> pictures;
    for (int i = 0; i < count; ++i) {
        const auto picture = pictures.emplace_back(make<Picture>());
        picture->listen(on::complete, Handler(picture.get(), u"shown", [&] { ++ended; }));
        picture->listen(on::failed, Handler(picture.get(), u"refused", [&] { ++ended, ++refused; }));
        picture->setExplicitSize(400, 300);
        picture->move(i % 5 * 410, i / 5 * 310);
        sheet.stage->application().addElement(picture);
        // Set last, when the listeners are in place, so that no event is missed. The number makes
        // the addresses differ, and most server functions put the address into the file so that
        // its bytes differ too.
        picture->setSource(Text(bench::serverAddress() + u"?image="_s + QString::number(i)));
    }
    turnsUntil([&] { return ended == count; });
    // Loading alone doesn't draw. One more turn runs a frame and paints, so that the cost of
    // drawing the pictures is measured as well.
    turn([&] {
        Frames::run();
        sheet.stage->renderer().paint();
    });
    return refused;
}

// The folder of the user's documents is a passing one.
class Documents : public Files
{
public:
    // Stands in for the program's `Files` from here until it is destroyed, so it must outlive
    // whatever saves into the folder. The destructor takes it out before `folder_` is deleted with
    // its content.
    Documents() { replace(this); }
    ~Documents() override { replace(nullptr); }
    Text documentsFolder() const override { return Text(folder_.path()); }

private:
    QTemporaryDir folder_;
};

// Each request is answered by a progress message that brings the next one. "?count" tells how many there
// were.
QByteArray serveProgress(const QByteArray& address)
{
    static int requests = 0;
    // Asking for the number returns before the count goes up, so the question itself isn't
    // counted.
    if (address.contains("?count"))
        return QByteArray::number(requests);
    ++requests;
    Element message = sample::baseCommand("Message", {{"message", "Working"}, {"level", 7}});
    message.add(element("events").add(
        element("assetContainer", {{"class", "quorvane.analytic.composition.event.CheckMVEvent"}})));
    sample::Answer answer(false);
    answer.add(std::move(message));
    return answer.toReply();
}

QByteArray serveExport(const QByteArray&)
{
    // Made once and kept. The copies that are returned share its bytes, so a further request
    // doesn't build 125 MiB again.
    static const QByteArray file(125 << 20, 'x');
    return file;
}

}  // namespace

BOUND(boldWords, "a note with 20,000 bold words")
{
    // The plain y keeps neighbouring bold letters from joining into one run, so the format changes
    // with every letter.
    showMarkup(u"<b>x</b>y"_s);
}

BOUND(colouredWords, "a note with 20,000 coloured and underlined words")
{
    showMarkup(u"<font color=\"#ff0000\"><u>x</u></font>y"_s);
}

BOUND(photographs, "30 pictures of 5,700 by 5,700 pixels", [](const QByteArray& address) {
    // Packed once, at the first request. The address is appended after the end of the PNG, where
    // it changes the file but not the picture. Unpacked at full size, 30 of these would take 3.9
    // GB.
    static const QByteArray png = flatPng(5'700);
    return png + address;
})
{
    showPictures();
}

BOUND(drawings, "30 drawings of 8,000 by 8,000 pixels", [](const QByteArray& address) {
    return drawing("<circle cx='4000' cy='4000' r='3000'/>" + comment(address));
})
{
    showPictures();
}

// The style sheet is named in an instruction before the drawing itself. Reading that file to its
// end would never finish.
BOUND(drawingsOfDevices, "a drawing whose styles are a device without an end", [](const QByteArray&) {
    return R"(<?xml-stylesheet type="text/css" href="/dev/zero"?>)" + drawing("");
})
{
    showPictures(1);
}

BOUND(heldDrawings, "a drawing in a drawing that names a device without an end", [](const QByteArray&) {
    // The inner drawing is packed as base64 into the address of an image in the outer one, so the
    // name of the device appears only after the inner drawing is unpacked and read.
    return drawing(held("data:image/svg+xml;base64," + drawing(held("/dev/zero")).toBase64()));
})
{
    showPictures(1);
}

BOUND(heldPictures, "a drawing with eight pictures of 5,700 by 5,700 pixels", [](const QByteArray&) {
    // The same picture stands eight times in one file. Each is about 130 MB unpacked, so holding
    // eight at full size would take over 1 GB.
    static const QByteArray all =
        drawing(held("data:image/png;base64," + flatPng(5'700).toBase64()).repeated(8));
    return all;
})
{
    showPictures(1);
}

// Few enough to be tempting to keep at full size, yet six times 130 MB is 780 MB, above the 600
// that a case may take.
BOUND(fewPhotographs, "six pictures of 5,700 by 5,700 pixels", [](const QByteArray& address) {
    static const QByteArray png = flatPng(5'700);
    return png + address;
})
{
    showPictures(6);
}

BOUND(greyPhotographs, "six grey pictures of 3,500 by 3,500 pixels", [](const QByteArray& address) {
    static const QByteArray png = flatPng(3'500, QImage::Format_Grayscale16);
    return png + address;
})
{
    showPictures(6);
}

BOUND(progressivePhotographs, "20 progressive pictures of 8,184 by 8,184 pixels",
      [](const QByteArray& address) {
          // One such picture takes 8,184 by 8,184 by 4 bytes unpacked, which is 255.5 MiB.
          static const QByteArray jpeg = flatJpeg(8'184);
          return jpeg + address;
      })
{
    showPictures(20);
}

BOUND(fewerPhotographs, "20 progressive pictures of 5,900 by 5,900 pixels", [](const QByteArray& address) {
    static const QByteArray jpeg = flatJpeg(5'900);
    return jpeg + address;
})
{
    showPictures(20);
}

BOUND(endlessPhotographs, "20 progressive pictures of 5,900 by 5,900 pixels with scans without end",
      [](const QByteArray& address) {
          static const QByteArray jpeg = endlessJpeg(5'900);
          return jpeg + address;
      })
{
    showPictures(20);
}

BOUND(cameraPhotographs, "30 photographs of 24 megapixels", [](const QByteArray& address) {
    static const QByteArray jpeg = photograph();
    return jpeg + address;
})
{
    // Here being refused isn't good enough: these are ordinary photographs, and the figure tells
    // how many of the 30 failed to show.
    bench::figure("  pictures that are missing", showPictures(), 0);
}

BOUND(repeatedDrawings, "a drawing without an end on a sheet that updates itself 41 times",
      [](const QByteArray&) { return endlessDrawing(); })
{
    // Each round has a new sheet but asks for `?image=0` again and gets the same bytes, all within
    // one process.
    for (int i = 0; i < 41; ++i)
        showPictures(1);
}

BOUND(largeFiles, "20 pictures whose files have 120 MB", [](const QByteArray& address) {
    // The picture is only 100 by 100 pixels. The rest is 120 MiB of padding after its end, so the
    // cost is in loading the file and not in unpacking it.
    static const QByteArray file = flatPng(100) + QByteArray(120 << 20, 'x');
    return file + address;
})
{
    showPictures(20);
}

BOUND(packets, "30 drawings with the packets of a drawing program", [](const QByteArray& address) {
    return drawing("<?xpacket begin=''?><rect width='8000' height='8000'/><?xpacket end='w'?>" +
                   comment(address));
})
{
    showPictures();
}

BOUND(commentedPictures, "a small picture with comments that unpack to 1.4 GB",
      [](const QByteArray&) { return commentedPng(); })
{
    showPictures(1);
}

BOUND(endlessDrawings, "a drawing of 100,000 circles, each larger than the drawing",
      [](const QByteArray&) { return endlessDrawing(); })
{
    showPictures(1);
}

BOUND(checkBoxes, "check boxes for 100,000 values")
{
    openChoices("CheckBox", {0, 0, 400, 300});
}

BOUND(radioButtons, "radio buttons for 100,000 values, as large as the screen")
{
    openChoices("RadioButton", {0, 0, Sheet::kWidth, Sheet::kHeight});
}

BOUND(tabs, "20,000 tabs")
{
    Sheet sheet;
    // The tab names 20,000 pages, but the answer holds no objects with those names.
    open(sheet, {object("Tab", u"Tabs"_s, {0, 0, 1000, 30})
                     .addList("assemblies", "assembly", numbered(u"Page "_s, 20'000))});
}

BOUND(nestedTabs, "3,000 tabs, each in the one before")
{
    std::vector<Element> tabs;
    // Each tab has the next one as its only page, so following them goes 3,000 levels deep. The
    // last, `Tab2999`, names a `Tab3000` that isn't there.
    for (int i = 0; i < kMany; ++i)
        tabs.push_back(object("Tab", u"Tab%1"_s.arg(i), {0, 0, 1000, 30})
                           .addList("assemblies", "assembly", {u"Tab%1"_s.arg(i + 1)}));
    Sheet sheet;
    open(sheet, tabs);
}

BOUND(charts, "3,000 charts")
{
    openMany("Chart");
}

BOUND(calendars, "3,000 calendars")
{
    openMany("Calendar");
}

BOUND(texts, "a million texts in one answer")
{
    constexpr int kTexts = 500'000;
    Sheet sheet;
    open(sheet, {object("ComboBox", u"Choices"_s, {0, 0, 200, 30})
                     .addList("labels", "label", numbered(u"Label "_s, kTexts))
                     .addList("values", "value", numbered(u"value "_s, kTexts))});
}

BOUND(exportCommands, "300 exports that nobody asked for")
{
    int opened = 0;
    // Counts instead of opening anything. None of the exports was started by the user, so the
    // count should stay at 0.
    setBrowser([&](const Text&) { ++opened; });
    fl::ContextManager::setUri(u"http://server/app");
    sample::Answer answer(false);
    for (int i = 0; i < 300; ++i)
        answer.add(sample::sheetCommand("ExportVS",
                                        {{"__ID__", "sheet"}, {"url", u"file="_s + QString::number(i)}}));
    const QByteArray reply = answer.toReply();
    Sheet sheet;
    turn([&] { sheet.carryOut(reply); });
    bench::figure("  addresses opened in the browser", opened, 0);
}

BOUND(conditionValues, "a condition \"one of\" with 40,000 values")
{
    Element condition =
        element("xCondition", {{"class", "quorvane.uql.Condition"}, {"type", "string"}, {"operation", 2}});
    for (const QString& value : numbered(u"value"_s, 40'000))
        condition.add(sample::textElement("condition_data", value));
    // Writing and parsing the XML happens outside `turn`; only the condition's own reading is
    // timed.
    const fl::Xml xml = fl::Xml::parse(condition.toXml().toUtf8());
    turn([&] {
        if (make<fl::Condition>()->parseXML(xml) == false)
            std::abort();
    });
}

BOUND(formatPaths, "the formats of 64,000 parts of a table")
{
    constexpr int kParts = 64'000;
    sample::Bytes bytes;
    bytes.int32(kParts);
    for (const QString& name : numbered(u"Column "_s, kParts)) {
        sample::Path{sample::Path::Detail, name}.write(bytes);
        sample::Look{}.write(bytes, 1);
    }
    turn([&] {
        ByteReader reader(bytes.data);
        const auto formats = make<fl::FormatInfo>();
        formats->parseData(reader);
        // The names differ, so no two parts fall together. A smaller number would mean that
        // reading stopped early, and its time would tell nothing.
        if (formats->getPaths().size() != kParts)
            std::abort();
    });
}

// As large as an unpacked answer may be, filled with the smallest items that it can hold. Refused or read,
// it has its figures.
template <class Part>
void readFull(const QByteArray& begin, const QByteArray& item, qsizetype end = 0)
{
    constexpr qsizetype kAnswer = 64 << 20;
    // What is left after the beginning, the four bytes of the count and the end is filled with
    // whole items. With items of two bytes and nothing else that is (67,108,864 - 4) / 2 =
    // 33,554,430.
    const qsizetype count = (kAnswer - begin.size() - 4 - end) / item.size();
    sample::Bytes bytes;
    bytes.data.reserve(kAnswer);
    bytes.raw(begin).int32(count).raw(item.repeated(count)).raw(QByteArray(end, '\0'));
    const auto part = make<Part>();
    turn([&] {
        // The bytes are moved, as they aren't needed here again, so this body can run only once.
        ByteReader reader(std::move(bytes.data));
        // Refusing is a valid outcome: it is printed, and time and memory are still reported.
        // Another kind of exception isn't caught and ends the child.
        try {
            part->parseData(reader);
        } catch (const ReadError& error) {
            std::printf("  refused: %s\n", error.what());
        }
    });
}

BOUND(selectionValues, "a selection list as long as an answer can be")
{
    sample::Bytes value;
    value.text(u""_s).int32(0).int32(0).absent().float64(0).present().longText(u"x"_s).absent(2);
    // Two numbers of eight bytes go before the count, and 12 zero bytes follow the last value.
    readFull<fl::SelectionList>(sample::Bytes().float64(0).float64(0).data, value.data, 12);
}

BOUND(tableCells, "a block of rows as large as an answer can be")
{
    constexpr int kRows = 100, kLeast = 29;
    // 60 MiB at `kLeast` bytes a cell and 100 rows gives 21,694 columns, so 2,169,400 cells. When
    // the fields of `cell` change, `kLeast` has to change with them, or the block no longer has
    // the intended size.
    constexpr int kColumns = (60 << 20) / kLeast / kRows;
    sample::Bytes cell, block;
    cell.int32(0).int16(0).flag(false).int16(0).int16(0).absent(2).flag(false).flag(false);
    cell.present().longText(u"x"_s).byte(0).absent().text(u"y"_s);
    // The runs of zeros have lengths that follow from the counts: four bytes for each row here,
    // eight for each column at the end. They must change together, or the reader loses its place.
    block.int32(kColumns).int32(kRows).int32(100).raw(QByteArray(4 * kRows, '\0')).int32(kRows * kColumns);
    block.raw(cell.data.repeated(kRows * kColumns)).int32(0).int32(0).flag(false).absent();
    block.raw(QByteArray(8 * kColumns, '\0'));
    const auto rows = make<fl::VSTableLens>();
    turn([&] {
        ByteReader reader(std::move(block.data));
        try {
            rows->parseData(reader);
        } catch (const ReadError& error) {
            std::printf("  refused: %s\n", error.what());
        }
    });
}

BOUND(chartTexts, "the texts of a chart as many as an answer can hold")
{
    readFull<fl::StringSet>({}, QByteArray(2, '\0'));
}

BOUND(chartRegions, "the regions of a chart's area as many as an answer can hold")
{
    sample::Bytes region;
    region.text(u"quorvane.report.internal.RectangleRegion"_s).text(u"x"_s);
    region.float32(0).float32(0).float32(0).float32(0);
    const Sheet sheet;  // knows the classes
    readFull<fl::ContentArea>({}, region.data);
}

BOUND(progressMessages, "a progress message whose event brings the same message", &serveProgress)
{
    constexpr double kSeconds = 4;
    fl::ContextManager::setUri(Text(bench::serverAddress()));
    Sheet sheet;
    sheet.context->fireAssetEvent(make<fl::CheckMVEvent>());
    const double start = Clock::now();
    // `Clock` counts milliseconds. The program is left to itself for four seconds, so at most 32
    // requests fit the limit of 8 a second.
    turnsUntil([&] { return Clock::now() > start + kSeconds * 1000; });
    // The count is kept in the server's process, so it has to be fetched like any other address.
    const auto count = make<HttpLoad>();
    count->get({.address = Text(bench::serverAddress() + u"?count"_s)});
    turnsUntil([&] { return !count->isOpen(); });
    bench::figure("  requests a second", count->body().toInt() / kSeconds, 8);
}

BOUND(exports, "an export of 125 MB", &serveExport)
{
    Documents documents;
    const Sheet sheet;  // shows the message
    fl::ContextManager::setUri(Text(bench::serverAddress()));
    bool isOver = false, isSaved = false;
    mobile::download(Text(bench::serverAddress()), [&](bool saved) {
        isOver = true;
        isSaved = saved;
    });
    // The callback writes to variables of this function, so the function must not return before it
    // was called.
    turnsUntil([&] { return isOver; });
    if (!isSaved)
        std::abort();
}

BOUND(mailAttachments, "a link to a letter with an attachment")
{
    int attachments = 0;
    // Takes the browser's place and counts the addresses that still mention an attachment. The
    // letter itself may be opened.
    setBrowser([&](const Text& address) { attachments += address.view().contains(u"attach"); });
    turn([] { openAddress(u"mailto:a@b.org?subject=x&attach=/etc/passwd"); });
    bench::figure("  attachments that the mail program gets", attachments, 0);
}

BOUND(killedSaves, "a kill during each of 20 saves")
{
    const QTemporaryDir folder;
    StoreFile::setFolder(Text(folder.path()));
    const StoreFile file(u"secure.store");
    for (int i = 0; i < 20; ++i) {
        if (fork() == 0) {
            QSaveFile save(file.path().string());
            save.open(QIODevice::WriteOnly);
            // The file is already open, so writing goes on, but what is left behind can only be
            // read by its owner.
            save.setPermissions(QFile::ReadOwner);
            save.write("sealed");
            save.flush();
            // Ends without `commit` and without running destructors. `QSaveFile` would otherwise
            // remove its temporary file, and nothing would be left as after a kill.
            _exit(0);
        }
        wait(nullptr);
    }
    // Runs after the 20 unfinished saves; the figure then counts the files that are still in the
    // folder.
    turn([&] { file.read(); });
    bench::figure("  files left", double(QDir(folder.path()).entryList(QDir::Files).size()), 0);
}
