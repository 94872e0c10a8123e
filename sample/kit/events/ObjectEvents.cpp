/*
 * Answers what users do with the objects of a sheet: selections, notes, forms, inputs, tables,
 * charts, tips and filters of their own. The map at the end leads from the name of an event to a
 * handler, which finds its object by a name in the event, changes what the object keeps, and adds
 * commands to the answer. Handlers that change something mostly end in commit, while those that
 * only send or check something add their command directly. Unsaved rows of forms are the shared
 * concern: whatever filters a form either drops its draft or is turned down while there is one.
 * Failures leave the handlers as exceptions.
 */
#include "sample/kit/design/Arranging.h"
#include "sample/kit/events/Showing.h"
#include "sample/kit/objects/Charts.h"
#include "sample/kit/objects/Crosstab.h"
#include "sample/kit/objects/Forms.h"
#include "sample/kit/objects/Inputs.h"
#include "sample/kit/objects/Notes.h"
#include "sample/kit/objects/Selections.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/pictures/Chart.h"
#include "sample/kit/store/Assets.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The object whose info the event carries.
Object& senderOf(const Exchange& x)
{
    // The name is the text of absoluteName inside info. A name that the sheet doesn't have makes
    // object() throw, so callers always get a real object.
    return x.sheet().object(x.event.object("info").child(u"absoluteName").text);
}

// The forms that are filtered by an object: those on the same table, and those with its value in their
// condition.
std::vector<Object*> formsBehind(Sheet& sheet, const Object& object)
{
    // The pointers lead into sheet.objects, so they hold only until an object is added or removed.
    std::vector<Object*> forms;
    for (Object& form : sheet.objects) {
        // Only a selection filters through a shared table. Anything else must be named in the
        // condition, by a colon and the last part of its name: "Panel.Region" is looked for as
        // ":Region".
        const bool filters = object.isSelection() && object.get("from") == form.get("from");
        if (form.is(Kind::Form) &&
            (filters || form.get("where").contains(u':' + object.name.section(u'.', -1))))
            forms.push_back(&form);
    }
    return forms;
}

// Drops the unsaved rows of these forms. The client has already asked the user.
void dropDraftsBehind(Sheet& sheet, const Object& object)
{
    for (Object* form : formsBehind(sheet, object))
        dropDraft(*form);
}

void select(const Exchange& x)
{
    // One event can name several objects, such as "A::B". Each gets the same list, and the same
    // choice between setting and reversing.
    for (const QString& name : x.event.text("objectId").split(u"::"_s)) {
        Object& object = x.sheet().object(name);
        applySelection(x.sheet(), object, x.event.object("sList"), x.event.text("type") == u"reverse");
        dropDraftsBehind(x.sheet(), object);
        // As in takeValue, forgetting what was sent makes the client get the object again, even
        // where its own picture of the selection differs from the result.
        x.sheet().sent.remove(name);
    }
    // Once for all the names, after the last selection has been applied.
    commit(x);
}

void sortOrSearch(const Exchange& x)
{
    Object& object = senderOf(x);
    if (x.event.isOn("nextSort"))
        sortNext(object);
    // An empty search text is kept as an empty list, not as a list with one empty text, so it ends
    // the search.
    object.keep("search",
                x.event.text("search").isEmpty() ? QStringList() : QStringList(x.event.text("search")));
    // What was loaded so far belongs to the former order or search, so loading starts anew.
    object.keep("loaded", {});
    showChanges(x.answer, x.sheet(), object.name);
}

void sendMoreChoices(const Exchange& x)
{
    Object& list = x.object("name");
    // The page begins at the position that the client asks for. An answer to this event carries
    // the choices in binary form behind the command.
    const Choices page = shownChoices(x.sheet(), list, x.event.number("start"));
    // Remembered with the list, so that later answers know how far the client has got.
    // sortOrSearch empties it again.
    list.keepText("loaded", page.loaded);
    Bytes form;
    page.write(form, looksOf(x.sheet(), list));
    x.answer.add(sheetCommand("GetSelectionMore"), form);
}

void sendNodes(const Exchange& x)
{
    // Empty parts are dropped before the paths are used and sent back, so the paths and the nodes
    // in the answer have the same count and order, and belong together by position.
    const QStringList paths = x.event.text("ppaths").split(u',', Qt::SkipEmptyParts);
    std::vector<Element> nodes;
    for (const QString& path : paths)
        nodes.push_back(nodeAt(x.sheet(), x.object("name"), path));
    Element command = sheetCommand("GetSelectionNodes");
    put(command, "paths", textList(paths));
    put(command, "nodes", itemList(std::move(nodes)));
    x.answer.add(command);
}

void openInContainer(const Exchange& x)
{
    const QStringList names = x.event.text("children").split(u'/', Qt::SkipEmptyParts);
    // A child without a state of its own counts as closed, since value() gives an empty text
    // beyond the end. With children "A/B" and status "true", A opens and B closes.
    const QStringList states = x.event.text("status").split(u'/');
    for (qsizetype i = 0; i < names.size(); ++i)
        x.sheet().object(names[i]).keepText("open", states.value(i) == u"true");
    // The container is taken from the first child, as the names are expected to share one. Without
    // names there is no container to give.
    showChanges(x.answer, x.sheet(), names.isEmpty() ? QString() : x.sheet().object(names.front()).get("in"));
}

void moveInContainer(const Exchange& x)
{
    Object& container = x.object("name");
    QStringList order;
    for (const Object* child : x.sheet().childrenOf(container))
        order << child->name;
    // A missing index becomes -1 and is refused below, instead of moving the first row by mistake.
    const int from = x.event.number("index0", -1);
    // This check also proves that the container has children, which the clamp below needs: its
    // upper bound would be -1 otherwise.
    if (x.event.isOn("swapOutSels") || from < 0 || from >= order.size())
        refuse(x, u"this row"_s);
    // The target is brought into the range, because QList::move allows no other. Among four
    // children, a target of 9 becomes 3.
    order.move(from, std::clamp<qsizetype>(x.event.number("index1"), 0, order.size() - 1));
    // The names of all children are kept in their new order, not just the one that moved.
    container.keep("order", order);
    commit(x, container.name);
}

void addNote(const Exchange& x)
{
    // Comes before showOptions, which has to see the new note.
    writeNote(x.sheet(), x.event);
    // The client shows annotations differently depending on whether there are any.
    showOptions(x.answer, x.sheet());
    x.answer.add(message(Level::Ok));
    commit(x);
}

void removeNotes(const Exchange& x)
{
    for (const QString& name : x.event.text("names").split(u'/'))
        removeNote(x.sheet(), name);
    // The notes are gone by now, so the options that follow can tell whether there are others
    // left.
    commit(x);
    showOptions(x.answer, x.sheet());
}

void applyInfo(const Exchange& x)
{
    // The kind of the object decides which part of the info is taken over. Kinds that match no
    // branch are refused, so a new kind needs a branch here.
    Object& object = senderOf(x);
    const Element& info = x.event.object("info");
    if (object.is(Kind::Calendar)) {
        // The dates from before are compared with those after, so that an info that leaves the
        // dates alone doesn't cost the user unsaved rows.
        const QStringList dates = object.kept("dates");
        applyCalendar(object, info);
        if (object.kept("dates") != dates)
            dropDraftsBehind(x.sheet(), object);
    } else if (object.isTable()) {
        // Moving columns comes first, so when it throws, nothing else of the info has been applied
        // to the table.
        try {
            moveColumns(x.sheet(), object, info);
        } catch (const Fault&) {
            // The client already shows the change, so it has to be taken back.
            showChanges(x.answer, x.sheet(), object.name);
            // Passed on after the correction, so that the user is also told why.
            throw;
        }
        applyTableInfo(object, info);
        // Gives the client back the row index that it sent, with the column index at 0.
        x.answer.add(sheetCommand(
            "ResetDataIndex",
            {{"__ID__", x.id}, {"name", object.name}, {"oindex", x.event.number("oindex")}, {"ocindex", 0}}));
    } else if (object.is(Kind::NoteBox, Kind::NoteLine)) {
        changeNote(x.sheet(), object, info);
        x.answer.add(message(Level::Ok));
    } else if (object.is(Kind::Chart)) {
        takeAxisSizes(x.sheet(), object, info);
        takeLegendPlace(object, info);
    } else if (object.is(Kind::Filters)) {
        object.keepText("ratio", info.attribute(u"ratio"));
    } else if (object.isSelection() && object.has("in") && info.attribute(u"listHeight").toInt() > 0) {
        // toInt gives 0 for a missing or unreadable height, so such an info falls through to the
        // branches below, as does a selection outside a container.
        object.keepText("rows", info.attribute(u"listHeight"));
    } else if (object.is(Kind::Upload)) {
        object.keepText("value", info.attribute(u"fileName"));
    } else {
        refuse(x, object.name);
    }
    commit(x, object.name);
}

// Whether the user is asked before this filters a form that has unsaved rows. A client doesn't do so for
// texts, and what waits for a button filters nothing until then.
bool isAskedAbout(const Object& object)
{
    // The waiting only matters for inputs, so a selection is asked about whatever its settings
    // say.
    return !object.is(Kind::Input) && !(object.isInput() && object.isOn("waits"));
}

// Forms that are about to be saved keep their drafts.
Object& takeValue(Sheet& sheet, const Event& event, const QStringList& saved = {})
{
    Object& input = sheet.object(event.text("name"));
    // The client must learn the present value, whether the new one was accepted or not.
    sheet.sent.remove(input.name);
    // setInput overwrites this, and it is needed twice: to see whether anything has changed, and
    // to take the change back.
    const QStringList before = input.kept("value");
    setInput(sheet, input, event.xml.child(u"values").texts());
    // The answer of isAskedAbout is the same for each form, so one call either drops drafts or
    // checks for them. When it throws, all drafts are still there.
    for (Object* form : formsBehind(sheet, input)) {
        if (isAskedAbout(input)) {
            dropDraft(*form);
        } else if (hasDraft(*form) && !saved.contains(form->name) && input.kept("value") != before) {
            // Restored before throwing, or else the refused value would filter the form from now
            // on.
            input.keep("value", before);
            throw Fault{u"Save the changes in \"%1\" first."_s.arg(form->get("title", form->name))};
        }
    }
    return input;
}

void save(const Exchange& x, const Object& button)
{
    Sheet& sheet = x.sheet();
    // All queries are gathered before the first one runs, so a form or a statement that can't be
    // turned into queries throws while nothing is stored yet.
    QList<Query> queries;
    for (const QString& form : button.all("saves"))
        queries << savesOf(sheet, sheet.object(form)).queries;
    // Counted before the button's own statements are added: with four queries from forms and one
    // statement, five run, but rows is 4.
    const qsizetype rows = queries.size();
    for (const QString& sql : button.all("run"))
        queries << sheet.queryFor(button, sql);
    // When this throws, the drafts and the history below stay as they are, and the user can try
    // again.
    sheet.data.runAll(queries);
    // Stored rows can't be undone, and an old draft must not be stored a second time.
    for (const QString& form : button.all("saves"))
        dropDraft(sheet.object(form));
    sheet.history.clear();
    // No step is left in the history, so the point stands before the first one.
    sheet.point = -1;
    // Reached only after the queries have run, so it reports nothing that wasn't stored.
    x.store.receive("saved", {{"dashboard", sheet.path}, {"button", button.name}, {"rows", rows}});
}

void click(const Exchange& x)
{
    const Object& object = x.object("name");
    // Links and pop-ups are handled by the client.
    if (!object.is(Kind::Submit))
        return;
    // Values that the client has held back come along with the click. They are taken before
    // saving, because the queries of the button may depend on them. The forms that this button
    // saves are passed on, so their drafts don't block a text.
    for (const Element& queued : x.event.xml.child(u"events").children)
        takeValue(x.sheet(), Event(queued), object.all("saves"));
    // Only the name of the uploaded file becomes the value here.
    for (const Element& upload : x.event.xml.child(u"uploadInfos").children)
        x.sheet().object(upload.child(u"absoluteName").text).keepText("value", upload.attribute(u"fileName"));
    // When one of the values above is turned down, the exception skips this, and nothing is
    // stored.
    save(x, object);
    commit(x, object.name);
}

void checkForms(const Exchange& x)
{
    const Object& asker = x.object("aname");
    // A container clears all filters.
    const bool wouldLose = std::ranges::any_of(x.sheet().objects, [&](const Object& object) {
        // These are the same tests that takeValue relies on, so the client asks the user when a
        // draft would be dropped without a word. They must change together.
        return (&object == &asker || (asker.is(Kind::Filters) && object.isSelection())) &&
               isAskedAbout(object) &&
               std::ranges::any_of(formsBehind(x.sheet(), object),
                                   [](const Object* form) { return hasDraft(*form); });
    });
    // The action, the value and the selection go back as they came, beside the answer to the
    // question.
    x.answer.add(sheetCommand("CheckFormData", {{"changed", wouldLose ? "dataChanged" : "dataNoChanged"},
                                                {"action", x.event.text("action")},
                                                {"value", x.event.text("value")},
                                                {"selected", x.event.text("selected")}}));
}

void checkBeforeClosing(const Exchange& x)
{
    // Any draft counts here, whether or not something filters its form, since closing loses them
    // all.
    const bool wouldLose = std::ranges::any_of(x.sheet().objects, hasDraft);
    x.answer.add(sheetCommand("GetWritebackPending", {{"__ID__", x.id}, {"Value", wouldLose}}));
}

void editForm(const Exchange& x)
{
    // The client's row 3 is row 2 here. A missing row becomes -2, which is no row at all.
    Object& form = x.object("name");
    // The client counts the header as a row.
    const int row = x.event.number("row", -1) - 1;
    // Comes ahead of all that the changes below add to the answer.
    x.answer.add(sheetCommand(
        "ResetDataIndex",
        {{"__ID__", x.id}, {"name", form.name}, {"oindex", x.event.number("start")}, {"ocindex", 0}}));
    try {
        // An event may edit, add and delete at once. Editing comes first, while the row number
        // still means the row that the client saw.
        if (x.event.isOn("isEdit"))
            editCell(x.sheet(), form, row, x.event.number("col", -1), x.event.text("val"));
        // The flag counts as 0 or 1: for the client's row 3, the new row goes to 2, or to 3 when
        // it is appended.
        if (x.event.isOn("isAdd"))
            addRow(x.sheet(), form, row + x.event.isOn("isAppend"));
        for (const QString& number : x.event.text("rows").split(u',', Qt::SkipEmptyParts))
            deleteRow(x.sheet(), form, wholeNumber(number) - 1);
    } catch (const Fault&) {
        // The client already shows the change, so it has to be taken back.
        showChanges(x.answer, x.sheet(), form.name);
        throw;
    }
    commit(x, form.name);
}

// The cells of an embedded table are stored at once. An event without cells gives those that this user has
// edited their former values back.
void editEmbedded(const Exchange& x)
{
    Sheet& sheet = x.sheet();
    const Object& table = x.object("tableName");
    if (!table.is(Kind::Embedded))
        refuse(x, table.name);
    // Holds the queries that bring back the former values of this table. It is a reference, so the
    // assignment below changes the sheet. The first event for a table starts with an empty list.
    QList<Query>& resets = sheet.resets[table.name];
    // Cells are edited in a copy, whose draft only serves to derive the queries. The table in the
    // sheet never gets a draft, so there is nothing to take back when a cell is refused.
    Object edited = table;
    try {
        // The cells are numbered without gaps, as ref0 with data0, ref1 with data1. The first
        // number without an element ends the loop.
        for (int i = 0; !x.event.object(u"ref%1"_s.arg(i)).name.isEmpty(); ++i) {
            const Element& cell = x.event.object(u"ref%1"_s.arg(i));
            editCell(sheet, edited, wholeNumber(cell.attribute(u"row"), -1),
                     indexOf(table.fields("column"), cell.text), x.event.text(u"data%1"_s.arg(i)));
        }
        const Saves saves = savesOf(sheet, edited);
        // A copy without a draft means that no cell came, so the former values are restored.
        sheet.data.runAll(hasDraft(edited) ? saves.queries : resets);
        // New resets go in front, so the latest edit is undone first. After 5 became 7 and then 9,
        // they set 7 and then 5, which leaves the oldest value. Assigned only after the queries
        // have run, so a failure keeps the old list.
        resets = hasDraft(edited) ? saves.resets + resets : QList<Query>();
    } catch (const Fault&) {
        showChanges(x.answer, sheet, table.name);
        throw;
    }
    commit(x, table.name);
}

void changeTab(const Exchange& x)
{
    const Object& child = x.object("compName");
    // The container keeps just the last part of the child's name: for "Tabs.Sales" it keeps
    // "Sales".
    x.sheet().object(child.get("in")).keepText("tab", child.name.section(u'.', -1));
    showChanges(x.answer, x.sheet());
}

void sortColumn(const Exchange& x)
{
    Object& table = x.object("tableName");
    const Element& column = x.event.object("column");
    // The column carries its attribute either itself or in a dataRef inside it. An element without
    // a name means that there is no dataRef.
    sortTable(x.sheet(), table,
              (column.child(u"dataRef").name.isEmpty() ? column : column.child(u"dataRef"))
                  .attribute(u"attribute"));
    commit(x, table.name);
}

void drillInto(const Exchange& x)
{
    // Just "+" passes true. Any other text, or none, means the opposite direction.
    drill(x.object("name"), x.event.text("field"), x.event.text("drillOp") == u"+");
    commit(x, x.event.text("name"));
}

void sendChartAreas(const Exchange& x)
{
    const Object& chart = x.object("name");
    // The size of the chart's own box is used when the event asks for none.
    const QSize size = sizeOf(x.event.text("requiredSize"), chart.box.size());
    // Without areas, the client shows where fields can be dropped.
    const bool isBound = !x.sheet().isDesigned || chart.has("source");
    const QByteArray tree =
        isBound ? areaTreeOf({x.sheet(), chart, size, scaleFor(x.sheet(), chart, size)}) : QByteArray();
    // Turned into UTF-8 before it is measured, since the length written below counts bytes, not
    // characters.
    const QByteArray info = infoOf(x.sheet(), chart).toXml().toUtf8();
    const Element command = sheetCommand("SetChartArea", {{"__ID__", x.id}});
    // The client reads this form by position: the tree with its length or a mark for none, two
    // absent parts, a present one, two flags, and the info with its length. Changing the order or
    // leaving out a mark shifts everything behind it.
    Bytes form = binaryKeys(command);
    (isBound ? form.present().int32(tree.size()).raw(tree) : form.absent()).absent(2).present();
    // The first flag says that points are zoomed in on or excluded, the second that this chart is
    // the source of brushing.
    form.flag(!(chart.kept("zoom") + chart.kept("excluded")).isEmpty()).flag(!chart.kept("brush").isEmpty());
    x.answer.add(command, form.int32(info.size()).raw(info));
}

void brush(const Exchange& x)
{
    Object& chart = x.object("name");
    // Worked out before the old brushes are cleared, so if it throws, they remain.
    const Points points = pointsOf(x.sheet(), chart, x.event.text("selected"));
    // Only one chart at a time can be the source of brushing.
    for (Object& other : x.sheet().objects)
        other.keep("brush", {});
    // Has to follow the loop, which clears this chart as well. Without points, brushing ends
    // everywhere.
    keepPoints(chart, "brush", points);
    commit(x, chart.name);
}

void zoom(const Exchange& x)
{
    Object& chart = x.object("name");
    const Points points = pointsOf(x.sheet(), chart, x.event.text("selected"));
    // Three cases follow. Points to exclude join those excluded before, and the zoom stays. Points
    // without the flag replace the zoom, and the exclusions stay. No points at all clear both,
    // even with the flag set.
    const bool excludes = x.event.isOn("exclude") && !points.isEmpty();
    if (excludes || points.isEmpty())
        keepPoints(chart, "excluded", excludes ? keptPoints(chart, "excluded") + points : Points());
    if (!excludes)
        keepPoints(chart, "zoom", points);
    commit(x, chart.name);
}

void sortAxis(const Exchange& x)
{
    const QString order = x.event.text("sortOp");
    // Anything but the two known orders is kept as an empty text, which ends the sorting.
    x.object("name").keepText("order", order == u"Asc" || order == u"Desc" ? order : QString());
    commit(x, x.event.text("name"));
}

// Shows a tip beside the finger, but within the screen. Objects inside it are placed relative to its corner.
void showTip(const Exchange& x, const Object& tip)
{
    Sheet& sheet = x.sheet();
    // The boxes read below must be up to date before places and sizes are derived from them.
    sheet.layOut();
    // Describes an object at a place of its own instead of the one in the sheet. Its offsets are
    // zeroed, and what it says about being visible is removed.
    const auto shown = [&](const Object& object, QPoint place) {
        Element info = infoOf(sheet, object)
                           .set({{"pixelX", place.x()},
                                 {"pixelY", place.y()},
                                 {"pixelOffX", 0},
                                 {"pixelOffY", 0}});
        std::erase_if(info.children, [](const Element& child) { return child.name == u"visible"; });
        return info;
    };
    // With a touch at 900, room for 1000 and a tip of 300, the tip starts at 700. If the tip is
    // larger than the room, the difference is negative and it starts at 0.
    const auto fit = [&](const Word& at, const Word& room, int size) {
        return std::max(std::min(x.event.number(at), x.event.number(room, sheet.screen.width) - size), 0);
    };
    Element children = element("childInfos");
    // A child at 120, 80 in a tip at 100, 50 is placed at 20, 30.
    for (const Object* child : sheet.childrenOf(tip))
        children.add(shown(*child, child->box.topLeft() - tip.box.topLeft()));
    Element command = sheetCommand("ShowDataTip", {{"__ID__", x.id},
                                                   {"condition", x.event.text("conds")},
                                                   {"pName", x.event.text("objName")},
                                                   {"actualWidth", tip.box.width()},
                                                   {"actualHeight", tip.box.height()}});
    command.add(element("info").add(
        shown(tip, {fit("tipX", "w", tip.box.width()), fit("tipY", "h", tip.box.height())})));
    x.answer.add(children.children.empty() ? command : command.add(children));
    // The tables within the tip are sent after the command that shows it.
    for (const Object& object : sheet.objects) {
        if (object.isTable() && sheet.isWithin(object, tip.name))
            showTable(x.answer, sheet, object);
    }
}

void point(const Exchange& x)
{
    Object& source = x.object("objName");
    const QString keys = x.event.text("conds");
    // A chart reads its points from the whole text, a table from cells such as "2X3;4X0", where
    // each pair of numbers names one cell. Other sources have no points.
    Points points = source.is(Kind::Chart) ? pointsOf(x.sheet(), source, keys) : Points();
    for (const QString& cell : source.isTable() ? keys.split(u';', Qt::SkipEmptyParts) : QStringList())
        points << pointAt(x.sheet(), source, wholeNumber(cell.section(u'X', 0, 0)),
                          wholeNumber(cell.section(u'X', 1)));
    // Both uses come as the same event, and only a tip has a place. They are kept under separate
    // keys, so one doesn't overwrite the other.
    const bool isTip = !x.event.text("tipX").isEmpty();
    keepPoints(source, isTip ? "tipped" : "pointed", points);
    // The tip is looked up beside its source: "Panel.Sales" with the tip "Details" leads to
    // "Panel.Details". Without a dot, lastIndexOf gives -1 and the prefix is empty. A source
    // without "tip" names its object under "pop".
    if (isTip)
        showTip(x, x.sheet().object(source.name.left(source.name.lastIndexOf(u'.') + 1) +
                                    source.get("tip", source.get("pop"))));
    else
        showChanges(x.answer, x.sheet());
}

// ---- Filters that a user opens where a chart or a table shows their column.

void openFilter(const Exchange& x)
{
    Sheet& sheet = x.sheet();
    const Object& target = x.object("targetObj");
    // The column is found by its name in the lines that the target shows, so a filter can't be
    // opened for one that isn't there.
    const QString column = propertyOf(x.event.xml.child(u"entry").firstChild(), u"attribute");
    const QStringList lines =
        target.all("x") + target.all("colour") + target.all("row") + target.all("column");
    const auto line =
        std::ranges::find(lines, column, [](const QString& each) { return Field::parse(each).name; });
    if (line == lines.end())
        refuse(x, u"this column"_s);
    // Takes the whole line and the table from the target, so that the filter works on the same
    // data.
    Object filter{Kind::List,
                  numberedName(sheet, "Filter"),
                  {{u"title"_s, column}, {u"column"_s, *line}, {u"from"_s, target.get("from")}}};
    setPlace(filter, cellsAt({}, 3, 6));
    // The filter must be in the sheet before popUp can find it by name. The target refers into the
    // same list, so it is read only above this.
    sheet.objects.push_back(filter);
    popUp(sheet, filter.name, x.event, pixelsOf(x.event.number("x"), x.event.number("y")));
    sheet.layOut();
    commit(x);
}

void moveFilter(const Exchange& x)
{
    // Only filters may be moved through this event. Everything else keeps the place that its
    // author gave it.
    if (!x.event.isOn("adhocFilter"))
        refuse(x, u"anything but filters"_s);
    const QString name = x.event.text("moved");
    // A filter is either stacked onto the target or, for any other option, moved by the offset in
    // the event.
    if (x.event.text("option") == u"group")
        stack(x.sheet(), {name}, x.event.text("target"));
    else
        popUp(x.sheet(), name, x.event, offsetOf(x.event));
    // Boxes are renewed before commit, as in openFilter.
    x.sheet().layOut();
    commit(x);
}

}  // namespace

Handlers objectHandlers()
{
    // The lambdas capture nothing, because Handlers holds plain function pointers.
    // SetInputObjectValue passes no list of saved forms, so a text is turned down when any form
    // behind it has a draft that it would filter. Three events share applyInfo, as all of them
    // carry an info.
    return {
        {u"ApplySelectionList"_s, select},
        {u"SortSelection"_s, sortOrSearch},
        {u"GetSelectionMore"_s, sendMoreChoices},
        {u"GetSelectionNodes"_s, sendNodes},
        {u"ChangeCSComponentStatus"_s, openInContainer},
        {u"UpdateCurrentSelection"_s, moveInContainer},
        {u"ApplyVSAssemblyInfo"_s, applyInfo},
        {u"EditPropertyOver"_s, applyInfo},
        {u"ResizeLineVSAssembly"_s, applyInfo},
        {u"AddAnnotation"_s, addNote},
        {u"RemoveVSAssembly"_s, removeNotes},
        {u"SetInputObjectValue"_s, [](const Exchange& x) { commit(x, takeValue(x.sheet(), x.event).name); }},
        {u"OnClick"_s, click},
        {u"CheckFormData"_s, checkForms},
        {u"GetWritebackPending"_s, checkBeforeClosing},
        {u"EditFormTable"_s, editForm},
        {u"EditEmbeddedTable"_s, editEmbedded},
        {u"ChangeTabState"_s, changeTab},
        {u"LoadTableLens"_s,
         [](const Exchange& x) {
             // A negative start is raised to the first row.
             showRows(x.answer, x.sheet(), x.object("name"), std::max(x.event.number("start"), 0));
         }},
        {u"LoadTableLensCount"_s,
         [](const Exchange& x) { showRowCount(x.answer, x.sheet(), x.object("name")); }},
        {u"SortVSColumn"_s, sortColumn},
        {u"Drill"_s, drillInto},
        {u"GetChartArea"_s, sendChartAreas},
        {u"Brush"_s, brush},
        {u"Zoom"_s, zoom},
        {u"SortAxis"_s, sortAxis},
        {u"GetTipView"_s, point},
        {u"AdhocFilter"_s, openFilter},
        {u"VSLayout"_s, moveFilter}};
}

}  // namespace sample
