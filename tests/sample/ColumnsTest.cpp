/*
 * Follows columns from the raw text of their cells to the queries and views built on them. Cells
 * are first read as numbers or dates, where one doubtful cell can refuse the whole column. The
 * resulting type then decides which sums and formulas are allowed, how values are shown and
 * grouped, and what stacked tables get. The later tests rename, retype and hide columns, and
 * expect whatever was bound to them to go on working.
 */
#include "sample/kit/compose/Formula.h"
#include "sample/kit/compose/Reading.h"
#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/design/Bindings.h"
#include "sample/kit/objects/Refs.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/wire/Fault.h"

#include <gmock/gmock.h>

using namespace Qt::StringLiterals;

namespace sample {
namespace {

using Read = std::optional<QStringList>;

TEST(Columns, HoldNumbersWhereTheyCanMeanNothingElse)
{
    // An empty optional means that the column stays text. Each case gives the cells, whether
    // commas are decimal, and the normalized numbers; percentages are divided by 100, and empty
    // cells stay empty without spoiling the rest.
    const struct
    {
        QStringList cells;
        bool haveCommas;
        Read numbers;
    } cases[] = {{{u"1234.5"_s, u"-3"_s, u""_s, u"7%"_s}, false, {{u"1234.5"_s, u"-3"_s, u""_s, u"0.07"_s}}},
                 {{u"1.234"_s, u"12.500"_s}, false, {{u"1.234"_s, u"12.500"_s}}},
                 {{u"1.234"_s, u"12.500"_s}, true, {{u"1234"_s, u"12500"_s}}},
                 {{u"2.171,70"_s, u"0,5"_s, u"-12,5%"_s}, true, {{u"2171.70"_s, u"0.5"_s, u"-0.125"_s}}},
                 {{u".097"_s, u"-.5"_s}, false, {{u".097"_s, u"-.5"_s}}},
                 {{u",25"_s, u"."_s}, true, {}},
                 {{u",25"_s}, true, {{u".25"_s}}},
                 {{u"52.52"_s, u"13.405"_s}, true, {{u"52.52"_s, u"13.405"_s}}},
                 {{u"1,234"_s}, false, {}},
                 {{u"5"_s, u"n/a"_s}, false, {}},
                 {{u"007"_s}, true, {}},
                 {{u"1e999"_s}, false, {}}};
    for (const auto& [cells, haveCommas, numbers] : cases)
        EXPECT_EQ(numbersIn(cells, haveCommas), numbers) << cells.join(u' ').toStdString();

    // Two of three cells with a clear decimal comma are enough, one of three is not. Three digits
    // after the comma, as in 1,234, may be thousands and prove nothing.
    EXPECT_TRUE(haveDecimalCommas({u"2.171,70"_s, u"n/a"_s, u"435,67"_s}));
    EXPECT_FALSE(haveDecimalCommas({u"1,234"_s, u"12,500"_s}));
    EXPECT_FALSE(haveDecimalCommas({u"1,5"_s, u"a"_s, u"b"_s}));
}

TEST(Columns, HoldDatesThatMeanOneDayEach)
{
    // Slashed dates are settled by the column as a whole: 13/04 shows that the day comes first,
    // 3/13 that the month does, and 3/4 alone leaves both open and is refused. Other notations may
    // be mixed. A time is kept after its date, but a time without a date refuses the column, as
    // does an impossible day such as February 30.
    const std::pair<QStringList, Read> cases[] = {
        {{u"2024-12-31"_s, u""_s, u"2024-02-29 13:45"_s}, {{u"2024-12-31"_s, u""_s, u"2024-02-29 13:45"_s}}},
        {{u"Jan 1 2000"_s, u"May 12 2001"_s}, {{u"2000-01-01"_s, u"2001-05-12"_s}}},
        {{u"2015/01/02"_s}, {{u"2015-01-02"_s}}},
        {{u"4.3.2025"_s, u"05.03.2025"_s}, {{u"2025-03-04"_s, u"2025-03-05"_s}}},
        {{u"03/04/2025"_s, u"13/04/2025"_s}, {{u"2025-04-03"_s, u"2025-04-13"_s}}},
        {{u"3/4/2025"_s, u"3/13/2025"_s}, {{u"2025-03-04"_s, u"2025-03-13"_s}}},
        {{u"3/4/2025"_s}, {}},
        {{u"2025-04-13"_s, u"14.4.2025"_s, u""_s, u"Apr 15 2025"_s, u"4/16/2025"_s},
         {{u"2025-04-13"_s, u"2025-04-14"_s, u""_s, u"2025-04-15"_s, u"2025-04-16"_s}}},
        {{u"2025-04-13 10:11"_s, u"14.4.2025T09:08"_s, u"14.4.2025"_s},
         {{u"2025-04-13 10:11"_s, u"2025-04-14 09:08"_s, u"2025-04-14"_s}}},
        {{u"2025-04-13"_s, u""_s, u"14.4.2025"_s, u" 13:45"_s}, {}},
        {{u"2025-04-13"_s, u"3/4/2025"_s}, {}},
        {{u"2025-04-13"_s, u"n/a"_s}, {}},
        {{u"2024-02-30"_s}, {}},
        {{u"13:45"_s}, {}}};
    for (const auto& [cells, dates] : cases)
        EXPECT_EQ(datesIn(cells), dates) << cells.join(u' ').toStdString();
}

TEST(Columns, GiveNoSumOfTexts)
{
    const Fields columns = {{u"Sales"_s, u"\"Sales\""_s, u"number"_s}, {u"Name"_s, u"\"Name\""_s, u"text"_s}};
    // Sums and averages of a text column are refused while the field is made, before any query
    // runs; a maximum is fine because texts have an order.
    EXPECT_THROW(fieldNamed(u"Sum(Name)"_s, columns), Fault);
    EXPECT_THROW(fieldNamed(u"Average(Name)"_s, columns), Fault);
    EXPECT_NO_THROW(fieldNamed(u"Max(Name)"_s, columns));

    // A text may come later.
    Database data{{}};
    data.run({u"CREATE TABLE t (Sales number, Name text)"_s});
    data.run({u"INSERT INTO t VALUES (100, 'a'), (50, 'b'), (NULL, 'c')"_s});
    const auto valueOf = [&](const QString& name) {
        return data.valueOf({u"SELECT %1 FROM t"_s.arg(fieldNamed(name, columns).sql)});
    };
    EXPECT_EQ(valueOf(u"Sum(Sales)"_s), 150);
    // The NULL counts neither in the sum nor in the divisor: 150 / 2 is 75.
    EXPECT_EQ(valueOf(u"Average(Sales)"_s), 75);
    // The column is declared as a number, yet it takes this text. Sum and average then give NULL
    // rather than a figure that leaves a row out, while the count rises to 3.
    data.run({u"INSERT INTO t VALUES ('1,234', 'd')"_s});
    EXPECT_TRUE(valueOf(u"Sum(Sales)"_s).isNull());
    EXPECT_TRUE(valueOf(u"Average(Sales)"_s).isNull());
    EXPECT_EQ(valueOf(u"Count(Sales)"_s), 3);

    Table table;
    table.addColumn(u"Sales"_s, u"number"_s, {});
    table.addColumn(u"Name"_s, u"text"_s, {});
    table.addColumn(u"Day"_s, u"date"_s, {});
    // Names turn into c and the column's position, so Day, the third column, becomes c2.
    EXPECT_EQ(formulaOf(table, u"floor(Sales / 2) + year( Day )"_s), u"floor(c0 / 2) + year( c2 )");
    // Types are checked inside function calls as well: year takes a date, and Day + 1 is refused
    // even as its argument.
    for (const QString& formula : {u"Name * 2"_s, u"Day + 1"_s, u"year(Day + 1)"_s, u"year(Sales)"_s})
        EXPECT_THROW(formulaOf(table, formula), Fault) << formula.toStdString();
}

TEST(Columns, ShowLargeNumbersBriefly)
{
    // Percentages are multiplied before they are shortened: 800 is 80,000 percent, shown as 80k%.
    const std::tuple<QString, double, QString> cases[] = {{u"percent"_s, 0.125, u"12.5%"_s},
                                                          {u"percent"_s, 800, u"80k%"_s},
                                                          {u"money"_s, 1'234'567, u"€1.23M"_s}};
    for (const auto& [format, value, shown] : cases)
        EXPECT_EQ((Field{u"Share"_s, {}, format}.showBriefly(value)), shown);
}

TEST(Columns, AreGroupedByWhatTheirCellsShow)
{
    Database data{{}};
    data.run({u"CREATE TABLE t (Price number)"_s});
    data.run({u"INSERT INTO t VALUES (12), (1234.5), (NULL), (1.95), (0.034), (5)"_s});
    // A NULL can be named in a group by either of these two texts, and both must lead to the same
    // rows.
    for (const QString& missing : {u"–"_s, u"__blank__"_s}) {
        Object crosstab{Kind::Crosstab, u"Crosstab"_s};
        Field price{u"Price"_s, u"Price"_s, u"decimal"_s};
        // The first entry names the group and the others are cells as they are displayed, so 12
        // has to be found through "12.0" and 1234.5 through "1,234.5". Calling show for 1.95 and
        // 0.034 makes the test use the very text that a user would see.
        groupValues(crosstab, price,
                    {u"Some"_s, u"12.0"_s, u"1,234.5"_s, price.show(1.95), price.show(0.034), missing});
        const QStringList group = crosstab.keptRows("groups").value(0);
        // The members travel beside the SQL as values, the group's first entry apart from the
        // rest. The 5 belongs to no group and comes back as itself.
        EXPECT_EQ(data.run({u"SELECT %1 FROM t"_s.arg(price.sql), {}, {{group.value(0), group.mid(1)}}}),
                  (Rows{{u"Some"_s}, {u"Some"_s}, {u"Some"_s}, {u"Some"_s}, {u"Some"_s}, {5}}))
            << missing.toStdString();
    }
}

TEST(Columns, GoOnInViewsheetsUnderOtherNamesAndTypes)
{
    Database data{{}};
    Table table{Table::Embedded, u"Data"_s};
    table.addColumn(u"Sales"_s, u"text"_s, {});
    table.addColumn(u"Rest"_s, u"number"_s, {});
    table.typed = {{u"12"_s, u"5"_s}};
    QList<Source> sources;
    Table saved = table;
    // Publishes the table as it stands together with the version published before, then reads the
    // first row of the copy. The exchange makes the present version the saved one for the next
    // call, so each edit of table between calls is seen as one step.
    const auto cells = [&](const QString& columns) {
        publish(data, {table}, {std::exchange(saved, table)}, sources);
        return data.run({u"SELECT %1 FROM %2"_s.arg(columns, sources[0].table)}).value(0);
    };
    EXPECT_EQ(cells(u"Sales, Rest"_s), (QVariantList{u"12"_s, 5}));
    // The name of the copy must stay the same through every change below, as views refer to it.
    const QString copy = sources[0].table;

    table.name = u"Shops"_s;
    table.columns[0].name = u"Revenue"_s;
    table.columns[0].format = u"number"_s;
    // The old name remains as a second column with the new type, so a view that still asks for
    // Sales gets the number 12 instead of the text.
    EXPECT_EQ(cells(u"Sales, Revenue, Rest"_s), (QVariantList{12, 12, 5}));
    EXPECT_EQ(sources.size(), 1);
    EXPECT_EQ(sources[0].table, copy);
    EXPECT_EQ(sources[0].name, u"Shops");

    // Publishing again without a change must not lose the earlier name.
    EXPECT_EQ(cells(u"Sales, Revenue"_s), (QVariantList{12, 12}));
    table.columns[0].name = u"Income"_s;
    EXPECT_EQ(cells(u"Sales, Revenue, Income"_s), (QVariantList{12, 12, 12}));
    table.columns[0].isHidden = true;
    // A hidden column still answers to its old name, but with NULL, so that queries on it do not
    // fail. Showing it again brings the values back.
    EXPECT_EQ(cells(u"Sales, Rest"_s), (QVariantList{{}, 5}));
    table.columns[0].isHidden = false;
    EXPECT_EQ(cells(u"Sales, Rest"_s), (QVariantList{12, 5}));

    // An undo takes a name back that somebody may have used.
    table.columns[0].name = u"Sales"_s;
    EXPECT_EQ(cells(u"Income"_s), QVariantList{12});
    // Another table gets the name that this one had.
    Table other{Table::Embedded, u"Shops"_s};
    other.addColumn(u"Units"_s, u"number"_s, {});
    other.typed = {{u"7"_s}};
    table.name = u"Stores"_s;
    // The saved version is still called Shops, which is now the name of the other table. The copy
    // has to go with the renamed table nevertheless, and the newcomer gets a source of its own.
    publish(data, {other, table}, {saved}, sources);
    EXPECT_EQ(sources[0].name, u"Stores");
    EXPECT_EQ(sources[0].table, copy);
    EXPECT_EQ(sources[1].name, u"Shops");

    // What is bound goes on with its table, also when its fields are chosen anew.
    Object crosstab{Kind::Crosstab, u"Crosstab1"_s};
    crosstab.set("source", u"Data"_s);
    crosstab.set("from", copy);
    // No source is called Data any more, so the crosstab can be matched through "from", which
    // holds the name of the copy.
    bind(crosstab, {u"Data"_s, {{u"measure"_s, {{u"Sum(Sales)"_s}}}}}, sources);
    EXPECT_EQ(crosstab.get("from"), copy);
}

TEST(Columns, TakeTheTypesOfThoseThatTheyAreMadeOf)
{
    const auto tableOf = [](const QString& name, const QString& format) {
        Table table{Table::Embedded, name};
        table.addColumn(u"Value"_s, format, {});
        return table;
    };
    // Equal types are kept, two different numeric types fall back to a plain number, and a text on
    // either side makes the result a text.
    const std::tuple<QString, QString, QString> cases[] = {{u"money"_s, u"money"_s, u"money"_s},
                                                           {u"money"_s, u"integer"_s, u"number"_s},
                                                           {u"number"_s, u"text"_s, u"text"_s},
                                                           {u"date"_s, u"text"_s, u"text"_s}};
    for (const auto& [first, second, both] : cases) {
        Table stacked{Table::Stacked, u"Union"_s};
        stack(stacked, {tableOf(u"A"_s, first), tableOf(u"B"_s, second)}, {{Link::Union}});
        EXPECT_EQ(stacked.columns[0].format, both);
    }
}

TEST(Columns, KeepWhatWasChosenForThemUnderANewName)
{
    const Source source{u"Data"_s,
                        u"copy"_s,
                        {{u"Sales"_s, u"\"Sales\""_s, u"number"_s}, {u"Day"_s, u"\"Day\""_s, u"date"_s}}};
    Object table{Kind::Table, u"Table1"_s};
    bind(table, {u"Data"_s, {{u"column"_s, {{u"Sales"_s}, {u"Day"_s}}}}}, {source});
    const Format bold{.parts = Format::Font, .font = u"SansSerif-BOLD-12"_s};
    table.setFormat({Path::Detail, u"Sales"_s}, bold);
    table.settings.emplace_back(u"link"_s, u"Board | Board | Sales"_s);
    table.keep("widths", {u"90"_s});
    table.keep("sort", {u"Sales"_s, u"descending"_s});
    // Sales gets the new name Revenue while the columns stay the same two. Format, link and sort
    // order refer to the column by name and have to be carried over.
    bind(table, {u"Data"_s, {{u"column"_s, {{u"Sales"_s, u"Revenue"_s}, {u"Day"_s}}}}}, {source});
    EXPECT_EQ(table.formatOf({Path::Detail, u"Revenue"_s}), bold);
    EXPECT_EQ(table.get("link"), u"Board | Board | Revenue");
    // The linked dashboard may have a list of either name.
    Database data{{}};
    data.run({u"CREATE TABLE copy AS SELECT 7 AS Sales, '2025-01-01' AS Day"_s});
    const Block rows = blockOf({{}, {}, {}, data, {}, {table}}, table, 0);
    // The link passes the value 7 under both the new and the old name.
    EXPECT_TRUE(rows.cells.back().front().links.front().second.contains(u"|~|Revenue|~|7|~|Sales|~|7__"_s));
    EXPECT_EQ(table.kept("widths"), QStringList(u"90"_s));
    EXPECT_EQ(table.kept("sort").join(u' '), u"Revenue descending");
    bind(table, {u"Data"_s, {{u"column"_s, {{u"Day"_s}}}}}, {source});
    // Widths belong to the set of columns: they outlast a new name but not the removal of a
    // column.
    EXPECT_EQ(table.kept("widths"), QStringList());
}

}  // namespace
}  // namespace sample
