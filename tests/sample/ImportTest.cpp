/*
 * Feeds the importer separated texts and small workbooks and compares the table of cells that
 * comes out. The workbooks are put together in memory as ZIP archives, so each test can spell out
 * the XML parts that it is about. Cells are expected as the text that a spreadsheet would show,
 * with dates in ISO form, and unreadable or oversized input must throw Fault.
 */
#include "sample/kit/files/Import.h"
#include "sample/kit/wire/Fault.h"

#include <gmock/gmock.h>

#include <QtEndian>

using namespace Qt::StringLiterals;

namespace sample {
namespace {

using testing::ElementsAre;

// A workbook whose parts are not packed.
QByteArray workbook(const QList<std::pair<QByteArray, QByteArray>>& parts)
{
    const auto number = [](auto value) {
        QByteArray bytes(sizeof(value), '\0');
        qToLittleEndian(value, bytes.data());
        return bytes;
    };
    QByteArray file;
    QByteArray list;
    for (const auto& [name, content] : parts) {
        const QByteArray size = number(quint32(content.size()));
        // The same twelve bytes serve both headers. The two sizes are equal because the parts are
        // stored without packing.
        const QByteArray lengths = size + size + number(quint16(name.size())) + number(quint16(0));
        // The directory entry comes before the part is added, as file.size() is at this moment the
        // offset where the part's header will start.
        list += "PK\x01\x02" + QByteArray(16, '\0') + lengths + QByteArray(10, '\0') +
                number(quint32(file.size())) + name;
        file += "PK\x03\x04" + QByteArray(14, '\0') + lengths + name + content;
    }
    return file + list + "PK\x05\x06" + QByteArray(6, '\0') + number(quint16(parts.size())) +
           number(quint32(list.size())) + number(quint32(file.size())) + QByteArray(2, '\0');
}

// The separator is found from the content: in "a, b;c" the semicolon wins and the comma stays in
// the cell. Blank lines are skipped, short rows filled up, and line breaks inside quotes become
// \n. Bytes that are not UTF-8 are read as Windows-1252, where 0x80 is the euro sign.
TEST(Import, ReadsTextsWithAnySeparatorAndQuotes)
{
    const struct
    {
        QByteArray file;
        QList<QStringList> cells;
    } cases[] = {{"Name,Units\nRye,3\n", {{u"Name"_s, u"Units"_s}, {u"Rye"_s, u"3"_s}}},
                 {"a;b\r\n\r\n\"x; \"\"y\"\"\nz\";2", {{u"a"_s, u"b"_s}, {u"x; \"y\"\nz"_s, u"2"_s}}},
                 {"a, b;c\r\n1;\"2\r\n3\"", {{u"a, b"_s, u"c"_s}, {u"1"_s, u"2\n3"_s}}},
                 {"a\tb\n1", {{u"a"_s, u"b"_s}, {u"1"_s, u""_s}}},
                 {"PK;a\n1;2", {{u"PK"_s, u"a"_s}, {u"1"_s, u"2"_s}}},
                 {"K\xe4se,\x80 1", {{u"Käse"_s, u"€ 1"_s}}},
                 {QByteArray("\xff\xfe\x61\0\t\0\xe4\0", 8), {{u"a"_s, u"ä"_s}}}};
    for (const auto& [file, cells] : cases)
        EXPECT_EQ(cellsOf(file), cells) << file.constData();
}

TEST(Import, ReadsWorkbooksWithSharedTextsAndDates)
{
    // Style numbers count within cellXfs alone. If the xf in cellStyleXfs counted too, s='1' would
    // no longer be the date format and s='0' would turn 2.5 into a date. Column B has no heading
    // cell, yet it must appear as an empty one to keep Units in third place.
    const QByteArray book = workbook(
        {{"xl/sharedStrings.xml", "<sst><si><t>Day</t></si><si><r><t>Un</t></r><r><t>its</t></r></si></sst>"},
         {"xl/styles.xml",
          "<styleSheet><numFmts><numFmt numFmtId='170' formatCode='dd/mm/yy'/></numFmts><cellStyleXfs><xf "
          "numFmtId='14'/></cellStyleXfs><cellXfs><xf numFmtId='0'/><xf "
          "numFmtId='170'/></cellXfs></styleSheet>"},
         {"xl/worksheets/sheet1.xml",
          "<worksheet><sheetData><row r='1'><c r='A1' t='s'><v>0</v></c><c r='C1' t='s'><v>1</v></c></row>"
          "<row r='3'><c r='A3' s='1'><v>46023</v></c><c r='B3' t='b'><v>1</v></c><c r='C3' "
          "s='0'><v>2.5</v></c><c r='D3' s='1'><v>1e300</v></c>"
          "</row></sheetData></worksheet>"}});
    EXPECT_THAT(cellsOf(book), ElementsAre(QStringList{u"Day"_s, u""_s, u"Units"_s},
                                           QStringList{u"2026-01-01"_s, u"true"_s, u"2.5"_s}));
    // At least four bytes remain after each cut, so the file still begins like a workbook and has
    // to fail as a broken one.
    for (qsizetype length = 4; length < book.size() - 2; length += 7)
        EXPECT_THROW(cellsOf(book.left(length)), Fault) << length;
}

TEST(Import, ReadsWhatTheCellsOfAWorkbookShow)
{
    // Numbers lose the noise of binary fractions, but a whole number of 16 digits stays complete.
    // Times are fractions of a day: 0.5625 * 24 is 13.5, hence 13:30, and with [h] the hours run
    // past a day, so 1.25 gives 30:00.
    const std::pair<QByteArray, QString> cells[] = {
        {"s='1'><v>7.0000000000000007E-2</v>", u"7%"_s},
        {"s='2'><v>0.5625</v>", u"13:30"_s},
        {"s='2'><v>0.56262731481481485</v>", u"13:30:11"_s},
        {"s='3'><v>1.25</v>", u"30:00"_s},
        {"s='4'><v>44562.5</v>", u"2026-01-02 12:00"_s},
        {"s='0'><v>0.30000000000000004</v>", u"0.3"_s},
        {"s='0'><v>1234567890123456</v>", u"1234567890123456"_s},
        {"s='0'><f>SUM(A1:B1)</f><v></v>", {}},
        {"t='inlineStr'><is><r><t>half </t></r><r><t>bold</t></r></is>", u"half bold"_s},
        {"t='inlineStr'><is><t>gate&#13;&#10;left</t></is>", u"gate\nleft"_s},
        {"t='str'><v>gate_x000D_\nleft_x000D_door</v>", u"gate\nleft\ndoor"_s},
        {"t='s'><v>0</v>", u"東京"_s}};
    QByteArray row;
    QStringList shown;
    for (const auto& [cell, text] : cells) {
        row += "<c " + cell + "</c>";
        shown << text;
    }
    // With date1904 days are counted from 1904, which moves 44562 to 2026 instead of 2022. The rPh
    // text is a reading aid for the characters and must not join the cell.
    const QByteArray book =
        workbook({{"xl/workbook.xml", "<workbook><workbookPr date1904='1'/></workbook>"},
                  {"xl/sharedStrings.xml",
                   "<sst><si><t>東京</t><rPh sb='0' eb='2'><t>トウキョウ</t></rPh></si></sst>"},
                  {"xl/styles.xml",
                   "<styleSheet><numFmts><numFmt numFmtId='170' formatCode='[h]:mm'/></numFmts><cellXfs>"
                   "<xf/><xf numFmtId='9'/><xf numFmtId='20'/><xf numFmtId='170'/><xf numFmtId='22'/>"
                   "</cellXfs></styleSheet>"},
                  {"xl/worksheets/sheet1.xml",
                   "<worksheet><sheetData><row>" + row + "</row></sheetData></worksheet>"}});
    EXPECT_THAT(cellsOf(book), ElementsAre(shown));
}

TEST(Import, RefusesWhatIsEmptyOrTooLarge)
{
    // Input without a single cell, an unclosed quote, 61 columns and 20,001 rows are each refused
    // as a whole, not cut down to what would fit.
    EXPECT_THROW(cellsOf("\n\n"), Fault);
    EXPECT_THROW(cellsOf("a,\"b"), Fault);
    EXPECT_THROW(cellsOf(QByteArray("x,").repeated(60) + "x"), Fault);
    EXPECT_THROW(cellsOf(QByteArray("x\n").repeated(20'001)), Fault);
}

}  // namespace
}  // namespace sample
