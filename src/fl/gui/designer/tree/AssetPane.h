#pragma once

#include "fl/control/Contexts.h"
#include "fl/widget/base/Panes.h"
#include "fl/widget/base/UIComponent2.h"

namespace fl {

class AssetTree;
class TextInput2;
class TitleButton;
class VGroup2;

// The repository under a field to search it. What was found takes its place, and follows each change of the
// repository while it shows.
class AssetPane : public UIComponent2, public virtual IContainer2
{
    CLASS_NAME(AssetPane, UIComponent2, "quorvane.fl.gui.ws.AssetPane")
public:
    AssetPane();

    AnalyzerContext* getContext() const { return context_.get(); }
    void setContext(AnalyzerContext* context);

    void setTreeModel(const Ref<AssetTreeModel>& model);
    void setSearchResult(const Ref<AssetTreeModel>& model);
    void setQueryVisible(bool visible);
    void setWorksheetVisible(bool visible);

    // The tree that shows: the repository, or what was found.
    AssetTree& currentTree() const;
    Ref<AssetEntry> getSelectedNode() const;
    void validateTreeDisplayList();
    // These two are of the whole repository.
    List<Ref<AssetEntry>> getExpandedNodes() const;
    void setSelectedPath(const std::vector<Ref<AssetEntry>>& entries);

    // Leads to the search field.
    void actionPerformed(Event* event = nullptr) override;
    void setFocusIndex(double index) override;
    double getFocusIndex() const override { return tabIndex(); }
    List<Text> getIDs() const override;
    void localize() override;
    bool mouseIn() const override { return UIComponent2::mouseIn(); }

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    bool showsResult() const;
    void show(const AssetTree& tree);
    void markPage();
    void search();
    void sendSearch(const List<Ref<AssetEntry>>& open);
    void refresh();

    const Ref<TitleButton> searchBtn_;
    const Ref<TitleButton> contentBtn_;
    const Ref<TitleButton> refreshBtn_;
    const Ref<TextInput2> searchTF_;
    const Ref<platform::PageStack> treeContainer_;
    const Ref<VGroup2> container_;
    const Ref<AssetTree> assetTree_;
    const Ref<AssetTree> searchTree_;
    Weak<AnalyzerContext> context_;
    Text searchTxt_;
};

}  // namespace fl
