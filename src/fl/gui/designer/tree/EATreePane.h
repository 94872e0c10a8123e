#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/base/Container2.h"

namespace fl {

// The trees beside the sheets: the repository, and the components of a viewsheet.
class EATreePane : public Container2
{
    CLASS_NAME(EATreePane, Container2, "quorvane.fl.gui.EATreePane")
public:
    void setContext(AnalyzerContext* context) {}
    void contextChanged() {}
    void setOpened(const Text& section) {}
    platform::Component* getPane(const Text& section) { return nullptr; }
    // Of the tree in the section that is open.
    Ref<Object> getSelectedNode() { return {}; }
    void setTreeStatus(bool showsLayout) {}
    void refreshlayoutTree() {}
    Ref<ValueList> getExpandedNodes(const Ref<AssetEntry>& entry) const { return {}; }
    void setSearchResult(const Ref<AssetTreeModel>& model) {}
    void setAssetTreeModel(const Ref<AssetTreeModel>& model) {}
    void setBaseWSTreeModel(const Ref<AssetTreeModel>& model, const Ref<ItemList>& grayed) {}
    void setAssemblyTreeModel(const Ref<AssemblyTreeModel>& model) {}
    List<Text> getIDs() const { return listOf<Text>({}); }
    void localize() {}
};

}  // namespace fl
