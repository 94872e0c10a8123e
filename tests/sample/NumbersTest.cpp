#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/objects/Crosstab.h"
#include "sample/kit/objects/Infos.h"
#include "sample/kit/objects/Refs.h"
#include "sample/kit/objects/Selections.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/sheet/Source.h"
#include "sample/kit/wire/Fault.h"

#include <ctime>
#include <gmock/gmock.h>

#include <QImage>
#include <QPainter>

using namespace Qt::StringLiterals;

namespace sample {
namespace {

using testing::ElementsAre;

// An object on a table of its own.
struct Numbers : testing::Test
{
    Numbers() { sheet.screen = {1000, 1, 1}; }

    void fill(const QString& columns, const QString& rows)
    {
        data.run({u"CREATE TABLE t (%1)"_s.arg(columns)});
        data.run({u"INSERT INTO t "_s + rows});
    }
    Object& add(Kind kind, const Pairs& lines)
    {
        Object object{kind, u"It"_s, lines};
        object.set("from", u"t"_s);
        return sheet.objects.emplace_back(object);
    }
    // The rows of a table, with bars between the cells.
    QStringList rowsOf(const Object& table)
    {
        QStringList rows;
        for (const std::vector<Cell>& cells : blockOf(sheet, table, 0).cells) {
            QStringList texts;
            for (const Cell& cell : cells)
                texts << cell.text;
            rows << texts.join(u'|');
        }
        return rows;
    }

    Database data{{}};
    Sheet sheet{{}, {}, {}, data, {}, {}};
};

TEST_F(Numbers, StandInTheirOrderInTheHeadsOfACrosstab)
{
    fill(u"Size integer, Kind text, Units integer"_s, u"VALUES (10, 'a', 1), (2, 'a', 2), (1, 'b', 4)"_s);
    const Object& crosstab =
        add(Kind::Crosstab,
            {{u"row"_s, u"Size"_s}, {u"column"_s, u"Kind"_s}, {u"measure"_s, u"Units | SUM(Units)"_s}});
    EXPECT_THAT(rowsOf(crosstab),
                ElementsAre(u"Size|a|b|Total", u"1||4|4", u"2|2||2", u"10|1||1", u"Total|3|4|7"));
}

TEST_F(Numbers, AreSummedUpWhereverTheirGroupIsMissing)
{
    fill(u"Name text, Kind text, Units integer"_s, u"VALUES (NULL, 'a', 1), ('', 'a', 2), ('x', 'a', 4)"_s);
    const Object& crosstab =
        add(Kind::Crosstab,
            {{u"row"_s, u"Name"_s}, {u"column"_s, u"Kind"_s}, {u"measure"_s, u"Units | SUM(Units)"_s}});
    EXPECT_THAT(rowsOf(crosstab), ElementsAre(u"Name|a|Total", u"–|3|3", u"x|4|4", u"Total|7|7"));
}

TEST_F(Numbers, OfMoreCellsThanAnybodyCanReadBecomeATotal)
{
    fill(u"Customer integer, Day integer, Units integer"_s,
         u"WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < 49999) "
         "SELECT i, i, 1 FROM n"_s);
    const Object& crosstab =
        add(Kind::Crosstab,
            {{u"row"_s, u"Customer"_s}, {u"column"_s, u"Day"_s}, {u"measure"_s, u"Units | SUM(Units)"_s}});
    const std::clock_t began = std::clock();
    const QStringList rows = rowsOf(crosstab);
    EXPECT_LT((std::clock() - began) / CLOCKS_PER_SEC, 6);
    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows[1],
              u"50000 rows and 50000 columns are too many to show. Filter them, or use other fields.|50000");
}

TEST_F(Numbers, OfALargeGroupAreShownFastEnoughForEverybodyElse)
{
    fill(u"Country text, Customer integer, Units integer"_s,
         u"WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < 9999) "
         "SELECT i > 0, i, 1 FROM n"_s);
    Object& crosstab = add(Kind::Crosstab, {{u"row"_s, u"Country"_s},
                                            {u"row"_s, u"Customer"_s},
                                            {u"column"_s, u"Units"_s},
                                            {u"measure"_s, u"Units | SUM(Units)"_s}});
    crosstab.keepText(u"row depth"_s, 1);
    const std::clock_t began = std::clock();
    const Cells cells = Crosstab(sheet, crosstab).cells();
    EXPECT_LT((std::clock() - began) / CLOCKS_PER_SEC, 12);
    ASSERT_EQ(cells.size(), 10'002);
    EXPECT_EQ(cells[1][0].span, QSize(1, 1));
    EXPECT_EQ(cells[2][0].span, QSize(1, 9999));
    EXPECT_EQ(cells[10'000][0].span, QSize(1, 1));
}

TEST_F(Numbers, AreShownHoweverSmallTheyAre)
{
    const Field average = fieldNamed(u"Average(Rate)"_s, {{u"Rate"_s, u"Rate"_s, u"number"_s}});
    for (const auto& [number, text] : std::initializer_list<std::pair<double, QString>>{
             {0.0325, u"0.033"_s}, {0.04, u"0.04"_s}, {-0.25, u"-0.25"_s}, {0, u"0.0"_s}, {12, u"12.0"_s}})
        EXPECT_EQ(average.show(number), text);
}

TEST_F(Numbers, InATextHaveTheFormatOfItsAuthor)
{
    fill(u"Units number"_s, u"VALUES (1234.5)"_s);
    sheet.isDesigned = true;
    Object& text = add(Kind::Text, {{u"value"_s, u"Sum(Units) | SUM(Units) | number"_s}});
    text.setFormat({Path::Whole},
                   {.parts = Format::Number, .kind = u"DecimalFormat"_s, .pattern = u"#,##0.00"_s});
    EXPECT_EQ(infoOf(sheet, text).child(u"text").text, u"1,234.50");
}

TEST_F(Numbers, OfAnyTypeOfColumnCanBeSummed)
{
    fill(u"A REAL, B INT, C NUMERIC(10, 2), D DECIMAL(10, 2), E TEXT, F BIGINT, G DECIMAL"_s,
         u"VALUES (1.5, 2, 3, 12.34, 'x', 4, 5)"_s);
    QStringList formats;
    for (const Field& field : fieldsOf(data, u"t"_s))
        formats << field.format;
    EXPECT_THAT(formats,
                ElementsAre(u"number", u"integer", u"number", u"number", u"text", u"integer", u"decimal"));
}

TEST_F(Numbers, ThatAreAlikeStandApartOnAnAxis)
{
    fill(u"Day integer, Units integer"_s, u"VALUES (1, 1234560), (2, 1234570)"_s);
    const Object& lines =
        add(Kind::Chart, {{u"type"_s, u"lines"_s}, {u"x"_s, u"Day"_s}, {u"measure"_s, u"Units"_s}});
    const Chart chart(sheet, lines, {400, 300}, 1);
    QStringList texts;
    for (const Chart::Tick& tick : chart.ticks) {
        texts << tick.text;
        EXPECT_LT(QFontMetricsF(chart.font(11)).horizontalAdvance(tick.text), chart.left.width());
    }
    EXPECT_GT(texts.size(), 2);
    EXPECT_EQ(texts.removeDuplicates(), 0) << texts.join(u' ').toStdString();
}

TEST_F(Numbers, ThatAreMissingPullNoLineDown)
{
    fill(u"Day integer, Units integer"_s, u"VALUES (1, NULL), (2, 500), (3, NULL), (4, 510)"_s);
    const Object& lines =
        add(Kind::Chart, {{u"type"_s, u"lines"_s}, {u"x"_s, u"Day"_s}, {u"measure"_s, u"Units"_s}});
    const Chart chart(sheet, lines, {400, 300}, 1);
    EXPECT_EQ(chart.ticks.front().text, u"500");
    QImage picture(chart.size, QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    paint(painter, chart);
    // The line ends where there is nothing more to join.
    const QPoint missing = chart.marks.front().box.center().toPoint();
    EXPECT_EQ(picture.pixelColor(missing.x(), missing.y() - 4), QColor(Qt::white));
}

TEST_F(Numbers, OfManyBarsAllShow)
{
    fill(u"Customer integer, Units integer"_s,
         u"WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < 1999) "
         "SELECT i, CASE WHEN i % 100 = 7 THEN 1000 ELSE 1 END FROM n"_s);
    const Chart chart(sheet, add(Kind::Chart, {{u"x"_s, u"Customer"_s}, {u"measure"_s, u"Units"_s}}),
                      {400, 300}, 1);
    QImage picture(chart.size, QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    paint(painter, chart);
    int bars = 0;
    for (int x = chart.plot.left(); x <= chart.plot.right(); ++x)
        bars += picture.pixelColor(x, int(chart.marks[7].box.center().y()) + 3) == QColor(0x2A, 0x6C, 0xB0);
    EXPECT_EQ(bars, 20);
}

TEST_F(Numbers, LieOnTheScaleOfTheirGauge)
{
    fill(u"Kind text, Units integer"_s, u"VALUES ('a', 1), ('a', 2), ('b', 90), ('b', -10)"_s);
    const Object gauge = add(Kind::Gauge, {{u"value"_s, u"Average(Units) | AVG(Units) | decimal"_s}});
    EXPECT_EQ(scaleOf(sheet, gauge), std::pair(0.0, 50.0));
    Object& list = add(Kind::List, {{u"column"_s, u"Units"_s}});
    list.name = u"List"_s;
    for (const auto& [value, scale] : std::initializer_list<std::pair<QString, std::pair<double, double>>>{
             {u"90"_s, {0, 100}}, {u"-10"_s, {-10, 50}}}) {
        keepPoints(list, "selected", {{{u"Units"_s, value}}});
        EXPECT_EQ(scaleOf(sheet, gauge), scale) << value.toStdString();
    }
}

TEST_F(Numbers, AreReadOnceForAllNodesOfATree)
{
    fill(u"Town integer, Customer integer, Units integer"_s,
         u"WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < 2999) "
         "SELECT i % 300, i, 1 FROM n"_s);
    Object& tree = add(
        Kind::Tree,
        {{u"column"_s, u"Town"_s}, {u"column"_s, u"Customer"_s}, {u"measure"_s, u"Units | SUM(Units)"_s}});
    Points all;
    for (int i = 0; i < 3000; ++i)
        all << Point{{u"Town"_s, QString::number(i % 300)}, {u"Customer"_s, QString::number(i)}};
    keepPoints(tree, "selected", all << Point{{u"Town"_s, u"7"_s}, {u"Customer"_s, u"gone"_s}});
    const std::clock_t began = std::clock();
    const Choices choices = shownChoices(sheet, tree);
    EXPECT_LT((std::clock() - began) / CLOCKS_PER_SEC, 12);
    ASSERT_EQ(choices.values.size(), 300);
    const std::vector<Choice>& customers = choices.values[7].children;
    ASSERT_EQ(customers.size(), 11);
    EXPECT_EQ(customers.front().label, u"7");
    EXPECT_EQ(customers.front().state, Choice::Selected);
    EXPECT_EQ(customers.back().state, Choice::Selected | Choice::Excluded);
}

TEST_F(Numbers, OfALongScaleAreChosenAtOnce)
{
    fill(u"Minute integer"_s,
         u"WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < 17999) "
         "SELECT i FROM n"_s);
    Object& range = add(Kind::Range, {{u"column"_s, u"Minute"_s}});
    Element values = element("selectionValues");
    for (int i = 5; i < 17999; ++i)
        values.add(element("VSValue", {{"state", 1}}).addTexts({{"value2", QString::number(i)}}));
    const std::clock_t began = std::clock();
    applySelection(sheet, range, element("SelectionList").add(std::move(values)), false);
    EXPECT_LT((std::clock() - began) / CLOCKS_PER_SEC, 12);
    EXPECT_THAT(range.kept("range"), ElementsAre(u"5", u"17998"));
}

// ---- Tables that are made of others.

Table typed(const QString& name, const QStringList& formats, const QList<QStringList>& rows)
{
    Table table{Table::Embedded, name};
    for (const QString& format : formats)
        table.addColumn(name, format, {});
    table.typed = rows;
    return table;
}

QList<QVariantList> rowsOf(Tables tables, const Table& made)
{
    Database data{{}};
    return listingOf(tables << made, made).rows(data);
}

TEST(MadeTables, AreMergedInTheOrderThatTheyShow)
{
    Table names = typed(u"Names"_s, {u"text"_s}, {{u"b"_s}, {u"a"_s}, {u"c"_s}});
    Table units = typed(u"Units"_s, {u"number"_s}, {{u"1"_s}, {u"2"_s}});
    names.sortedBy = units.sortedBy = 0;
    units.isDescending = true;
    Table merged{Table::Joined, u"Merged"_s};
    join(merged, {names, units}, {{Link::Merge}});
    EXPECT_EQ(rowsOf({names, units}, merged), (QList<QVariantList>{{u"a"_s, 2}, {u"b"_s, 1}, {u"c"_s, {}}}));
}

TEST(MadeTables, HoldANumberAndItsTextOnce)
{
    const Table numbers = typed(u"Numbers"_s, {u"number"_s}, {{u"1"_s}, {u""_s}});
    const Table texts = typed(u"Texts"_s, {u"text"_s}, {{u"1"_s}, {u"x"_s}, {u""_s}});
    Table all{Table::Stacked, u"All"_s};
    stack(all, {numbers, texts}, {{Link::Union}});
    EXPECT_THAT(rowsOf({numbers, texts}, all),
                testing::UnorderedElementsAre(QVariantList{u"1"_s}, QVariantList{u"x"_s}, QVariantList{{}}));
}

TEST(TypedTables, AreWrittenOnceForAllOfTheirBlocks)
{
    constexpr int kVersions = 30;
    Table table = typed(u"Data"_s, {u"text"_s, u"number"_s}, {{u"a"_s, u"1"_s}, {u"b"_s, u"2"_s}});
    Database data{{}};
    for (int version = 0; version < kVersions; ++version) {
        table.typed[0][1] = QString::number(version);
        for (table.sortedBy = 0; table.sortedBy >= -1; --table.sortedBy) {
            const Listing listing = listingOf({table}, table);
            EXPECT_EQ(listing.rows(data, 0, 1), (Rows{{u"a"_s, version}}));
            EXPECT_EQ(listing.rows(data, 1, 1), (Rows{{u"b"_s, 2}}));
        }
    }
    // A few are written again, since only the latest ones are kept.
    EXPECT_NEAR(data.valueOf({u"SELECT total_changes()"_s}).toInt(), kVersions * 2, kVersions / 2);
    EXPECT_LT(data.valueOf({u"SELECT COUNT(*) FROM sqlite_schema"_s}).toInt(), kVersions / 2);
    // A column that was removed comes back by an undo.
    Table fewer = table;
    fewer.typed[0][1] = u"7"_s;
    const Column removed = fewer.columns.takeLast();
    EXPECT_EQ(listingOf({fewer}, fewer).rows(data), (Rows{{u"a"_s}, {u"b"_s}}));
    fewer.columns << removed;
    EXPECT_EQ(listingOf({fewer}, fewer).rows(data), (Rows{{u"a"_s, 7}, {u"b"_s, 2}}));
}

TEST(MadeTables, AreJoinedFastEnoughForEverybodyElse)
{
    QList<QStringList> rows;
    for (int i = 0; i < 4000; ++i)
        rows << QStringList{QString::number(i)};
    const Table left = typed(u"Left"_s, {u"number"_s}, rows), right = typed(u"Right"_s, {u"text"_s}, rows);
    Table joined{Table::Joined, u"Joined"_s};
    join(joined, {left, right}, {{Link::Inner, true, {u"Left"_s, u"c0"_s}, {u"Right"_s, u"c0"_s}}});
    const std::clock_t began = std::clock();
    EXPECT_EQ(rowsOf({left, right}, joined).size(), 4000);
    EXPECT_LT((std::clock() - began) / CLOCKS_PER_SEC, 12);

    Table crossed{Table::Joined, u"Crossed"_s};
    join(crossed, {left, left, left}, {{Link::Cross}, {Link::Cross}});
    Database data{{}};
    const Query all = listingOf({left, crossed}, crossed).ordered();
    EXPECT_THROW(data.runAll({{u"CREATE TABLE t (a, b, c)"_s}, {u"INSERT INTO t "_s + all.sql, all.values}}),
                 Fault);
    EXPECT_NO_THROW(data.runAll({{u"CREATE TABLE t (a)"_s}}));
}

}  // namespace
}  // namespace sample
