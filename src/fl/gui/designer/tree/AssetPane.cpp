/*
 * Puts a search field and three buttons above a stack of two trees: the whole repository and the
 * result of the last search. A search sends its text through the context and turns to the result
 * page; the answer comes back later through setSearchResult. A new repository model always goes to
 * the first tree, and repeats the search if the result is showing. The selected page is the one
 * record of which tree shows, and the two toggle buttons are set from it.
 */
#include "fl/gui/designer/tree/AssetPane.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/gui/designer/tree/AssetTree.h"
#include "fl/util/Texts.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/text/TextInput2.h"
#include "platform/control/pane/PageStack.h"

namespace fl {

namespace {

constexpr char16_t kNothingFound[] = u"common.composition.searchFailed";
constexpr double DEFAULT_HEIGHT = 22;
constexpr double kMargin = 5;

}  // namespace

AssetPane::AssetPane()
    : searchBtn_(make<TitleButton>()),
      contentBtn_(make<TitleButton>()),
      refreshBtn_(make<TitleButton>()),
      searchTF_(make<TextInput2>()),
      treeContainer_(make<platform::PageStack>()),
      container_(make<VGroup2>()),
      assetTree_(make<AssetTree>()),
      searchTree_(make<AssetTree>())
{
    searchTF_->setName(u"searchTF");
    searchTF_->setPercentWidth(100);
    searchTF_->setHeight(DEFAULT_HEIGHT);
    searchTF_->listen(on::enterKey, Handler(this, &AssetPane::search));
    searchBtn_->setToggle(true);
    searchBtn_->listen(on::tap, Handler(this, &AssetPane::search));
    contentBtn_->setToggle(true);
    contentBtn_->listen(on::tap, Handler(this, u"content", [this] { show(*assetTree_); }));
    refreshBtn_->listen(on::tap, Handler(this, &AssetPane::refresh));

    const auto searchRow = make<HGroup2>();
    searchRow->row().gap = 2;
    searchRow->setPercentWidth(100);
    searchRow->addElement(searchTF_);
    for (const Ref<TitleButton>& button : {searchBtn_, contentBtn_, refreshBtn_}) {
        button->setImageSize(DEFAULT_HEIGHT);
        searchRow->addElement(button);
    }

    assetTree_->setEditable(!ContextManager::isLayoutMode());
    searchTree_->setDropAllowed(false);
    // Gives the result tree the whole tree as its repository, so that a refresh it asks for names
    // the folders open there and not those open among the results.
    searchTree_->setRepository(assetTree_.get());
    treeContainer_->addElement(assetTree_);
    treeContainer_->addElement(searchTree_);
    treeContainer_->setPercentWidth(100);
    treeContainer_->setPercentHeight(100);
    treeContainer_->listen(on::change, Handler(this, &AssetPane::markPage));
    // The listener hears only of later changes, so the buttons are set once by hand for the first
    // page.
    markPage();

    container_->row().gap = kMargin;
    container_->row().padding = {kMargin, kMargin, kMargin, 0};
    container_->addElement(searchRow);
    container_->addElement(treeContainer_);
    addChild(container_);
}

void AssetPane::createChildren()
{
    UIComponent2::createChildren();
    searchBtn_->setIcon(style(u"searchIcon"));
    contentBtn_->setIcon(style(u"treeIcon"));
    refreshBtn_->setIcon(style(u"refreshIcon"));
}

void AssetPane::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    container_->setActualSize(width, height);
}

void AssetPane::setContext(AnalyzerContext* context)
{
    context_ = context;
    assetTree_->setContext(context);
    searchTree_->setContext(context);
}

// ---- Its two trees.

bool AssetPane::showsResult() const
{
    // Compares positions in the stack, so it holds whichever order the two trees were added in.
    return treeContainer_->selectedIndex() == treeContainer_->elementIndex(searchTree_.get());
}

AssetTree& AssetPane::currentTree() const
{
    return showsResult() ? *searchTree_ : *assetTree_;
}

void AssetPane::show(const AssetTree& tree)
{
    treeContainer_->setSelectedIndex(treeContainer_->elementIndex(&tree));
    // A click has toggled the button, even if the page hasn't changed.
    markPage();
}

void AssetPane::markPage()
{
    searchBtn_->setSelected(showsResult());
    contentBtn_->setSelected(!showsResult());
}

void AssetPane::setTreeModel(const Ref<AssetTreeModel>& model)
{
    assetTree_->setModel(model);
    // The result is out of date once the repository changes. The same text is sent again with the
    // folders now open in the result, so that these can stay open.
    if (showsResult() && searchTxt_)
        sendSearch(searchTree_->getExpandedNodes());
}

void AssetPane::setSearchResult(const Ref<AssetTreeModel>& model)
{
    // An answer without a root is dropped, and the earlier result stays in place.
    if (!model || !model->getRoot())
        return;
    if (model->getRoot()->getNodes()->isEmpty()) {
        // An empty result gets a single node of type UNKNOWN that carries the message, so the user
        // sees text instead of a blank page. The node is added to the model that was passed in.
        model->getRoot()->addNode(make<AssetTreeNode>(make<AssetEntry>(
            AssetEntry::GLOBAL_SCOPE, AssetEntry::UNKNOWN, ContextManager::getString(kNothingFound))));
    }
    searchTree_->setModel(model);
    // Has to follow setModel, as it opens the rows of the new model.
    searchTree_->expandAllItems();
}

void AssetPane::setQueryVisible(bool visible)
{
    // Both trees need the flag: each leaves out its own rows by it, and sendSearch reads it from
    // the result tree.
    assetTree_->setQueryVisible(visible);
    searchTree_->setQueryVisible(visible);
}

void AssetPane::setWorksheetVisible(bool visible)
{
    assetTree_->setWorksheetVisible(visible);
    searchTree_->setWorksheetVisible(visible);
}

Ref<AssetEntry> AssetPane::getSelectedNode() const
{
    return currentTree().getSelectedNode();
}

void AssetPane::validateTreeDisplayList()
{
    currentTree().validateTreeDisplayList();
}

List<Ref<AssetEntry>> AssetPane::getExpandedNodes() const
{
    return assetTree_->getExpandedNodes();
}

void AssetPane::setSelectedPath(const std::vector<Ref<AssetEntry>>& entries)
{
    assetTree_->setSelectedPath(entries);
}

// ---- Searching.

void AssetPane::search()
{
    const Text text = Tool::trimString(searchTF_->text());
    // A field with nothing but spaces leads back to the repository, and no search is sent.
    if (!text.isFilled())
        return show(*assetTree_);
    // Stored before sendSearch, which reads it, and kept so that setTreeModel can repeat the
    // search even if the field has been edited since. A new search starts with no open folders.
    searchTxt_ = text;
    sendSearch({});
    show(*searchTree_);
}

void AssetPane::sendSearch(const List<Ref<AssetEntry>>& open)
{
    // Without a context nothing is sent, though search still turns to the result page.
    if (context_) {
        context_->fireAssetEvent(make<SearchTreeEvent>(searchTxt_, !searchTree_->queryVisible(),
                                                       !searchTree_->worksheetVisible(), open));
    }
}

void AssetPane::refresh()
{
    // Forgets the search and leaves its page, so the model that answers this refresh does not set
    // off another search.
    searchTxt_ = {};
    show(*assetTree_);
    assetTree_->fireEvent({});
}

// ---- As a pane.

void AssetPane::actionPerformed(Event*)
{
    searchTF_->setFocus();
}

void AssetPane::setFocusIndex(double index)
{
    const int first = platform::toInt32(index);
    setTabIndex(first);
    searchTF_->setTabIndex(first);
    searchBtn_->setTabIndex(first + 1);
    contentBtn_->setTabIndex(first + 2);
    refreshBtn_->setTabIndex(first + 3);
    // From 10, the field gets 10, the buttons 11 to 13 and both trees 14. The trees can share a
    // number because only one of them shows at a time.
    assetTree_->setFocusIndex(first + 4);
    searchTree_->setFocusIndex(first + 4);
}

List<Text> AssetPane::getIDs() const
{
    const List<Text> keys = assetTree_->getIDs();
    // The list is extended in place, so getIDs of the tree has to hand out a new one on each call.
    keys->items().insert(keys->begin(), {kNothingFound, u"Search", u"Asset Tree", u"Refresh Tree"});
    return keys;
}

void AssetPane::localize()
{
    searchBtn_->setToolTip(ContextManager::getString(u"Search"));
    contentBtn_->setToolTip(ContextManager::getString(u"Asset Tree"));
    refreshBtn_->setToolTip(ContextManager::getString(u"Refresh Tree"));
    assetTree_->localize();
    searchTree_->localize();
}

}  // namespace fl
