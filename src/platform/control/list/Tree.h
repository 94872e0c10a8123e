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
    // None when it is out of sight.
    Ref<ListRow> row;
};

// A list of elements that lie in each other. An element shows its attribute `label`; one that holds others,
// or whose `isBranch` is true, can be opened.
//
// With a row hook set, each item gets a row of its own: what the hook did to one never shows on another.
class Tree : public ListBox
{
    CLASS_NAME(Tree, ListBox, "quorvane.Tree")
public:
    Tree();

    // All that has the key of something open is open, too. The scroll position stays, the selection does not.
    void setRoot(const Xml& root);
    const Xml& root() const { return root_; }
    // Off, the root is always open.
    void setShowsRoot(bool shows);
    // Elements came, went or moved.
    void elementsChanged();

    bool isBranch(const Xml& item) const;
    bool isOpen(const Xml& item) const;
    // Silent.
    virtual void setOpen(const Xml& item, bool open);
    // With all branches below.
    void setAllOpen(const Xml& item, bool open);
    // Also those that lie in closed ones.
    std::vector<Xml> openItems() const;
    // As the user does it. The event is that of the gesture.
    virtual void userOpens(const Xml& item, bool open, const Event* gesture = nullptr);

    // The row of an item; -1 while something around it is closed.
    int indexOf(const Xml& item) const;
    Xml itemAt(int index) const;
    Xml selectedNode() const { return itemAt(selectedIndex()); }
    std::vector<Xml> selectedNodes() const;
    void setSelectedNodes(const std::vector<Xml>& items);

    // Gives the source of a picture.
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
    // Nothing happens for a row out of sight.
    void edit(int index);
    bool isEditing() const;
    // Made at first need.
    InPlaceEditor& editor();

protected:
    // Tells the items of a new root from each other. None: an element is only itself.
    virtual Text keyOf(const Xml& item) const { return {}; }
    virtual Ref<InPlaceEditor> makeEditor();
    // In the row.
    virtual Rect editorPlace(const TreeRow& row) const;
    // Of the widest item.
    double contentWidth() const;
    // What the vertical bar covers of each row.
    double barWidth() const;

    void updateDisplayList(double width, double height) override;
    bool isChoice(const PointerEvent& event) const override;
    bool selectsAtPress() const override { return true; }

private:
    // What is being typed into the row of an item, while the rows are made anew.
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
