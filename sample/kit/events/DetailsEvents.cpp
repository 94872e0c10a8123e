#include "sample/kit/compose/BoxRows.h"
#include "sample/kit/events/Authoring.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/store/Assets.h"
#include "sample/kit/wire/Fault.h"

#include <QUrl>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr int kRuntimeMode = 4;
// The client scales this sheet as a whole, so that the table fits the screen.
constexpr int kRows = 100;
constexpr int kDetailsRowHeight = 32;

Details& detailsOf(const Exchange& x)
{
    const auto found = x.session.details.find(x.id);
    if (found == x.session.details.end())
        throw Fault{u"These rows are no longer open."_s};
    return found->second;
}

// Throws when that has closed.
Sheet& sheetBehind(const Exchange& x, const Details& details)
{
    return Exchange{x.event, x.store, x.session, x.answer, details.sheet}.sheet();
}

void show(const Exchange& x, const QString& id, const Details& details)
{
    Element grid = baseCommand("InitGrid", {{"initing", true}, {"vsid", details.sheet}});
    put(grid, "entry", assetEntry(Scope::Temporary, Asset::Worksheet, details.name));
    showDetails(
        x, id, grid, details,
        {{"vid", details.sheet}, {"assembly", details.name}, {"sheetName", sheetBehind(x, details).path}});
}

// What a user has hidden of them stays hidden when they are opened again.
void open(const Exchange& x, const Object& object, const Listing& listing)
{
    Details details{object.name, listing, x.id, object.kept("hidden columns")};
    if (details.shown().fields.isEmpty())
        details.hidden.clear();
    show(x, u"__PREVIEW_WORKSHEET__%1"_s.arg(++x.store.sheetsOpened), details);
}

void showRowsBehind(const Exchange& x)
{
    // This is sent even when there are no rows. Without it, the client would never ask again.
    if (x.event.isOn("fireByQueue")) {
        Element done = sheetCommand("PropertyData");
        put(done, "props", textList({u"EventExecuted_ShowDetailEvent"_s}));
        x.answer.add(done);
    }
    const Sheet& sheet = x.sheet();
    const Object& object = x.object("name");
    const QString keys = x.event.text("value");
    Points points = object.is(Kind::Chart) ? pointsOf(sheet, object, keys) : Points();
    for (const QString& cell : object.isTable() ? keys.split(u',', Qt::SkipEmptyParts) : QStringList())
        points << pointAt(sheet, object, wholeNumber(cell.section(u'X', 1)),
                          wholeNumber(cell.section(u'X', 0, 0)));
    open(x, object, sample::detailsOf(sheet, object, points));
}

void showData(const Exchange& x)
{
    const Object& object = x.object("name");
    open(x, object, listingOf(x.sheet(), object));
}

BoxRows rowsOf(const Exchange& x)
{
    return {x.id, detailsOf(x).name, kRuntimeMode, detailsOf(x).shown()};
}

void sort(const Exchange& x)
{
    Details& details = detailsOf(x);
    details.listing.sortNext(indexOf(details.listing.fields, x.event.object("info").attribute(u"header")));
    // This makes the client ask for the first rows again.
    x.answer.add(baseCommand("InitPreview", {{"__ID__", x.id}, {"name", details.name}}));
}

// The client counts those that show.
void moveColumn(const Exchange& x)
{
    Details& details = detailsOf(x);
    Listing& listing = details.listing;
    const Fields shown = details.shown().fields;
    const auto placeOf = [&](const Word& key) {
        const int place = x.event.number(key, -1);
        if (place < 0 || place >= shown.size())
            throw Fault{u"There is no such column."_s};
        return indexOf(listing.fields, shown[place].name);
    };
    listing.move(placeOf("oindex"), placeOf("index"));
    x.answer.add(baseCommand("InitPreview", {{"__ID__", x.id}, {"name", details.name}}));
}

// The columns keep their widths.
void setVisible(const Exchange& x)
{
    Details details = detailsOf(x);
    if (details.sheet.isEmpty())
        refuse(x, u"previews"_s);
    const QString name = x.event.object("info").attribute(u"header");
    QMap<QString, QString> widths;
    for (const Field& field : details.shown().fields)
        widths[field.name] = x.event.text("colWidths").section(u',', widths.size(), widths.size());
    if (x.event.isOn("showAll"))
        details.hidden.clear();
    else if (!details.hidden.removeOne(name))
        details.hidden << name;
    const Fields shown = details.shown().fields;
    if (shown.isEmpty())
        throw Fault{u"One column has to stay."_s};
    sheetBehind(x, details).object(details.name).keep("hidden columns", details.hidden);
    show(x, x.id, details);
    QStringList lengths;
    for (const Field& field : shown)
        lengths << widths.value(field.name, Word(field.leastWidth()));
    x.answer.add(sheetCommand(
        "ResizeDetailPane",
        {{"__ID__", details.sheet}, {"type", "GRID_COLUMN_RESIZE"}, {"lengths", lengths.join(u',')}}));
}

// The client downloads the file from this address, and adds "tname" and "format" to it.
void offerExport(const Exchange& x)
{
    const QString file = x.event.text("file").isEmpty() ? detailsOf(x).name : x.event.text("file");
    const QString query = u"op=viewsheetweb&operation=exportWorksheet&format=xlsx&vid=%1&tname=%2"_s.arg(
        x.id, QString::fromLatin1(QUrl::toPercentEncoding(file)));
    x.answer.add(sheetCommand("ExportVS", {{"__ID__", x.id}, {"url", query}}));
}

}  // namespace

void resizeGrid(const Exchange& x)
{
    Element resized = baseCommand(
        "ResizeGrid",
        {{"__ID__", x.id}, {"resizeType", x.event.text("type")}, {"newLength", x.event.text("length")}});
    x.answer.add(resized.add(x.event.xml.child(u"resizeNodes")));
}

void showDetails(const Exchange& x, const QString& id, Element grid, const Details& details, Words more)
{
    const bool isOpen = !x.session.details.insert_or_assign(id, details).second;
    const Fields fields = details.listing.fields, shown = details.shown().fields;
    grid.add(element("id", {{"value", id}, {"colCount", fields.size()}, {"rowCount", kRows}}));
    Element all = element("ColumnSelection"), visible = all;
    for (const Field& field : fields) {
        const bool isShown = indexOf(shown, field.name) >= 0;
        all.add(columnRefOf(field).set({{"visible", isShown}}));
        if (isShown)
            visible.add(columnRefOf(field));
    }
    for (qsizetype column = 0; column < fields.size(); ++column)
        grid.add(element("c", {{"idx", column}, {"w", (shown + fields)[column].leastWidth()}}));
    for (int row = 0; row < kRows; ++row)
        grid.add(element("r", {{"idx", row}, {"h", kDetailsRowHeight}}));
    if (!isOpen)
        x.answer.add(grid);

    Element table =
        baseCommand(isOpen ? "RefreshWSObject" : "AddWSObject", {{"__ID__", id}, {"mode", kRuntimeMode}});
    put(table, "info",
        element("assemblyInfo", {{"class", "quorvane.uql.asset.internal.TableAssemblyInfo"},
                                 {"x", 0},
                                 {"y", 0},
                                 {"width", shown.size()},
                                 {"height", 20},
                                 {"runtime", true}})
            .addTexts({{"name", details.name}, {"class", "quorvane.uql.asset.MirrorTableAssembly"}})
            .add(element("normalColumnSelection").add(all))
            .add(element("crosstabColumnSelection").add(visible)));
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
            {u"LoadTableData"_s,
             [](const Exchange& x) { rowsOf(x).show(x.answer, x.store.data, x.event.number("start")); }},
            {u"LoadTableDataCount"_s, [](const Exchange& x) { rowsOf(x).showCount(x.answer, x.store.data); }},
            {u"SortColumn"_s, sort},
            {u"ResizeWorksheet"_s, resizeGrid},
            {u"SetColumnIndex"_s, moveColumn},
            {u"SetColumnVisible"_s, setVisible},
            {u"ExportWSTable"_s, offerExport},
            {u"SetColumnWidths"_s, [](const Exchange&) {}},
            {u"CloseWorksheet"_s, [](const Exchange& x) { x.session.details.erase(x.id); }}};
}

}  // namespace sample
