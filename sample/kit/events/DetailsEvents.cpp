#include "sample/kit/events/Authoring.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/store/Assets.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr int kRuntimeMode = 4;
// The client scales this sheet as a whole, and fits the table to the screen.
constexpr int kRows = 100;
constexpr int kDetailsRowHeight = 32;

Details& detailsOf(const Exchange& x)
{
    const auto found = x.session.details.find(x.id);
    if (found == x.session.details.end())
        throw Fault{u"These rows are no longer open."_s};
    return found->second;
}

void open(const Exchange& x, const Sheet& sheet, const Details& details)
{
    Element grid = baseCommand("InitGrid", {{"initing", true}, {"vsid", sheet.id}});
    put(grid, "entry", assetEntry(Scope::Temporary, Asset::Worksheet, details.name));
    showDetails(x, u"details-%1"_s.arg(++x.store.sheetsOpened), grid, details,
                {{"vid", sheet.id}, {"assembly", details.name}, {"sheetName", sheet.path}});
}

void showRowsBehind(const Exchange& x)
{
    // Whatever comes of it, or the client never asks again.
    if (x.event.isOn("fireByQueue")) {
        Element done = sheetCommand("PropertyData");
        put(done, "props", textList({u"EventExecuted_ShowDetailEvent"_s}));
        x.answer.add(done);
    }
    const Sheet& sheet = x.sheet();
    const Object& object = x.object("name");
    const QString keys = x.event.text("value");
    Points points = object.is("chart") ? pointsOf(sheet, object, keys) : Points();
    for (const QString& cell : object.isTable() ? keys.split(u',', Qt::SkipEmptyParts) : QStringList())
        points << pointAt(sheet, object, wholeNumber(cell.section(u'X', 1)),
                          wholeNumber(cell.section(u'X', 0, 0)));
    open(x, sheet, {object.name, sample::detailsOf(sheet, object, points)});
}

void showData(const Exchange& x)
{
    const Object& object = x.object("name");
    open(x, x.sheet(), {object.name, listingOf(x.sheet(), object)});
}

void writeColumnRef(Bytes& bytes, const Field& field)
{
    bytes.int32(1).flag(true).flag(true).flag(true).text(field.dataType());
    bytes.text("quorvane.uql.erm.AttributeRef")
        .absent()
        .text(field.name)
        .int32(0)
        .absent(2)
        .text("")
        .absent(3);
}

void writeColumns(Bytes& bytes, const Details& details)
{
    const Listing& listing = details.listing;
    bytes.text("list").int32(listing.fields.size());
    for (qsizetype column = 0; column < listing.fields.size(); ++column) {
        const Field& field = listing.fields[column];
        writeColumnRef(bytes.flag(true).text(details.name).text(field.name).flag(false).present(), field);
        if (column == listing.sortedBy)
            writeColumnRef(
                bytes.present().int32(listing.isDescending ? 2 : 1).text("quorvane.uql.asset.ColumnRef"),
                field);
        else
            bytes.absent();
        bytes.absent(2).text("");
    }
}

// Without a header: the columns bring their names.
void writeRows(Bytes& bytes, const Fields& fields, const Rows& rows)
{
    bytes.int32(rows.size()).int32(fields.size());
    for (const Field& field : fields)
        bytes.text(field.dataType());
    bytes.absent();
    for (const QVariantList& row : rows) {
        for (qsizetype column = 0; column < fields.size(); ++column)
            bytes.longText(fields[column].show(row[column]));
    }
}

// Here rows count from 1.
void sendRows(const Exchange& x)
{
    const Details& details = detailsOf(x);
    const int start = std::max(x.event.number("start", 1), 1);
    const Rows rows = details.listing.rows(x.store.data, start - 1, kBlockRows);
    const Element command =
        baseCommand("LoadTableData", {{"__ID__", x.id},
                                      {"name", details.name},
                                      {"mode", kRuntimeMode},
                                      {"start", start},
                                      {"num", rows.size()},
                                      {"completed", start > 1 || rows.size() < kBlockRows}});
    Bytes form = binaryKeys(command);
    if (start == 1)
        writeColumns(form.present(), details);
    else
        form.absent();
    writeRows(form.present(), details.listing.fields, rows);
    x.answer.add(command, form);
}

void sendCount(const Exchange& x)
{
    const Details& details = detailsOf(x);
    x.answer.add(baseCommand("LoadTableDataCount", {{"__ID__", x.id},
                                                    {"name", details.name},
                                                    {"count", details.listing.count(x.store.data)},
                                                    {"completed", true}}));
}

void sort(const Exchange& x)
{
    Details& details = detailsOf(x);
    details.listing.sortNext(indexOf(details.listing.fields, x.event.object("info").attribute(u"header")));
    // The client then asks for the first rows again.
    x.answer.add(baseCommand("InitPreview", {{"__ID__", x.id}, {"name", details.name}}));
}

void resizeColumn(const Exchange& x)
{
    Element resized = baseCommand(
        "ResizeGrid",
        {{"__ID__", x.id}, {"resizeType", x.event.text("type")}, {"newLength", x.event.text("length")}});
    x.answer.add(resized.add(x.event.xml.child(u"resizeNodes")));
}

void moveColumn(const Exchange& x)
{
    Details& details = detailsOf(x);
    Listing& listing = details.listing;
    const int from = x.event.number("oindex", -1);
    const int to = x.event.number("index", -1);
    if (std::min(from, to) < 0 || std::max(from, to) >= listing.fields.size())
        throw Fault{u"There is no such column."_s};
    listing.move(from, to);
    x.answer.add(baseCommand("InitPreview", {{"__ID__", x.id}, {"name", details.name}}));
}

}  // namespace

void showDetails(const Exchange& x, const QString& id, Element grid, const Details& details, Words more)
{
    const bool isOpen = !x.session.details.insert_or_assign(id, details).second;
    const Fields& fields = details.listing.fields;
    grid.add(element("id", {{"value", id}, {"colCount", fields.size()}, {"rowCount", kRows}}));
    Element columns = element("ColumnSelection");
    for (qsizetype column = 0; column < fields.size(); ++column) {
        grid.add(element("c", {{"idx", column}, {"w", fields[column].leastWidth()}}));
        columns.add(columnRefOf(fields[column]));
    }
    for (int row = 0; row < kRows; ++row)
        grid.add(element("r", {{"idx", row}, {"h", kDetailsRowHeight}}));
    x.answer.add(isOpen ? baseCommand("RemoveWSObject", {{"__ID__", id}, {"name", details.name}}) : grid);

    Element table = baseCommand("AddWSObject", {{"__ID__", id}, {"mode", kRuntimeMode}});
    put(table, "info",
        element("assemblyInfo", {{"class", "quorvane.uql.asset.internal.TableAssemblyInfo"},
                                 {"x", 0},
                                 {"y", 0},
                                 {"width", fields.size()},
                                 {"height", 20},
                                 {"runtime", true}})
            .addTexts({{"name", details.name}, {"class", "quorvane.uql.asset.MirrorTableAssembly"}})
            .add(element("normalColumnSelection").add(columns))
            .add(element("crosstabColumnSelection").add(columns)));
    x.answer.add(table);
    Element begin = baseCommand("InitPreview", {{"__ID__", id}, {"name", details.name}});
    for (const Element& pair : baseCommand("InitPreview", more).children)
        begin.add(pair);
    x.answer.add(begin);
}

Handlers detailsHandlers()
{
    return {{u"ShowDetail"_s, showRowsBehind},
            {u"ShowData"_s, showData},
            {u"LoadTableData"_s, sendRows},
            {u"LoadTableDataCount"_s, sendCount},
            {u"SortColumn"_s, sort},
            {u"ResizeWorksheet"_s, resizeColumn},
            {u"SetColumnIndex"_s, moveColumn},
            {u"SetColumnWidths"_s, [](const Exchange&) {}},
            {u"CloseWorksheet"_s, [](const Exchange& x) { x.session.details.erase(x.id); }}};
}

}  // namespace sample
