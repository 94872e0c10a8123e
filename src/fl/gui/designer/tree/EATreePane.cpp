/*
 * Builds an accordion of two sections and keeps it in step with the sheet in front. All the trees
 * are made once in the constructor and later put into or taken out of their boxes, so a hidden
 * tree still exists and can be given a model. setContext() hands the context on, and
 * contextChanged() then decides which trees are shown and whether components can be used. Most
 * other methods pass models, selection or focus to the tree concerned, while a tap on a table of a
 * worksheet selects it and may open a dialog.
 */
#include "fl/gui/designer/tree/EATreePane.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/event/JoinEvents.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/gui/designer/tree/AssemblyTree.h"
#include "fl/gui/designer/tree/AssetPane.h"
#include "fl/gui/designer/tree/VSLayoutTree.h"
#include "fl/gui/designer/worksheet/TableActions.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/util/ItemList.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/AccordionHeader2.h"
#include "platform/control/pane/DividedBox.h"

namespace fl {

namespace {

// The share of the worksheet's tables; the repository keeps the other 70 percent.
constexpr double kAssemblyPercent = 30;
constexpr double kMargin = 5;
// The divider leaves enough room for the search field and a few rows.
constexpr double kLeastHeight = 60;

// Differs from the plain accordion only in the headers it makes.
class Sections : public platform::Accordion
{
    CLASS_NAME(Sections, platform::Accordion, "quorvane.fl.gui.EATreePane.Sections")
protected:
    Ref<platform::AccordionHeader> makeHeader() override { return make<AccordionHeader2>(); }
};

// Makes a component that takes all the room its parent can give. The type must be constructible
// without arguments.
template <class T>
Ref<T> filling()
{
    const Ref<T> component = make<T>();
    component->setPercentWidth(100);
    component->setPercentHeight(100);
    return component;
}

// Only the upper margin varies: the box below the divider is made with 0.
Ref<VGroup2> paddedBox(double top)
{
    const Ref<VGroup2> box = filling<VGroup2>();
    box->row().padding = {kMargin, top, kMargin, kMargin};
    box->setMinHeight(kLeastHeight);
    return box;
}

}  // namespace

EATreePane::EATreePane()
    : container_(make<Sections>()),
      assets_(filling<platform::DividedBox>()),
      components_(paddedBox(kMargin)),
      wsTreePane_(filling<AssetPane>()),
      vsTreePane_(filling<VSTree>()),
      layoutTreePane_(filling<VSLayoutTree>()),
      assemblyTreePane_(filling<AssemblyTree>()),
      assemblyTreeBox_(paddedBox(0))
{
    wsTreePane_->setMinHeight(kLeastHeight);
    assets_->setStyleName(u"assetsAndTables");
    assets_->addElement(wsTreePane_);
    components_->addElement(vsTreePane_);
    // Nothing can be used here until contextChanged() finds a viewsheet that is not in preview.
    enableComponents(false);
    // The box is filled but not yet put into assets_; showAssemblies() does that when a worksheet
    // comes to the front.
    assemblyTreeBox_->addElement(assemblyTreePane_);
    assemblyTreePane_->listen(on::tap, Handler(this, &EATreePane::assemblyClicked));

    container_->setStyleName(u"EATreePaneAccordion");
    // The order counts: getOpened(), setOpened() and localize() take page 0 for the assets and
    // page 1 for the components.
    container_->addPage(assets_, ContextManager::getString(ASSET));
    container_->addPage(components_, ContextManager::getString(COMPONENT));
    // The higher priority lets headerClicked() run before listeners of the default priority, so
    // that it can stop the click before they see it.
    for (int i = 0; i < container_->elementCount(); ++i)
        container_->headerAt(i)->listen(on::click, Handler(this, &EATreePane::headerClicked),
                                        {.priority = 1});
    addChild(container_);
}

void EATreePane::createChildren()
{
    UIComponent2::createChildren();
    // Registers the shortcut, which ends in actionPerformed(). Under another kind of root the pane
    // still works, only without it.
    if (auto* application = as<IApplication2>(ContextManager::getRoot()))
        application->addMnemonicAction(this);
    else
        trace(u"Application not found!");
}

void EATreePane::measure()
{
    setMeasured(container_->preferredWidth(), container_->preferredHeight());
}

void EATreePane::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    container_->setActualSize(width, height);
}

// ---- Following the sheet in front.

void EATreePane::setContext(AnalyzerContext* context)
{
    // The table tree is not given the context; assemblyClicked() uses the one kept here.
    context_ = context;
    wsTreePane_->setContext(context);
    vsTreePane_->setContext(context);
    layoutTreePane_->setContext(context);
    wsTreePane_->setWorksheetVisible(!ContextManager::isLayoutMode() && !ContextManager::isSingleMode());
}

void EATreePane::contextChanged()
{
    // Without a context or a sheet, both casts below come out empty: the table tree goes away and
    // the component tree is shown, but disabled.
    const IRef<GridContext> sheet = context_ ? context_->getCurrentContext() : nullptr;
    const bool isWorksheet = as<WSContext>(sheet.get());
    const auto* viewsheet = as<VSContext>(sheet.get());
    showAssemblies(isWorksheet);
    // For a worksheet the component section keeps the tree it had and is merely disabled.
    if (!isWorksheet) {
        const bool editsLayout = viewsheet && viewsheet->getCurrentLayout();
        setTreeStatus(editsLayout);
        if (editsLayout)
            refreshlayoutTree();
    }
    enableComponents(viewsheet && !viewsheet->isPreviewPane());
    wsTreePane_->setQueryVisible(isWorksheet);
    wsTreePane_->validateTreeDisplayList();
}

void EATreePane::showAssemblies(bool shows)
{
    // Keeps the box from being added twice, and the heights from being set again while nothing
    // changes. They go from 100 to 70 and 30 when the box comes, and back to 100 when it goes.
    if (shows == (assets_->elementIndex(assemblyTreeBox_.get()) >= 0))
        return;
    wsTreePane_->setPercentHeight(shows ? 100 - kAssemblyPercent : 100);
    assemblyTreeBox_->setPercentHeight(kAssemblyPercent);
    if (shows)
        assets_->addElement(assemblyTreeBox_);
    else
        assets_->removeElement(assemblyTreeBox_.get());
}

void EATreePane::enableComponents(bool enabled)
{
    // The header of the section is not touched, so a disabled section can still be opened and
    // looked at.
    components_->setEnabled(enabled);
    components_->setChildrenTakePointer(enabled);
    components_->setChildrenCanFocus(enabled);
    components_->setOpacity(enabled ? 1 : 0.5);
}

// ---- Sections.

Text EATreePane::getOpened() const
{
    return container_->selectedIndex() == 0 ? Text(ASSET) : Text(COMPONENT);
}

void EATreePane::setOpened(const Text& section)
{
    // Any text other than ASSET opens the components.
    container_->setSelectedIndex(section == ASSET ? 0 : 1);
}

// A click on the header of the open section opens the other one.
void EATreePane::headerClicked(Event& event)
{
    const int open = container_->selectedIndex();
    if (event.current.get() == container_->headerAt(open)) {
        // Stopped first, so that later listeners do not act on the same click. With two sections,
        // 1 - open is the other one: 0 gives 1 and 1 gives 0.
        event.stopNow();
        container_->setSelectedIndex(1 - open);
    }
    wsTreePane_->validateTreeDisplayList();
}

platform::Component* EATreePane::getPane(const Text& section)
{
    if (section == ASSET)
        return wsTreePane_.get();
    // Asking for this pane changes what is shown: a layout tree is replaced, so that the returned
    // tree is the visible one.
    setTreeStatus(false);
    return vsTreePane_.get();
}

Ref<Object> EATreePane::getSelectedNode()
{
    if (getOpened() == ASSET)
        return wsTreePane_->getSelectedNode();
    // Here too the component tree is put back first, so the answer never comes from the layout
    // tree.
    setTreeStatus(false);
    return vsTreePane_->getSelectedNode();
}

void EATreePane::setTreeStatus(bool showsLayout)
{
    const Ref<VSTree> shown = showsLayout ? Ref<VSTree>(layoutTreePane_) : vsTreePane_;
    // The box holds one tree at a time. If the wanted one is already there it is left alone,
    // otherwise the other is removed before it is added.
    if (components_->elementIndex(shown.get()) >= 0)
        return;
    components_->removeAllElements();
    components_->addElement(shown);
}

void EATreePane::actionPerformed(Event* event)
{
    // The search belongs to the asset pane, so its section has to be open before the action is
    // passed on.
    setOpened(ASSET);
    wsTreePane_->actionPerformed(event);
}

// ---- For its trees.

void EATreePane::refreshlayoutTree()
{
    layoutTreePane_->refreshModel();
}

Ref<ValueList> EATreePane::getExpandedNodes() const
{
    const List<Ref<AssetEntry>> open = wsTreePane_->getExpandedNodes();
    // A new list, so a caller may change it without changing that of the tree.
    const auto folders = make<ValueList>();
    for (const Ref<AssetEntry>& folder : *open)
        folders->add(folder);
    return folders;
}

void EATreePane::setSelectedPath(const std::vector<Ref<AssetEntry>>& entries)
{
    wsTreePane_->setSelectedPath(entries);
}

void EATreePane::setSearchResult(const Ref<AssetTreeModel>& model)
{
    wsTreePane_->setSearchResult(model);
}

void EATreePane::setAssetTreeModel(const Ref<AssetTreeModel>& model)
{
    wsTreePane_->setTreeModel(model);
}

void EATreePane::setBaseWSTreeModel(const Ref<AssetTreeModel>& model, const Ref<ItemList>& grayed)
{
    vsTreePane_->setModel(model);
    // Without a list, the fields grayed out before are not reset here.
    if (grayed)
        vsTreePane_->setGrayedOutFields(grayed->toArray());
}

void EATreePane::setAssemblyTreeModel(const Ref<AssemblyTreeModel>& model)
{
    assemblyTreePane_->setModel(model);
}

void EATreePane::assemblyClicked(Event& event)
{
    // Empty when the tap hit no row, which ends the method below.
    auto* row = as<AssemblyTreeRenderer>(assemblyTreePane_->rowOf(event.target));
    auto* designer = as<DefaultAnalyzerContext>(context_.get());
    if (!row || !designer)
        return;
    const Text name = row->node().attribute("label");
    // Read and cleared at once, before any return further down. Otherwise the row would keep the
    // request, and the next plain tap on it would open the dialog again.
    const Text dialog = row->getDialogType();
    row->setDialogType(u"");

    // The selection is made even in preview; only the dialogs need a worksheet that can be edited.
    designer->setObjectSelected(name);
    auto* sheet = as<WSPane>(designer->getCurrentWSContext().get());
    if (!sheet || sheet->isPreviewPane())
        return;
    if (dialog == AssemblyTreeRenderer::AGGREGATE_DIALOG)
        make<TableAggregateAction>(sheet, name)->actionPerformed();
    else if (dialog == AssemblyTreeRenderer::CONDITION_DIALOG)
        make<ConditionAction>(sheet, name)->actionPerformed();
    else if (dialog == AssemblyTreeRenderer::JOIN_DIALOG)
        designer->fireAssetEvent(make<EditJoinTypeEvent>(name));
}

// ---- As a pane.

void EATreePane::setFocusIndex(double index)
{
    // The accordion takes the index and both trees the next one: 5 gives 5, 6 and 6. The trees can
    // share it, as they lie in different sections.
    const int first = platform::toInt32(index);
    setTabIndex(first);
    container_->setTabIndex(first);
    wsTreePane_->setFocusIndex(first + 1);
    vsTreePane_->setFocusIndex(first + 1);
}

List<Text> EATreePane::getIDs() const
{
    // The own keys come first, then those of the assets, then those of the components.
    const List<Text> keys = listOf<Text>({ASSET, COMPONENT});
    for (const List<Text>& more : {wsTreePane_->getIDs(), vsTreePane_->getIDs()})
        keys->items().insert(keys->end(), more->begin(), more->end());
    return keys;
}

void EATreePane::localize()
{
    // The titles were looked up once in the constructor, so they must be set again for another
    // language.
    container_->setPageLabel(0, ContextManager::getString(ASSET));
    container_->setPageLabel(1, ContextManager::getString(COMPONENT));
    wsTreePane_->localize();
    vsTreePane_->localize();
}

}  // namespace fl
