/*
 * Shows a tree of assets with the toolbox below it, and turns what the user does with its rows
 * into events, drags and menu items. setModel() joins the nodes of the model and those of
 * ownNodes() under one new root in tmodel_, from which the rows of tree_ are made. A row carries
 * just an identifier in its "data" attribute, and the handlers go back through tmodel_ to find the
 * node or entry behind it. setContext() notes the selected object, which the menu for calculated
 * fields uses later. Drags start from a press on a row, and the same tree takes drops that remove
 * things from the sheet.
 */
#include "fl/gui/designer/tree/VSTree.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/data/AbstractDataRef.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/designer/tree/AssetEntryTree.h"
#include "fl/gui/designer/tree/ObjectKinds.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/util/Texts.h"
#include "fl/widget/list/CalculationActions.h"
#include "fl/widget/text/DragLabel.h"
#include "platform/control/DragManager.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// Serves as the label of the toolbox and as the start of its folders' paths, by which startDrag()
// leaves those folders out.
constexpr char16_t kToolbox[] = u"Toolbox";

// The suffix makes the path of the folder, and the category picks its entries. "/DataView" gives
// the path "Toolbox/DataView", and a kind with the category "/dataview/" goes into that folder.
const struct
{
    Text label;
    Text suffix;
    Text category;
} kFolders[] = {{u"Data View", u"/DataView", u"/dataview/"},
                {u"Filter", u"/Filter", u"/selection/"},
                {u"Output", u"/Output", u"/output/"},
                {u"Form", u"/Form", u"/input/"},
                {u"Shape", u"/Shape", u"/shape/"}};

bool says(const AssetEntry& entry, const Text& key)
{
    return entry.getObjProperty(key) == u"true";
}

bool isComponent(const AssetEntry& entry)
{
    return entry.getType() == AssetEntry::COMPONENT || entry.getType() == AssetEntry::SHAPE;
}

// Finds the kind by its whole path: category "/dataview/" with asset 102 matches the entry
// "/dataview/102". Without a match the icon is none.
Name componentIcon(const AssetEntry& entry)
{
    for (const ComponentKind& kind : componentKinds()) {
        if (entry.getScope() == AssetEntry::QUERY_SCOPE && entry.getPath() == kind.path())
            return kind.icon;
    }
    return {};
}

// A calculated field is known by its "basedOnDetail", which has two telling values: "false" for an
// aggregate and "true" for a detail. An entry with neither goes on to the test of its "refType".
Name columnIcon(const AssetEntry& entry)
{
    if (entry.getObjProperty(u"basedOnDetail") == u"false")
        return u"CalcAggrIcon";
    if (says(entry, u"basedOnDetail"))
        return u"CalcDetailIcon";
    const bool isOfWorksheet = entry.getPath().view().startsWith(u"/baseWorksheet/");
    // Columns of the base worksheet get 0 whatever their "refType" says, so they show the plain
    // column icon.
    const int type =
        isOfWorksheet ? 0 : platform::toInt32(platform::readInt(entry.getObjProperty(u"refType")));
    // All bits of the constant must be set; a type that has just some of them doesn't match.
    const auto is = [type](int bits) { return (type & bits) == bits; };
    if (is(AbstractDataRef::CUBE_DIMENSION))
        return u"DimensionDetailIcon";
    return is(AbstractDataRef::CUBE_MEASURE) ? Name(u"MeasureIcon") : Name(u"WideColumnIcon");
}

EVPane* currentSheet(const Ref<AnalyzerContext>& context)
{
    return context ? EVPane::current(*context) : nullptr;
}

// Null unless the sheet in front is a preview, so callers test for both with one pointer.
EVPane* currentPreview(const Ref<AnalyzerContext>& context)
{
    EVPane* pane = currentSheet(context);
    return pane && pane->isPreviewPane() ? pane : nullptr;
}

}  // namespace

VSTree::VSTree() : tmodel_(make<AssetTreeModel>())
{
    tree_->setUsesModifiers(true);
    tree_->listen(on::itemOpen, Handler(this, &VSTree::opened));
    tree_->listen(on::tap, Handler(this, &VSTree::tapped));
    tree_->listen(on::press, Handler(this, &VSTree::pressed));

    // Rows can be opened once they exist, hence the wait for the end of creation. Outside the
    // editing mode this is the one time that all are opened.
    listen(on::creationComplete, Handler(this, &VSTree::openAll));
    for (const Name type : {on::keyDown, on::keyUp})
        listen(type, Handler(this, &VSTree::keyHeard));
    for (const Name type : {on::dragEnter, on::dragOver, on::dragDrop})
        listen(type, Handler(this, &VSTree::dnd));
}

void VSTree::createChildren()
{
    // A model may have been set before the children are created, and it must not be replaced.
    // Without one, the null model brings in the tree's own nodes.
    UIComponent2::createChildren();
    if (!tmodel_->getRoot())
        setModel({});
}

void VSTree::setContext(const Ref<AnalyzerContext>& context)
{
    context_ = context;
    const EVPane* pane = currentSheet(context);
    if (!pane)
        return;
    // When several views are selected, the last one counts. Its name and its edit pane are kept
    // for fillMenu(), the pane by a weak reference, so that the tree doesn't keep it alive.
    const EVPane::Views selected = pane->getSelectedViews();
    const Ref<VSObject> last = selected.empty() ? nullptr : selected.back();
    vsname_ = last ? last->getName() : Text();
    if (as<VSChart>(last))
        observer_ = context->getChartEditPane();
    else if (const auto* crosstab = as<VSCrosstab>(last))
        observer_ = crosstab->getEditPane();
}

// ---- Its rows.

Ref<AssetTreeNode> VSTree::createNode(const Text& label, int scope, int type, const Text& path)
{
    // The label is translated but the path is not, so comparisons of paths work in any language.
    const auto node = make<AssetTreeNode>(make<AssetEntry>(scope, type, path));
    node->setLabel(ContextManager::getString(label));
    return node;
}

// In layout mode the toolbox is flat and has a text and an image. Otherwise it has the five
// folders, each filled by category.
std::vector<Ref<AssetTreeNode>> VSTree::ownNodes() const
{
    const auto folder = [](const Text& label, const Text& path) {
        return createNode(label, AssetEntry::GLOBAL_SCOPE, AssetEntry::FOLDER, path);
    };
    const auto fill = [](AssetTreeNode& parent, auto belongs) {
        for (const ComponentKind& kind : componentKinds()) {
            const int type = kind.category == u"/shape/" ? AssetEntry::SHAPE : AssetEntry::COMPONENT;
            // Kinds without a label are left out here, though componentIcon() still finds icons
            // for them.
            if (kind.label && belongs(kind))
                parent.addNode(createNode(kind.label, AssetEntry::QUERY_SCOPE, type, kind.path()));
        }
    };
    const Ref<AssetTreeNode> toolbox = folder(kToolbox, kToolbox);
    if (ContextManager::isLayoutMode()) {
        // These are the untranslated labels of the kinds; createNode() translates them afterwards.
        fill(*toolbox, [](const auto& kind) { return kind.label == u"Text" || kind.label == u"Image"; });
        return {toolbox};
    }
    for (const auto& each : kFolders) {
        const Ref<AssetTreeNode> node = folder(each.label, Text(kToolbox) + each.suffix);
        fill(*node, [&](const auto& kind) { return kind.category == each.category; });
        toolbox->addNode(node);
    }
    return {toolbox};
}

void VSTree::setModel(const Ref<AssetTreeModel>& model, const Text& label)
{
    const Ref<AssetTreeNode> root = createNode(u"root", AssetEntry::GLOBAL_SCOPE, AssetEntry::FOLDER, u"/");
    if (model && model->getRoot()) {
        // The type is compared as a whole, so an entry that got the folder bit from an earlier
        // call is left as it is.
        for (const Ref<AssetTreeNode>& node : *model->getRoot()->getNodes()) {
            // In this tree, a worksheet can be opened to show its tables.
            if (const Ref<AssetEntry>& entry = node->getEntry();
                entry && entry->type == AssetEntry::WORKSHEET)
                entry->type = AssetEntry::WORKSHEET | AssetEntry::FOLDER;
            root->addNode(node);
        }
    }
    // Added after the nodes of the model, which puts the toolbox below the data.
    if (!editingMode_) {
        for (const Ref<AssetTreeNode>& node : ownNodes())
            root->addNode(node);
    }
    // The rows are made from tmodel_, so it needs the new root first. In the editing mode they are
    // opened again for each model, as the opening at creation doesn't cover later ones.
    tmodel_->setRoot(root);
    tree_->setRoot(tmodel_->toDataProvider(label));
    if (editingMode_)
        openAll();
}

void VSTree::openAll()
{
    tree_->setAllOpen(tree_->root(), true);
}

Ref<AssetTreeNode> VSTree::getAssetTreeModelRoot() const
{
    return tmodel_->getRoot();
}

Ref<AssetTreeNode> VSTree::getNode(const Xml& row) const
{
    return tmodel_->getNode(row.attribute("data"));
}

Ref<AssetEntry> VSTree::getEntry(const Xml& row) const
{
    return tmodel_->getEntry(row.attribute("data"));
}

Name VSTree::iconFunction(const Xml& row) const
{
    // The parent is looked up too, because the icon of some entries depends on the folder in which
    // they lie.
    const Ref<AssetEntry> entry = getEntry(row), parent = getEntry(row.parent());
    if (!entry)
        return {};
    const auto liesIn = [&](const Text& name) { return parent && parent->getName() == name; };
    // This matches a pure folder. A worksheet that setModel() made openable has a further bit in
    // its type, so it passes on to the test for worksheets below.
    if (entry->getType() == AssetEntry::FOLDER) {
        if (liesIn(u"Dimension"))
            return u"DimensionIcon";
        // Having the property at all marks a hierarchy, and its value tells which sort: "true" is
        // one defined by a user, another value one of attributes.
        if (parent && entry->getObjProperty(u"user_defined_hier"))
            return says(*entry, u"user_defined_hier") ? Name(u"UserhierIcon") : Name(u"AttrhierIcon");
        return tree_->isOpen(row) ? Name(u"FolderOpenIcon") : Name(u"Folder");
    }
    if (isComponent(*entry))
        return componentIcon(*entry);
    if (entry->isWorksheet())
        return u"tableIcon";
    if (entry->isLogicModel())
        return u"LogicModelIcon";
    if (entry->isTable()) {
        if (entry->getObjProperty(u"originalType") == u"physicalTable")
            return u"PhysicalTableIcon";
        return liesIn(u"Cubes") ? Name(u"CubeIcon") : Name(u"QueryTable");
    }
    if (entry->isColumn())
        return columnIcon(*entry);
    return entry->isVariable() ? Name(u"variableIcon") : Name();
}

void VSTree::setGrayedOutFields(const Ref<ValueList>& fields)
{
    if (!tmodel_->getRoot())
        return;
    std::vector<Ref<DataRef>> refs;
    // A null list, or one without data refs, ends in an empty list of refs. Items of other types
    // are passed over.
    for (int i = 0; fields && i < fields->size(); ++i) {
        if (const auto ref = fields->at(i).object<DataRef>())
            refs.push_back(ref);
    }
    std::vector<Text> identifiers = VSUtil::getGrayedOutFields(*tmodel_, refs);
    // Variables and tools may have the same name as a field, but aren't greyed out.
    std::erase_if(identifiers, [&](const Text& id) { return !tmodel_->getEntry(id)->isColumn(); });
    setGrayedRows(identifiers);
}

void VSTree::setGrayedRows(const std::vector<Text>& identifiers)
{
    // The hook is replaced as a whole, so rows that were grey before don't stay so unless they are
    // named again.
    tree_->setRowHook(GUITool::createItemRendererFunc(*tree_, identifiers));
    redraw();
}

std::vector<Text> VSTree::selectedEntries() const
{
    return tree_->selectedEntries();
}

void VSTree::setSelectedEntries(std::vector<Text> identifiers)
{
    tree_->setSelectedEntries(std::move(identifiers));
}

void VSTree::redraw()
{
    tree_->invalidateTree();
}

// Before its content can be loaded, a source may ask for the parameters of its connection.
void VSTree::opened(platform::TreeEvent& event)
{
    // Asks for worksheets and cube tables, and once for each node: the mark set below keeps a row
    // that is closed and reopened from asking again.
    const Ref<AssetTreeNode> node = getNode(event.item);
    if (!node || node->isRequested() || !context_ ||
        !(node->getEntry()->isWorksheet() || says(*node->getEntry(), u"CUBE_TABLE")))
        return;
    context_->fireAssetEvent(make<CollectConnectionParamsEvent>(node->getEntry(), false));
    node->setRequested(true);
    // The exchange returns the former value, so the grey fields are requested with the first
    // source that is opened and not with later ones.
    if (!std::exchange(gfldsInited_, true))
        context_->fireAssetEvent(make<GetVSTreeGrayFieldsEvent>());
}

// ---- Selection.

Ref<AssetTreeNode> VSTree::getSelectedNode() const
{
    return getNode(tree_->selectedNode());
}

Ref<AssetEntry> VSTree::getSelectedEntry() const
{
    return getEntry(tree_->selectedNode());
}

void VSTree::tapped(platform::PointerEvent& event)
{
    // The target may lie deep inside a row, or outside all of them, in which case nothing is
    // clicked.
    if (const auto* row = as<TreeRow>(tree_->rowOf(event.target)))
        itemClick(row->node());
}

// Only columns can be selected together.
void VSTree::itemClick(const Xml& row)
{
    const Ref<AssetEntry> entry = getEntry(row);
    // The mode follows the row just clicked. If two columns are selected and a table is then
    // added, multiple selection goes off and the two or more selected rows shrink to the table.
    tree_->setMultiple(entry && entry->getType() == AssetEntry::COLUMN);
    if (!tree_->isMultiple() && tree_->selectedIndices().size() > 1)
        setSelectedNodes({row});
}

// ---- Drags from it.

void VSTree::pressed(platform::PointerEvent& event)
{
    // A press on the scroll bar is meant for scrolling and must not start a drag.
    if (platform::findAncestor<platform::ScrollBar>(as<platform::DisplayObject>(event.target)))
        return;
    // The trigger calls startDrag() when it decides that the press has become a drag.
    dragTrigger_->arm(*this);
}

void VSTree::startDrag()
{
    const auto entries = make<ListObject<Ref<AssetEntry>>>();
    QStringList labels;
    for (const Xml& row : selectedNodes()) {
        const Ref<AssetTreeNode> node = getNode(row);
        const Ref<AssetEntry> entry = node ? node->getEntry() : nullptr;
        // Skips the folders of the toolbox, whose paths start with "Toolbox", but not its entries,
        // whose paths are like "/dataview/102". Cube tables can't be dragged as a whole.
        if (!entry || entry->getPath().view().startsWith(QStringView(kToolbox)) ||
            (entry->isTable() && says(*entry, u"CUBE_TABLE")))
            continue;
        // A folder that isn't data itself can be dragged if it holds a dimension, and its levels
        // then go in its place. A dimension with three levels adds three entries but one label.
        if (entry->isFolder() && !entry->isData()) {
            if (!says(*entry, u"DIMENSION_FOLDER"))
                continue;
            for (const Ref<AssetTreeNode>& level : *node->getNodes())
                entries->add(level->getEntry());
        }
        labels << entry->getObjProperty(u"caption").orElse(row.attribute("label")).string();
        if (entry->getType() != AssetEntry::FOLDER)
            entries->add(entry);
    }
    // A dimension without levels leaves a label but no entry, so the entries decide whether a drag
    // starts.
    if (entries->size() > 0) {
        DragManager::start(*this, recordOf({{Transferable::FORMAT, make<AssetTransferable>(entries)}}),
                           make<DragLabel>(Text(labels.join(u", ")))->picture());
    }
}

// ---- Drops on it.

bool VSTree::takesDrag() const
{
    // A filter is taken if it comes with an object of the sheet. A column is taken unless it is an
    // AssetTransferable, which is what startDrag() sends, so the tree refuses its own rows.
    const Ref<Transferable> payload = Transferable::dragged();
    if (const auto* selection = as<VSSelectionTransferable>(payload))
        return as<VSObject>(selection->getObject());
    if (!as<DataColumnTransferable>(payload) || as<AssetTransferable>(payload))
        return false;
    // In a preview, a column from an assembly is taken just when a table of that name allows ad
    // hoc changes. If no table has the name, the drop is refused.
    const EVPane* preview = currentPreview(getContext());
    if (!preview || !DragManager::has(Transferable::FROM_ASSEMBLY))
        return true;
    const Text name = DragManager::payload(Transferable::FROM_ASSEMBLY).text();
    for (const Ref<VSObject>& view : preview->getAllVSObjects()) {
        if (const auto* table = as<VSTable>(view); table && view->getName() == name)
            return table->isEnableAdhoc();
    }
    return false;
}

void VSTree::dnd(platform::DragEvent& event)
{
    if (!takesDrag())
        return;
    // Entering and moving over the tree must accept the drag, or no drop would follow. It shows as
    // a copy until the drop itself turns it into a move.
    if (event.type != on::dragDrop) {
        DragManager::accept(*this);
        return DragManager::setAction(platform::DragAction::copy);
    }
    // When a column is dragged out of a table, the table removes it.
    DragManager::setAction(platform::DragAction::move);
    // takesDrag() has checked that this object is a VSObject, so the cast below doesn't give null.
    if (const auto* selection = as<VSSelectionTransferable>(Transferable::dragged()))
        as<VSObject>(selection->getObject())->removeSelf();
}

// ---- Texts, menu and keys.

List<Text> VSTree::getIDs() const
{
    return Tool::textsOf(
        u"Toolbox", u"Data View", u"Table", u"Freehand Table", u"Chart", u"Crosstab", u"Filter",
        u"Selection List", u"Selection Tree", u"Range Slider", u"Calendar", u"Drill Box", u"Output", u"Text",
        u"Image", u"Gauge", u"Thermometer", u"Sliding Scale", u"Cylinder", u"Submit", u"Form", u"Slider",
        u"Spinner", u"CheckBox", u"Upload", u"Unlock", u"Lock", u"RadioButton", u"ComboBox", u"TextInput",
        u"Send to Back", u"Bring to Front", u"Shape", u"Line", u"Rectangle", u"Oval", u"Selection Container",
        u"New Calculated Field", u"Calculated Field", u"Edit", u"Remove", u"Delete this expression measure?",
        u"common.composition.tree.deleteCalField");
}

// The labels of the toolbox are translated each time it is loaded.
void VSTree::localize()
{
    // The menu starts empty, and fillMenu() fills it whenever it is about to show, because its
    // items depend on the row.
    const auto menu = make<ContextMenu>();
    menu->listen(ContextMenu::MENU_SELECT, Handler(this, &VSTree::fillMenu));
    tree_->setContextMenu(menu);
}

void VSTree::fillMenu()
{
    ContextMenu& menu = *tree_->getContextMenu();
    // The same menu is used each time, so the items of the last row have to go first, even if none
    // follow.
    menu.customItems.clear();
    // The row under the pointer is selected first, since getSelectedEntry() and the test of the
    // count below rely on the selection.
    if (const TreeRow* row = tree_->currentRenderer())
        tree_->setSelectedIndex(row->index());
    const Ref<AssetEntry> entry = getSelectedEntry();
    if (!entry || tree_->selectedIndices().size() != 1 || currentPreview(getContext()))
        return;
    const CalculatedField field{.context = getContext(),
                                .entry = entry,
                                .objectName = vsname_,
                                .observer = Observer(observer_.lock())};
    for (const IRef<IMenuAction>& action : getCalculationActions(*tmodel_, field))
        GUITool::createComponent(menu, action);
}

// Ctrl+S saves the bookmark of a preview, even if the focus is in the tree.
void VSTree::keyHeard(platform::KeyEvent& event)
{
    // Both key events are listened to, but one of them counts in a given browser; otherwise a
    // single Ctrl+S would be sent twice. The preview gets a copy, as the original is still on its
    // way through the tree.
    EVPane* preview = currentPreview(getContext());
    if (preview && event.ctrl && event.code == 'S' &&
        event.type == (ContextManager::isIE() ? on::keyUp : on::keyDown))
        preview->send(event.copy());
}

void VSTree::setFocusIndex(int index)
{
    setTabIndex(index);
    tree_->setTabIndex(index);
}

// ---- Its size.

void VSTree::setSize(double width, double height)
{
    // This is a lower bound and not a fixed size: with a least width of 200, content measured at
    // 260 makes the tree 260 wide.
    leastSize_ = {width, height};
    requestMeasure();
    requestLayout();
}

void VSTree::measure()
{
    EntryTreePane::measure();
    setMeasured(std::max(leastSize_.width, measuredWidth()), std::max(leastSize_.height, measuredHeight()));
}

}  // namespace fl
