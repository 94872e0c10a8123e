#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

class AssemblyTree;
class AssetPane;
class VSLayoutTree;
class VSTree;

// The trees beside the sheets, in two sections. One has the repository, and below it the tables of a
// worksheet; the other what can be put on a viewsheet or on one of its layouts. As a shortcut it leads to the
// search.
class EATreePane : public UIComponent2, public virtual IContainer2, public IMnemonicAction
{
    CLASS_NAME(EATreePane, UIComponent2, "quorvane.fl.gui.EATreePane")
public:
    // The sections, and the keys of their titles.
    static constexpr char16_t ASSET[] = u"Asset";
    static constexpr char16_t COMPONENT[] = u"Component";

    EATreePane();

    AnalyzerContext* getContext() const { return context_.get(); }
    void setContext(AnalyzerContext* context);
    // Called when another sheet is in front.
    void contextChanged();

    Text getOpened() const;
    void setOpened(const Text& section);
    // The asset pane; or the component tree, which takes the place of the layout tree.
    platform::Component* getPane(const Text& section);
    // The node that is selected in the open section.
    Ref<Object> getSelectedNode();
    void setTreeStatus(bool showsLayout);
    void refreshlayoutTree();

    Ref<ValueList> getExpandedNodes() const;
    void setSelectedPath(const std::vector<Ref<AssetEntry>>& entries);
    void setSearchResult(const Ref<AssetTreeModel>& model);
    void setAssetTreeModel(const Ref<AssetTreeModel>& model);
    void setBaseWSTreeModel(const Ref<AssetTreeModel>& model, const Ref<ItemList>& grayed = {});
    void setAssemblyTreeModel(const Ref<AssemblyTreeModel>& model);

    void setFocusIndex(double index) override;
    double getFocusIndex() const override { return tabIndex(); }
    List<Text> getIDs() const override;
    void localize() override;
    bool mouseIn() const override { return UIComponent2::mouseIn(); }

    Text mnemonic() const override { return u"Ctrl+F"; }
    bool isEnabled() const override { return isVisible(); }
    void actionPerformed(Event* event = nullptr) override;
    bool equals(const Value& other) const override { return other.object<EATreePane>() == this; }
    double compareTo(const Value&) const override { return 0; }

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    void showAssemblies(bool shows);
    void enableComponents(bool enabled);
    void headerClicked(Event& event);
    void assemblyClicked(Event& event);

    Weak<AnalyzerContext> context_;
    const Ref<platform::Accordion> container_;
    const Ref<platform::DividedBox> assets_;
    const Ref<platform::Container> components_;
    const Ref<AssetPane> wsTreePane_;
    const Ref<VSTree> vsTreePane_;
    const Ref<VSLayoutTree> layoutTreePane_;
    const Ref<AssemblyTree> assemblyTreePane_;
    const Ref<platform::Container> assemblyTreeBox_;
};

}  // namespace fl
