#include "sample/kit/events/Transfers.h"

#include "sample/kit/events/Bookmarks.h"
#include "sample/kit/files/Print.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/pictures/Meters.h"
#include "sample/kit/wire/Fault.h"

#include <QBuffer>
#include <QPainter>
#include <QSvgRenderer>
#include <QUrl>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr QSize kLargest(4096, 4096);

// The picture has no background, since the client paints that of the object behind it.
HttpAnswer pictureOf(QSize size, const std::function<void(QPainter&)>& paint)
{
    QImage picture(size, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    {
        QPainter painter(&picture);
        paint(painter);
    }
    QBuffer file;
    // Stronger compression would take longer than it saves in transfer.
    picture.save(&file, "PNG", 85);
    return {.body = file.data(), .headers = {{"Content-Type", "image/png"}}};
}

QSize sizeAskedFor(const Transfer& t, const Object& object)
{
    return sizeOf(t.parameter("width") + u'X' + t.parameter("height"), object.box.size()).boundedTo(kLargest);
}

HttpAnswer tileOf(const Transfer& t, const Object& object)
{
    const QSize size = sizeOf(t.parameter("requiredSize"), object.box.size());
    const Chart chart(t.sheet, object, size, scaleFor(t.sheet, object, size));
    // Without the name of a part, the picture is a file of its own.
    if (t.parameter("aname").isEmpty())
        return pictureOf(size.boundedTo(kLargest), [&](QPainter& painter) {
            painter.fillRect(QRect({}, size), Qt::white);
            paint(painter, chart);
        });
    const QRect part = partOf(chart, t.parameter("aname"));
    const QStringList index = t.parameter("index").split(u'x');
    const QPoint corner(index.value(1).toShort() * kTileSize, index.value(0).toShort() * kTileSize);
    const QRect tile = part & QRect(part.topLeft() + corner, QSize(kTileSize, kTileSize));
    if (tile.isEmpty())
        throw Fault{u"%1 has no such tile."_s.arg(object.name)};
    return pictureOf(tile.size(), [&](QPainter& painter) {
        painter.translate(-tile.topLeft());
        paint(painter, chart);
    });
}

HttpAnswer objectPictureOf(const Transfer& t)
{
    const Object& object = t.sheet.object(t.parameter("aid"));
    if (!object.isMeter())
        return tileOf(t, object);
    const QSize size = sizeAskedFor(t, object);
    return pictureOf(size, [&](QPainter& painter) { paintMeter(painter, t.sheet, object, size); });
}

// The file is always the one that the dashboard names, whatever the request asks for.
HttpAnswer drawingOf(const Transfer& t)
{
    const Object& object = t.sheet.object(t.parameter("aid"));
    QSvgRenderer drawing(u"%1/pictures/%2"_s.arg(t.store.folder, object.get("picture")));
    if (!drawing.isValid())
        throw Fault{u"The picture of %1 can't be read."_s.arg(object.name)};
    const QSize room = sizeAskedFor(t, object);
    const QSize size =
        object.is(Kind::Image) ? drawing.defaultSize().scaled(room, Qt::KeepAspectRatio) : room;
    return pictureOf(size.expandedTo({1, 1}), [&](QPainter& painter) { drawing.render(&painter); });
}

HttpAnswer exportOf(const Transfer& t)
{
    const bool isWorkbook = t.parameter("format") == u"0";
    if (!isWorkbook && t.parameter("format") != u"2")
        throw Fault{u"The sample server exports to Excel and PDF only."_s};
    const QStringList labels = t.parameter("bookmarks").split(u',', Qt::SkipEmptyParts);
    Views views;
    if (t.parameter("current") == u"true" || labels.isEmpty())
        views.emplace_back(t.sheet.title(), t.sheet);
    for (const QString& label : labels) {
        Sheet& sheet = views.emplace_back(u"%1: %2"_s.arg(t.sheet.title(), label), t.sheet).second;
        for (Object& object : sheet.objects)
            object.keep("pointed", {});
        sheet.restore(statesOfLabel(t.store, t.sheet, label));
    }
    const auto pages = [&] {
        return isUsed(t.sheet.printLayout)
                   ? printOf(views, t.sheet.printLayout, t.store.folder + u"/pictures"_s)
                   : pdfOf(views);
    };
    const QByteArray name = QUrl::toPercentEncoding(t.sheet.title(), " ") + (isWorkbook ? ".xlsx" : ".pdf");
    return {.body = isWorkbook ? workbookOf(views) : pages(),
            .headers = {{"Content-Type",
                         isWorkbook ? "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet"
                                    : "application/pdf"},
                        // To be printed, the file has to be shown by the browser instead of being saved.
                        {"Content-disposition", (t.parameter("print") == u"true" ? "inline" : "attachment") +
                                                    QByteArray("; filename*=\"utf-8'en-us'" + name + '"')}}};
}

}  // namespace

HttpAnswer answerTo(const Transfer& t)
{
    const QString operation = t.parameter("operation");
    if (operation == u"getAssemblyImage")
        return objectPictureOf(t);
    if (operation == u"getImage")
        return drawingOf(t);
    if (operation == u"exportViewsheet")
        return exportOf(t);
    if (operation == u"exportVSTable")
        return {.body = workbookOf(t.sheet, t.sheet.object(t.parameter("tname")))};
    if (operation != u"uploadFile")
        throw Fault{u"The sample server does not serve %1."_s.arg(operation)};
    t.store.receive(
        "upload", {{"dashboard", t.sheet.path}, {"file", t.parameter("fileName")}, {"bytes", t.body.size()}});
    return {};
}

}  // namespace sample
