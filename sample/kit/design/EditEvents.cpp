/*
 * Turns the edits that a client sends as events into changes of the open sheet. A table, edits(),
 * maps kinds of events to functions, and editHandlers() registers one wrapper, edit(), for all of
 * these kinds. The wrapper looks the function up, runs it, fits the containers, remembers an undo
 * point and sends the changed objects. The functions may throw a Fault halfway through their work,
 * because the wrapper then returns the sheet to its remembered state. A "Multi" event runs the
 * same functions for its nested events within a single pass of the wrapper. The two preview
 * handlers call remember() and showDraft() themselves instead.
 */
#include "sample/kit/design/Arranging.h"
#include "sample/kit/design/Bindings.h"
#include "sample/kit/design/Drafts.h"
#include "sample/kit/design/Toolbox.h"
#include "sample/kit/events/Authoring.h"
#include "sample/kit/objects/Charts.h"
#include "sample/kit/objects/Crosstab.h"
#include "sample/kit/objects/Links.h"
#include "sample/kit/objects/Selections.h"
#include "sample/kit/objects/Tables.h"
#include "sample/kit/store/Assets.h"
#include "sample/kit/store/Files.h"
#include "sample/kit/wire/Fault.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The objects that an event names. They are always sent back, since the client often shows an edit before it
// is confirmed.
QStringList namedIn(const Event& event)
{
    // The keys hold one name or several with slashes between them. An empty text splits into one
    // empty name, and an object may be named under two keys, so the list can hold empty names and
    // duplicates.
    QStringList names = {event.object("info").child(u"absoluteName").text};
    for (const char* key : {"name", "names", "tname", "moved", "tableName"})
        names << event.text(key).split(u'/');
    // A "Multi" event names its objects only in the events inside it, so these are searched as
    // well, at any depth.
    for (const Element& nested : event.nested())
        names << namedIn(Event(nested));
    return names;
}

using Edit = void (*)(const Exchange&, Sheet&);
// Declared ahead because edit() and editEach() look functions up in this table, while the table
// itself refers to editEach().
const QHash<QString, Edit>& edits();

// Edits a design, which is one step, also when the message has several events. If any of them is refused,
// nothing stays of it.
void edit(const Exchange& x)
{
    Sheet& sheet = x.sheet();
    try {
        // The lookup can't give a null function, since editHandlers() registers edit() for the
        // keys of this very table and for nothing else.
        edits()[x.event.kind()](x, sheet);
        // Stands inside the try block, so that a Fault from fitting the containers undoes the edit
        // too.
        fitContainers(sheet);
    } catch (const Fault&) {
        // The sheet must be put back before showDraft(), or the client would be sent the half-done
        // edit. The Fault is thrown on afterwards, so that the caller still learns of the refusal.
        sheet.step(0);
        showDraft(x, namedIn(x.event));
        throw;
    }
    // One edit of several objects comes as an event for each. The last one ends the step.
    if (x.event.text("undoable") != u"false")
        sheet.remember();
    // Comes after remember(), because the undo points are sent along with the objects and should
    // include this step.
    showDraft(x, namedIn(x.event));
    x.answer.add(message(Level::Ok));
    // Previews of this sheet are outdated now.
    x.answer.setText("autorefresh.value", true);
}

// Also serves as a distance: move() takes the same two numbers as the way to go when they aren't
// given in pixels.
QPoint cornerOf(const Event& event)
{
    return pixelsOf(event.number("x"), event.number("y"));
}

// Binds a table, and widens it so that all columns have room.
void bindTable(const Exchange& x, Object& table, const Binding& binding)
{
    // Binding comes first, since the widths below are those of the columns that the table has
    // afterwards.
    bind(table, binding, draftOf(x).design.sources);
    int width = 0;
    for (const Field& field : table.fields("column"))
        width += field.leastWidth();
    QRect box = placeOf(table);
    // Rounds the needed width up to whole columns and never makes the table narrower. If
    // kColumnWidth were 70, a need of 150 would give (150 + 69) / 70 * 70 = 210, and a table that
    // is 280 wide already would stay so.
    box.setWidth(std::max(box.width(), (width + kColumnWidth - 1) / kColumnWidth * kColumnWidth));
    setPlace(table, box);
}

// ---- Drops.

// Several dropped columns become a table. A single one becomes the kind of selection that fits it.
Object& addColumns(const Exchange& x, Sheet& sheet, const std::vector<Element>& entries, QPoint corner)
{
    // A field that is dragged out of the pane for a chart names its table by another key.
    Binding binding{propertyOf(entries.front(), u"assembly") + propertyOf(entries.front(), u"table")};
    // Refers into the binding, so what the loop appends is part of it when it is bound below.
    QList<Binding::Use>& columns = binding.uses[u"column"_s];
    Fields dropped;
    // The first entry decides for the whole drop. If it is a table, the other entries are ignored
    // and all fields that presentFields() offers are taken.
    const bool isWhole = isOf(entries.front(), Asset::Table);
    const Design& design = draftOf(x).design;
    for (const Source& source : design.sources) {
        if (source.name != binding.source)
            continue;
        // The loop goes over the fields of the source and not over the entries, so the columns end
        // up in the order of the source, whatever the order in which they were picked.
        for (const Field& field : isWhole ? presentFields(x, design, source) : source.fields) {
            const auto names = [&](const Element& entry) {
                return propertyOf(entry, u"attribute") == field.name;
            };
            if (!isWhole && std::ranges::none_of(entries, names))
                continue;
            dropped << field;
            columns << Binding::Use{field.name};
        }
        break;
    }
    // Reached when the design has no source of that name, as well as when none of the entries
    // matches a field.
    if (dropped.isEmpty())
        throw Fault{u"This viewsheet has no such column."_s};
    // A whole table stays a table even if it has a single field.
    if (dropped.size() != 1 || isWhole) {
        Object& table = addTool(sheet, Tool::Table, corner);
        bindTable(x, table, binding);
        return table;
    }
    // Values with an order get a slider with a range, others a list. A single number or date
    // column thus becomes a RangeSlider, a single text column a SelectionList.
    const bool hasOrder = dropped.front().isNumber() || dropped.front().format == u"date";
    Object& filter = addTool(sheet, hasOrder ? Tool::RangeSlider : Tool::SelectionList, corner);
    bind(filter, binding, draftOf(x).design.sources);
    filter.set("title", dropped.front().name);
    return filter;
}

// Judges a drop by its first entry, which is why the caller must make sure that there is one.
Object& addEntries(const Exchange& x, Sheet& sheet, const std::vector<Element>& entries, QPoint corner)
{
    const Element& first = entries.front();
    // The number of the tool is the last part of the path, so a path that ends in "/102" makes a
    // chart. Numbers without a tool are left to addTool(), which throws.
    if (isOf(first, Asset::Component) || isOf(first, Asset::Shape))
        return addTool(sheet, Tool(wholeNumber(first.child(u"path").text.section(u'/', -1))), corner);
    if (!isOf(first, Asset::Column) && !isOf(first, Asset::Table))
        refuse(x, u"anything but columns, tables and the toolbox"_s);
    return addColumns(x, sheet, entries, corner);
}

void drop(const Exchange& x, Sheet& sheet)
{
    const std::vector<Element>& entries = x.event.xml.child(u"entries").children;
    if (entries.empty())
        throw Fault{u"Nothing was dropped."_s};
    // The new object is kept by its name and not by reference, because the calls below take names
    // and may rearrange the objects of the sheet.
    const QString name =
        addEntries(x, sheet, entries,
                   cornerOf(x.event) + QPoint(x.event.number("pixelX"), x.event.number("pixelY")))
            .name;
    // A container takes precedence: if "cname" is given, "option" and "target" aren't looked at.
    if (const QString container = x.event.text("cname"); !container.isEmpty())
        return stack(sheet, {name}, container, x.event.number("idx"));

    const QString option = x.event.text("option"), target = x.event.text("target");
    Object& object = sheet.object(name);
    // QRect::right() is the last pixel inside the box, hence the + 1. For a target at x = 100 that
    // is 200 wide, right() is 299, so an object at x = 40 moves by 299 + 1 - 40 = 260 and begins
    // at 300, just beside it. Its height on the sheet stays as dropped. "down" does the same with
    // bottom() and y.
    if (option == u"right")
        place(sheet, object,
              placeOf(object).translated(placeOf(sheet.object(target)).right() + 1 - placeOf(object).x(), 0));
    else if (option == u"down")
        place(
            sheet, object,
            placeOf(object).translated(0, placeOf(sheet.object(target)).bottom() + 1 - placeOf(object).y()));
    else if (option == u"group")
        stack(sheet, {name}, target);
    else if (option == u"colocate")
        putBehindTabs(sheet, {name}, target);
}

void type(const Exchange& x, Sheet& sheet)
{
    Object& text = addTool(sheet, Tool::Text, cornerOf(x.event));
    // Replaces the size that the toolbox gives to texts by one row of "span" cells.
    setPlace(text, cellsAt(cornerOf(x.event), x.event.number("span", 1), 1));
    text.set("text", x.event.text("data"));
}

// ---- Places.

void move(const Exchange& x, Sheet& sheet)
{
    // The remainder keeps its sign in C++, so 10'030 becomes 30 and -10'030 becomes -30. Distances
    // of 10'000 pixels and more can't be expressed this way.
    const QPoint by = x.event.isOn("pixel")
                          ? QPoint(x.event.number("x") % 10'000, x.event.number("y") % 10'000)
                          : cornerOf(x.event);
    moveBy(sheet, x.event.text("name").split(u'/'), by);
}

// Resizing an object on a tab resizes all tabs.
void resize(const Exchange& x, Sheet& sheet)
{
    Object& object = sheet.object(x.event.text("tname"));
    // Without an "x" only the size changes, and the object keeps its corner.
    const QPoint corner = x.event.text("x").isEmpty() ? placeOf(object).topLeft() : cornerOf(x.event);
    const QRect to = cellsAt(corner, x.event.number("width", 1), x.event.number("height", 1));
    // The given box is that of the object on the tab, while the box of the tabs includes their
    // bar. The top is therefore raised by the height of the bar: if that were 20, a box from y =
    // 100 would give tabs from y = 80.
    if (object.has("in") && sheet.object(object.get("in")).is(Kind::Tabs))
        place(sheet, sheet.object(object.get("in")), to.adjusted(0, -kTabBarHeight, 0, 0));
    else
        place(sheet, object, to);
}

void addFilter(const Exchange& x, Sheet& sheet)
{
    const Element& entry = x.event.xml.child(u"entry").firstChild();
    if (propertyOf(entry, u"sourceType") != u"-1")
        refuse(x, u"filters on a measure"_s);
    // The filter is made at the origin first, as popUp() is what gets the real corner. Its name is
    // copied, so that it doesn't depend on the object staying where it is in the sheet.
    popUp(sheet, QString(addColumns(x, sheet, {entry}, {}).name), x.event, cornerOf(x.event));
}

void layOut(const Exchange& x, Sheet& sheet)
{
    // Without empty parts, a missing "moved" gives no names at all, and the loop below has nothing
    // to look up.
    const QStringList names = x.event.text("moved").split(u'/', Qt::SkipEmptyParts);
    const QString option = x.event.text("option"), target = x.event.text("target");
    // Grouping, tabs and pop-up filters each end the function. Only a plain move gets to the loop
    // below.
    if (option == u"group")
        return stack(sheet, names, target, x.event.number("place", -1));
    if (option == u"colocate")
        return putBehindTabs(sheet, names, target);
    if (x.event.isOn("adhocFilter"))
        return popUp(sheet, names.value(0), x.event, offsetOf(x.event));
    for (const QString& name : names) {
        Object& object = sheet.object(name);
        // A member of a group stays in it when it is moved. From any other container, such as
        // tabs, moving an object takes it out.
        if (object.has("in") && !sheet.object(object.get("in")).is(Kind::Group))
            takeOut(object);
    }
    moveBy(sheet, names, offsetOf(x.event));
}

void changeTab(const Exchange& x, Sheet& sheet)
{
    if (x.event.text("type") != u"MOVE_OUT_TAB")
        refuse(x, x.event.text("type"));
    takeOut(sheet.object(x.event.text("sourceObjName")));
}

// Puts objects into a new group, which lies behind all other objects.
void group(const Exchange& x, Sheet& sheet)
{
    const QStringList names = x.event.text("names").split(u'/');
    const QString name = numberedName(sheet, "Group");
    for (const QString& member : names) {
        // An object whose container is grouped too stays in that container, so that groups nest.
        // For "Group1/Text1" with Text1 inside Group1, only Group1 gets the new group as its
        // container.
        if (!names.contains(sheet.object(member).get("in")))
            sheet.object(member).set("in", name);
    }
    sheet.objects.insert(sheet.objects.begin(), {Kind::Group, name});
}

void remove(const Exchange& x, Sheet& sheet)
{
    QStringList names = x.event.text("names").split(u'/');
    for (Object& object : sheet.objects) {
        // A removed member joins the names, so its own members are treated likewise if they come
        // later in the list. Without "removeChildren" the members stay on the sheet and only leave
        // their container.
        if (names.contains(object.get("in")) && x.event.isOn("removeChildren"))
            names << object.name;
        else if (names.contains(object.get("in")))
            takeOut(object);
    }
    // Erasing waits until the loop is over, since it would invalidate the references and iterators
    // that the loop uses.
    std::erase_if(sheet.objects, [&](const Object& object) { return names.contains(object.name); });
}

void changeLayer(const Exchange& x, Sheet& sheet)
{
    moveToLayer(sheet, x.event.text("names"), x.event.number("idxes"));
}

void lock(const Exchange& x, Sheet& sheet)
{
    x.object("name").set("locked", x.event.isOn("locked") ? "yes" : "");
}

// ---- Copies.

// Pastes objects with everything that they contain. They keep their columns if this sheet has the same table.
// What was cut from this sheet moves.
void paste(const Exchange& x, Sheet& sheet)
{
    // Matches the digits at the end of a name, so that a copy of "Table12" is numbered anew from
    // "Table".
    static const QRegularExpression number(u"\\d*$"_s);
    // The same exchange, but for the sheet that the objects come from. This may be the sheet that
    // they are pasted into.
    const Exchange from{x.event, x.store, x.session, x.answer, x.event.text("sourceID")};
    QStringList copied;
    for (const Element& object : x.event.xml.child(u"objects").children)
        copied << object.child(u"name").text;
    // Holds copies and not references, because the loop at the end appends to the sheet, which may
    // be the one they were read from.
    Objects copies;
    QRect all;
    for (const Object& object : from.sheet().objects) {
        if (!copied.contains(object.name) && !copied.contains(object.get("in")))
            continue;
        // One object without its table refuses the whole paste. Objects that aren't bound pass.
        if (object.has("source") &&
            std::ranges::count(draftOf(x).design.sources, object.get("from"), &Source::table) == 0)
            throw Fault{u"This viewsheet doesn't have the table of %1."_s.arg(object.name)};
        copied << object.name;
        copies.push_back(object);
        all |= placeOf(object);
    }
    // Moves the common box of all copies to the corner, which keeps their distances. With objects
    // at (50, 80) and (120, 40) the box begins at (50, 40). Pasted at (200, 200), they move by
    // (150, 160) to (200, 240) and (270, 200).
    const QPoint offset = cornerOf(x.event) - all.topLeft();
    // Only a cut within one sheet moves the objects themselves, which keep their names and ids.
    // What was cut from another sheet is copied here, and that sheet isn't changed.
    if (x.event.isOn("cut") && from.id == x.id) {
        QStringList moved;
        for (const Object& object : copies) {
            // Objects stay in a container that moves with them, and leave one that stays behind.
            if (!copied.contains(object.get("in")))
                takeOut(sheet.object(object.name));
            moved << object.name;
        }
        return moveBy(sheet, moved, offset);
    }
    // Maps old names to new ones, so that copies refer to the copy of their container and not to
    // the original.
    QHash<QString, QString> names;
    for (Object& copy : copies) {
        const QString name = numberedName(sheet, QString(copy.name).remove(number));
        copy.id = Object::newId();
        names[copy.name] = name;
        copy.name = name;
        // Gives an empty name if the container wasn't copied, so the copy then stands on its own.
        copy.set("in", names.value(copy.get("in")));
        setPlace(copy, placeOf(copy).translated(offset));
        // Each copy is appended at once, so that numberedName() sees its name when it looks for
        // the next one.
        sheet.objects.push_back(copy);
    }
}

// ---- Names, texts and columns.

void rename(Sheet& sheet, const QString& from, const QString& wanted)
{
    // An unchanged name returns early, before the test for duplicates, which would find the object
    // itself. takeInfo() depends on this, as it calls rename() after every edit.
    const QString to = checkedName(wanted);
    if (to == from)
        return;
    if (to.contains(u'.') || std::ranges::count(sheet.objects, to, &Object::name) > 0)
        throw Fault{u"The name %1 is taken, or holds a full stop."_s.arg(to)};
    // The members are found through the old name, so this has to happen before the object gets its
    // new one.
    for (const Object* member : sheet.childrenOf(sheet.object(from)))
        sheet.object(member->name).set("in", to);
    for (Object& other : sheet.objects) {
        renameIn(other.state, from, to);
        if (other.get("on") == from)
            other.set("on", to);
    }
    // Comes last, because the lookups above still need the old name.
    sheet.object(from).name = to;
}

// Reads a place from an info. Two places can only be compared if both were read with the same
// isInPixels, since one way gives whole cells and the other exact pixels.
QRect placeIn(const Element& info, bool isInPixels)
{
    const auto number = [&](QStringView name) { return wholeNumber(info.attribute(name)) % 10'000; };
    const QPoint corner = pixelsOf(number(u"x"), number(u"y"));
    if (!isInPixels)
        return cellsAt(corner, number(u"width"), number(u"height"));
    return {corner + QPoint(number(u"pixelOffX"), number(u"pixelOffY")),
            QSize(number(u"pixelWidth"), number(u"pixelHeight"))};
}

// The ends are stored as shares of the line's box, since the box may be smaller on another screen.
void takeEnds(Object& line, const Element& info)
{
    const QRect box = placeOf(line);
    // In a box that is 200 wide, a position of 50 becomes 0.25. Positions outside the box are
    // moved to its edge, so 250 becomes 1.
    const auto share = [&](QStringView name, int length) {
        return QString::number(std::clamp(wholeNumber(info.attribute(name)) / double(length), 0.0, 1.0));
    };
    line.set("ends", QStringList{share(u"startPosX", box.width()), share(u"startPosY", box.height()),
                                 share(u"endPosX", box.width()), share(u"endPosY", box.height())}
                         .join(u' '));
}

void takeLinks(const Exchange& x, Object& object, const QStringList& links)
{
    if (object.is(Kind::Crosstab))
        refuse(x, u"links in crosstabs"_s);
    // The old links go first, since the new ones are appended below as one setting each under the
    // same key. If a link is refused after this, edit() restores the old ones.
    object.set("link", {});
    for (const QString& line : links) {
        const QString target = partsOf(line).value(1);
        // A target with "://" is taken as an address on the web without a check. Anything else
        // must be a dashboard of the repository.
        if (!target.contains(u"://") && !x.store.repository.isDashboard(target))
            throw Fault{u"There is no dashboard %1."_s.arg(target)};
        object.settings.emplace_back(u"link"_s, line);
    }
}

// Finds out what was edited, which is whatever differs between this info and the one that the client had.
void takeInfo(const Exchange& x, Sheet& sheet)
{
    const Element& info = x.event.object("info");
    Object& object = sheet.object(info.child(u"absoluteName").text);
    // Must be taken before the first change, as it is what the info of the client is compared with
    // throughout.
    const Element before = infoOf(sheet, object);
    // Sets a text only if the client changed it, so that an edit of something else doesn't write
    // it.
    const auto takeText = [&](const char* key, const auto& textIn) {
        if (textIn(info) != textIn(before))
            object.set(key, textIn(info));
    };
    takeText("script", [](const Element& each) { return each.child(u"script").text; });
    takeText("title", [](const Element& each) { return each.child(u"titleInfo").child(u"titleValue").text; });
    takeText("text", [](const Element& each) {
        return each.child(u"textValue").text + each.child(u"labelName").text;
    });
    if (const QStringList links = linksIn(object, info); links != linksIn(object, before))
        takeLinks(x, object, links);
    const bool isInPixels = !info.attribute(u"pixelWidth").isEmpty();
    // Applies the differences of the four edges to the real place instead of taking over the new
    // box. If only the right edge lies 40 pixels further, the object gets 40 pixels wider and its
    // other edges stay exactly where they were. The place of a table isn't taken from here.
    if (const QRect from = placeIn(before, isInPixels), to = placeIn(info, isInPixels);
        from != to && !object.isTable())
        place(sheet, object,
              placeOf(object).adjusted(to.left() - from.left(), to.top() - from.top(),
                                       to.right() - from.right(), to.bottom() - from.bottom()));
    if (object.is(Kind::Calendar))
        applyCalendar(object, info);
    if (object.is(Kind::Chart)) {
        takeChartFormats(object, info);
        takeAxisSizes(sheet, object, info);
        takeLegendPlace(object, info);
        takeChartType(object, info);
    }
    // Follows the change of place above, since the ends are computed as shares of the box that the
    // line has now.
    if (object.is(Kind::Line))
        takeEnds(object, info);
    // The widths that it was given must go on following its size.
    const bool isSorted =
        object.is(Kind::Crosstab) && applyCrosstabOrder(object, info.child(u"VSCrosstabInfo"));
    if (!isSorted && object.isTable() && x.event.name() == u"EditPropertyOverEvent" &&
        !x.event.text("oindex").isEmpty())
        applyTableInfo(object, info);

    // Compares what both infos say, so that an edit that leaves the columns alone doesn't bind
    // again. Tables go through bindTable() to get room for new columns.
    if (const Binding binding = bindingIn(object, info); binding != bindingIn(object, before)) {
        if (object.isTable())
            bindTable(x, object, binding);
        else
            bind(object, binding, draftOf(x).design.sources);
    }
    // Renaming is the last step, and gets a copy of the name, because rename() overwrites the
    // original while it still uses the old one.
    rename(sheet, QString(object.name), info.child(u"name").text);
}

void takeName(const Exchange& x, Sheet& sheet)
{
    rename(sheet, x.event.text("oname"), x.event.text("nname"));
}

void format(const Exchange& x, Sheet& sheet)
{
    const Element& part = x.event.object("dataPath");
    const Format chosen = Format::read(x.event.object("format").child(u"userFormat").firstChild());
    // Without a "dataPath" the format is meant for the whole object, otherwise for the part that
    // the path describes.
    for (const QString& name : x.event.text("names").split(u'/'))
        sheet.object(name).setFormat(part.name.isEmpty() ? Path{Path::Whole} : Path::read(part), chosen);
}

// The name of a group mustn't equal one of the other values.
void checkGroupName(const Exchange& x)
{
    const Object& object = x.object("assembly");
    const QString name = x.event.text("name");
    for (const char* key : {"row", "column", "x", "colour"}) {
        for (const Field& field : object.fields(key)) {
            // Asks the data whether the field has the name as a value. A group "Other" is refused,
            // for example, if "Other" occurs in a row field.
            const Condition isCalledSo = among(object, {{{field.name, name}}});
            if (!x.store.data.run(select(x.sheet(), object, {field}, isCalledSo, 1)).isEmpty())
                throw Fault{u"There is a %1 %2 already."_s.arg(field.name, name)};
        }
    }
    x.answer.add(message(Level::Ok));
}

void removeColumns(const Exchange& x, Sheet& sheet)
{
    Object& table = x.object("tableName");
    Binding binding = bindingIn(table, infoOf(sheet, table));
    // The columns are numbered from 0, and the first number that is missing ends the loop.
    for (int i = 0; !x.event.object(u"column%1"_s.arg(i)).name.isEmpty(); ++i) {
        const Element& column = x.event.object(u"column%1"_s.arg(i));
        // The client may have renamed it just before.
        const QString alias = column.child(u"alias").text;
        binding.uses[u"column"_s].removeAll({alias.isEmpty() ? nameIn(column) : alias});
    }
    bindTable(x, table, binding);
}

// Somebody tries other columns in a preview, which forgets them when it is refreshed.
void bindInPreview(const Exchange& x)
{
    static const Handlers others = objectHandlers();
    const Element& info = x.event.object("info");
    Sheet& sheet = x.sheet();
    Object& table = sheet.object(info.child(u"absoluteName").text);
    // Only a change of columns in a plain table is handled here. Everything else goes to the usual
    // handler of this event.
    if (!table.is(Kind::Table) || bindingIn(table, info) == bindingIn(table, infoOf(sheet, table)))
        return others[u"ApplyVSAssemblyInfo"_s](x);
    bindTable(x, table, bindingIn(table, info));
    // This handler doesn't run inside edit(), so it has to set the undo point and send the table
    // itself.
    sheet.remember();
    showDraft(x, {table.name});
}

void removeInPreview(const Exchange& x)
{
    removeColumns(x, x.sheet());
    x.sheet().remember();
    showDraft(x, {x.event.text("tableName")});
}

// A list of a container becomes a slider, and a slider a list.
void convert(const Exchange& x, Sheet&)
{
    Object& object = x.object("name");
    if (!object.is(Kind::List, Kind::Range))
        refuse(x, object.name);
    // The kind decides which of the two it becomes, and the state goes with it, since it was made
    // for the old kind. The binding isn't touched.
    object.kind = object.is(Kind::List) ? Kind::Range : Kind::List;
    object.state.clear();
}

void convertToFreehand(const Exchange& x, Sheet& sheet)
{
    Object& table = sheet.object(x.event.object("info").child(u"absoluteName").text);
    if (!table.isTable())
        refuse(x, table.name);
    // Placeholders for missing fields are left out.
    std::erase_if(table.settings, [](const auto& setting) { return setting.second.startsWith(u'|'); });
    // Rows become columns in place, so they keep their position among the settings.
    for (auto& [key, line] : table.settings)
        key = key == u"row" ? u"column"_s : key;
    table.kind = Kind::Freehand;
    // Of the old state only the groups are carried over.
    table.state = {{u"groups"_s, table.kept("groups")}};
    // A table without a source gets an empty binding, in the same way as a new object from the
    // toolbox.
    if (!table.has("source"))
        bind(table, {}, {});
}

void undo(const Exchange& x, Sheet& sheet)
{
    sheet.step(-1);
}

void redo(const Exchange& x, Sheet& sheet)
{
    sheet.step(1);
}

void editEach(const Exchange& x, Sheet& sheet)
{
    for (const Element& nested : x.event.nested()) {
        const Event event(nested);
        // value() gives a null pointer for unknown kinds, which must not be called. The code
        // relies on refuse() not returning.
        const Edit change = edits().value(event.kind());
        if (!change)
            refuse(x, event.name());
        // The function gets the nested event in place of the outer one, but the same sheet,
        // session and answer. Containers are fitted after each event, so that the next one finds
        // them in their proper size.
        change({event, x.store, x.session, x.answer, x.id}, sheet);
        fitContainers(sheet);
    }
}

const QHash<QString, Edit>& edits()
{
    // A new kind of edit needs an entry here and nothing else, since editHandlers() goes over the
    // keys. Several kinds share takeInfo(), which finds out by itself what has changed.
    static const QHash<QString, Edit> all{{u"Multi"_s, editEach},
                                          {u"DragVSAsset"_s, drop},
                                          {u"NewText"_s, type},
                                          {u"MoveVSAssembly"_s, move},
                                          {u"ResizeVSAssembly"_s, resize},
                                          {u"ResizeLineVSAssembly"_s, takeInfo},
                                          {u"VSLayout"_s, layOut},
                                          {u"AdhocFilter"_s, addFilter},
                                          {u"ChangeVSTab"_s, changeTab},
                                          {u"ChangeLayerIndex"_s, changeLayer},
                                          {u"ChangeLock"_s, lock},
                                          {u"CopyVSAssembly"_s, paste},
                                          {u"EditPropertyOver"_s, takeInfo},
                                          {u"ApplyVSAssemblyInfo"_s, takeInfo},
                                          {u"ChangeChartData"_s, takeInfo},
                                          {u"ChangeChartAesthetic"_s, takeInfo},
                                          {u"DeleteVSColumn"_s, removeColumns},
                                          {u"ConvertCSComponent"_s, convert},
                                          {u"ConvertToCalcTable"_s, convertToFreehand},
                                          {u"RenameVSAssembly"_s, takeName},
                                          {u"ChangeFormat"_s, format},
                                          {u"GroupVSAssembly"_s, group},
                                          {u"RemoveVSAssembly"_s, remove},
                                          {u"VSUndo"_s, undo},
                                          {u"VSRedo"_s, redo}};
    return all;
}

}  // namespace

Handlers previewHandlers()
{
    // Both names are keys of edits() too. These handlers are alternatives for previews and must
    // not be mixed up with those of editHandlers().
    return {{u"ApplyVSAssemblyInfo"_s, bindInPreview}, {u"DeleteVSColumn"_s, removeInPreview}};
}

Handlers editHandlers()
{
    // These two only answer questions. They stay out of edits(), so that they neither set an undo
    // point nor mark previews as outdated.
    Handlers all{{u"CheckDuplicateName"_s, checkGroupName},
                 // Objects never depend on each other here.
                 {u"GetDependingVSAssembly"_s, [](const Exchange& x) {
                      x.answer.add(sheetCommand("GetDependingVSAssembly", {{"__ID__", x.id}, {"names", ""}}));
                  }}};
    for (const QString& name : edits().keys())
        all[name] = edit;
    return all;
}

}  // namespace sample
