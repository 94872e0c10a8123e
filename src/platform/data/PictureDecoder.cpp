#include "platform/data/PictureDecoder.h"

#include "platform/data/PictureMemory.h"

#include <cmath>
#include <cstdlib>
#include <map>

#include <QBuffer>
#include <QCoreApplication>
#include <QImageReader>
#include <QPainter>
#include <QPointer>
#include <QSvgRenderer>
#include <QThreadPool>
#include <QTimer>
#include <QXmlStreamReader>
#include <QtEndian>

namespace platform {

namespace {

constexpr qint64 kMostPixels = 64 << 20;
constexpr int kMostLevels = 200;
// In milliseconds.
constexpr int kLongestDecoding = 5'000;
constexpr int kLongestEnd = 200;

bool isReasonable(QSize size)
{
    return !size.isEmpty() && qint64(size.width()) * size.height() <= kMostPixels;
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

// Qt would open files that a drawing refers to, its style sheets among them, and follow deep nesting until
// the stack is full.
bool isHarmless(const QByteArray& drawing)
{
    QXmlStreamReader xml(drawing);
    int level = 0;
    while (!xml.atEnd()) {
        const auto token = xml.readNext();
        if (token == QXmlStreamReader::ProcessingInstruction)
            return false;
        if (token == QXmlStreamReader::EndElement)
            --level;
        if (token != QXmlStreamReader::StartElement)
            continue;
        if (++level > kMostLevels)
            return false;
        if (xml.name() != u"image")
            continue;
        for (const QXmlStreamAttribute& attribute : xml.attributes()) {
            if (attribute.name() == u"href" && !attribute.value().startsWith(u"data:"))
                return false;
        }
    }
    return !xml.hasError();
}

QImage paintDrawing(const QByteArray& bytes)
{
    if (!isHarmless(bytes))
        return {};
    QSvgRenderer drawing(bytes);
    if (!drawing.isValid() || !isReasonable(drawing.defaultSize()))
        return {};
    QImage picture(sizeFor(drawing.defaultSize()), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    drawing.render(&painter);
    painter.end();
    return finished(std::move(picture), drawing.defaultSize());
}

// Only numbers, files and pictures cross the threads: whatever waits for a picture stays in the first one.
// There are two others, so that a picture that takes long doesn't hold up the rest.
class AsideDecoder : public QObject
{
public:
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

    void decode(const QByteArray& bytes, const std::function<void(const QImage&)>& decoded)
    {
        waiting_[++last_] = decoded;
        const auto run = [this, bytes, number = last_] {
            QMetaObject::invokeMethod(this, [this, number] { begun(number); });
            const QImage picture = decodePicture(bytes);
            QMetaObject::invokeMethod(this, [this, number, picture] { ended(number, picture); });
        };
        threads_.start(run, -int(bytes.size()));
    }

    std::size_t underWay() const { return waiting_.size(); }

private:
    AsideDecoder() : QObject(QCoreApplication::instance()) { threads_.setMaxThreadCount(2); }

    void begun(int number)
    {
        QTimer::singleShot(kLongestDecoding, this, [this, number] {
            if (!waiting_.contains(number))
                return;
            // The others go on in another thread.
            threads_.releaseThread();
            waiting_.extract(number).mapped()({});
        });
    }
    void ended(int number, const QImage& picture)
    {
        if (auto waiting = waiting_.extract(number))
            waiting.mapped()(picture);
        else
            threads_.reserveThread();
    }

    QThreadPool threads_;
    std::map<int, std::function<void(const QImage&)>> waiting_;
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
    const QByteArray format = reader.format();
    if (format != "png" && format != "jpeg" && format != "gif")
        return {};
    // The size is read before any memory is allocated for the picture.
    const QSize whole = reader.size();
    if (!isReasonable(whole))
        return {};
    if (const QSize size = sizeFor(whole); size != whole)
        reader.setScaledSize(size);
    return finished(reader.read(), whole);
}

}  // namespace platform
