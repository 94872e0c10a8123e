#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/grid/AbstractGridObject.h"

namespace fl {

class AssetEvent;
class UITextField2;
class WSAssemblyInfo;
class WSPane;
class WSTitlePane;

// The box of an object of a worksheet: a title over its first row of cells, and its message below that.
class WSObject : public AbstractGridObject
{
    CLASS_NAME(WSObject, AbstractGridObject, "quorvane.fl.gui.ws.WSObject")
public:
    // None once it was cleared.
    WSPane* getContext() const;
    GridContext* getGridContext() const override;
    void setContext(WSPane* pane);
    const Ref<WSAssemblyInfo>& getAssemblyInfo() const { return info_; }
    virtual void setAssemblyInfo(const Ref<WSAssemblyInfo>& info);
    void refresh() override;
    void clear() override;

    Text getName() const override;
    void setName(const Text& name);
    // "parent/own" for a table inside another one.
    virtual Text getFullName() const { return getName(); }
    Text getDependencyName() const { return getFullName(); }
    Text getDescription() const;
    // A kind of asset of `AssetConstants`.
    virtual int getType() const { return -1; }
    virtual bool isIconized() const;
    bool isPrimary() const;
    virtual bool isEditable() const;
    bool isOuterMirror() const;
    // Whether it stands inside a composite table.
    bool isEmbedded() const { return isEmbedded_; }
    void setEmbedded(bool embedded) { isEmbedded_ = embedded; }
    bool isInPreviewPane() const;
    // Whether it stands in a composer's worksheet, where boxes have frames and menus.
    bool isInComposer() const;
    // Whether its structure can be edited.
    virtual bool isMetaStatus() const { return !isEmbedded_ && !isInPreviewPane(); }
    virtual Text getStatus() const;
    virtual Text getAdvancedStatus() const { return u""; }

    // ---- Its place.

    // The cells that the info names, within what a grid can have.
    struct Cells
    {
        int col = 0;
        int row = 0;
        int cols = 0;
        int rows = 0;
    };
    Cells cells() const;
    // The size of the grid's columns and rows from one up to another. Those beyond the grid have the usual
    // size.
    double getWidth(int from, int to) const;
    double getHeight(int from, int to) const;
    // Pixels on the sheet.
    platform::Rect getGridBounds() const;
    double titleHeight() const;
    // Where what can be seen of the sheet begins and ends, measured from the box's left edge.
    double visibleLeft() const;
    double visibleRight() const;

    // ---- What the user does.

    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    // A number that is larger for later selections; -1 when it never was selected.
    double getSelectedMoment() const { return selectedMoment_; }
    virtual bool isColumnSelected() const { return false; }
    // Whether another box is held against it, and would be composed with it.
    bool isMatched() const;
    void setMatched(bool matched);
    std::vector<platform::Component*> getMoveObject() override;

    WSTitlePane& getTitlePane() const;
    // The name of a style.
    virtual Name getTitleIcon() const { return {}; }
    virtual Actions getActions() { return {}; }
    // None unless it is an outer mirror.
    Ref<AnalyzerAction> getAutoUpdateAction();
    void layoutActions() override;
    virtual void clickTitle() {}
    void doubleClickWSObject();

protected:
    WSObject();

    AssemblyInfo* getAssemblyInfo0() const override;
    void fireAssetEvent(const Ref<AssetEvent>& event);
    // Adds an action of the composer on this box, where the program has it.
    void addAction(Actions& actions, const Text& name, const std::vector<Value>& arguments = {});

    // Fills the menu of the box, each time that it opens.
    virtual void fillMenu(ContextMenu& menu) = 0;
    // Adds what every box offers.
    void addDefaultItems(ContextMenu& menu);
    // Adds nothing for an action that the program doesn't have.
    static void addItem(ContextMenu& menu, const Ref<AnalyzerAction>& action, bool separatorBefore = false);

    // The steps by which it follows a new info, in this order.
    virtual void resetRealSize();
    virtual void refreshTitle(bool full);
    virtual void resetContent();
    // The first cell below the title, counted from its own first.
    virtual std::pair<int, int> getContentPosition() const { return {0, 1}; }
    virtual void paintWSObject();

    virtual void clickWSObject(platform::PointerEvent& event);
    virtual void iconize(bool iconized);
    virtual void thisRollOver(platform::PointerEvent& event);
    virtual void thisRollOut(platform::PointerEvent& event);
    virtual void dragEnter(platform::PointerEvent& event);
    virtual void drop(platform::PointerEvent& event);

    void constructed() override;
    void commitProperties() override;
    void updateDisplayList(double width, double height) override;
    void paint() override;
    bool layoutDependsOn(const platform::DisplayObject&) const override { return false; }

private:
    void focusGained(platform::FocusEvent& event);
    void pressed(platform::PointerEvent& event);
    void menuOpened();
    void tapped(platform::PointerEvent& event);

    Weak<WSPane> pane_;
    Ref<WSAssemblyInfo> info_;
    const Ref<platform::Shape> outline_ = make<platform::Shape>();
    Ref<WSTitlePane> title_;
    // Made when there is a message.
    Ref<UITextField2> content_;
    double selectedMoment_ = -1;
    bool isEmbedded_ = false;
    bool isInfoChanged_ = false;
    bool isTitleChanged_ = false;
};

}  // namespace fl
