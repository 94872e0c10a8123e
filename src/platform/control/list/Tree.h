#pragma once

#include "platform/control/list/ListBox.h"
#include "platform/data/Xml.h"

#include <optional>
#include <unordered_set>

namespace platform {

class InPlaceEditor;
class TreeRow;

namespace on {

inline const Name itemOpen = u"itemOpen";
inline const Name itemClose = u"itemClose";

}  // namespace on

// An item of a tree: an element, and how deep it lies.
class TreeItem final : public Object, public HasText
{
    CLASS_NAME(TreeItem, Object, "quorvane.TreeItem")
public:
    explicit TreeItem(Xml node = {}, int depth = 0) : node(std::move(node)), depth(depth) {}
    Text toText() const override { return node.attribute("label").orElse(u""); }

    const Xml node;
    const int depth;
};

// The user opened or closed a branch.
class TreeEvent : public Event
{
    CLASS_NAME(TreeEvent, Event, "quorvane.TreeEvent")
public:
    explicit TreeEvent(Name type = {}, Xml item = {}, Ref<ListRow> row = {})
        : Event(type), item(std::move(item)), row(std::move(row))
    {}

    Xml item;
    // Null when the item is out of sight.
    Ref<ListRow> row;
};

// A list of nested elements. An element shows its attribute `label`; one that holds others, or whose
// `isBranch` is true, can be opened.
//
// With a row hook set, each item gets a row of its own, so what the hook did to one row never shows on
// another item.
class Tree : public ListBox
{
    CLASS_NAME(Tree, ListBox, "quorvane.Tree")
public:
    Tree();

    // Every item whose key is that of an open item is open in the new tree, too. The scroll position stays,
    // the selection doesn't.
    void setRoot(const Xml& root);
    const Xml& root() const { return root_; }
    // Whether the root has a row of its own. A root without one is always open.
    void setShowsRoot(bool shows);
    // Called when elements came, went or moved.
    void elementsChanged();

    bool isBranch(const Xml& item) const;
    bool isOpen(const Xml& item) const;
    // Opens or closes a branch without an event.
    virtual void setOpen(const Xml& item, bool open);
    // The same for the item and all branches inside it.
    void setAllOpen(const Xml& item, bool open);
    // All open items, including those inside closed ones.
    std::vector<Xml> openItems() const;
    // Opens or closes a branch for the user, with its event. `gesture` is the event that caused it.
    virtual void userOpens(const Xml& item, bool open, const Event* gesture = nullptr);

    // The index of the item's row; -1 while a branch around it is closed.
    int indexOf(const Xml& item) const;
    Xml itemAt(int index) const;
    Xml selectedNode() const { return itemAt(selectedIndex()); }
    std::vector<Xml> selectedNodes() const;
    void setSelectedNodes(const std::vector<Xml>& items);

    // Gives the source of an item's picture.
    using IconFunction = std::function<Value(const Xml& item)>;
    const IconFunction& iconFunction() const { return iconOf_; }
    void setIconFunction(IconFunction function);
    using TipFunction = std::function<Text(const Xml& item)>;
    const TipFunction& tipFunction() const { return tipOf_; }
    void setTipFunction(TipFunction function);
    void setRowHook(std::function<void(ListRow&)> hook) override;

    // A tap on the label of the selected row opens an editor over it.
    bool isEditable() const { return editable_; }
    void setEditable(bool editable) { editable_ = editable; }
    // Opens the editor over a row; does nothing when the row is out of sight.
    void edit(int index);
    bool isEditing() const;
    // Made on first use.
    InPlaceEditor& editor();

protected:
    // The key by which an item is found again in a new tree. Without a key, an element is the same only as
    // itself.
    virtual Text keyOf(const Xml& item) const { return {}; }
    virtual Ref<InPlaceEditor> makeEditor();
    // Where the editor lies, in the row's own coordinates.
    virtual Rect editorPlace(const TreeRow& row) const;
    // The width that the widest item needs.
    double contentWidth() const;
    // How much of each row's width the vertical bar covers.
    double barWidth() const;

    void updateDisplayList(double width, double height) override;
    bool selectsRow(const PointerEvent& event) const override;
    bool selectsAtPress() const override { return true; }

private:
    // An edit that is under way while the rows are made anew.
    struct Typing
    {
        Xml item;
        Text key;
        Text text;
        int anchor;
        int caret;
    };

    std::optional<Typing> pauseEdit();
    void resumeEdit(const std::optional<Typing>& typing);
    void collect(const Xml& item, int depth, ValueList& rows) const;
    void markOpen(const Xml& item, bool open);
    void keyHeard(KeyEvent& event);
    void tapped(PointerEvent& event);
    void textTyped();

    Xml root_;
    std::unordered_set<Text> openKeys_;
    std::unordered_set<Xml> openNodes_;
    IconFunction iconOf_;
    TipFunction tipOf_;
    Ref<InPlaceEditor> editor_;
    int editedRow_ = -1;
    bool showsRoot_ = true;
    bool editable_ = false;
};

}  // namespace platform
