#include "sample/kit/compose/Boxes.h"
#include "sample/kit/events/Authoring.h"
#include "sample/kit/store/Assets.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// A box's title and its header.
constexpr int kHeadRows = 2;
constexpr int kUsualHeight = kHeadRows + 6;
constexpr int kMostColumns = 50;
constexpr int kMostRows = 150;

Worksheet& worksheetOf(const Exchange& x, const QString& id)
{
    const auto found = x.session.worksheets.find(id);
    if (found == x.session.worksheets.end())
        throw Fault{u"This worksheet is no longer open."_s};
    return found->second;
}

// An edit that is refused leaves nothing behind, also none of what the client shows ahead of the answer.
template <void (*edit)(const Exchange&, Worksheet&)>
void editing(const Exchange& x)
{
    Worksheet& sheet = worksheetOf(x, x.id);
    try {
        edit(x, sheet);
    } catch (const Fault&) {
        sheet.step(0);
        showBoxes(x.answer, sheet, x.event.text("tname"));
        throw;
    }
    sheet.remember();
    showBoxes(x.answer, sheet, x.event.text("tname"));
    x.answer.add(message(Level::Ok));
}

QPoint onGrid(QPoint cell)
{
    return {std::clamp(cell.x(), 0, kMostColumns), std::clamp(cell.y(), 0, kMostRows)};
}

QPoint cellOf(const Event& event)
{
    return {event.number("x"), event.number("y")};
}

QString attributeOf(const Element& columnRef)
{
    return columnRef.child(u"dataRef").attribute(u"attribute");
}

// ---- Its life.

void open(const Exchange& x, const QString& path, bool isNamed)
{
    const QString id = u"worksheet-%1"_s.arg(++x.store.sheetsOpened);
    const Worksheet opened{id, path, isNamed, isNamed ? x.store.worksheets[path] : Tables()};
    Worksheet& sheet = x.session.worksheets.emplace(id, opened).first->second;
    showGrid(x.answer, sheet);
    showBoxes(x.answer, sheet);
}

void create(const Exchange& x)
{
    if (x.event.isOn("newSqlQuery") || x.event.isOn("uploadFile"))
        refuse(x, u"queries and uploaded files"_s);
    open(x, untitled(x.store), false);
}

void openSaved(const Exchange& x)
{
    const QString path = pathOf(x.event.object("entry"));
    if (!x.store.worksheets.contains(path))
        throw Fault{u"There is no worksheet %1."_s.arg(path)};
    open(x, path, true);
}

void save(const Exchange& x)
{
    Worksheet& sheet = worksheetOf(x, x.id);
    const QString path = pathToSave(x, sheet.path, sheet.isNamed);
    if (x.store.worksheets.contains(path) && !(sheet.isNamed && path == sheet.path) && asksToReplace(x, path))
        return;

    x.store.worksheets[path] = sheet.tables;
    sheet.path = path;
    sheet.isNamed = true;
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

// A table brings all its columns, and columns a table of just them.
void drop(const Exchange& x, Worksheet& sheet)
{
    const std::vector<Element>& entries = x.event.xml.child(u"entries").children;
    if (entries.empty())
        refuse(x, u"nothing"_s);
    const Source source = sourceOf(x.store, entries.front());
    QStringList wanted;
    for (const Element& entry : entries) {
        if (sourceOf(x.store, entry).name != source.name)
            throw Fault{u"Drop the columns of one table at a time."_s};
        wanted << propertyOf(entry, u"attribute");
    }

    Table table{Table::Bound, sheet.freeName(source.name), {}, onGrid(cellOf(x.event)), kUsualHeight,
                source.table};
    for (const Field& field : source.fields) {
        if (isOf(entries.front(), Asset::PhysicalTable) || wanted.contains(field.name))
            table.columns << Column{field.name, field.format, field.name};
    }
    if (table.columns.isEmpty())
        throw Fault{u"%1 has no such column."_s.arg(source.name)};
    sheet.tables << table;
}

void embed(const Exchange& x, Worksheet& sheet)
{
    if (x.event.isOn("uploadFile"))
        refuse(x, u"uploaded files"_s);
    Table table{Table::Embedded,
                sheet.freeName(u"Data"_s),
                {},
                onGrid(cellOf(x.event)),
                std::clamp(x.event.number("h"), kHeadRows + 1, kMostRows)};
    for (int column = 1; column <= std::clamp(x.event.number("w"), 1, kMostColumns); ++column)
        table.columns << Column{u"Column%1"_s.arg(column), u"text"_s};
    table.typed.fill(QStringList(table.columns.size(), u""_s), table.height - kHeadRows);
    sheet.tables << table;
}

bool hasColumn(const Table& table, const QString& name)
{
    return std::ranges::any_of(table.columns, [&](const Column& column) {
        return column.name.compare(name, Qt::CaseInsensitive) == 0;
    });
}

// It goes below all the others.
void join(Worksheet& sheet, const Event& event, const Element& leftColumn, const Element& rightColumn,
          Match::Operation operation)
{
    const Table left = sheet.table(event.text("lname"));
    const Table right = sheet.table(event.text("rname"));
    Table joined{Table::Joined,
                 sheet.freeName(u"Join"_s),
                 {},
                 {std::min(left.cell.x(), right.cell.x()), 0},
                 kUsualHeight};
    joined.parts = {left.name, right.name};
    joined.match = {left.indexOf(attributeOf(leftColumn)), right.indexOf(attributeOf(rightColumn)),
                    operation};
    for (const Column& column : left.columns + right.columns) {
        QString name = column.name;
        for (int number = 2; hasColumn(joined, name); ++number)
            name = column.name + QString::number(number);
        joined.columns << Column{name, column.format};
    }
    for (const Table& table : std::as_const(sheet.tables))
        joined.cell.setY(std::max(joined.cell.y(), table.cell.y() + table.height + 2));
    sheet.tables << joined;
}

void joinByDrag(const Exchange& x, Worksheet& sheet)
{
    join(sheet, x.event, x.event.object("linfo"), x.event.object("rinfo"), Match::Inner);
}

void joinByDialog(const Exchange& x, Worksheet& sheet)
{
    const Element& conditions = x.event.object("operator");
    const Element& condition = conditions.firstChild();
    const int operation = wholeNumber(condition.attribute(u"operation"));
    if (conditions.children.size() != 1 ||
        !QList<int>{Match::Inner, Match::Left, Match::Right, Match::Full}.contains(operation))
        refuse(x, u"anything but one pair of equal columns"_s);
    join(sheet, x.event, condition.child(u"leftColumn").firstChild(),
         condition.child(u"rightColumn").firstChild(), Match::Operation(operation));
}

void move(const Exchange& x, Worksheet& sheet)
{
    for (const QString& name : x.event.text("name").split(u'/'))
        sheet.table(name).cell = onGrid(sheet.table(name).cell + cellOf(x.event));
}

// A box is always as wide as its columns.
void resize(const Exchange& x, Worksheet& sheet)
{
    sheet.table(x.event.text("tname")).height =
        std::clamp(x.event.number("height"), kHeadRows + 1, kMostRows);
}

void remove(const Exchange& x, Worksheet& sheet)
{
    const QStringList names = x.event.text("names").split(u'/');
    sheet.tables.removeIf([&](const Table& table) { return names.contains(table.name); });
    for (const Table& table : std::as_const(sheet.tables)) {
        for (const QString& part : table.parts) {
            if (names.contains(part))
                throw Fault{u"%1 can't be removed: %2 is made of it."_s.arg(part, table.name)};
        }
    }
}

// ---- Columns and cells.

void renameColumn(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    const QString name = checkedName(x.event.text("alias"));
    Column& column = table.columns[table.indexOf(attributeOf(x.event.object("cinfo").child(u"dataRef")))];
    column.name.clear();
    if (hasColumn(table, name))
        throw Fault{u"%1 has a column %2 already."_s.arg(table.name, name)};
    column.name = name;
}

Table& embeddedTable(Worksheet& sheet, const QString& name, int row)
{
    Table& table = sheet.table(name);
    if (row < 0 || row >= table.typed.size())
        throw Fault{u"%1 has no such row to type in."_s.arg(name)};
    return table;
}

void type(const Exchange& x, Worksheet& sheet)
{
    const QPoint cell = cellOf(x.event) - QPoint(0, 1);
    QStringList& row = embeddedTable(sheet, x.event.text("tname"), cell.y()).typed[cell.y()];
    if (cell.x() < 0 || cell.x() >= row.size())
        throw Fault{u"There is no such column."_s};
    row[cell.x()] = x.event.text("data");
}

void changeRows(const Exchange& x, Worksheet& sheet)
{
    if (x.event.text("type") != u"row")
        refuse(x, u"columns"_s);
    const int row = x.event.number("index", -1);
    Table& table = embeddedTable(sheet, x.event.text("name"), row);
    if (x.event.name() == u"InsertDataEvent")
        table.typed.insert(row + !x.event.isOn("insert"), QStringList(table.columns.size(), u""_s));
    else if (table.typed.size() > 1)
        table.typed.removeAt(row);
    else
        throw Fault{u"The last row can't be removed."_s};
}

void undo(const Exchange&, Worksheet& sheet)
{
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
    rowsOf(worksheetOf(x, x.id), x.event.text("name")).showCount(x.answer, x.store.data);
}

// A preview has none.
void sendTableTree(const Exchange& x)
{
    showTableTree(x.answer, x.session.worksheets.contains(x.id) ? worksheetOf(x, x.id).tables : Tables());
}

}  // namespace

Handlers composerHandlers()
{
    return {{u"NewWorksheet"_s, create},
            {u"OpenWorksheet"_s, openSaved},
            {u"PreviewTable"_s, preview},
            {u"RefreshAssemblyTree"_s, sendTableTree}};
}

Handlers worksheetHandlers()
{
    return {{u"SaveWorksheet"_s, save},
            {u"CloseWorksheet"_s, [](const Exchange& x) { x.session.worksheets.erase(x.id); }},
            {u"TouchAsset"_s, ignore},
            {u"LoadTableData"_s, sendRows},
            {u"LoadTableDataCount"_s, sendCount},
            {u"DragAsset"_s, editing<drop>},
            {u"NewEmbeddedTable"_s, editing<embed>},
            {u"JoinTable"_s, editing<joinByDrag>},
            {u"EditInnerJoinOver"_s, editing<joinByDialog>},
            {u"MoveAssembly"_s, editing<move>},
            {u"ResizeAssembly"_s, editing<resize>},
            {u"RemoveAssembly"_s, editing<remove>},
            {u"RenameColumn"_s, editing<renameColumn>},
            {u"EditTableDataOver"_s, editing<type>},
            {u"InsertData"_s, editing<changeRows>},
            {u"DeleteData"_s, editing<changeRows>},
            {u"Undo"_s, editing<undo>},
            {u"Redo"_s, editing<redo>}};
}

}  // namespace sample
