#include "sample/kit/events/Showing.h"

#include "sample/kit/objects/Forms.h"
#include "sample/kit/objects/Selections.h"
#include "sample/kit/objects/Tables.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The client uses the mode of the first rows when it asks for more.
int modeOf(const Sheet& sheet)
{
    return sheet.isEdited ? 1 : 4;
}

// A text that changes whenever the client has to show the object differently.
QString fingerprintOf(const Sheet& sheet, const Object& object, const Element& info)
{
    QString print = info.toXml();
    if (!object.isTable() && !object.is(Kind::Chart))
        return print;
    print += listingOf(sheet, object).query.key() + Word(sheet.data.version());
    if (object.is(Kind::Chart)) {
        const Condition brush = brushedAround(sheet, object);
        print += Query{brush.sql, brush.values}.key();
    }
    return print + (object.kept("draft") + object.kept("changed") + object.kept("order")).join(u'\n');
}

void refresh(Answer& answer, Sheet& sheet, const Object& object, const Element& info)
{
    // Forces the client to load the picture of a chart again. It would otherwise keep the old one after an
    // update that wasn't caused by a touch.
    Element command = sheetCommand("RefreshVSObject", {{"__ID__", sheet.id}, {"refresh", "force"}});
    if (answer.isBinary() && (object.is(Kind::List, Kind::Tree))) {
        Bytes form = binaryKeys(command, 1);
        form.text("info").flag(false).text(info.attribute(u"class")).raw(inPieces(info.toXml()));
        writeChoices(form, sheet, object);
        answer.add(command, form.int32(0).raw(inPieces(command.toXml())));
        return;
    }
    put(command, "info", info);
    answer.add(std::move(command));
    if (object.isTable())
        showTable(answer, sheet, object);
}

// The client also renames the object's entries in the layouts.
void rename(Answer& answer, const Sheet& sheet, const QString& from, const QString& to)
{
    answer.add(sheetCommand("RenameVSObject", {{"__ID__", sheet.id}, {"oname", from}, {"nname", to}}));
}

// The view of an object stays when that gets another name, or an earlier one back.
void takeNames(Answer& answer, Sheet& sheet)
{
    for (const Object& object : sheet.objects) {
        const QString old = sheet.shown.key({object.kind, object.id});
        if (old.isEmpty() || sheet.shown.contains(object.name))
            continue;
        sheet.shown[object.name] = sheet.shown.take(old);
        sheet.sent.remove(old);
        rename(answer, sheet, old, object.name);
    }
}

}  // namespace

void takeScreen(Sheet& sheet, const Event& event)
{
    sheet.screen.width = std::clamp(event.number("propWidth", sheet.screen.width), 200, 10'000);
    if (const int density = event.number("_device_pixel_density"); density > 0)
        sheet.screen.scale = sheet.screen.density = std::clamp(density / 160.0, 1.0, 5.0);
    sheet.layOut();
}

void showSheet(Answer& answer, Sheet& sheet, bool isNew)
{
    sheet.shown.clear();
    // The client adds this to the size of a sheet that is larger than its screen.
    constexpr int kSeam = 20;
    Element grid = baseCommand("InitGrid", {{"initing", isNew},
                                            {"viewWidth", sheet.screen.width - kSeam},
                                            {"viewHeight", sheet.height - kSeam},
                                            {"__vsexporttype__", "Excel,PDF"},
                                            // Viewers can neither design sheets nor import workbooks here.
                                            {"__permission__", "Viewsheet_Write;Edit;ImportXLS"},
                                            {"_rscaleFont_", sheet.screen.scale}});
    put(grid, "entry", sheet.entry.name.isEmpty() ? assetEntryOf(sheet.path, sheet.user) : sheet.entry);
    // The sheet may grow.
    const int rows = std::max(sheet.height, kFarthest) / kRowHeight + 1;
    grid.add(element(
        "id",
        {{"value", sheet.id}, {"colCount", sheet.screen.width / kColumnWidth + 1}, {"rowCount", rows}}));
    for (int row = 0; row < rows; ++row)
        grid.add(element("r", {{"idx", row}, {"h", kRowHeight}}));
    answer.add(std::move(grid));
    showOptions(answer, sheet);
}

void showOptions(Answer& answer, const Sheet& sheet)
{
    const auto holds = [&](Kind kind) { return std::ranges::count(sheet.objects, kind, &Object::kind) > 0; };
    Element options = sheetCommand("SetViewsheetInfo", {{"__ID__", sheet.id},
                                                        {"__annotation__", sheet.showsNotes},
                                                        {"__annotated__", holds(Kind::Note)},
                                                        {"formTable", holds(Kind::Form)}});
    put(options, "info", viewsheetInfoOf(sheet));
    put(options, "assemblyInfo", ownInfoOf(sheet));
    answer.add(std::move(options));
}

void addObject(Answer& answer, Sheet& sheet, const Object& object)
{
    Element info = infoOf(sheet, object);
    sheet.sent[object.name] = fingerprintOf(sheet, object, info);
    sheet.shown[object.name] = {object.kind, object.id};
    Element command = sheetCommand("AddVSObject", {{"__ID__", sheet.id}, {"mode", modeOf(sheet)}});
    put(command, "info", std::move(info));
    answer.add(std::move(command));
}

void addObjects(Answer& answer, Sheet& sheet)
{
    for (const Object& object : sheet.objects) {
        if (!object.is(Kind::Variable))
            addObject(answer, sheet, object);
    }
    for (const Object& object : sheet.objects) {
        if (object.isTable() && !sheet.isHidden(object))
            showTable(answer, sheet, object);
    }
}

void showChanges(Answer& answer, Sheet& sheet, const QString& name)
{
    sheet.sent.remove(name);
    // What buttons offer may have changed. What pops up keeps its places until it opens again.
    const Objects placed = sheet.objects;
    sheet.layOut();
    for (std::size_t i = 0; i < placed.size(); ++i) {
        if (sheet.isHidden(placed[i]))
            sheet.objects[i].box = placed[i].box;
    }
    takeNames(answer, sheet);
    // An object that has become another kind needs another view.
    sheet.shown.removeIf([&](const std::pair<const QString&, Shown&>& old) {
        const bool isGone = std::ranges::none_of(sheet.objects, [&](const Object& object) {
            return object.name == old.first && object.kind == old.second.kind;
        });
        if (isGone)
            answer.add(sheetCommand("RemoveVSObject", {{"__ID__", sheet.id}, {"name", old.first}}));
        return isGone;
    });
    const QHash<QString, Shown> before = sheet.shown;
    for (const Object& object : sheet.objects) {
        if (!before.contains(object.name) && !object.is(Kind::Variable))
            addObject(answer, sheet, object);
    }
    for (const Object& object : sheet.objects) {
        if (!before.contains(object.name) && object.isTable())
            showTable(answer, sheet, object);
    }
    // What pops up is shown there, and changes only when the user changes something in it.
    const auto popupOf = [&](const Object& object) {
        const Object* popup = &object;
        while (popup->has("in") && sheet.isHidden(sheet.object(popup->get("in"))))
            popup = &sheet.object(popup->get("in"));
        return popup;
    };
    QList<const Object*> changed;
    for (const Object& object : sheet.objects) {
        if (sheet.isHidden(object) && !sheet.sent.contains(object.name))
            changed << popupOf(object);
    }
    for (const Object& object : sheet.objects) {
        const bool isHidden = sheet.isHidden(object);
        const bool stays = object.is(Kind::Group) || !changed.contains(popupOf(object));
        if (object.is(Kind::Variable) || (isHidden && stays && sheet.sent.contains(object.name)))
            continue;
        Element info = infoOf(sheet, object);
        const QString print = fingerprintOf(sheet, object, info);
        const QPoint place = object.box.topLeft() - popupOf(object)->box.topLeft();
        if (isHidden)
            info.set({{"pixelX", place.x()}, {"pixelY", place.y()}, {"pixelOffX", 0}, {"pixelOffY", 0}});
        if (std::exchange(sheet.sent[object.name], print) != print || isHidden)
            refresh(answer, sheet, object, info);
    }
}

void showAll(Answer& answer, Sheet& sheet)
{
    // The answer that brought an object, named it or took it away may have been lost on its way.
    const auto has = [](const Objects& objects, const QString& name) {
        return std::ranges::find(objects, name, &Object::name) != objects.end();
    };
    QSet<QString> gone;
    for (const Objects& state : sheet.history) {
        for (const Object& old : state) {
            if (has(sheet.objects, old.name) || gone.contains(old.name))
                continue;
            gone << old.name;
            if (const auto now = std::ranges::find(sheet.objects, old.id, &Object::id);
                now != sheet.objects.end())
                rename(answer, sheet, old.name, now->name);
            else
                sheet.shown[old.name] = {old.kind, 0};
        }
        for (const Object& object : sheet.objects) {
            if (!has(state, object.name))
                sheet.shown.remove(object.name);
        }
    }
    sheet.sent.clear();
    showChanges(answer, sheet);
}

void showTable(Answer& answer, Sheet& sheet, const Object& table)
{
    if (table.is(Kind::Form, Kind::Embedded))
        readRows(sheet, table);
    showRows(answer, sheet, table, 0);
}

void showRows(Answer& answer, const Sheet& sheet, const Object& table, qsizetype start)
{
    const Block block = blockOf(sheet, table, start);
    const bool isWhole = std::ssize(block.cells) == block.rowCount;
    Element command = sheetCommand("LoadTableLens", {{"__ID__", sheet.id},
                                                     {"name", table.name},
                                                     {"mode", modeOf(sheet)},
                                                     {"start", start},
                                                     {"num", std::ssize(block.cells)},
                                                     {"completed", isWhole || start > 0}});
    Bytes bytes;
    block.write(bytes, sheet.screen.scale);
    if (answer.isBinary())
        answer.add(command, binaryKeys(command).present().raw(bytes.data));
    else
        answer.add(command.addTexts({{"embedded", QString::fromLatin1(bytes.data.toHex().toUpper())}}));
    if (start == 0)
        showRowCount(answer, sheet, table);
}

void showRowCount(Answer& answer, const Sheet& sheet, const Object& table)
{
    answer.add(sheetCommand("LoadTableLensCount", {{"__ID__", sheet.id},
                                                   {"name", table.name},
                                                   {"count", blockOf(sheet, table, 0, 1).rowCount},
                                                   {"changed", true},
                                                   {"completed", true}}));
}

void showPoints(Answer& answer, const Sheet& sheet)
{
    // A viewer has nothing to save, so every undo point counts as saved.
    answer.setPoints(std::ssize(sheet.history), sheet.point, sheet.isEdited ? sheet.savedPoint : sheet.point);
}

void commit(const Exchange& x, const QString& sender)
{
    showChanges(x.answer, x.sheet(), sender);
    x.sheet().remember();
    showPoints(x.answer, x.sheet());
}

}  // namespace sample
