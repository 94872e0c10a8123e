/*
 * Answers what a client asks about worksheets, from opening and saving to each edit of a box. The
 * two functions at the end map event names to handlers. Those that take a Worksheet only change
 * its tables and are listed through editing<>; those that take just the Exchange find their sheet
 * and write their answer themselves. Open sheets live in the session under their id and saved
 * tables in the store under their path, and save() carries the tables from the one to the other.
 */
#include "sample/kit/compose/Editing.h"
#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/events/Authoring.h"
#include "sample/kit/store/Assets.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The title and the header of a box.
constexpr int kHeadRows = 2;
// Eight rows of the grid, six of them for data.
constexpr int kUsualHeight = kHeadRows + 6;
constexpr int kMostColumns = 50;
constexpr int kMostRows = 150;

// Pulls a cell that lies outside back to the nearest edge: (-3, 200) becomes (0, 150).
QPoint onGrid(QPoint cell)
{
    return {std::clamp(cell.x(), 0, kMostColumns), std::clamp(cell.y(), 0, kMostRows)};
}

// ---- Its life.

void open(const Exchange& x, const QString& path)
{
    // Previews draw from the same counter, so a number is used for one or the other, not both.
    const QString id = u"worksheet-%1"_s.arg(++x.store.sheetsOpened);
    // For a path that isn't in the store, value() gives an empty list, so a new worksheet starts
    // without tables. The list also becomes the first undo point.
    const Worksheet opened{id, path, contentAt(path, x.store.worksheets), x.store.worksheets.value(path)};
    Worksheet& sheet = x.session.worksheets.emplace(id, opened).first->second;
    showGrid(x.answer, sheet, x.event.isOn("uploadFile"));
    showBoxes(x.answer, sheet);
}

void create(const Exchange& x)
{
    if (x.event.isOn("newSqlQuery"))
        refuse(x, u"queries"_s);
    open(x, untitled(x.store));
}

void openSaved(const Exchange& x)
{
    const QString path = pathOf(x.event.object("entry"));
    // Without this check, a wrong path would open as an empty worksheet.
    if (!x.store.worksheets.contains(path))
        throw Fault{u"There is no worksheet %1."_s.arg(path)};
    open(x, path);
}

void save(const Exchange& x)
{
    Worksheet& sheet = worksheetOf(x, x.id);
    const QString path = pathToSave(x, sheet.path, sheet.isNamed());
    // What the author knows to be saved counts only for the sheet's own path. For any other path
    // it is empty, so that content found there is new to the author. When the client has to be
    // asked first, nothing has been changed yet.
    if (asksToReplace(x, path, contentAt(path, x.store.worksheets),
                      path == sheet.path ? sheet.saved : QByteArray()))
        return;

    // Has to come before the store takes the new tables, because publish() compares them with
    // those saved last. Only viewsheets based on this path are concerned.
    for (Design* design : designsOnWorksheets(x)) {
        if (pathOf(design->base) == path)
            publish(x.store.data, sheet.tables, x.store.worksheets.value(path), design->sources);
    }
    x.store.worksheets[path] = sheet.tables;
    x.store.keep();
    sheet.path = path;
    // Read back from the store, so that the next save compares with exactly what this one left
    // there.
    sheet.saved = contentAt(path, x.store.worksheets);
    // Set before the points are sent, since the client gets all three numbers at once.
    sheet.savedPoint = sheet.point;
    x.answer.setPoints(sheet.history.size(), sheet.point, sheet.savedPoint);
    showSaved(x, entryOf(sheet), baseCommand("CloseWorksheet", {{"__ID__", x.id}}), x.event.isOn("closeWS"),
              x.event.isOn("openWS"));
}

void preview(const Exchange& x)
{
    const Worksheet& sheet = worksheetOf(x, x.event.text("worksheetid"));
    const Table& table = tableOf(sheet.tables, x.event.text("tname"));
    QString id = x.event.text("oldpreviewid");
    // An old preview is used again only while the session still has it. Otherwise this one gets an
    // id of its own.
    if (!x.session.details.contains(id))
        id = u"__PREVIEW_WORKSHEET__%1"_s.arg(++x.store.sheetsOpened);

    Element entry = entryOf(sheet);
    addProperties(entry, {{"preview", "true"}, {"localStr", table.name}});
    Element grid =
        baseCommand("InitGrid", {{"initing", true}, {"pid", sheet.id}, {"__permission__", kNoQueries}});
    put(grid, "entry", entry);
    showDetails(x, id, grid, {table.name, listingOf(sheet.tables, table)});
}

// ---- Boxes.

// A dropped table brings all of its columns. Dropped columns make a table that has only them.
void drop(const Exchange& x, Worksheet& sheet)
{
    const std::vector<Element>& entries = x.event.xml.child(u"entries").children;
    if (entries.empty())
        refuse(x, u"nothing"_s);
    // The first entry decides on the table, and the others must belong to the same one.
    const Source source = sourceOf(x.store, entries.front());
    QStringList wanted;
    for (const Element& entry : entries) {
        if (sourceOf(x.store, entry).name != source.name)
            throw Fault{u"Drop the columns of one table at a time."_s};
        wanted << propertyOf(entry, u"attribute");
    }

    Table table{Table::Bound, sheet.freeName(source.name), {}, onGrid(cellOf(x.event)), kUsualHeight,
                source.table};
    // Goes through the fields of the source, so the columns stand in its order and not in that of
    // the drop. Names that the source doesn't have are passed over; it is an error only if no
    // column is left.
    for (const Field& field : source.fields) {
        if (isOf(entries.front(), Asset::PhysicalTable) || wanted.contains(field.name))
            table.addColumn(field.name, field.format, {{source.table, field.sql}});
    }
    if (table.columns.isEmpty())
        throw Fault{u"%1 has no such column."_s.arg(source.name)};
    // The box stays where it was dropped. Unlike Worksheet::place(), this doesn't look for a free
    // spot.
    sheet.tables << table;
}

void embed(const Exchange& x, Worksheet& sheet)
{
    // The height includes the title and the header, so the least is three rows, which leaves one
    // for data.
    Table table{Table::Embedded,
                sheet.freeName(u"Data"_s),
                {},
                onGrid(cellOf(x.event)),
                std::clamp(x.event.number("h"), kHeadRows + 1, kMostRows)};
    for (int column = 1; column <= std::clamp(x.event.number("w"), 1, kMostColumns); ++column)
        table.addColumn(u"Column%1"_s.arg(column), u"text"_s, {});
    // One list for each row, with an empty text for each column. The keys of the new columns run
    // from 0, so they are also the positions of the cells. A height of 5 gives three rows.
    table.typed.fill(QStringList(table.columns.size(), u""_s), table.height - kHeadRows);
    sheet.tables << table;
}

void newEmbedded(const Exchange& x)
{
    editing<embed>(x);
    const Worksheet& sheet = worksheetOf(x, x.id);
    // The new table is the last one, because embed() adds it at the end.
    if (x.event.isOn("uploadFile"))
        askForFile(x.answer, sheet, sheet.tables.back().name);
}

void move(const Exchange& x, Worksheet& sheet)
{
    // The event has a distance here, not a position, and it applies to each of the names between
    // the slashes. Each box is stopped at the edge by itself: from (48, 3), a move by (5, -4)
    // leads to (50, 0).
    for (const QString& name : x.event.text("name").split(u'/'))
        sheet.table(name).cell = onGrid(sheet.table(name).cell + cellOf(x.event));
}

// Only the height can be changed, since a box is always as wide as its columns.
void resize(const Exchange& x, Worksheet& sheet)
{
    sheet.table(x.event.text("tname")).height =
        std::clamp(x.event.number("height"), kHeadRows + 1, kMostRows);
}

void remove(const Exchange& x, Worksheet& sheet)
{
    // All names go in one call, so that a table and its parts can be removed together.
    sheet.remove(x.event.text("names").split(u'/'));
}

void rename(Worksheet& sheet, const QString& from, const QString& to)
{
    const QString name = checkedName(to);
    // A table that keeps its name has to leave here, or the next check would find the name taken
    // by the table itself. An unknown old name throws in tableOf().
    if (name == tableOf(sheet.tables, from).name)
        return;
    if (sheet.freeName(name) != name)
        throw Fault{u"The worksheet has a table %1 already."_s.arg(name)};
    // Goes through all tables, since others may have the old name among their parts, origins and
    // links.
    for (Table& table : sheet.tables)
        table.rename({{from, name}});
}

void renameTable(const Exchange& x, Worksheet& sheet)
{
    rename(sheet, x.event.text("oname"), x.event.text("nname"));
}

void setProperties(const Exchange& x, Worksheet& sheet)
{
    const Element& info = x.event.object("tableInfo");
    const QString name = info.child(u"name").text;
    // Set before the renaming, after which the old name would no longer be found.
    sheet.table(name).isDistinct = info.attribute(u"distinct") == u"true";
    rename(sheet, name, x.event.text("nname"));
}

// The view is a template argument, so that each view has a plain function for editing<> to take.
template <Table::View view>
void show(const Exchange& x, Worksheet& sheet)
{
    sheet.table(x.event.text("tname")).view = view;
}

// Switches between the rows of a table and made-up ones.
void switchData(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    // A box that shows its parts goes to its rows, too.
    table.view = table.view == Table::Live ? Table::Plain : Table::Live;
}

void iconize(const Exchange& x, Worksheet& sheet)
{
    const QString name = x.event.text("name");
    const QString parent = x.event.text("parent");
    // With a parent, the event means a part as it is shown inside the box of that parent, and the
    // table's own box stays as it is.
    if (parent.isEmpty()) {
        sheet.table(name).isIconized = x.event.isOn("iconized");
        return;
    }
    QStringList& iconized = sheet.table(parent).iconizedParts;
    // Taken out in either case, so that a name is in the list once at most.
    iconized.removeAll(name);
    if (x.event.isOn("iconized"))
        iconized << name;
}

// Places all boxes below each other.
void arrange(const Exchange&, Worksheet& sheet)
{
    // The list is emptied first, so each table meets only those that are already placed. All start
    // at the same cell and are pushed down in their old order: two boxes of eight rows end up in
    // rows 1 and 11.
    for (Table table : std::exchange(sheet.tables, {})) {
        table.cell = {0, 1};
        sheet.place(table);
    }
}

void undo(const Exchange&, Worksheet& sheet)
{
    // Afterwards the tables equal the state at the present point, so remember() finds no change
    // and redoing stays possible. At the first state nothing happens.
    sheet.step(-1);
}

void redo(const Exchange&, Worksheet& sheet)
{
    sheet.step(1);
}

void sendRows(const Exchange& x)
{
    rowsOf(worksheetOf(x, x.id), x.event.text("name")).show(x.answer, x.store.data, x.event.number("start"));
}

void sendCount(const Exchange& x)
{
    // Takes the sheet and the name as sendRows() does, so the count belongs to the same rows.
    rowsOf(worksheetOf(x, x.id), x.event.text("name")).showCount(x.answer, x.store.data);
}

// There are none, but the answer tells how far the sheet has come.
void sendDateRanges(const Exchange& x)
{
    const Worksheet& sheet = worksheetOf(x, x.id);
    x.answer.add(baseCommand("RefreshDateRange", {{"__ID__", sheet.id}}));
    x.answer.setPoints(sheet.history.size(), sheet.point, sheet.savedPoint);
}

// A preview has none.
void sendTableTree(const Exchange& x)
{
    // Asked first, because worksheetOf() throws for an id that isn't among the open worksheets.
    showTableTree(x.answer, x.session.worksheets.contains(x.id) ? worksheetOf(x, x.id).tables : Tables());
}

}  // namespace

// CloseWorksheet erases the entry, so a request that comes after it ends here with a Fault.
Worksheet& worksheetOf(const Exchange& x, const QString& id)
{
    const auto found = x.session.worksheets.find(id);
    if (found == x.session.worksheets.end())
        throw Fault{u"This worksheet is no longer open."_s};
    return found->second;
}

// Not limited to the grid, because move() needs negative distances as well. Handlers that want a
// position pass it through onGrid().
QPoint cellOf(const Event& event)
{
    return {event.number("x"), event.number("y")};
}

QString columnNameIn(const Element& columnRef)
{
    const Element& inner = columnRef.child(u"dataRef");
    // The attribute goes first, and the name is used only when that is empty.
    return inner.attribute(u"attribute").isEmpty() ? inner.attribute(u"name") : inner.attribute(u"attribute");
}

// None of these needs a worksheet open under the id of the exchange: two open one, the preview
// takes its sheet from the event, and the tree may be empty.
Handlers composerHandlers()
{
    return {{u"NewWorksheet"_s, create},
            {u"OpenWorksheet"_s, openSaved},
            {u"PreviewTable"_s, preview},
            {u"RefreshAssemblyTree"_s, sendTableTree}};
}

Handlers worksheetHandlers()
{
    Handlers all = columnHandlers();
    all.insert(combiningHandlers());
    all.insert(importHandlers());
    // newEmbedded isn't wrapped in editing<> here, since it calls that itself and has something to
    // do afterwards.
    all.insert({{u"SaveWorksheet"_s, save},
                {u"CloseWorksheet"_s, [](const Exchange& x) { x.session.worksheets.erase(x.id); }},
                {u"TouchAsset"_s, ignore},
                {u"RefreshDateRange"_s, sendDateRanges},
                {u"LoadTableData"_s, sendRows},
                {u"LoadTableDataCount"_s, sendCount},
                {u"DragAsset"_s, editing<drop>},
                {u"NewEmbeddedTable"_s, newEmbedded},
                {u"MoveAssembly"_s, editing<move>},
                {u"ResizeAssembly"_s, editing<resize>},
                {u"RemoveAssembly"_s, editing<remove>},
                {u"RenameAssembly"_s, editing<renameTable>},
                {u"EditTablePropertyOver"_s, editing<setProperties>},
                {u"Default"_s, editing<show<Table::Plain>>},
                {u"LivePreview"_s, editing<show<Table::Live>>},
                {u"Composition"_s, editing<show<Table::Parts>>},
                {u"SetTableDataMode"_s, editing<switchData>},
                {u"IconizeAssembly"_s, editing<iconize>},
                {u"Layout"_s, editing<arrange>},
                {u"ResizeWorksheet"_s, resizeGrid},
                // Worksheets have no variables here.
                {u"ResetVariables"_s, ignore},
                {u"Undo"_s, editing<undo>},
                {u"Redo"_s, editing<redo>}});
    return all;
}

}  // namespace sample
