#pragma once

#include "fl/control/Contexts.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/util/Installed.h"
#include "fl/widget/menu/ContextMenu.h"

namespace fl {

// What an action on a calculated field works with.
struct CalculatedField
{
    Ref<AnalyzerContext> context;
    // The table, or the column itself.
    Ref<AssetEntry> entry;
    // The object that is being bound, and the observer that hears of the outcome.
    Text objectName;
    Observer observer;
    // The measures of a cube, which has its own kind of calculated fields.
    List<Ref<AssetTreeNode>> cubeMeasures;
    // "true" for a dimension, "false" for a measure, none when it may be either.
    Text isDimension;
};

// Makes the actions on calculated fields. The binding panes install it; until then there are no such actions.
class CalculationActions : public Installed<CalculationActions>
{
public:
    virtual IRef<IMenuAction> newField(const CalculatedField&) { return {}; }
    virtual IRef<IMenuAction> editField(const CalculatedField&) { return {}; }
    virtual IRef<IMenuAction> removeField(const CalculatedField&) { return {}; }

protected:
    ~CalculationActions() = default;
};

// The actions that a tree of data sources offers for the entry of the field, in order.
std::vector<IRef<IMenuAction>> getCalculationActions(const AssetTreeModel& model, CalculatedField field);

}  // namespace fl
