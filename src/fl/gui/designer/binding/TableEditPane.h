#pragma once

#include "fl/gui/designer/binding/FieldEditPane.h"
#include "fl/gui/designer/binding/TreeFields.h"
#include "fl/widget/list/CubeTree.h"
#include "platform/control/DragTrigger.h"

#include <unordered_set>

namespace fl {

class RightPane;
class TableDataVSAssemblyInfo;

// The dimensions and measures that a crosstab or a freehand table can be bound to. They are dragged onto the
// table, or into its binding pane; what is dragged back onto the tree has moved away from where it was.
class TableEditPane : public FieldEditPane, public IBindingPane
{
    CLASS_NAME(TableEditPane, FieldEditPane, "quorvane.fl.gui.vs.TableEditPane")
public:
    TableEditPane();

    void setRightPane(const Ref<platform::Component>& pane) override;
    IRef<IBoundObject> getBoundObject() const override;
    void notify(const Text& name, const Value& body) override;

    CubeTree& tableTree() const { return *tableTree_; }
    Ref<AssetTreeNode> getTreeNode(const Text& id) const { return tableTree_->getNode(id); }
    void expandTree(const Ref<SourceInfo>& source, const Entries& entries);
    void updateTableTreeMenu(const Ref<SourceInfo>& source);
    // The fields show grey from the next expansion or refresh on.
    void setGrayOutFields(const std::vector<Ref<DataRef>>& fields) { gfields_ = fields; }
    void refreshTree();

protected:
    void askForTree(EVPane& sheet, const Text& name) override;
    void endEditing(VSObject& view, AnalyzerContext& context) override;

private:
    explicit TableEditPane(const Ref<CubeTree>& tree);

    RightPane* rightPane() const;
    TableDataVSAssemblyInfo* tableInfo() const;
    void rebuild(const Ref<AssetTreeModel>& model);
    void convert(int kind, const Xml& item);
    Text firstOpenTable() const;

    void pressed(platform::PointerEvent& event);
    void startDrag();
    void dnd(platform::DragEvent& event);

    const Ref<CubeTree> tableTree_;
    const Ref<platform::DragTrigger> dragTrigger_ =
        make<platform::DragTrigger>(Callback<>(this, &TableEditPane::startDrag));
    Weak<Object> editPane_;
    Ref<AssetTreeModel> tmodel_;
    TreeFields fields_;
    std::vector<Ref<DataRef>> gfields_;
    // The dimensions at the first conversion: as measures they are counted.
    std::unordered_set<Text> convertAggs_;
    // What the next expansion opens: that table, or everything.
    Text tableName0_;
    bool isLMEntry_ = false;
    // The next tree answers a conversion, and brings no new calculated field.
    bool isConvert_ = false;
};

}  // namespace fl
