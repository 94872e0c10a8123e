/*
 * Shows an asset model as a tree and ties each XML item to its entry through the item's `data`
 * attribute. Icons, the menu and the opening of branches all start from that lookup, so they
 * depend on `model_` matching the items shown. `setContext` works out the bound object's name and
 * the observer, which `fillMenu` later hands to the calculation actions. `expandCurrent` chooses
 * between a cube, a table, the first folder and the whole tree. Opening a worksheet or cube table
 * also asks the context for connection parameters.
 */
#include "fl/widget/list/CubeTree.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/data/AbstractDataRef.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/util/Texts.h"
#include "fl/widget/list/CalculationActions.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

const Text kCubes = u"Cubes";
const Text kDimension = u"Dimension";

Text property(const AssetEntry& entry, const Text& key)
{
    return entry.getObjProperty(key);
}

// The bits of a numeric property; none are set when it is missing.
int bitsOf(const AssetEntry& entry, const Text& key)
{
    return platform::toInt32(platform::readInt(property(entry, key)));
}

// Every bit of `wanted` must be set, not just one: with bits 4 and wanted 6, 4 & 6 is 4, so the
// answer is false.
bool hasAll(int bits, int wanted)
{
    return (bits & wanted) == wanted;
}

bool isNamed(const Ref<AssetEntry>& entry, const Text& name)
{
    return entry && entry->getName() == name;
}

// Entity "Sales" and attribute "Price" give "Sales.Price". Without an entity the attribute stands
// alone, and a missing attribute becomes an empty text.
Text fullName(const AssetEntry& column)
{
    const Text entity = property(column, u"entity"), attribute = property(column, u"attribute");
    return entity.isFilled() ? entity + u"." + attribute : attribute.orElse(u"");
}

bool isCube(const Text& source)
{
    return source.view().contains(AbstractAssembly::CUBE_VS);
}

// Calls `use` for each item below the root, in document order, until it gives true.
template <class Use>
bool findItem(const Xml& root, Use use)
{
    // An item is tried before its children. The first true is passed up through all levels and
    // ends the whole search, so a `use` that gives false throughout visits every item.
    for (const Xml& item : elements(root)) {
        if (use(item) || findItem(item, use))
            return true;
    }
    return false;
}

}  // namespace

CubeTree::CubeTree()
{
    setShowsRoot(false);
    setIconFunction([this](const Xml& item) {
        const Name icon = iconOf(item);
        return icon.isNone() ? Value() : style(icon);
    });
    listen(on::itemOpen, Handler(this, &CubeTree::opened));

    const Ref<ContextMenu> menu = make<ContextMenu>();
    // What the menu offers depends on the selected entry, so it is built at each `MENU_SELECT` and
    // not once here.
    menu->listen(ContextMenu::MENU_SELECT, Handler(this, &CubeTree::fillMenu));
    setContextMenu(menu);
}

void CubeTree::createChildren()
{
    Tree2::createChildren();
    scroller().setAxes(platform::Scroller::Axis::automatic, platform::Scroller::Axis::automatic);
}

// ---- The model.

void CubeTree::setModel(const Ref<AssetTreeModel>& model, bool refresh)
{
    model_ = model;
    // Without a refresh, lookups already go to the new model while the items still come from the
    // former root.
    if (!refresh)
        return;
    const Ref<AssetTreeNode> root = model ? model->getRoot() : nullptr;
    const int count = root ? root->getNodes()->size() : 0;
    setRoot(count > 0 ? model->toDataProvider() : Xml());
    // The new root must have taken effect before row 0 is asked for. A single top branch is
    // opened, since closed it would show nothing but itself.
    platform::validateNow(*this);
    if (count == 1)
        setOpen(itemAt(0), true);
}

double CubeTree::getLevelNo(const Text& id) const
{
    const Ref<AssetEntry> entry = getEntry(id);
    const Text level = entry ? property(*entry, u"level_number") : Text();
    return level.isFilled() ? platform::toInt32(platform::readInt(level)) : -1;
}

// Tries the sources in a fixed order: the `table` property, the entry's own name if it is a table,
// the path of a folder, and for a column the nearest table above it. Other kinds of entry give an
// empty text.
Text CubeTree::getTableName(const Xml& item, const AssetTreeModel& model, bool ignoresProperty)
{
    const auto entryOf = [&](const Xml& item) { return model.getEntry(item.attribute("data")); };
    const Ref<AssetEntry> entry = entryOf(item);
    if (!entry)
        return {};
    const Text table = property(*entry, u"table");
    if (const Text trimmed = Tool::trimString(table); trimmed.isFilled() && !ignoresProperty)
        return trimmed;
    if (entry->isTable())
        return entry->getName();
    if (entry->isFolder() && entry->getPath().isFilled())
        return entry->getPath();
    if (!entry->isColumn())
        return {};

    // The loop ends at the item without a parent. That topmost item is not tested as a table, but
    // `around` still holds it for the last fallback below.
    Xml around = item.parent();
    for (; around.parent(); around = around.parent()) {
        const Ref<AssetEntry> outer = entryOf(around);
        if (outer && outer->isTable())
            return outer->getName();
    }
    // An ignored property is only put last but one: a column with no table above it still uses it
    // before the name of the topmost entry.
    if (ignoresProperty && table.isFilled())
        return table;
    const Ref<AssetEntry> root = entryOf(around);
    return root ? root->getName() : Text();
}

void CubeTree::setContext(const Ref<AnalyzerContext>& context)
{
    // Without a context or a current sheet, the object name and the observer keep their former
    // values.
    context_ = context;
    const IRef<VSContext> sheet = context ? context->getCurrentVSContext() : nullptr;
    if (!sheet)
        return;

    // The pane that this tree lies in, or the one for charts, unless the selected object has its own.
    auto* around = platform::findAncestor<IBindingPane>(this);
    const Ref<Object> pane =
        around ? Ref<Object>(dynamic_cast<Object*>(around)) : context->getChartEditPane();
    const auto* binding = as<IBindingPane>(pane);
    const auto selected = sheet->getSelectedObjects();
    // With several objects selected, the last one counts. With none, the pane's own bound object
    // gives the name, and the pane itself becomes the observer.
    const IRef<IBoundObject> chosen(selected.empty() ? Ref<Object>() : Ref<Object>(selected.back().object()));
    const IRef<IBoundObject> object = chosen || !binding ? chosen : binding->getBoundObject();
    const Observer own = chosen ? chosen->getBindingPane() : nullptr;
    objectName_ = object ? object->getName() : Text();
    observer_ = own ? Ref<Object>(own.object()) : pane;
}

// ---- Icons.

Name CubeTree::iconOf(const Xml& item) const
{
    // The order of the tests matters. An entry can be both a table and a folder, as `openFirst`
    // allows for, and then gets a table's icon.
    const Ref<AssetEntry> entry = getEntry2(item);
    if (!entry)
        return {};
    if (entry->isWorksheet())
        return u"WorkSheetIcon";
    if (entry->isTable()) {
        if (property(*entry, u"originalType") == u"physicalTable")
            return u"PhysicalTableIcon";
        return isNamed(getEntry2(item.parent()), kCubes) ? Name(u"CubeIcon") : Name(u"TableIcon");
    }
    if (entry->isColumn())
        return columnIcon(*entry);
    if (entry->isLogicModel())
        return u"LogicModelIcon";
    return entry->isFolder() ? folderIcon(*entry, item) : Name();
}

Name CubeTree::columnIcon(const AssetEntry& entry) const
{
    // A value of "true" or "false" settles the icon before `refType` is looked at. Anything else,
    // or no value, falls through to the bits.
    const Text onDetail = property(entry, u"basedOnDetail");
    if (onDetail == u"false")
        return u"CalcAggrIcon";
    if (onDetail == u"true")
        return u"CalcDetailIcon";
    const int type = bitsOf(entry, u"refType");
    // Columns under this path get the plain column icon, whatever their bits say.
    if (!entry.getPath().string().startsWith(u"/baseWorksheet/")) {
        if (hasAll(type, AbstractDataRef::CUBE_DIMENSION))
            return u"DimensionDetailIcon";
        if (hasAll(type, AbstractDataRef::CUBE_MEASURE))
            return u"MeasureIcon";
    }
    return u"WideColumnIcon";
}

Name CubeTree::folderIcon(const AssetEntry& entry, const Xml& item) const
{
    // A parent named "Dimension" decides first, so `user_defined_hier` has no effect on folders
    // directly below it.
    const Ref<AssetEntry> parent = getEntry2(item.parent());
    if (isNamed(parent, kDimension))
        return u"DimensionIcon";
    const Text userDefined = property(entry, u"user_defined_hier");
    if (parent && userDefined)
        return userDefined == u"true" ? Name(u"UserhierIcon") : Name(u"AttrhierIcon");
    return isOpen(item) ? Name(u"FolderOpenIcon") : Name(u"FolderIcon");
}

// ---- The menu.

void CubeTree::fillMenu()
{
    ContextMenu& menu = *getContextMenu();
    // Cleared before the checks, so that an early return leaves no items from the last time.
    menu.customItems.clear();
    if (!convertEnabled_ || !convert_)
        return;
    // The entry below and the conversion callback both read the selection, so the current row has
    // to be selected first.
    if (const TreeRow* row = currentRenderer())
        setSelectedIndex(row->index());
    const Ref<AssetEntry> entry = getSelectedEntry();
    if (!entry)
        return;
    addConversion(*entry);
    const CalculatedField field{.context = getContext(),
                                .entry = entry,
                                .objectName = objectName_,
                                .observer = Observer(observer_.lock())};
    // `model_` can't be null here, because an entry is only ever found through it.
    for (const IRef<IMenuAction>& action : getCalculationActions(*model_, field))
        GUITool::createComponent(menu, action);
}

// Offers the conversion only for columns that are neither cube dimensions nor cube measures, and
// whose query type isn't `PRE_AGGREGATE`. Exactly one direction is offered, the opposite of what
// the column is now.
void CubeTree::addConversion(const AssetEntry& entry)
{
    const int type = bitsOf(entry, u"refType");
    if (entry.getType() != AssetEntry::COLUMN || hasAll(type, AbstractDataRef::CUBE_DIMENSION) ||
        hasAll(type, AbstractDataRef::CUBE_MEASURE) ||
        property(entry, AssetEntry::QUERY_TYPE) == AssetEntry::PRE_AGGREGATE)
        return;
    // A missing property has no bits set, so such a column counts as a dimension and is offered
    // "Convert To Measure".
    const bool isMeasure = bitsOf(entry, AssetEntry::CUBE_COL_TYPE) & AssetEntry::MEASURES;
    if (isMeasure && property(entry, u"basedOnDetail") == u"false")
        return;

    const Ref<ContextMenuItem> item = make<ContextMenuItem>();
    item->caption =
        ContextManager::getString(isMeasure ? Text(u"Convert To Dimension") : Text(u"Convert To Measure"));
    // The direction is fixed when the menu is built, but the selected node is read only when the
    // item is chosen.
    item->select = Callback<>(this, [this, isMeasure] {
        convert_(isMeasure ? CONVERT_TO_DIMENSION : CONVERT_TO_MEASURE, selectedNode());
    });
    getContextMenu()->customItems.push_back(item);
}

// ---- Branches.

void CubeTree::opened(platform::TreeEvent& event)
{
    scrollTo(event.item);
    const Ref<AssetTreeNode> node = getNode(event.item);
    if (!event.row || !node || node->isRequested())
        return;
    const Ref<AssetEntry>& entry = node->getEntry();
    const Ref<AnalyzerContext> context = getContext();
    if (!context || !(entry->isWorksheet() || property(*entry, u"CUBE_TABLE") == u"true"))
        return;
    context->fireAssetEvent(make<CollectConnectionParamsEvent>(entry));
    // Keeps a second opening from asking again. The early returns above don't mark the node, so if
    // there was no context, a later opening tries once more.
    node->setRequested(true);
}

// Scrolls an item to the top if not all of its content would be in sight.
void CubeTree::scrollTo(const Xml& item)
{
    const int index = indexOf(item);
    if (index <= 0)
        return;
    const auto depthAt = [this](int row) { return items()->at(row).object<platform::TreeItem>()->depth; };
    // The rows after the item that lie deeper are its open content. With depths 1, 2, 2, 1 from
    // row 5 on, `end` stops at 8, one past the last of them.
    int end = index + 1;
    while (end < itemCount() && depthAt(end) > depthAt(index))
        ++end;
    // Only whole rows count: a height of 100 and rows of 22 give 4. With top row 3 and `end` 8, 8
    // > 3 + 4 - 1, so row 5 goes to the top at 5 * 22 = 110.
    const int shown = int(height() / rowHeight());
    if (end > topIndex() + shown - 1)
        scroller().setPosition({scroller().position().x, index * rowHeight()});
}

void CubeTree::openWithParents(Xml item)
{
    for (; item && item != root(); item = item.parent())
        setOpen(item, true);
}

// The first case that fits wins. A cube in `tableName` goes before one in the source, and both go
// before `openAll`. Without a source name, something is opened only if the root has exactly one
// child.
void CubeTree::expandCurrent(const Ref<SourceInfo>& source, const std::vector<Ref<AssetEntry>>& entries,
                             const Text& tableName, bool openAll)
{
    const Text name = source ? source->getSource() : Text();
    if (isCube(tableName))
        openCube(tableName, entries);
    else if (isCube(name))
        openCube(name, entries);
    else if (name.isFilled() && openAll)
        setAllOpen(root(), true);
    else if (name.isFilled())
        openTable(name, tableName);
    else if (const Xml first = root().firstElement(); first && !first.nextElement())
        openFirst();
}

void CubeTree::processKeyDown(const platform::KeyEvent& event)
{
    // The event given is constant and belongs to its sender, so the change below is made to a
    // copy, which the tree then sends to itself.
    const Ref<Event> key = event.copy();
    // Whoever passes the key on may lie around the tree, and must not hear it again.
    key->bubbles = false;
    send(key);
}

// `name` must contain the cube marker, as `expandCurrent` has checked; the slice below relies on
// finding it.
void CubeTree::openCube(const Text& name, const std::vector<Ref<AssetEntry>>& entries)
{
    const qsizetype marker = QStringView(AbstractAssembly::CUBE_VS).size();
    // Keeps what follows the marker: if `name` is the marker and then "Sales", this is "Sales".
    const QStringView cube = name.view().sliced(name.view().indexOf(AbstractAssembly::CUBE_VS) + marker);
    Xml table;
    std::vector<Xml> columns;
    findItem(root(), [&](const Xml& item) {
        const Ref<AssetEntry> entry = getEntry2(item);
        if (entry && entry->isTable() && property(*entry, u"table") == name)
            table = item;
        // A column must match twice: its id contains the cube's name, and its full name equals
        // that of one of the entries. The second test alone would also accept a column of the same
        // name in another cube.
        const bool isWanted = entry && entry->isColumn() && item.attribute("data").view().contains(cube) &&
                              std::any_of(entries.begin(), entries.end(), [&](const Ref<AssetEntry>& one) {
                                  return one && fullName(*one) == fullName(*entry);
                              });
        if (isWanted)
            columns.push_back(item);
        // Never stops early, because all matching columns are wanted. If several tables match, the
        // last one is scrolled to.
        return false;
    });
    for (const Xml& column : columns)
        openWithParents(column.parent());
    // `scrollTo` works with row numbers, which have changed with the branches just opened.
    platform::validateNow(*this);
    scrollTo(table);
}

// Opens the first table in document order that matches, with everything below it. Without a match
// the tree stays as it is.
void CubeTree::openTable(const Text& source, const Text& tableName)
{
    Xml table;
    findItem(root(), [&](const Xml& item) {
        const Ref<AssetEntry> entry = getEntry2(item);
        // A table directly under "Cubes" doesn't count here, even if its name matches.
        if (!entry || !entry->isTable() || isNamed(getEntry2(item.parent()), kCubes))
            return false;
        const Text name = entry->getName();
        const bool isIt = name == source || name == tableName || property(*entry, u"sourceName") == source;
        if (isIt)
            table = item;
        return isIt;
    });
    if (!table)
        return;
    setAllOpen(table, true);
    // The parent is opened only if it has a row itself.
    if (indexOf(table.parent()) >= 0)
        setOpen(table.parent(), true);
    platform::validateNow(*this);
    scrollTo(table);
}

// Looks no further than the first folder in document order, even if that has no row and nothing is
// opened. A folder that is also a table is opened with all its levels, another one by a single
// level.
void CubeTree::openFirst()
{
    findItem(root(), [this](const Xml& item) {
        const Ref<AssetEntry> entry = getEntry2(item);
        if (!entry || !entry->isFolder())
            return false;
        if (indexOf(item) >= 0 && entry->isTable())
            setAllOpen(item, true);
        else if (indexOf(item) >= 0)
            setOpen(item, true);
        return true;
    });
}

}  // namespace fl
