#include "sample/kit/files/Import.h"

#include "sample/kit/wire/Fault.h"

#include <zlib.h>

#include <QDateTime>
#include <QHash>
#include <QRegularExpression>
#include <QStringDecoder>
#include <QTimeZone>
#include <QXmlStreamReader>
#include <QtEndian>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr qsizetype kMostRows = 20'000;
constexpr qsizetype kMostColumns = 50;
constexpr quint32 kMostBytes = 64 << 20;

using Cells = QList<QStringList>;

void setCell(Cells& cells, qsizetype row, qsizetype column, const QString& text)
{
    if (text.isEmpty())
        return;
    if (row >= kMostRows || column >= kMostColumns)
        throw Fault{
            u"Only files of up to %1 rows and %2 columns are read."_s.arg(kMostRows).arg(kMostColumns)};
    if (cells.size() <= row)
        cells.resize(row + 1);
    if (cells[row].size() <= column)
        cells[row].resize(column + 1);
    cells[row][column] = text;
}

// ---- Workbooks.

// Reads a number from the lists of parts in the file. Throws beyond its end.
template <class Number>
quint32 numberAt(const QByteArray& file, qsizetype at)
{
    if (at < 0 || at + qsizetype(sizeof(Number)) > file.size())
        throw Fault{u"This workbook is damaged."_s};
    return qFromLittleEndian<Number>(file.constData() + at);
}

QByteArray inflated(const QByteArray& packed, quint32 size)
{
    if (size > kMostBytes)
        throw Fault{u"This workbook is too large."_s};
    QByteArray plain(size, '\0');
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.constData()));
    stream.avail_in = uInt(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(plain.data());
    stream.avail_out = size;
    // The parts are compressed without a header.
    inflateInit2(&stream, -MAX_WBITS);
    const int result = inflate(&stream, Z_FINISH);
    inflateEnd(&stream);
    if (result != Z_STREAM_END || stream.avail_out > 0)
        throw Fault{u"This workbook is damaged."_s};
    return plain;
}

// The content of a part of the file; empty when there is none.
QByteArray partOf(const QByteArray& file, const QByteArray& name)
{
    const qsizetype end = file.lastIndexOf("PK\x05\x06");
    qsizetype entry = numberAt<quint32>(file, end + 16);
    for (quint32 left = numberAt<quint16>(file, end + 10); left > 0; --left) {
        const quint32 nameLength = numberAt<quint16>(file, entry + 28);
        if (file.mid(entry + 46, nameLength) == name) {
            const quint32 start = numberAt<quint32>(file, entry + 42);
            const QByteArray held = file.mid(
                start + 30 + numberAt<quint16>(file, start + 26) + numberAt<quint16>(file, start + 28),
                numberAt<quint32>(file, entry + 20));
            return numberAt<quint16>(file, entry + 10) == 0
                       ? held
                       : inflated(held, numberAt<quint32>(file, entry + 24));
        }
        entry += 46 + nameLength + numberAt<quint16>(file, entry + 30) + numberAt<quint16>(file, entry + 32);
    }
    return {};
}

// Reads the text of the element that has just begun. It may come in several pieces. What tells how to read
// them aloud is no part of it.
QString textIn(QXmlStreamReader& xml)
{
    QString text;
    while (xml.readNextStartElement()) {
        if (xml.name() == u"t")
            text += xml.readElementText();
        else if (xml.name() == u"r")
            text += textIn(xml);
        else
            xml.skipCurrentElement();
    }
    return text;
}

// The list of texts to which cells refer by index.
QStringList sharedTexts(const QByteArray& document)
{
    QStringList texts;
    QXmlStreamReader xml(document);
    while (!xml.atEnd()) {
        if (xml.readNext() == QXmlStreamReader::StartElement && xml.name() == u"si")
            texts << textIn(xml);
    }
    return texts;
}

// What a cell shows of its number.
enum class Shown { Number, Percent, Date, Time, Duration };

Shown shownBy(const QString& code)
{
    static const QRegularExpression fixed(u"\"[^\"]*\"|\\\\.|\\[[^]]*\\]"_s), duration(u"\\[[hms]+\\]"_s);
    const QString pattern = code.toLower();
    const QString parts = QString(pattern).remove(fixed);
    return pattern.contains(duration)                     ? Shown::Duration
           : parts.contains(u'y') || parts.contains(u'd') ? Shown::Date
           : parts.contains(u'h') || parts.contains(u's') ? Shown::Time
           : parts.contains(u'%')                         ? Shown::Percent
                                                          : Shown::Number;
}

// What the styles of cells show, by their indexes.
QList<Shown> readStyles(const QByteArray& document)
{
    QHash<int, Shown> formats = {{9, Shown::Percent}, {10, Shown::Percent}, {46, Shown::Duration}};
    for (const int date : {14, 15, 16, 17, 22})
        formats[date] = Shown::Date;
    for (const int time : {18, 19, 20, 21, 45, 47})
        formats[time] = Shown::Time;
    QList<Shown> styles;
    bool isOfCells = false;
    QXmlStreamReader xml(document);
    while (!xml.atEnd()) {
        xml.readNext();
        const int format = xml.attributes().value("numFmtId"_L1).toInt();
        if (xml.name() == u"cellXfs")
            isOfCells = xml.isStartElement();
        else if (xml.isStartElement() && xml.name() == u"numFmt")
            formats[format] = shownBy(xml.attributes().value("formatCode"_L1).toString());
        else if (xml.isStartElement() && xml.name() == u"xf" && isOfCells)
            styles << formats.value(format);
    }
    return styles;
}

// The text of a number in a cell. Dates are written as a number of days since the end of 1899. There is none
// when no calendar has that day.
QString shownNumber(double number, Shown as)
{
    constexpr double kLastDay = 2'958'466;
    if (as == Shown::Number)
        return number == std::round(number) && std::abs(number) < 1e18 ? QString::number(number, 'f', 0)
                                                                       : QString::number(number, 'g', 15);
    if (as == Shown::Percent)
        return QString::number(number * 100, 'g', 15) + u'%';
    if (!(std::abs(number) < kLastDay))
        return {};
    const qint64 seconds = std::llround(number * 86'400);
    const QDateTime moment = QDateTime(QDate(1899, 12, 30), {}, QTimeZone::utc()).addSecs(seconds);
    const QString time = moment.toString(seconds % 60 == 0 ? u"HH:mm"_s : u"HH:mm:ss"_s);
    if (as == Shown::Time)
        return time;
    if (as == Shown::Duration)
        return QString::number(seconds / 3600) + time.sliced(2);
    return moment.toString(u"yyyy-MM-dd"_s) + (seconds % 86'400 == 0 ? QString() : u' ' + time);
}

// The column of a cell such as "AB12", counted from 0.
qsizetype columnIn(QStringView place)
{
    qsizetype column = 0;
    for (const QChar letter : place) {
        if (letter.isLetter() && column <= kMostColumns)
            column = column * 26 + letter.toUpper().unicode() - 'A' + 1;
    }
    return column - 1;
}

Cells workbookCells(const QByteArray& file, QSet<qsizetype>* numeric)
{
    const QStringList texts = sharedTexts(partOf(file, "xl/sharedStrings.xml"));
    const QList<Shown> styles = readStyles(partOf(file, "xl/styles.xml"));
    // Some count their days from 1904.
    static const QRegularExpression late(u"\\bdate1904=[\"'](1|true)[\"']"_s);
    const int daysBefore = QString::fromUtf8(partOf(file, "xl/workbook.xml")).contains(late) ? 1462 : 0;
    Cells cells;
    qsizetype row = -1;
    qsizetype column = -1;
    QString type;
    Shown shown = Shown::Number;
    QXmlStreamReader xml(partOf(file, "xl/worksheets/sheet1.xml"));
    while (!xml.atEnd()) {
        xml.readNext();
        if (!xml.isStartElement())
            continue;
        if (xml.name() == u"row") {
            const int number = xml.attributes().value("r"_L1).toInt();
            row = number > 0 ? number - 1 : row + 1;
            column = -1;
        } else if (xml.name() == u"c") {
            const QStringView place = xml.attributes().value("r"_L1);
            column = place.isEmpty() ? column + 1 : columnIn(place);
            type = xml.attributes().value("t"_L1).toString();
            shown = styles.value(xml.attributes().value("s"_L1).toInt());
        } else if (xml.name() == u"is" && row >= 0 && column >= 0) {
            setCell(cells, row, column, textIn(xml));
        } else if (xml.name() == u"v" && row >= 0 && column >= 0) {
            const QString text = xml.readElementText();
            // Programs may write a formula without its result.
            if (text.isEmpty())
                continue;
            const bool isNumber = type.isEmpty() || type == u"n";
            // Years may stand above a column of texts.
            if (numeric && isNumber && row > 0 && (shown == Shown::Number || shown == Shown::Percent))
                numeric->insert(column);
            setCell(cells, row, column,
                    type == u"s"   ? texts.value(text.toInt())
                    : type == u"b" ? (text == u"1" ? u"true"_s : u"false"_s)
                    : type == u"e" ? QString()
                    : isNumber ? shownNumber(text.toDouble() + (shown == Shown::Date ? daysBefore : 0), shown)
                               : text);
        }
    }
    if (xml.hasError())
        throw Fault{u"This workbook can't be read."_s};
    // Clients know no other line break. Workbooks may write the first half of it in letters.
    for (QStringList& line : cells)
        line.replaceInStrings(u"_x000D_"_s, u"\r"_s)
            .replaceInStrings(u"\r\n"_s, u"\n"_s)
            .replaceInStrings(u"\r"_s, u"\n"_s);
    return cells;
}

// ---- Texts.

// The separator that is most frequent in the first line. A comma may also stand in a name or a number.
QChar separatorOf(const QString& text)
{
    const QString line = text.section(u'\n', 0, 0);
    return std::max({QChar(u'\t'), QChar(u';'), QChar(u',')},
                    [&](QChar a, QChar b) { return line.count(a) < line.count(b); });
}

// Reads the cells of a text file. Within quotes, separators and line ends are part of the cell, and a quote
// is written twice.
Cells textCells(const QByteArray& file)
{
    QStringDecoder decode(QStringDecoder::encodingForData(file).value_or(QStringDecoder::Utf8));
    QString text = decode(file);
    if (decode.hasError())
        text = QStringDecoder("windows-1252")(file);
    // Clients know no other line break.
    text.replace(u"\r\n"_s, u"\n"_s);
    const QChar separator = separatorOf(text);
    Cells cells;
    QString cell;
    bool isQuoted = false;
    qsizetype row = 0;
    qsizetype column = 0;
    for (qsizetype i = 0; i <= text.size(); ++i) {
        const QChar letter = i < text.size() ? text[i] : u'\n';
        if (letter == u'"' && isQuoted && i + 1 < text.size() && text[i + 1] == u'"') {
            cell += text[++i];
        } else if (letter == u'"' && (isQuoted || cell.isEmpty())) {
            isQuoted = !isQuoted;
        } else if (!isQuoted && (letter == separator || letter == u'\n')) {
            setCell(cells, row, column, cell.trimmed());
            cell.clear();
            column = letter == separator ? column + 1 : 0;
            row += letter == u'\n';
        } else {
            cell += letter;
        }
    }
    if (isQuoted)
        throw Fault{u"A quotation mark of this text is never closed."_s};
    return cells;
}

}  // namespace

QList<QStringList> cellsOf(const QByteArray& file, QSet<qsizetype>* numeric)
{
    Cells cells = file.startsWith("PK\x03\x04") ? workbookCells(file, numeric) : textCells(file);
    cells.removeIf([](const QStringList& row) { return row.isEmpty(); });
    if (cells.isEmpty())
        throw Fault{u"There is nothing in this file."_s};
    qsizetype width = 0;
    for (const QStringList& row : std::as_const(cells))
        width = std::max(width, row.size());
    for (QStringList& row : cells)
        row.resize(width, u""_s);
    return cells;
}

}  // namespace sample
