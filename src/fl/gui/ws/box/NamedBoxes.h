#pragma once

#include "fl/data/AssetConstants.h"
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

class WSVariable : public WSNamedObject
{
    CLASS_NAME(WSVariable, WSNamedObject, "quorvane.fl.gui.ws.WSVariable")
public:
    int getType() const override { return AssetConstants::VARIABLE_ASSET; }
    Name getTitleIcon() const override { return u"objectVariableIcon"; }
    Ref<AnalyzerAction> createPropertyAction() override;
};

class WSDateRange : public WSNamedObject
{
    CLASS_NAME(WSDateRange, WSNamedObject, "quorvane.fl.gui.ws.WSDateRange")
public:
    int getType() const override { return AssetConstants::DATE_RANGE_ASSET; }
    Name getTitleIcon() const override { return u"objectDaterangeIcon"; }
    Ref<AnalyzerAction> createPropertyAction() override;
};

class WSCondition : public WSNamedObject
{
    CLASS_NAME(WSCondition, WSNamedObject, "quorvane.fl.gui.ws.WSCondition")
public:
    int getType() const override { return AssetConstants::CONDITION_ASSET; }
    Name getTitleIcon() const override { return u"objectConditionIcon"; }
    Ref<AnalyzerAction> createPropertyAction() override;
    Text getStatus() const override;
};

class WSGrouping : public WSNamedObject
{
    CLASS_NAME(WSGrouping, WSNamedObject, "quorvane.fl.gui.ws.WSGrouping")
public:
    int getType() const override { return AssetConstants::NAMED_GROUP_ASSET; }
    Name getTitleIcon() const override { return u"objectGroupingIcon"; }
    Ref<AnalyzerAction> createPropertyAction() override;
};

}  // namespace fl
