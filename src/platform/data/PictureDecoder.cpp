#include "platform/data/PictureDecoder.h"

#include "platform/data/PictureMemory.h"

#include <cmath>
#include <cstdlib>
#include <map>
#include <numeric>
#include <optional>
#include <set>

#include <QBuffer>
#include <QCoreApplication>
#include <QImageReader>
#include <QPaintEngine>
#include <QPainter>
#include <QPainterPath>
#include <QPointer>
#include <QSvgRenderer>
#include <QThreadPool>
#include <QTimer>
#include <QXmlStreamReader>
#include <QtEndian>

namespace platform {

namespace {

constexpr qint64 kMostPixels = 64 << 20;
// Of all pictures in a drawing.
constexpr qint64 kMostHeldPixels = 8 << 20;
// In bytes. The first one is for a picture that is read as a whole.
constexpr double kMostWhole = 100 << 20;
constexpr qsizetype kMostHeldTexts = 32 << 10;
constexpr qsizetype kLargestDrawing = 8 << 20;
constexpr qsizetype kMostWaiting = 96 << 20;
// In a drawing.
constexpr qsizetype kMostLetters = 1'000'000;
constexpr int kMostElements = 150'000;
constexpr int kMostLevels = 200;
constexpr qsizetype kMostEntities = 10'000;
// In letters.
constexpr int kLongestEntity = 500;
// In one line of a drawing, with its corners.
constexpr double kMostDashes = 250'000;
// In milliseconds.
constexpr int kLongestDecoding = 5'000;
constexpr int kLongestEnd = 200;

qint64 pixelsOf(QSize size)
{
    return qint64(size.width()) * size.height();
}

bool isReasonable(QSize size, qint64 most = kMostPixels)
{
    return !size.isEmpty() && pixelsOf(size) <= most;
}

// The size to decode at: the whole one, or as much as there is memory for.
QSize sizeFor(QSize whole)
{
    constexpr double kPixelBytes = 4;
    const double part = double(PictureMemory::allowance()) / (kPixelBytes * whole.width() * whole.height());
    return part >= 1 ? whole : (QSizeF(whole) * std::sqrt(part)).toSize().expandedTo({1, 1});
}

QImage finished(QImage picture, QSize whole)
{
    if (picture.isNull())
        return picture;
    // These formats are painted fastest.
    picture.convertTo(picture.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    picture.setDevicePixelRatio(double(picture.width()) / whole.width());
    return PictureMemory::counted(std::move(picture));
}

// Without the texts in it, which Qt unpacks, however large they are, before it tells the size.
QByteArray withoutTexts(const QByteArray& picture)
{
    // Each part has its length, its type, its content and a checksum.
    constexpr qsizetype kSignature = 8, kAround = 12;
    if (!picture.startsWith("\x89PNG"))
        return picture;
    QByteArray kept = picture.left(kSignature);
    for (qsizetype at = kSignature; at + kAround <= picture.size();) {
        const qsizetype size = qFromBigEndian<quint32>(picture.constData() + at) + kAround;
        if (!picture.mid(at + 4, 4).endsWith("Xt"))
            kept += picture.mid(at, size);
        at += size;
    }
    return kept;
}

// What is in memory for each pixel of a picture before it can become smaller, in bytes. Nothing when it does
// so while it is read.
double wholeBytes(const QByteArray& file, const QByteArray& format)
{
    constexpr double kMost = 8;
    const auto at = [&](qsizetype place) { return place < file.size() ? quint8(file[place]) : 0; };
    if (format == "png") {
        const int depth = at(24), colours = at(25), interlacing = at(28);
        const bool comesInRows =
            depth == 8 && (colours == 2 || colours == 4 || colours == 6) && interlacing == 0;
        return comesInRows ? 0 : kMost;
    }
    // The first scan of a JPEG must hold all colours, and all of their details. Otherwise two bytes are kept
    // for each sample, and most photographs have fewer samples than pixels for two of their colours.
    int colours = 0;
    double kept = kMost;
    bool isProgressive = false;
    for (qsizetype part = 2; at(part) == 0xFF; part += 2 + (at(part + 2) << 8) + at(part + 3)) {
        const int kind = at(part + 1);
        if (kind == 0xDA)
            return isProgressive || at(part + 4) != colours ? kept : 0;
        if (kind >= 0xC0 && kind <= 0xC2) {
            isProgressive = kind == 0xC2;
            colours = at(part + 9);
            int all = 0, most = 1;
            for (int colour = 0; colour < colours; ++colour) {
                const int sampling = at(part + 11 + 3 * colour), samples = (sampling >> 4) * (sampling & 15);
                all += samples;
                most = std::max(most, samples);
            }
            kept = 2. * all / most;
        } else if (kind != 0xC4 && kind != 0xDB && kind != 0xDD && kind != 0xFE && kind >> 4 != 0xE) {
            return kMost;
        }
    }
    return kMost;
}

// Whether a picture can be read without filling the memory.
bool isReasonable(const QByteArray& file, const QByteArray& format, QSize size)
{
    return (format == "png" || format == "jpeg" || format == "gif") && isReasonable(size) &&
           double(pixelsOf(size)) * wholeBytes(file, format) <= kMostWhole;
}

// How many pixels a picture in a drawing has; nothing when it isn't taken. Qt reads it just as it is.
std::optional<qint64> heldPixels(QStringView address)
{
    const QStringView mark = u"base64,";
    const qsizetype start = address.lastIndexOf(mark);
    if (!address.startsWith(u"data:") || start < 0)
        return std::nullopt;
    QBuffer file;
    file.setData(QByteArray::fromBase64(address.mid(start + mark.size()).toLatin1()));
    const QByteArray& picture = file.data();
    if (!picture.startsWith("\x89PNG") && !picture.startsWith("\xff\xd8\xff"))
        return std::nullopt;
    QImageReader reader(&file);
    const QSize size = reader.size();
    if (!isReasonable(picture, reader.format(), size) ||
        picture.size() - withoutTexts(picture).size() > kMostHeldTexts)
        return std::nullopt;
    return pixelsOf(size);
}

// What is in the elements of a drawing that have one name: elements without a name, and the names of others
// that lie in them or are used by them.
struct Named
{
    int elements = 0;
    QStringList others = {};
    // With all that is painted for the others.
    int painted = 0;
    int levels = 0;
};
using Names = std::map<QString, Named>;

// Whether few enough elements are painted, and few enough in each other. A handful that use one another can
// be painted for ever.
bool isSoonPainted(Names& names, const QString& name = {}, int level = 1)
{
    Named& named = names[name];
    if (named.levels > 0)
        return named.painted <= kMostElements && level + named.levels <= kMostLevels;
    if (level > kMostLevels)
        return false;
    // One that uses itself never ends.
    named.levels = kMostLevels;
    int levels = 1;
    named.painted = named.elements;
    for (const QString& other : std::as_const(named.others)) {
        if (!isSoonPainted(names, other, level + 1))
            return false;
        named.painted += names[other].painted;
        levels = std::max(levels, names[other].levels + 1);
        if (named.painted > kMostElements)
            return false;
    }
    named.levels = levels;
    return true;
}

// Qt would open files that a drawing refers to, its style sheets among them, follow deep nesting until the
// stack is full, and read all pictures in it at their full sizes.
bool isHarmless(const QByteArray& drawing)
{
    if (drawing.size() > kLargestDrawing)
        return false;
    QXmlStreamReader xml(drawing);
    xml.setEntityExpansionLimit(kLongestEntity);
    int level = 0, elements = 0;
    qsizetype letters = 0;
    qint64 pixels = 0;
    Names names;
    QStringList open = {QString()};
    QString encoding;
    while (!xml.atEnd()) {
        const auto token = xml.readNext();
        if (token == QXmlStreamReader::ProcessingInstruction &&
            xml.processingInstructionTarget() == u"xml-stylesheet")
            return false;
        if (token == QXmlStreamReader::StartDocument)
            encoding = xml.documentEncoding().toString().toLower();
        // Other encodings could hide where they are used.
        if (token == QXmlStreamReader::DTD && xml.text().contains(u"<!ENTITY") &&
            (drawing.count('&') > kMostEntities ||
             !(encoding.isEmpty() || encoding == u"utf-8" || encoding == u"iso-8859-1")))
            return false;
        if (token == QXmlStreamReader::Characters && (letters += xml.text().size()) > kMostLetters)
            return false;
        if (token == QXmlStreamReader::EndElement) {
            --level;
            open.removeLast();
        }
        if (token != QXmlStreamReader::StartElement)
            continue;
        if (++level > kMostLevels || ++elements > kMostElements)
            return false;
        const QXmlStreamAttributes attributes = xml.attributes();
        const QString id = attributes.value(QLatin1StringView("id")).toString();
        if (!id.isEmpty() && id != open.back())
            names[open.back()].others << id;
        open << (id.isEmpty() ? open.back() : id);
        ++names[open.back()].elements;
        for (const QXmlStreamAttribute& attribute : attributes) {
            if (attribute.name() != u"href")
                continue;
            if (xml.name() == u"use")
                names[open.back()].others << attribute.value().mid(1).toString();
            if (xml.name() != u"image")
                continue;
            const std::optional<qint64> held = heldPixels(attribute.value());
            if (!held || (pixels += *held) > kMostHeldPixels)
                return false;
        }
    }
    return !xml.hasError() && isSoonPainted(names);
}

// Finds lines that can't be painted, since Qt keeps the outline of a whole line, with each of its dashes.
class LineMeter : public QImage, public QPaintEngine
{
public:
    LineMeter() : QImage(1, 1, Format_ARGB32_Premultiplied), QPaintEngine(AllFeatures) {}

    bool isTooMuch() const { return isTooMuch_; }

    QPaintEngine* paintEngine() const override { return const_cast<LineMeter*>(this); }
    Type type() const override { return User; }
    bool begin(QPaintDevice*) override { return true; }
    bool end() override { return true; }
    void updateState(const QPaintEngineState& state) override
    {
        pen_ = state.pen();
        scale_ = pen_.isCosmetic() ? state.transform() : QTransform();
    }
    void drawPath(const QPainterPath& path) override
    {
        if (pen_.style() == Qt::NoPen)
            return;
        const QList<qreal> pattern = pen_.dashPattern();
        const double period =
            std::accumulate(pattern.begin(), pattern.end(), 0.0) * std::max(pen_.widthF(), 1e-9);
        double dashes = path.elementCount();
        for (int i = 1; i < path.elementCount() && period > 0; ++i) {
            if (!path.elementAt(i).isMoveTo())
                dashes += QLineF(scale_.map(path.elementAt(i - 1)), scale_.map(path.elementAt(i))).length() /
                          period;
        }
        isTooMuch_ = isTooMuch_ || !(dashes <= kMostDashes);
    }
    void drawPolygon(const QPointF* places, int count, PolygonDrawMode) override
    {
        QPainterPath path;
        path.addPolygon(QPolygonF(QList<QPointF>(places, places + count)));
        drawPath(path);
    }
    void drawPixmap(const QRectF&, const QPixmap&, const QRectF&) override {}
    void drawImage(const QRectF&, const QImage&, const QRectF&, Qt::ImageConversionFlags) override {}
    void drawTextItem(const QPointF&, const QTextItem&) override {}

private:
    QPen pen_;
    QTransform scale_;
    bool isTooMuch_ = false;
};

QImage paintDrawing(const QByteArray& bytes)
{
    if (!isHarmless(bytes))
        return {};
    QSvgRenderer drawing;
#if QT_VERSION >= QT_VERSION_CHECK(6, 7, 0)
    // These versions also paint filters, masks and patterns, whose sizes nothing bounds.
    drawing.setOptions(QtSvg::Tiny12FeaturesOnly);
#endif
    if (!drawing.load(bytes) || !isReasonable(drawing.defaultSize()))
        return {};
    LineMeter meter;
    {
        QPainter painter(&meter);
        drawing.render(&painter, QRectF({}, drawing.defaultSize()));
    }
    if (meter.isTooMuch())
        return {};
    QImage picture(sizeFor(drawing.defaultSize()), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    drawing.render(&painter);
    painter.end();
    return finished(std::move(picture), drawing.defaultSize());
}

// Only numbers, files and pictures cross the threads: whatever waits for a picture stays in the first one.
// There are two others, so that a picture that takes long doesn't hold up the rest, and up to two in place of
// those that pictures hold which were given up.
class AsideDecoder : public QObject
{
public:
    using Decoded = std::function<void(const QImage&)>;

    static AsideDecoder& current()
    {
        static QPointer<AsideDecoder> decoder;
        if (!decoder) {
            decoder = new AsideDecoder;
            // The texts of a drawing need the application until they are painted.
            qAddPostRoutine([] { delete decoder; });
        }
        return *decoder;
    }
    ~AsideDecoder() override
    {
        threads_.clear();
        // One that was given up may go on for hours, and can't be stopped.
        if (!threads_.waitForDone(kLongestEnd))
            std::_Exit(0);
    }

    void decode(const QByteArray& bytes, const Decoded& decoded)
    {
        const std::size_t file = qHash(bytes);
        if (const auto same = waiting_.find(file); same != waiting_.end())
            return same->second.decoded.push_back(decoded);
        qsizetype all = bytes.size();
        for (const auto& [other, waiting] : waiting_)
            all += waiting.size;
        const int number = ++last_;
        waiting_[file] = {number, bytes.size(), {decoded}};
        if (all > kMostWaiting || stuck_.contains(file)) {
            QMetaObject::invokeMethod(
                this, [this, file] { end(file, {}); }, Qt::QueuedConnection);
            return;
        }
        const auto run = [this, bytes, file, number] {
            QMetaObject::invokeMethod(this, [this, file, number] { begun(file, number); });
            const QImage picture = decodePicture(bytes);
            QMetaObject::invokeMethod(this, [this, file, picture] {
                stuck_.erase(file);
                replaceThreads();
                end(file, picture);
            });
        };
        threads_.start(run, -int(bytes.size()));
        watchThreads();
    }

    std::size_t underWay() const
    {
        std::size_t calls = 0;
        for (const auto& [file, waiting] : waiting_)
            calls += waiting.decoded.size();
        return calls;
    }

private:
    static constexpr std::size_t kThreads = 2, kMostThreads = 4;

    struct Waiting
    {
        int number;
        qsizetype size;
        std::vector<Decoded> decoded;
    };

    AsideDecoder() : QObject(QCoreApplication::instance()) { replaceThreads(); }

    void begun(std::size_t file, int number)
    {
        QTimer::singleShot(kLongestDecoding, this, [this, file, number] {
            const auto waiting = waiting_.find(file);
            if (waiting == waiting_.end() || waiting->second.number != number)
                return;
            stuck_.insert(file);
            replaceThreads();
            end(file, {});
            watchThreads();
        });
    }
    void replaceThreads()
    {
        threads_.setMaxThreadCount(int(std::min(kThreads + stuck_.size(), kMostThreads)));
    }
    // Nothing comes any more while all threads are taken by pictures that were given up.
    void watchThreads()
    {
        if (stuck_.size() < kMostThreads)
            return;
        QTimer::singleShot(kLongestDecoding, this, [this] {
            if (stuck_.size() < kMostThreads)
                return;
            threads_.clear();
            for (const auto& [file, waiting] : std::exchange(waiting_, {}))
                tell(waiting, {});
        });
    }
    void end(std::size_t file, const QImage& picture)
    {
        if (const auto waiting = waiting_.extract(file))
            tell(waiting.mapped(), picture);
    }
    static void tell(const Waiting& waiting, const QImage& picture)
    {
        for (const Decoded& decoded : waiting.decoded)
            decoded(picture);
    }

    QThreadPool threads_;
    // By the hashes of their files, like those that were given up and still take a thread.
    std::map<std::size_t, Waiting> waiting_;
    std::set<std::size_t> stuck_;
    int last_ = 0;
};

}  // namespace

void decodePictureAside(const QByteArray& bytes, const std::function<void(const QImage&)>& decoded)
{
    AsideDecoder::current().decode(bytes, decoded);
}

std::size_t picturesUnderWay()
{
    return AsideDecoder::current().underWay();
}

QImage decodePicture(const QByteArray& bytes)
{
    if (bytes.left(100).trimmed().startsWith('<'))
        return paintDrawing(bytes);

    QBuffer buffer;
    buffer.setData(withoutTexts(bytes));
    QImageReader reader(&buffer);
    // The size is read before any memory is allocated for the picture.
    const QSize whole = reader.size();
    if (!isReasonable(buffer.data(), reader.format(), whole))
        return {};
    if (const QSize size = sizeFor(whole); size != whole)
        reader.setScaledSize(size);
    return finished(reader.read(), whole);
}

}  // namespace platform
