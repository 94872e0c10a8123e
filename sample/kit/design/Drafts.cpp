/*
 * Handles viewsheets that authors create, edit, preview and save, and opens saved ones for
 * viewers. An open one consists of a Sheet and a Draft, which the session keeps under the same id;
 * a preview is a Sheet of its own that names its draft in `previewed`. edit registers both and
 * sends the first commands, showDraft sends later changes, and save copies the design and objects
 * into the store. The handler tables at the end connect the client's events to these functions.
 */
#include "sample/kit/design/Drafts.h"

#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/events/Authoring.h"
#include "sample/kit/events/Bookmarks.h"
#include "sample/kit/events/Showing.h"
#include "sample/kit/files/Print.h"
#include "sample/kit/objects/Infos.h"
#include "sample/kit/store/Assets.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr QSize kGrid{60, 100};

// Until the first save, the path of the sheet is only a title, so the entry is a temporary one
// without a place in the repository.
Element entryOf(const Sheet& sheet, const Draft& draft)
{
    return draft.isNamed() ? assetEntryOf(sheet.path, sheet.user)
                           : assetEntry(Scope::Temporary, Asset::Viewsheet, sheet.path);
}

Sheet sheetOf(const Exchange& x, const QString& id, const QString& path, const Objects& objects)
{
    Sheet sheet{id, path, x.session.user, x.store.data, {}, objects};
    sheet.isDesigned = true;
    // Taken here, before callers apply a bookmark or a device's layout, so that it holds the
    // states as the objects came in.
    sheet.initial = sheet.states();
    return sheet;
}

void edit(const Exchange& x, const QString& path, const Objects& objects, const Draft& draft)
{
    const QString id = u"sheet-%1"_s.arg(++x.store.sheetsOpened);
    Sheet& sheet = x.session.sheets.emplace(id, sheetOf(x, id, path, objects)).first->second;
    sheet.isEdited = true;
    // An author's sheet isn't limited by the width of a screen.
    sheet.screen.width = std::numeric_limits<int>::max();
    sheet.remember();
    // Has to be stored before showDraft runs below, which looks it up by this id and throws if
    // there is none.
    x.session.drafts[id] = draft;

    Element grid = baseCommand(
        "InitGrid",
        {{"initing", true}, {"editable", draft.isNamed()}, {"__permission__", "Viewsheet_Write"}});
    put(grid, "entry", entryOf(sheet, draft));
    x.answer.add(withGrid(grid, id, kGrid, {kColumnWidth, kRowHeight}));

    Element options = sheetCommand("SetViewsheetInfo", {{"__ID__", id}});
    put(options, "info",
        element("viewsheetInfo",
                {{"class", "quorvane.uql.viewsheet.ViewsheetInfo"}, {"warningIfNotHitMV", false}}));
    put(options, "assemblyInfo", ownInfoOf(sheet));
    if (!draft.design.base.name.isEmpty())
        put(options, "wentry", draft.design.base);
    x.answer.add(options);
    // The event that opens a sheet came in under another id or none, so this needs an Exchange
    // with the new one.
    showDraft({x.event, x.store, x.session, x.answer, id});

    Element layouts = sheetCommand("SetLayoutInfo", {{"__ID__", id}});
    put(layouts, "layoutInfo", draft.design.layouts);
    x.answer.add(layouts);
}

void create(const Exchange& x)
{
    Design design{x.event.object("entry"), {}, newLayouts()};
    if (isOf(design.base, Asset::Worksheet)) {
        // value() gives an empty list for a worksheet that doesn't exist, so that case ends in the
        // same Fault as a worksheet without tables.
        const Tables tables = x.store.worksheets.value(pathOf(design.base));
        publish(x.store.data, tables, tables, design.sources);
        if (tables.isEmpty())
            throw Fault{u"The worksheet %1 has no tables."_s.arg(pathOf(design.base))};
    } else if (!design.base.name.isEmpty()) {
        design.sources << sourceOf(x.store, design.base);
    }
    // The Draft gets no saved content, which makes isNamed false and the path a mere title. A
    // design without a base has no sources, and starts just as empty.
    edit(x, untitled(x.store), {}, {design});
}

// Shows objects as a viewer would see them, either on a new sheet or in place of the former ones.
void run(const Exchange& x, Sheet sheet, bool isNew)
{
    takeScreen(sheet, x.event);
    takeParameters(sheet, x.event);
    showSheet(x.answer, sheet, isNew);
    addObjects(x.answer, sheet);
    sheet.remember();
    // emplace leaves an existing entry as it is, so a former sheet with this id must go first.
    x.session.sheets.erase(sheet.id);
    x.session.sheets.emplace(sheet.id, sheet);
}

void preview(const Exchange& x, const QString& draftId, const QString& id)
{
    // x may belong to the preview itself when that is refreshed. This one leads to the sheet and
    // draft being edited.
    const Exchange edited{x.event, x.store, x.session, x.answer, draftId};
    const Element& layout = x.event.object("layout");
    // Takes the draft's current objects and the layout from the event, so a preview also shows
    // what hasn't been saved.
    Sheet sheet = sheetOf(x, id, edited.sheet().path, arrangedFor(edited.sheet().objects, layout));
    sheet.screen.isLaidOutFor = isFilled(layout);
    sheet.entry = entryOf(edited.sheet(), draftOf(edited));
    addProperties(sheet.entry, {{"preview", "true"}, {"previewLayoutID", layout.attribute(u"id")}});
    // Through this id, findDraft gets from the preview to its draft, and a refresh knows what to
    // build it from.
    sheet.previewed = draftId;
    // A first preview has an unused id and is sent as a new sheet; a refresh finds its id in the
    // session and replaces the sheet in place.
    run(x, sheet, !x.session.sheets.contains(id));
}

// All refusals, and the question whether to replace something, come before the first change.
// Whatever stops a save leaves the store, the draft and the sheet's path as they were.
void save(const Exchange& x)
{
    Sheet& sheet = x.sheet();
    Draft& draft = draftOf(x);
    const QString path = pathToSave(x, sheet.path, draft.isNamed());
    if (x.store.repository.isFolder(path) || !x.store.repository.fileOf(path).isEmpty())
        throw Fault{u"%1 lies on the server's disk, and can't be replaced."_s.arg(path)};
    if (!x.store.repository.isFor(x.session.user, path))
        throw Fault{
            u"Somebody else has a viewsheet of that name in %1. Choose another one."_s.arg(kOwnFolder)};
    // For the sheet's own path, the stored content is compared with what this author last saw
    // there, so a version that somebody else has stored since can be told apart. For another path
    // nothing is known, and the empty content says so.
    if (asksToReplace(x, path, contentAt(path, x.store.viewsheets),
                      path == sheet.path ? draft.saved : QByteArray()))
        return;

    if (const Element& layouts = x.event.object("layoutInfo"); !layouts.name.isEmpty())
        draft.design.layouts = layouts;
    // Must run before the new version is stored, since it needs the former objects next to the new
    // ones to adapt the states in the bookmarks.
    for (Bookmark& bookmark : x.store.bookmarks[path])
        followAuthor(bookmark.states, x.store.viewsheets.value(path).objects, sheet.objects);
    x.store.viewsheets[path] = {draft.design, sheet.objects};
    x.store.repository.add(Repository::Saved::Dashboard, path, x.session.user);
    x.store.keep();
    sheet.path = path;
    // Reads back what has just been stored, so it has to come after that. From here on the draft
    // is named, and entryOf below gives the entry of the saved viewsheet instead of a temporary
    // one.
    draft.saved = contentAt(path, x.store.viewsheets);
    sheet.savedPoint = sheet.point;
    showPoints(x.answer, sheet);
    showSaved(x, entryOf(sheet, draft), sheetCommand("CloseViewsheet", {{"__ID__", x.id}}),
              x.event.isOn("closeVS"), x.event.isOn("openVS"));
}

void close(const Exchange& x)
{
    x.session.sheets.erase(x.id);
    x.session.drafts.erase(x.id);
}

// A preview has the one that it shows.
Draft* findDraft(const Exchange& x)
{
    // Returns null for a sheet that only runs. sourcesOf accepts that, while draftOf turns it into
    // a Fault.
    const auto sheet = x.session.sheets.find(x.id);
    const bool isPreview = sheet != x.session.sheets.end() && !sheet->second.previewed.isEmpty();
    const auto found = x.session.drafts.find(isPreview ? sheet->second.previewed : x.id);
    return found == x.session.drafts.end() ? nullptr : &found->second;
}

// Where a design keeps whether a column is a measure. Its table may get another name.
QString measureKey(const Source& source, const Field& field)
{
    return source.table + u'/' + field.name;
}

// Asks in this order: a choice stored under any name of the column, a choice stored under the path
// that authors see, and at last the type, by which numbers are measures. Fields with the same SQL
// are one column under several names.
bool isMeasure(const Design& design, const Source& source, const Field& field)
{
    // The column has had these names.
    for (const Field& former : source.fields) {
        const auto chosen = design.measures.constFind(measureKey(source, former));
        if (former.sql == field.sql && chosen != design.measures.cend())
            return *chosen;
    }
    // Files may name the table as authors see it.
    return design.measures.value(u"/baseWorksheet/%1/%2"_s.arg(source.name, field.name), field.isNumber());
}

// A sheet that only runs has no tables to offer.
Element sourcesOf(const Exchange& x)
{
    std::vector<Element> tables;
    const Design design = findDraft(x) ? findDraft(x)->design : Design();
    for (const Source& source : design.sources) {
        // One table may have taken the name of another one that is gone.
        if (&*std::ranges::find(design.sources, source.name, &Source::name) != &source)
            continue;
        // A table is left out when the worksheet shows none of its columns any more, instead of
        // appearing as an empty branch.
        const Fields present = presentFields(x, design, source);
        if (present.isEmpty())
            continue;
        // Has the same form as the last key in isMeasure, such as "/baseWorksheet/Orders/Price".
        const QString path = u"/baseWorksheet/"_s + source.name;
        std::vector<Element> columns;
        for (const Field& field : present) {
            columns.push_back(
                treeNode(assetEntry(Scope::Query, Asset::Column, path + u'/' + field.name,
                                    {{"assembly", source.name},
                                     {"attribute", field.name},
                                     {"dtype", field.dataType()},
                                     {"refType", 0},
                                     {"cube.column.type", int(isMeasure(design, source, field))}})));
        }
        tables.push_back(
            treeNode(assetEntry(Scope::Query, Asset::Table, path, {{"assembly", source.name}}), columns));
    }
    return assetTree(tables);
}

// Sends the fields for the toolbox, or for the pane that edits a single table.
void sendSources(const Exchange& x)
{
    // The name only marks the answer for the pane that asked; the tree holds all tables in both
    // cases.
    const QString table = x.event.text("assembly");
    Element tree =
        table.isEmpty() ? sheetCommand("SetWSTreeModel") : sheetCommand("SetWSTreeModel", {{"name", table}});
    // None of the columns is shown in grey.
    put(tree, "gfields", itemList({}));
    x.answer.add(tree.add(sourcesOf(x)));
}

// Sends the fields for the panes that edit a crosstab or a chart.
void sendFields(const Exchange& x)
{
    Element tree = sheetCommand("GetVSTreeModel", {{"__ID__", x.id}});
    put(tree, "model", sourcesOf(x));
    x.answer.add(tree);
}

// Makes a measure of a dimension, or the other way round, since the author wants to use the column like that.
void convertField(const Exchange& x)
{
    constexpr int kToMeasure = 1;
    Design& design = draftOf(x).design;
    for (const Source& source : design.sources) {
        if (source.name != x.event.object("sinfo").child(u"source").text)
            continue;
        // An unknown name has no index in the list, and value() then gives an empty Field instead
        // of failing.
        const Field column = source.fields.value(indexOf(source.fields, x.event.text("convertRef")));
        for (const Field& field : source.fields) {
            // Stores the choice under each name of the column, so that it holds whichever name a
            // file or an object uses. Any other type than kToMeasure makes it a dimension.
            if (field.sql == column.sql)
                design.measures[measureKey(source, field)] = x.event.number("convertType") == kToMeasure;
        }
    }
    sendFields(x);
}

// The client opens that address in a browser. The layout may not be saved yet.
void previewPages(const Exchange& x)
{
    // The address below carries only the id of the sheet, so the layout has to wait on the sheet
    // for the browser's request.
    x.sheet().printLayout = x.event.object("printlayout");
    if (!isUsed(x.sheet().printLayout))
        throw Fault{u"The print layout is empty."_s};
    x.answer.add(sheetCommand("ExportVS", {{"__ID__", x.id},
                                           {"url",
                                            u"op=viewsheetweb&operation=exportViewsheet&current=true&"
                                            "format=2&print=true&vid="_s +
                                                x.id}}));
}

// The infos from which a print layout creates its own texts and images.
void sendInfoDictionary(const Exchange& x)
{
    Element dictionary = sheetCommand("LoadInfoDictionary");
    for (const auto& [kind, name] : {std::pair(Kind::Text, u"Text"_s), {Kind::Image, u"Image"_s}}) {
        // A throwaway sheet with a single object, only because infoOf needs one. It never enters
        // the session.
        const Sheet sheet = sheetOf(x, {}, {}, {{kind, name, {{u"text"_s, name}}}});
        put(dictionary, name, infoOf(sheet, sheet.objects.front()));
    }
    x.answer.add(dictionary);
}

}  // namespace

// The reference points into the session, and ends when the draft is closed.
Draft& draftOf(const Exchange& x)
{
    Draft* draft = findDraft(x);
    if (!draft)
        throw Fault{u"This viewsheet is no longer open."_s};
    return *draft;
}

Fields presentFields(const Exchange& x, const Design& design, const Source& source)
{
    // If the whole worksheet is gone, all fields are kept. If only the table is missing from it,
    // the list of columns below stays empty and no field remains.
    if (!isOf(design.base, Asset::Worksheet) || !x.store.worksheets.contains(pathOf(design.base)))
        return source.fields;
    const Tables tables = x.store.worksheets[pathOf(design.base)];
    const auto table = std::ranges::find(tables, source.name, &Table::name);
    const QList<Column> columns = table == tables.end() ? QList<Column>() : table->shownColumns();
    Fields present = source.fields;
    present.removeIf(
        [&](const Field& field) { return std::ranges::count(columns, field.name, &Column::name) == 0; });
    return present;
}

void showDraft(const Exchange& x, const QStringList& names)
{
    Sheet& sheet = x.sheet();
    // Layout and source names are brought up to date before showChanges compares the objects with
    // what the client has.
    sheet.layOut();
    // The worksheet may have given its tables other names.
    for (const Source& source : draftOf(x).design.sources) {
        for (Object& object : sheet.objects) {
            if (object.has("source") && object.get("from") == source.table)
                object.set("source", source.name);
        }
    }
    // Forgets what was sent for these objects, so that they are sent again even if nothing in them
    // has changed.
    for (const QString& name : names)
        sheet.sent.remove(name);
    showChanges(x.answer, sheet);
    showPoints(x.answer, sheet);
}

// Tells what a viewsheet shows of its worksheet although that has it no longer.
void warnOfGone(const Exchange& x, const Design& design, const Objects& objects)
{
    if (!isOf(design.base, Asset::Worksheet))
        return;
    // If the worksheet is gone, this is empty, and each field that an object shows is reported.
    const Tables tables = x.store.worksheets.value(pathOf(design.base));
    QStringList gone;
    for (const Source& source : design.sources) {
        const auto table = std::ranges::find(tables, source.name, &Table::name);
        QStringList present;
        for (const Column& column : table == tables.end() ? QList<Column>() : table->shownColumns())
            present << quoted(column.name);
        for (const Field& field : source.fields) {
            const auto shows = [&](const Object& object) {
                // An object counts when it reads from this table and one of its lines contains the
                // quoted name, for instance "Region" with its quotation marks.
                return object.get("from") == source.table &&
                       std::ranges::any_of(object.settings, [&](const auto& line) {
                           return line.second.contains(quoted(field.name));
                       });
            };
            // Compares the SQL and not the name. A former name of a renamed column still has the
            // SQL of a column that exists, and isn't reported.
            if (!present.contains(field.sql, Qt::CaseInsensitive) && std::ranges::any_of(objects, shows))
                gone << field.name;
        }
    }
    if (!gone.isEmpty())
        x.answer.add(
            message(Level::Information, u"The worksheet %1 no longer has what is shown here: %2."_s.arg(
                                            pathOf(design.base), gone.join(u", "_s))));
}

// False means that no design is stored under the path, and nothing was sent. Otherwise an author
// gets a draft to edit, and a viewer gets a sheet that only runs.
bool opensDesign(const Exchange& x, const QString& path)
{
    if (!x.store.viewsheets.contains(path))
        return false;
    const auto& [design, objects] = x.store.viewsheets[path];
    warnOfGone(x, design, objects);
    if (isAuthor(x.event)) {
        // The stored content makes the draft a named one, and is what save later compares with.
        edit(x, path, objects, {design, contentAt(path, x.store.viewsheets)});
        return true;
    }
    // The layout belongs to the device, and stays the same when that is turned.
    Sheet sheet = sheetOf(x, u"sheet-%1"_s.arg(++x.store.sheetsOpened), path, objects);
    // The bookmark comes before the layout, so its states go into the full set of objects. The
    // screen must be taken before the layout is chosen, since its width decides.
    beginWithBookmark(x, sheet);
    takeScreen(sheet, x.event);
    // Pixels divided by density give dp: 1080 pixels at a density of 3 are 360 dp, which selects
    // the phone layout.
    const Element& layout = layoutFor(design.layouts, sheet.screen.width / sheet.screen.density);
    sheet.objects = arrangedFor(sheet.objects, layout);
    sheet.screen.isLaidOutFor = isFilled(layout);
    sheet.printLayout = design.layouts.child(u"printLayout");
    run(x, sheet, true);
    return true;
}

Handlers designerHandlers()
{
    // RefreshViewsheet builds a preview anew under its own id, from the present state of its draft
    // and the layout in the event.
    return {
        {u"NewViewsheet"_s, create},
        {u"SetWSTreeModel"_s, sendSources},
        {u"RefreshTableTree"_s, sendFields},
        {u"LoadInfoDictionary"_s, sendInfoDictionary},
        {u"GetDevices"_s,
         [](const Exchange& x) {
             x.answer.add(sheetCommand("SetDevices", {{"__ID__", x.id}, {"readOnly", true}}).add(devices()));
         }},
        {u"RefreshViewsheet"_s, [](const Exchange& x) { preview(x, QString(x.sheet().previewed), x.id); }}};
}

Handlers draftHandlers()
{
    // The sheet is also live while it is being edited.
    Handlers all = objectHandlers();
    all.insert(detailsHandlers());
    all.insert(editHandlers());
    all.insert({{u"SaveViewsheet"_s, save},
                {u"CloseViewsheet"_s, close},
                {u"PreviewViewsheet"_s,
                 [](const Exchange& x) {
                     // The counter gives each preview its own id, so several can be open for one
                     // draft.
                     preview(x, x.id, u"__PREVIEW_VIEWSHEET__%1"_s.arg(++x.store.sheetsOpened));
                 }},
                {u"ExportVS"_s, previewPages},
                {u"ConvertTableRef"_s, convertField},
                {u"VSRefresh"_s,
                 [](const Exchange& x) {
                     // If the user asked for it, showAll runs first; the changes of the draft
                     // follow in either case.
                     if (x.event.isOn("userRefresh"))
                         showAll(x.answer, x.sheet());
                     showDraft(x);
                 }},
                {u"TouchAsset"_s, ignore},
                {u"RefreshAnnotation"_s, ignore}});
    return all;
}

}  // namespace sample
