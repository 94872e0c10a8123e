/*
 * Defines the boxes of variables, date ranges, groupings and conditions. They share a menu that
 * starts with the box's property action, and differ in type, icon and edit action. Where nothing
 * else differs, the kind is an alias of one template; conditions have a class of their own because
 * they extend the status text.
 */
#pragma once

#include "fl/data/AssetConstants.h"
#include "fl/gui/ws/action/BoxActions.h"
#include "fl/gui/ws/box/WSObject.h"

namespace fl {

// The box of an object that is no table.
class WSNamedObject : public WSObject
{
    CLASS_NAME(WSNamedObject, WSObject, "quorvane.fl.gui.ws.WSNamedObject")
public:
    Actions getActions() override;

protected:
    void fillMenu(ContextMenu& menu) override;
};

// EditAction must be constructible from the box's pane and its name. The icon is a style name, and
// fullName serves as the class name, so each alias needs its own.
template <int type, class EditAction, Literal icon, Literal fullName>
class NamedBox : public WSNamedObject
{
    CLASS_NAME(NamedBox, WSNamedObject, fullName.text)
public:
    int getType() const override { return type; }
    Name getTitleIcon() const override { return icon.text; }
    Ref<AnalyzerAction> createPropertyAction() override { return make<EditAction>(getContext(), getName()); }
};

using WSVariable = NamedBox<AssetConstants::VARIABLE_ASSET, EditVariableAction, u"objectVariableIcon",
                            "quorvane.fl.gui.ws.WSVariable">;
using WSDateRange = NamedBox<AssetConstants::DATE_RANGE_ASSET, EditDateRangeAction, u"objectDaterangeIcon",
                             "quorvane.fl.gui.ws.WSDateRange">;
using WSGrouping = NamedBox<AssetConstants::NAMED_GROUP_ASSET, EditGroupingAction, u"objectGroupingIcon",
                            "quorvane.fl.gui.ws.WSGrouping">;

class WSCondition : public WSNamedObject
{
    CLASS_NAME(WSCondition, WSNamedObject, "quorvane.fl.gui.ws.WSCondition")
public:
    int getType() const override { return AssetConstants::CONDITION_ASSET; }
    Name getTitleIcon() const override { return u"objectConditionIcon"; }
    Ref<AnalyzerAction> createPropertyAction() override
    {
        return make<EditConditionAction>(getContext(), getName());
    }
    Text getStatus() const override;
};

}  // namespace fl
