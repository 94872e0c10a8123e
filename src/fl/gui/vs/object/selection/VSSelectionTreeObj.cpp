/*
 * Turns a tree of values into the rows of a list and fetches children when they are needed.
 * makeListModel walks the open nodes, gives each value its place, and asks the server once for all
 * children that are missing. childrenArrived puts the answer into the tree and builds the rows
 * again, or resumes setSubtree, which leaves its task in subtree_ while it waits. Paths (ppath)
 * name values in openNodes_, mobileFocus_ and subtree_, while positions (pid) name them to the
 * server, so a value must be placed before either is used.
 */
#include "fl/gui/vs/object/selection/VSSelectionTreeObj.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/gui/vs/action/selection/SelectionActions.h"
#include "fl/gui/vs/object/selection/SelectionTreeCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/util/ItemList.h"

#include <functional>
#include <unordered_map>

namespace fl {

SelectionTreeVSAssemblyInfo* VSSelectionTreeObj::treeInfo() const
{
    return infoAs<SelectionTreeVSAssemblyInfo>();
}

// A tap beside the rows chooses no subtree for the toolbar's actions.
void VSSelectionTreeObj::showMobileMinibarClick(platform::PointerEvent& tap)
{
    if (!platform::findAncestor<SelectionListCell>(as<platform::DisplayObject>(tap.target)))
        mobileFocus_ = {};
    VSSelectionListObj::showMobileMinibarClick(tap);
}

void VSSelectionTreeObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    // Nodes of the new info have not been asked for yet. openNodes_ is left alone, since its paths
    // can also fit the new values.
    answered_.clear();
    VSSelectionListObj::setAssemblyInfo(info);
}

Ref<SelectionList> VSSelectionTreeObj::getSelectionList() const
{
    const SelectionTreeVSAssemblyInfo* info = treeInfo();
    return info && info->getCompositeSelectionValue() ? info->getCompositeSelectionValue()->getSelectionList()
                                                      : Ref<SelectionList>();
}

bool VSSelectionTreeObj::isColumnMode() const
{
    // No info counts as column mode, so kinship() can use treeInfo() without a test in its other
    // cases.
    return !treeInfo() || treeInfo()->getMode() != SelectionTreeVSAssemblyInfo::ID;
}

Kinship VSSelectionTreeObj::kinship() const
{
    return isColumnMode()                   ? Kinship::columns
           : treeInfo()->isSelectChildren() ? Kinship::idsWithChildren
                                            : Kinship::ids;
}

// ---- The rows.

Ref<SelectionListCell> VSSelectionTreeObj::createComponent()
{
    return make<SelectionTreeCell>(*this);
}

void VSSelectionTreeObj::place(SelectionValue& value, SelectionValue* parent, int index) const
{
    // Indexes count from 0, so the third child of the second top value gets pid 1.2. The parent's
    // pid and ppath are built upon, so parents have to be placed first. Only column mode links a
    // value to its parent.
    value.parent = isColumnMode() ? parent : nullptr;
    value.pid = parent ? parent->pid + u"." + textOf(index) : textOf(index);
    value.ppath = pathOf(value, parent ? parent->ppath : Text());
}

SelectionValues VSSelectionTreeObj::makeListModel()
{
    SelectionValues rows;
    SelectionValues unloaded;
    const Ref<SelectionList> top = getSelectionList();
    const bool hides = hidesExcluded() && isColumnMode();
    bool hasHidden = false;
    hasNodes_ = false;
    int index = 0;
    for (const Ref<SelectionValue>& value : valuesOf(top)) {
        // A hidden value uses up its index too, or the positions sent to the server would be off:
        // if the first is hidden, the second still gets pid 1.
        place(*value, nullptr, index++);
        if (hides && value->isExcluded() && !value->isSelected())
            hasHidden = true;
        else
            addRows(*value, rows, unloaded);
    }
    if (hasHidden)
        rows.push_back(makeOthersRow());
    // Only the first build opens all nodes. Later ones leave those closed that the user has
    // closed.
    isFirst_ = false;
    loadChildren(unloaded);
    return rows;
}

void VSSelectionTreeObj::addRows(SelectionValue& value, SelectionValues& rows, SelectionValues& unloaded)
{
    rows.emplace_back(&value);
    if (!isNode(&value))
        return;
    hasNodes_ = true;
    if (isFirst_ && treeInfo()->isExpandAll())
        openNodes_.insert(value.ppath);
    if (!isOpen(value))
        return;
    // Only open nodes get here, so the children of closed ones aren't fetched before they are
    // opened.
    if (isUnloaded(value))
        unloaded.emplace_back(&value);
    int index = 0;
    for (const Ref<SelectionValue>& child : childrenOf(value)) {
        place(*child, &value, index++);
        addRows(*child, rows, unloaded);
    }
}

void VSSelectionTreeObj::togglecell(const SelectionValue& node)
{
    if (!openNodes_.erase(node.ppath))
        openNodes_.insert(node.ppath);
    resetContent();
}

void VSSelectionTreeObj::syncState(const SelectionValue& tapped)
{
    mobileFocus_ = tapped.ppath;
    syncTwins(tapped, kinship() == Kinship::idsWithChildren);
}

// In a tree of ids, a value has the same state in all places, also in closed nodes.
void VSSelectionTreeObj::syncTwins(const SelectionValue& changed, bool withChildren)
{
    if (isColumnMode())
        return;
    // First the new states are noted by value, then the whole loaded tree takes them over. A value
    // under both A and B that is selected under A is thus selected under B as well.
    std::unordered_map<Text, int> states;
    const std::function<void(const SelectionValue&)> note = [&](const SelectionValue& value) {
        states[value.getValue()] = value.getState();
        for (const Ref<SelectionValue>& child : withChildren ? childrenOf(value) : valuesOf({}))
            note(*child);
    };
    note(changed);
    const std::function<void(const SelectionValues&)> adopt = [&](const SelectionValues& values) {
        for (const Ref<SelectionValue>& value : values) {
            if (const auto state = states.find(value->getValue()); state != states.end())
                value->setState(state->second);
            adopt(childrenOf(*value));
        }
    };
    adopt(valuesOf(getSelectionList()));
}

// ---- Children from the server.

bool VSSelectionTreeObj::isUnloaded(const SelectionValue& value) const
{
    // A node without children may be empty or not yet loaded. answered_ tells the two apart.
    return isNode(&value) && childrenOf(value).empty() &&
           !answered_.contains(const_cast<SelectionValue*>(&value));
}

void VSSelectionTreeObj::loadChildren(const SelectionValues& nodes)
{
    if (nodes.empty())
        return;
    const List<Text> paths = make<ListObject<Text>>();
    for (const Ref<SelectionValue>& node : nodes)
        paths->add(node->pid);
    // The nodes are held by value and so live until the answer comes, even if the info is
    // replaced.
    const auto arrived = [this, nodes](const Value& data) { childrenArrived(nodes, data); };
    getVSContext()->fireAssetEvent(make<GetSelectionNodesEvent>(getName(), paths),
                                   make<AnswerObserver>(u"data", Callback<const Value&>(this, arrived),
                                                        Callback<>(this, [this] { subtree_.reset(); })));
}

void VSSelectionTreeObj::childrenArrived(const SelectionValues& asked, const Value& data)
{
    const Ref<Record> answer = data.record();
    const Ref<ItemList> paths = answer ? answer->get(u"paths").object<ItemList>() : Ref<ItemList>();
    const Ref<ItemList> nodes = answer ? answer->get(u"nodes").object<ItemList>() : Ref<ItemList>();
    if (!paths || !nodes || !treeInfo() || !treeInfo()->getCompositeSelectionValue())
        return;

    // Also marks nodes for which no children came. Otherwise resetContent below would find them
    // unloaded, ask again, and never come to an end.
    answered_.insert(asked.begin(), asked.end());
    for (int i = 0; i < std::min(paths->size(), nodes->size()); ++i) {
        // Nodes are identified by their positions. After a sort or a refresh, another node may be at the same
        // position.
        const auto loaded = nodes->getItem(i).object<CompositeSelectionValue>();
        const Ref<SelectionValue> node =
            treeInfo()->getCompositeSelectionValue()->getNode(textOf(paths->getItem(i)));
        // The explicit VSValue::equals compares the value itself and not what a subclass adds. A
        // node that has children by now is left alone, so a second answer can't replace values
        // whose states have changed.
        if (!loaded || !isNode(node.get()) || !node->VSValue::equals(loaded) || !childrenOf(*node).empty())
            continue;
        as<CompositeSelectionValue>(node)->setSelectionList(loaded->getSelectionList());
        valuesArrived(childrenOf(*node), node->ppath);
    }

    // subtree_ is emptied before the retry. setSubtree fills it again if the new nodes have
    // unloaded children themselves, so a deep tree is loaded level by level, and the rows are
    // built after the last answer.
    if (const std::optional<Subtree> waiting = std::exchange(subtree_, {}))
        setSubtree(waiting->select, waiting->ppath);
    if (!subtree_)
        resetContent();
}

// ---- Subtrees.

void VSSelectionTreeObj::findUnloaded(SelectionValue& value, SelectionValues& unloaded) const
{
    if (isUnloaded(value))
        unloaded.emplace_back(&value);
    int index = 0;
    for (const Ref<SelectionValue>& child : childrenOf(value)) {
        // Closed nodes are walked too, and their children may never have been placed, but
        // loadChildren needs their pid.
        place(*child, &value, index++);
        findUnloaded(*child, unloaded);
    }
}

void VSSelectionTreeObj::setSubtree(bool select, const Text& ppath)
{
    // The values from the top level down to the one that the path names.
    SelectionValues way;
    Ref<SelectionList> list = getSelectionList();
    // Goes down one level at a time, placing all values there before comparing paths. The
    // delimiter keeps A from being taken for an ancestor of AB. If the path leads nowhere, the
    // method ends before any state is touched.
    while (way.empty() || way.back()->ppath != ppath) {
        SelectionValue* parent = way.empty() ? nullptr : way.back().get();
        int index = 0;
        for (const Ref<SelectionValue>& value : valuesOf(list))
            place(*value, parent, index++);
        const auto next = std::ranges::find_if(valuesOf(list), [&](const Ref<SelectionValue>& value) {
            return value->ppath == ppath ||
                   ppath.view().startsWith((value->ppath + SelectionValue::PPATH_DELIMITER).view());
        });
        if (!ppath || next == valuesOf(list).end())
            return;
        const Ref<SelectionValue> value = *next;
        way.push_back(value);
        list = isNode(value.get()) ? as<CompositeSelectionValue>(value)->getSelectionList()
                                   : Ref<SelectionList>();
    }

    SelectionValues unloaded;
    findUnloaded(*way.back(), unloaded);
    subtree_.reset();
    if (!unloaded.empty()) {
        // Nothing is selected before all levels are there. childrenArrived then calls this method
        // again with the same path.
        subtree_ = {select, ppath};
        return loadChildren(unloaded);
    }
    selectAll({way.back()}, select);
    for (const Ref<SelectionValue>& above : way) {
        // Selecting a value also selects the nodes above it, while clearing leaves those as they
        // are. Only the last one takes its children along to its twins.
        above->setSelected(select || above->isSelected());
        syncTwins(*above, above == way.back());
    }
    statesChanged();
}

Actions VSSelectionTreeObj::getActions()
{
    Actions actions = VSSelectionListObj::getActions();
    if (!actions.empty() && isDropDownVisible() && mobileFocus_ && focusedCell() &&
        !getInfo().isSingleSelection()) {
        actions.push_back(make<SetSubtreeAction>(true, this, mobileFocus_));
        actions.push_back(make<SetSubtreeAction>(false, this, mobileFocus_));
    }
    return actions;
}

// ---- Keys.

// The value chosen by keys replaces the one that was tapped last.
void VSSelectionTreeObj::setFocusIndex(int index)
{
    mobileFocus_ = {};
    VSSelectionListObj::setFocusIndex(index);
}

int VSSelectionTreeObj::findFocusIndex() const
{
    // A tapped row is found again by its path, which stays the same when rows above it open or
    // close. Out of sight gives -1.
    if (!mobileFocus_)
        return VSSelectionListObj::findFocusIndex();
    const int end = std::min(firstInSight() + countInSight(), int(listModel().size()));
    for (int i = firstInSight(); i < end; ++i) {
        if (listModel()[std::size_t(i)]->ppath == mobileFocus_)
            return i;
    }
    return -1;
}

void VSSelectionTreeObj::navigateSelectionList(const platform::KeyEvent& event)
{
    if (event.code != key::left && event.code != key::right)
        return VSSelectionListObj::navigateSelectionList(event);
    const Ref<SelectionValue> node =
        focusedCell() ? focusedCell()->getSelectionValue() : Ref<SelectionValue>();
    const bool opens = event.code == key::right;
    // Nothing to do for a leaf, or if the node already is as the key wants it: right on an open
    // node, left on a closed one.
    if (!isNode(node.get()) || isOpen(*node) == opens)
        return;
    togglecell(*node);
    screenRead(ContextManager::getString(opens ? Text(u"Expand") : Text(u"Collapse")));
}

Text VSSelectionTreeObj::describeRow(const SelectionValue& value) const
{
    const auto either = [](bool first, const Text& a, const Text& b) {
        return ContextManager::getString(first ? a : b) + u". ";
    };
    const Text state = either(value.isSelected(), u"Selected", u"Not Selected");
    const Text hint = either(value.isSelected(), u"Space to Deselect", u"Space to Select");
    if (!isNode(&value))
        return state + hint;
    // In English, a closed node that isn't selected reads: Not Selected. Collapsed. Space to
    // Select. Right to Expand.
    return state + either(isOpen(value), u"Expanded", u"Collapsed") + hint +
           either(isOpen(value), u"Left to Collapse", u"Right to Expand");
}

void VSSelectionTreeObj::announceList() const
{
    screenRead(getTitleText() + u" selection tree", u"Arrow keys to navigate.");
}

}  // namespace fl
