/*
 * Turns the sizes of a grid into full lists and applies them to the sheet with the command's id.
 * Parsing expands the few sizes that the element names, and writing leaves the usual ones out
 * again. Execution opens the sheet or resets its grid, then looks it up in the context and passes
 * on the remaining settings. The id is stored only after both lists were read, and execution does
 * nothing without it.
 */
#include "fl/control/ws/command/InitGridCommand.h"

#include "fl/data/AssetEntry.h"

namespace fl {

using platform::readInt;
using platform::readReal;

namespace {

// `count` sizes, of which the element holds only those that differ from the usual one. The result is empty
// for a count that no sheet has.
List<double> readSizes(const Xml& element, const char* name, const char* size, double count, double usual)
{
    constexpr double kMost = 1'000'000;
    // The test is negated so that a count that isn't a number fails too. A count of zero passes
    // and gives a list without items, which is not the same as no list.
    if (!(count >= 0 && count <= kMost))
        return {};
    const auto sizes = make<ListObject<double>>(std::vector<double>(std::size_t(count), usual));
    // With a count of 3, a usual size of 70 and one item with idx 1 and size 120, the list becomes
    // 70, 120, 70. An index outside the list is skipped, and of two items with the same index the
    // later one counts.
    for (const Xml& item : named(element, name)) {
        const double index = readInt(item.attributeBytes("idx"));
        if (index >= 0 && index < count)
            sizes->at(int(index)) = readReal(item.attributeBytes(size));
    }
    return sizes;
}

void writeSizes(Xml element, const char* name, const char* size, const List<double>& sizes, double usual)
{
    for (int i = 0; i < sizes->size(); ++i) {
        if (sizes->at(i) == usual)
            continue;
        Xml item = element.append(name);
        item.setAttribute("idx", double(i));
        item.setAttribute(size, sizes->at(i));
    }
}

}  // namespace

bool InitGridCommand::parseContents(const Xml& element)
{
    if (!AssetCommand::parseContents(element))
        return false;
    const Xml grid = element.child("id");
    const List<double> cols =
        readSizes(element, "c", "w", readInt(grid.attributeBytes("colCount")), DEFAULT_COL_WIDTH);
    const List<double> rows =
        readSizes(element, "r", "h", readInt(grid.attributeBytes("rowCount")), DEFAULT_ROW_HEIGHT);
    if (!cols || !rows)
        return false;
    id_ = grid.attribute("value");
    cols_ = cols;
    rows_ = rows;
    return true;
}

void InitGridCommand::writeContents(Xml element) const
{
    AssetCommand::writeContents(element);
    Xml grid = element.append("id");
    grid.setAttribute("value", textOf(id_));
    // Usual sizes are left out below, so only the counts tell a reader how long the lists are.
    grid.setAttribute("colCount", double(cols_->size()));
    grid.setAttribute("rowCount", double(rows_->size()));
    writeSizes(element, "c", "w", cols_, DEFAULT_COL_WIDTH);
    writeSizes(element, "r", "h", rows_, DEFAULT_ROW_HEIGHT);
}

void InitGridCommand::execute(AnalyzerContext& context)
{
    if (!id_)
        return;
    if (getFlag(u"initing"))
        open(context);
    else
        context.resetGrid(id_, rows_, cols_);
    // Looked up only now, because the sheet may have just been opened. There may also be none, for
    // example when the command has no entry to open.
    if (const IRef<GridContext> sheet = context.getContext(id_))
        setUp(*sheet);
}

void InitGridCommand::open(AnalyzerContext& context)
{
    const auto entry = getObject(u"entry").object<AssetEntry>();
    if (!entry)
        return;
    SheetOpening sheet;
    sheet.id = id_;
    sheet.name = entry->getName();
    sheet.entry = entry;
    sheet.rows = rows_;
    sheet.cols = cols_;
    sheet.permission = getText(u"__permission__");

    // In both branches the entry gets its property before the context gets the sheet, which refers
    // to the same entry.
    if (entry->isWorksheet()) {
        entry->setObjProperty(u"asemblyName", getText(u"asemblyName"));
        sheet.vsid = getText(u"vsid");
        sheet.newSqlQuery = getFlag(u"newSqlQuery");
        sheet.uploadFile = getFlag(u"uploadFile");
        editWorksheet(context, sheet);
    } else {
        entry->setObjProperty(u"__vsexporttype__", getText(u"__vsexporttype__"));
        context.editViewsheet(sheet);
    }
}

void InitGridCommand::editWorksheet(AnalyzerContext& context, const SheetOpening& sheet)
{
    context.editWorksheet(sheet);
}

void InitGridCommand::setUp(GridContext& sheet) const
{
    const auto pixels = [&](const Text& key) { return double(platform::toInt32(readInt(getText(key)))); };

    // The server may only take away the right to edit.
    sheet.setEditable(sheet.isEditable() && !(getText(u"editable") == u"false"));
    // The lock owner, the original entry and the view size are replaced each time, while the texts
    // below change the sheet only when the command has them.
    sheet.setLockOwner(getText(u"lockOwner"));
    sheet.setOrigEntry(getObject(u"origEntry").object<AssetEntry>());
    sheet.setViewSize({pixels(u"viewWidth"), pixels(u"viewHeight")});
    if (const Text time = getText(u"lastModified"))
        sheet.setLastModified(time);
    if (const Text parent = getText(u"pid"))
        sheet.setParentID(parent);
    if (const Text embedded = getText(u"eid"))
        sheet.setEmbeddedID(embedded);
    if (auto* viewsheet = dynamic_cast<VSContext*>(&sheet); viewsheet && getText(u"_rscaleFont_"))
        viewsheet->setRScaleFont(getNumber(u"_rscaleFont_"));
}

void ResetSheetCommand::execute(GridContext& sheet)
{
    sheet.resetSheet(getObject(u"entry").object<AssetEntry>(), getFlag(u"editable"));
}

}  // namespace fl
