/*
 * Shows the entries of an asset tree model as rows and asks for the content of folders when they
 * are opened. A row carries only an identifier in its `data` attribute, and the entry behind it is
 * looked up in `model_`. A new model replaces all rows, so open folders and the selection are
 * carried over by identifier. If the wanted entry isn't among the rows, its parent folder is
 * opened, which requests more content, and the selection can be tried again with the model that
 * follows.
 */
#include "fl/gui/designer/tree/AnalyzerTree.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/data/AbstractDataRef.h"

namespace fl {

namespace {

constexpr char16_t kCubes[] = u"Cubes";
constexpr char16_t kDimension[] = u"Dimension";

struct RootLook
{
    Name icon;
    Text label;
};

// The label is a key that `labelRoots` translates. An unknown scope gives an empty look, so such a
// root keeps the label it came with and has no icon.
RootLook lookOfRoot(const AssetEntry& root)
{
    const bool ofViewsheets = root.isRepositoryFolder();
    if (root.getScope() == AssetEntry::GLOBAL_SCOPE)
        return ofViewsheets ? RootLook{u"GlobalVSIcon", u"Global Viewsheet"}
                            : RootLook{u"Global", u"Global Worksheet"};
    if (root.getScope() == AssetEntry::USER_SCOPE)
        return ofViewsheets ? RootLook{u"UserVSIcon", u"User Viewsheet"}
                            : RootLook{u"User", u"User Worksheet"};
    if (root.getScope() == AssetEntry::REPORT_SCOPE)
        return {u"Report", u"Report"};
    return root.getScope() == AssetEntry::QUERY_SCOPE ? RootLook{u"DataSource", u"Data Source"} : RootLook();
}

int numberIn(const AssetEntry& entry, const Text& key)
{
    return platform::toInt32(platform::readInt(entry.getObjProperty(key)));
}

Name worksheetIcon(const AssetEntry& entry)
{
    switch (numberIn(entry, AssetEntry::WORKSHEET_TYPE)) {
        case AssetConstants::CONDITION_ASSET:
            return u"conditionIcon";
        case AssetConstants::NAMED_GROUP_ASSET:
            return u"namedGroupIcon";
        case AssetConstants::VARIABLE_ASSET:
            return u"variableIcon";
        case AssetConstants::DATE_RANGE_ASSET:
            return u"dateRangeIcon";
        // A type not listed above is shown as a table.
        default:
            return u"tableIcon";
    }
}

Name folderIcon(const AssetEntry& entry, const AssetEntry* parent, bool isOpen)
{
    // The first match wins: the kind of the entry is asked before the name of its parent, and a
    // plain folder is what remains.
    const auto liesIn = [&](const Text& name) { return parent && parent->getName() == name; };
    if (entry.isDataSource()) {
        const Text kind = entry.getObjProperty(AssetEntry::DATA_SOURCE_TYPE);
        // An entry without a type is taken for "jdbc" and gets "jdbcDataSource".
        return Name((kind.isFilled() ? kind : Text(u"jdbc")) + u"DataSource");
    }
    if (entry.isPhysicalFolder())
        return isOpen ? Name(u"FolderOpenIcon2") : Name(u"Folder2");
    if (entry.isPhysicalTable())
        return u"PhysicalTableIcon";
    if (entry.isLogicModel())
        return isOpen ? Name(u"FolderOpenIcon3") : Name(u"Folder3");
    if (entry.isQuery())
        return u"QueryIcon";
    if (entry.isTable())
        return liesIn(kCubes) ? Name(u"CubeIcon") : Name(u"QueryTable");
    if (liesIn(kDimension))
        return u"DimensionIcon";
    // Applies only if there is a parent and the property is set. Any text other than "true" gives
    // the second icon.
    if (const Text isUsers = entry.getObjProperty(u"user_defined_hier"); parent && isUsers)
        return isUsers == u"true" ? Name(u"UserhierIcon") : Name(u"AttrhierIcon");
    return isOpen ? Name(u"FolderOpenIcon") : Name(u"Folder");
}

Name columnIcon(const AssetEntry& entry)
{
    // Columns below this path count as type 0, whatever their `refType` says.
    const int type = entry.getPath().view().startsWith(u"/baseWorksheet/") ? 0 : numberIn(entry, u"refType");
    // All bits of the mask must be set: for a mask of 3, a type of 7 matches but a type of 1
    // doesn't. The dimension is tested first, so it wins if a type contains both masks.
    const auto is = [type](int bits) { return (type & bits) == bits; };
    if (is(AbstractDataRef::CUBE_DIMENSION))
        return u"DimensionDetailIcon";
    return is(AbstractDataRef::CUBE_MEASURE) ? Name(u"MeasureIcon") : Name(u"columnIcon");
}

}  // namespace

AnalyzerTree::AnalyzerTree()
{
    tree_->setRowFactory([] { return make<TreeItemRenderer2>(); });
    // The function is kept by the tree, which this pane holds. A strong reference back to the pane
    // would close a cycle.
    tree_->setTipFunction([self = Weak<AnalyzerTree>(this)](const Xml& row) {
        const Ref<AssetEntry> entry = self ? self->getEntry(row) : nullptr;
        return entry ? entry->getObjProperty(u"Tooltip").orElse(u"") : Text(u"");
    });
    tree_->listen(platform::on::itemOpen, Handler(this, &AnalyzerTree::opened));
}

// ---- A new model.

void AnalyzerTree::_setModel(const Ref<AssetTreeModel>& model, const Text& name, Xml rows, bool expandsParent)
{
    // Read before the rows are replaced, because the selected row belongs to the old ones.
    const Text selected = tree_->selectedNode().attribute("data");
    // Must be set before `prune` and `showRows`, which look up the entries of the new rows in it.
    model_ = model;
    if (!model)
        return;

    // The caller may bring finished rows. Otherwise the model builds them.
    if (!rows)
        rows = model->toDataProvider(name);
    prune(rows);
    showRows(rows);

    const Value wanted = model->getSelectedEntry();
    // The model may name the entry as an object or as an identifier. If it names none, the row
    // selected before is looked for again, and an empty identifier leaves the selection alone.
    const Ref<AssetEntry> entry = wanted.object<AssetEntry>();
    if (const Text identifier = entry ? entry->toIdentifier() : wanted ? wanted.text() : selected)
        select(identifier, expandsParent);
}

// Takes at most one folder named "Cubes" out of the rows, with all that is below it. It must run
// before the rows are shown.
void AnalyzerTree::prune(const Xml& top) const
{
    if (cubesVisible_)
        return;
    // Users may have a folder of the same name, which can be edited.
    const auto isCubes = [](const AssetEntry& entry) {
        return entry.isFolder() && entry.getName() == kCubes;
    };
    Xml cubes = findRow(top, [&](const AssetEntry& entry) { return isCubes(entry) && !entry.isEditable(); });
    // A match at the top level replaces the one found above, even if it is editable. If there are
    // several, the last one counts.
    for (const Xml& row : elements(top)) {
        if (const Ref<AssetEntry> entry = getEntry(row); entry && isCubes(*entry))
            cubes = row;
    }
    if (cubes)
        cubes.detach();
}

void AnalyzerTree::showRows(const Xml& top)
{
    // The old rows are about to go, so the open ones are remembered by identifier.
    std::unordered_set<Text> wasOpen;
    for (const Xml& row : tree_->openItems())
        wasOpen.insert(row.attribute("data"));
    tree_->setRoot(top);
    // Rows that were open before stay open. The others are closed if their content hasn't been requested.
    for (const Xml& row : tree_->openItems()) {
        if (!wasOpen.contains(row.attribute("data")) && !row.firstElement())
            tree_->setOpen(row, false);
    }
    labelRoots();
}

// The label is written from its key and not from the old label, so this can run again after a
// change of language.
void AnalyzerTree::labelRoots()
{
    for (Xml row : elements(tree_->root())) {
        const Ref<AssetEntry> entry = getEntry(row);
        if (const Text key = entry && entry->isRoot() ? lookOfRoot(*entry).label : Text())
            row.setAttribute("label", ContextManager::getString(key));
    }
    tree_->invalidateTree();
}

void AnalyzerTree::select(const Text& identifier, bool expandsParent)
{
    const Xml row =
        findRow(tree_->root(), [&](const AssetEntry& entry) { return entry.toIdentifier() == identifier; });
    // If the row isn't there yet, it may be part of the next model.
    if (!row && expandsParent && expandParent(*AssetEntry::createAssetEntry0(identifier)))
        return;
    // Folders are opened only for an entry that the model asked for. A selection that was merely
    // carried over leaves them as they are.
    if (model_->getSelectedEntry())
        openFoldersAround(row);
    tree_->setSelectedNodes({row});
    // The request is dropped once it has been dealt with. After the early return above the model
    // still has it.
    model_->setSelectedEntry();
}

// Works from the outermost folder inwards, by calling itself for the parent first. The result is
// true only if the direct parent was found closed and has been opened now. What happened further
// up isn't reported.
bool AnalyzerTree::expandParent(const AssetEntry& entry)
{
    const Ref<AssetEntry> parent = entry.getParent();
    if (!parent)
        return false;
    expandParent(*parent);

    // The entry only knows its parent as a plain folder, whatever its real type is.
    Xml row = findRow(tree_->root(), [&](const AssetEntry& each) { return each.equals(parent); });
    if (!row) {
        // Second try: each entry is compared as if it were a plain folder with the same scope,
        // path and user.
        row = findRow(tree_->root(), [&](const AssetEntry& each) {
            return parent->equals(
                make<AssetEntry>(each.getScope(), AssetEntry::FOLDER, each.getPath(), each.getUser()));
        });
    }
    // An open folder isn't requested again. If the row is still missing from it, `select` goes on
    // instead of waiting for yet another model.
    if (!row || tree_->isOpen(row))
        return false;
    // Opened before the request is fired, because the request lists the open folders and this one
    // has to be among them.
    tree_->setOpen(row, true);
    fireEvent(parent);
    return true;
}

// ---- Rows.

Ref<AssetTreeNode> AnalyzerTree::getNode(const Xml& row) const
{
    // Null also for an empty row, and as long as there is no model.
    return model_ && row ? model_->getNode(row.attribute("data")) : nullptr;
}

Ref<AssetEntry> AnalyzerTree::getEntry(const Xml& row) const
{
    const Ref<AssetTreeNode> node = getNode(row);
    return node ? node->getEntry() : nullptr;
}

// Searches depth first and returns the first match, a row before those below it. A row without an
// entry can't match, but its children are still searched.
Xml AnalyzerTree::findRow(const Xml& top, const std::function<bool(const AssetEntry&)>& matches) const
{
    for (const Xml& row : elements(top)) {
        if (const Ref<AssetEntry> entry = getEntry(row); entry && matches(*entry))
            return row;
        if (const Xml below = findRow(row, matches))
            return below;
    }
    return {};
}

void AnalyzerTree::openFoldersAround(const Xml& row)
{
    // Goes upwards from the parent and stops at the root. An empty row opens nothing.
    for (Xml around = row ? row.parent() : Xml(); around && around != tree_->root(); around = around.parent())
        tree_->setOpen(around, true);
}

Ref<AssetEntry> AnalyzerTree::getSelectedNode() const
{
    return getEntry(tree_->selectedNode());
}

std::vector<Xml> AnalyzerTree::getSelectedItems() const
{
    return tree_->selectedNodes();
}

std::vector<Ref<AssetEntry>> AnalyzerTree::getSelectedNodes() const
{
    std::vector<Ref<AssetEntry>> entries;
    for (const Xml& row : getSelectedItems()) {
        // Rows without an entry are left out, so the result may be shorter than that of
        // `getSelectedItems`.
        if (const Ref<AssetEntry> entry = getEntry(row))
            entries.push_back(entry);
    }
    return entries;
}

Name AnalyzerTree::iconFunction(const Xml& row) const
{
    const Ref<AssetEntry> entry = getEntry(row);
    if (!entry)
        return {};
    if (entry->getType() == AssetEntry::WORKSHEET)
        return worksheetIcon(*entry);
    if (entry->getType() == AssetEntry::VIEWSHEET)
        return u"viewsheetIcon";
    if (entry->getType() == AssetEntry::VIEWSHEET_SNAPSHOT)
        return u"snapshotViewIcon";
    // Asked before the folder test, so that a root which is also a folder gets the icon of its
    // scope.
    if (entry->isRoot())
        return lookOfRoot(*entry).icon;
    if (entry->isFolder())
        return folderIcon(*entry, getEntry(row.parent()).get(), tree_->isOpen(row));
    return entry->isColumn() ? columnIcon(*entry) : Name();
}

// ---- Folders.

AnalyzerTree::Entries AnalyzerTree::getExpandedNodes() const
{
    const auto folders = make<ListObject<Ref<AssetEntry>>>();
    for (const Xml& row : tree_->openItems()) {
        // Open rows that aren't folders, or have no entry, don't go into the request.
        if (const Ref<AssetEntry> entry = getEntry(row); entry && entry->isFolder())
            folders->add(entry);
    }
    return folders;
}

void AnalyzerTree::expandAllItems()
{
    tree_->setAllOpen(tree_->root(), true);
}

void AnalyzerTree::opened(platform::TreeEvent& event)
{
    const Ref<AssetTreeNode> node = getNode(event.item);
    // Content that has been requested once isn't requested again when the folder is closed and
    // reopened.
    if (!node || node->isRequested())
        return;
    // A `refresh_` function, if there is one, takes the place of the event.
    if (refresh_)
        refresh_(node->getEntry());
    else
        fireEvent(node->getEntry());
}

// The entry isn't used, as the request names all open folders. Without a context nothing is sent.
void AnalyzerTree::fireEvent(const Ref<AssetEntry>&)
{
    if (context_)
        context_->fireAssetEvent(make<RefreshTreeEvent2>(getExpandedNodes()));
}

// ---- As a pane.

void AnalyzerTree::addTreeListener(Name type, const Handler& handler)
{
    tree_->listen(type, handler);
}

void AnalyzerTree::setEnabled(bool enabled)
{
    UIComponent2::setEnabled(enabled);
    tree_->setEnabled(enabled);
}

void AnalyzerTree::initFocus()
{
    tree_->setFocus();
}

// The index goes to the inner tree, which takes the focus for this pane.
void AnalyzerTree::setFocusIndex(double index)
{
    tree_->setTabIndex(platform::toInt32(index));
}

double AnalyzerTree::getFocusIndex() const
{
    return tree_->tabIndex();
}

List<Text> AnalyzerTree::getIDs() const
{
    // Contains the keys that `lookOfRoot` gives as labels.
    return listOf<Text>({u"Global Viewsheet", u"Global Worksheet", u"User Viewsheet", u"User Worksheet",
                         u"Report", u"Query", u"Data Source"});
}

void AnalyzerTree::localize()
{
    labelRoots();
}

}  // namespace fl
