/*
 * Shows nested elements as a flat list: collect walks them in document order, goes down only into
 * open ones, and adds a TreeItem with its depth for each row. After a change of the elements or of
 * what is open, elementsChanged builds that list anew. Row indices don't outlive this, so the
 * selection and an edit under way are noted by element or key and looked up again afterwards.
 */
#include "platform/control/list/Tree.h"

#include "platform/control/input/EditEvent.h"
#include "platform/control/input/InPlaceEditor.h"
#include "platform/control/list/TreeRow.h"
#include "platform/display/Frames.h"

namespace platform {

namespace {

// The item itself and all below it, in the order of the document.
template <class Use>
void eachInside(const Xml& item, Use use)
{
    if (!item)
        return;
    use(item);
    for (const Xml& child : elements(item))
        eachInside(child, use);
}

}  // namespace

Tree::Tree()
{
    setRowFactory([] { return make<TreeRow>(); });
    setUsesModifiers(true);
    listen(on::tap, Handler(this, &Tree::tapped));
    listen(on::keyDown, Handler(this, &Tree::keyHeard));
}

// ---- Items and rows.

void Tree::setRoot(const Xml& root)
{
    // The edit must be noted while editedRow_ still points into the old rows. Emptying the list
    // keeps elementsChanged from carrying the old selection over. openKeys_ stays, while marks on
    // single elements go with the old tree.
    const std::optional<Typing> typing = pauseEdit();
    openNodes_.clear();
    root_ = root;
    replaceItems({}, {});
    elementsChanged();
    resumeEdit(typing);
}

void Tree::setShowsRoot(bool shows)
{
    if (showsRoot_ == shows)
        return;
    showsRoot_ = shows;
    elementsChanged();
}

// Notes the selection as elements, since opening a branch with three closed children above a
// selected row 5 makes it row 8.
void Tree::elementsChanged()
{
    const std::vector<Xml> selected = selectedNodes();
    const Ref<ValueList> rows = make<ValueList>();
    if (root_ && showsRoot_)
        collect(root_, 0, *rows);
    else
        for (const Xml& item : elements(root_))
            collect(item, 0, *rows);
    const std::optional<Typing> typing = pauseEdit();
    replaceItems(rows, {});
    setSelectedNodes(selected);
    resumeEdit(typing);
}

// An open root with an open child A that holds A1, and then a child B, gives the depths 0, 1, 2,
// 1.
void Tree::collect(const Xml& item, int depth, ValueList& rows) const
{
    rows.add(make<TreeItem>(item, depth));
    if (!isOpen(item))
        return;
    for (const Xml& child : elements(item))
        collect(child, depth + 1, rows);
}

int Tree::indexOf(const Xml& item) const
{
    for (int i = 0; item && i < itemCount(); ++i) {
        if (itemAt(i) == item)
            return i;
    }
    return -1;
}

Xml Tree::itemAt(int index) const
{
    return index >= 0 && index < itemCount() ? items()->at(index).object<TreeItem>()->node : Xml();
}

std::vector<Xml> Tree::selectedNodes() const
{
    std::vector<Xml> selected;
    for (const int index : selectedIndices())
        selected.push_back(itemAt(index));
    return selected;
}

void Tree::setSelectedNodes(const std::vector<Xml>& selected)
{
    std::vector<int> indices;
    for (const Xml& item : selected)
        indices.push_back(indexOf(item));
    setSelectedIndices(indices);
}

// ---- Branches.

bool Tree::isBranch(const Xml& item) const
{
    return item.firstElement() || item.attributeBytes("isBranch") == "true";
}

bool Tree::isOpen(const Xml& item) const
{
    const Text key = keyOf(item);
    return key ? openKeys_.contains(key) : openNodes_.contains(item);
}

// An item with a key is marked by the key alone, otherwise by the element itself. isOpen must
// choose between the two sets in the same way.
void Tree::markOpen(const Xml& item, bool open)
{
    const auto mark = [open](auto& all, const auto& one) {
        if (open)
            all.insert(one);
        else
            all.erase(one);
    };
    if (const Text key = keyOf(item))
        mark(openKeys_, key);
    else if (item)
        mark(openNodes_, item);
}

void Tree::setOpen(const Xml& item, bool open)
{
    if (!isBranch(item) || isOpen(item) == open)
        return;
    markOpen(item, open);
    elementsChanged();
}

// Sets the marks without setOpen, so that the rows are built once and not for each branch.
void Tree::setAllOpen(const Xml& item, bool open)
{
    eachInside(item, [&](const Xml& inner) {
        if (isBranch(inner))
            markOpen(inner, open);
    });
    elementsChanged();
}

std::vector<Xml> Tree::openItems() const
{
    std::vector<Xml> open;
    eachInside(root_, [&](const Xml& item) {
        if (isOpen(item))
            open.push_back(item);
    });
    return open;
}

void Tree::userOpens(const Xml& item, bool open, const Event*)
{
    if (!isBranch(item) || isOpen(item) == open)
        return;
    Tree::setOpen(item, open);
    // The item must have its row before anyone hears of the event.
    validateNow(*this);
    send(make<TreeEvent>(open ? on::itemOpen : on::itemClose, item, rowAt(indexOf(item))));
}

void Tree::keyHeard(KeyEvent& event)
{
    const Xml item = itemAt(selectedIndex());
    if (!item || isEditing() || (event.code != key::left && event.code != key::right))
        return;
    event.take(*this);
    const bool opens = event.code == key::right;
    if (isBranch(item) && isOpen(item) != opens)
        return userOpens(item, opens, &event);
    // Right on an open branch goes to the next row, where its first child stands if it has one.
    // Left goes to the parent. A leaf on Right, or a parent without a row such as a hidden root,
    // gives -1, and the selection stays.
    const int next = opens ? (isBranch(item) ? selectedIndex() + 1 : -1) : indexOf(item.parent());
    if (next >= 0)
        userSelects(next);
}

bool Tree::selectsRow(const PointerEvent& event) const
{
    const auto* row = dynamic_cast<const TreeRow*>(rowOf(event.target));
    return !row || !row->isOnSign(row->stageToLocal(event.stage));
}

void Tree::tapped(PointerEvent& event)
{
    const auto* row = dynamic_cast<const TreeRow*>(rowOf(event.target));
    if (!row || !isEnabled())
        return;
    const Point place = row->stageToLocal(event.stage);
    if (row->isOnSign(place))
        return userOpens(row->node(), !isOpen(row->node()), &event);
    // The tap that selects a row doesn't edit it; a later one on its label does, if send returns
    // true.
    const bool startsEdit = editable_ && wasTapOnSelection() && place.x >= row->labelX();
    if (startsEdit && send(make<EditEvent>(on::editBeginning, row->index())))
        edit(row->index());
}

// ---- Looks.

void Tree::setIconFunction(IconFunction function)
{
    iconOf_ = std::move(function);
    itemsChanged();
}

void Tree::setTipFunction(TipFunction function)
{
    tipOf_ = std::move(function);
    itemsChanged();
}

void Tree::setRowHook(std::function<void(ListRow&)> hook)
{
    setRecyclesRows(!hook);
    ListBox::setRowHook(std::move(hook));
}

// A single row measures for the whole list, including items out of sight. The result is 0 while no
// row exists.
double Tree::contentWidth() const
{
    const auto* row = dynamic_cast<const TreeRow*>(anyRow());
    double width = 0;
    for (int i = 0; row && i < itemCount(); ++i)
        width = std::max(width, row->widthFor(*items()->at(i).object<TreeItem>()));
    return width;
}

double Tree::barWidth() const
{
    return scroller().showsVerticalBar() ? scroller().verticalBar()->width() : 0;
}

void Tree::updateDisplayList(double width, double height)
{
    ListBox::updateDisplayList(width, height);
    // The width comes from a row, so there must be one first.
    if (scroller().horizontalAxis() == Scroller::Axis::off || !setLeastRowWidth(contentWidth() + barWidth()))
        return;
    ListBox::updateDisplayList(width, height);
}

// ---- The editor.

Ref<InPlaceEditor> Tree::makeEditor()
{
    return make<InPlaceEditor>();
}

InPlaceEditor& Tree::editor()
{
    if (!editor_) {
        editor_ = makeEditor();
        editor_->listen(on::changing, Handler(this, &Tree::textTyped));
    }
    return *editor_;
}

bool Tree::isEditing() const
{
    return editor_ && editor_->isOpen();
}

// In a tree 200 wide, with the label at 36 and a bar of 16, the editor is 148 wide.
Rect Tree::editorPlace(const TreeRow& row) const
{
    return {row.labelX(), 0, std::max(0.0, width() - row.labelX() - barWidth()), row.height()};
}

void Tree::edit(int index)
{
    auto* row = dynamic_cast<TreeRow*>(rowAt(index));
    if (!row)
        return;
    InPlaceEditor& editor = this->editor();
    // The earlier edit is closed while editedRow_ still names its row, since textTyped reads that
    // index.
    editor.close(true);
    row->addChild(editor_);
    const Rect place = editorPlace(*row);
    editor.move(place.x, place.y);
    editor.setActualSize(place.width, place.height);
    editor.setText(textOf(items()->at(index)));
    editedRow_ = index;
    editor.open();
    send(make<EditEvent>(on::editBegin, index));
}

std::optional<Tree::Typing> Tree::pauseEdit()
{
    if (!isEditing())
        return {};
    const Xml item = itemAt(editedRow_);
    const TextField& field = editor_->field();
    const Typing typing{item, keyOf(item), field.text(), field.anchor(), field.caret()};
    editor_->close(false);
    return typing;
}

// Without a match the typed text is dropped. edit needs a row in sight, hence the scrolling and
// the layout before it. It fills in the item's label, so the typed text is set after it.
void Tree::resumeEdit(const std::optional<Typing>& typing)
{
    for (int i = 0; typing && i < itemCount(); ++i) {
        if (typing->key ? keyOf(itemAt(i)) != typing->key : itemAt(i) != typing->item)
            continue;
        scrollToRow(i);
        validateNow(*this);
        edit(i);
        editor().setText(typing->text);
        return editor().field().select(typing->anchor, typing->caret);
    }
}

void Tree::textTyped()
{
    const Ref<EditEvent> event = make<EditEvent>(on::editEnd, editedRow_);
    event->text = editor_->text();
    // The element is fetched before the event and its index looked up afterwards, because a
    // handler may rebuild the rows. A handler can also replace event->text, which becomes the
    // label.
    Xml item = itemAt(editedRow_);
    if (!send(event) || !item)
        return;
    item.setAttribute("label", event->text);
    itemChanged(indexOf(item));
}

}  // namespace platform
