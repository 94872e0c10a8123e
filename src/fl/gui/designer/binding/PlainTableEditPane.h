#pragma once

#include "fl/gui/designer/binding/FieldEditPane.h"

namespace fl {

class AssetTreeNode;
class TableVSAssemblyInfo;
class VSTree;

// The columns that a plain table can be bound to; those that it shows are marked.
class PlainTableEditPane : public FieldEditPane
{
    CLASS_NAME(PlainTableEditPane, FieldEditPane, "quorvane.fl.gui.vs.PlainTableEditPane")
public:
    PlainTableEditPane();

    void notify(const Text& name, const Value& body) override;
    void refresh() override;
    void updateTableBinding(const TableVSAssemblyInfo* info);

    // The identifiers of the columns below `root` that the selection names, in whichever table they lie.
    static std::vector<Text> selectionToAssetEntries(const Text& source,
                                                     const Ref<ColumnSelection>& selection,
                                                     const Ref<AssetTreeNode>& root);

protected:
    void askForTree(EVPane& sheet, const Text& name) override;
    void endEditing(VSObject& view, AnalyzerContext& context) override;

private:
    explicit PlainTableEditPane(const Ref<VSTree>& tree);

    const Ref<VSTree> tableTree_;
};

}  // namespace fl
