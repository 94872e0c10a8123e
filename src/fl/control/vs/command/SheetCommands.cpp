/*
 * Carries out commands that concern a whole sheet: closing, layout, embedding, resizing and asking
 * for parameters. Arguments come from the command's keys or from lists that `parseContents` has
 * read, and go to the `VSContext` or its analyzer context. Commands that also override
 * `writeContents` keep such a list outside the keys, so they write and read it themselves and call
 * the base class for the rest. Both directions must agree on the element names.
 */
#include "fl/control/vs/command/SheetCommands.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/Contexts.h"
#include "fl/control/vs/ElementLists.h"
#include "fl/control/vs/event/ParameterEvents.h"
#include "fl/control/ws/DateRangeProvider.h"
#include "fl/control/ws/VariableValue.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/data/vs/vslayout/DeviceInfo.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/ws/VariableInfo.h"
#include "fl/util/ItemList.h"
#include "fl/util/Texts.h"

namespace fl {

void CloseViewsheetCommand::execute(VSContext& sheet)
{
    sheet.getAnalyzerContext()->closePane(getID(), getObject(u"entry").object<AssetEntry>());
}

void SetLayoutInfoCommand::execute(VSContext& sheet)
{
    sheet.setLayoutInfo(getObject(u"layoutInfo").object<LayoutInfo>());
}

void SetVSEmbedCommand::execute(VSContext& sheet)
{
    const Text id = sheet.getEmbeddedID();
    // Without an embedded id there is no lookup, and the command ends with nothing done.
    const IRef<VSContext> holder(id ? sheet.getAnalyzerContext()->getContext(id).object() : nullptr);
    if (!holder)
        return;
    // Goes to the holder even when the command has no "ids", then as an empty list.
    const auto ids = make<ListObject<Text>>();
    if (const auto items = getObject(u"ids").object<ItemList>()) {
        for (const Value& item : *items->toArray())
            ids->add(item.text());
    }
    holder->setChildrenIDs(ids);
}

void CheckNotHitMVCommand::execute(AnalyzerContext& context)
{
    const Text message = getText(u"message");
    const IRef<VSContext> sheet(context.getContext(getText(u"id")).object());
    // An empty message returns before the mark is set, so the sheet is marked only when a message
    // is shown.
    if (!sheet || !message.isFilled())
        return;
    sheet->setNotHitMVChecked(true);
    context.showMessage(message, ZandleConstants::INFO, {});
}

void RefreshVSDateRangeCommand::execute(VSContext& sheet)
{
    if (const auto provider = getObject(u"provider").object<DateRangeProvider>())
        sheet.refreshDateRangeProvider(provider->getBuiltinDateConditions(),
                                       provider->getDateRangeAssemblies());
}

void ResizeDetailPaneCommand::execute(VSContext& sheet)
{
    // Lengths such as "120,80" are cut at the comma into a list of two values.
    sheet.resizeDetailPane(getText(u"type"), Tool::toValues(Tool::split(getText(u"lengths"), u",")));
}

void ResizeVSGridCommand::execute(VSContext& sheet)
{
    // `nodes_` starts out unset, so `orEmpty` stands in with a list for the sheet.
    sheet.resizeGrid(getText(u"resizeType"), Tool::orEmpty(nodes_), platform::readInt(getText(u"newLength")));
}

void ResizeVSGridCommand::writeContents(Xml element) const
{
    ViewsheetCommand::writeContents(element);
    // An unset list writes no element at all, whereas an empty one is still passed on to be
    // written.
    if (nodes_)
        Tool::createVNodes(element, "resizeNodes", "resizeNode", *nodes_);
}

bool ResizeVSGridCommand::parseContents(const Xml& element)
{
    nodes_ = Tool::parseVNodes(element, "resizeNodes", "resizeNode");
    return ViewsheetCommand::parseContents(element);
}

Value SetDevicesCommand::getData() const
{
    return recordOf({{u"devices", devices_}, {u"readOnly", getFlag(u"readOnly")}});
}

void SetDevicesCommand::writeContents(Xml element) const
{
    ViewsheetCommand::writeContents(element);
    Tool::createXNode(element, "devices", Value(devices_));
}

bool SetDevicesCommand::parseContents(const Xml& element)
{
    devices_ = Tool::toValues(Tool::parseXNodes<DeviceInfo>(element, "devices"));
    return ViewsheetCommand::parseContents(element);
}

void CollectParametersCommand::execute(VSContext& sheet)
{
    const Ref<ViewsheetInfo> info = sheet.getViewsheetInfo();
    const auto asked = make<ValueList>();
    const auto disabled = make<ValueList>();
    // Sorts the variables by alias. With A, B and C, where the sheet disables B, `asked` gets A
    // and C and `disabled` gets B. Without a `ViewsheetInfo` all of them are asked.
    for (const Value& variable : *infos_) {
        const Text alias = variable.object<VariableInfo>()->getAlias();
        (info && info->isDisVariable(alias) ? disabled : asked)->add(variable);
    }
    // With nothing left to ask, or with the parameter sheet disabled, no dialog opens. The event
    // that collecting is over goes out at once, with an empty list of values.
    if (asked->isEmpty() || (info && info->isDisableParameterSheet()))
        return sheet.fireAssetEvent(make<CollectParametersOverEvent>(make<ListObject<Ref<VariableValue>>>()));
    sheet.showVariableInputDialog(asked, getText(u"name"), getFlag(u"recursive"), {}, disabled,
                                  getFlag(u"close"));
}

void CollectParametersCommand::writeContents(Xml element) const
{
    ViewsheetCommand::writeContents(element);
    Tool::createXNode(element, "infos", Value(infos_));
}

bool CollectParametersCommand::parseContents(const Xml& element)
{
    infos_ = Tool::toValues(Tool::parseXNodes<VariableInfo>(element, "infos"));
    return ViewsheetCommand::parseContents(element);
}

void CollectConnectionParamsCommand::execute(VSContext& sheet)
{
    // The dialog opens here only while the flag is off. Unlike in the base class, all the
    // variables go to it, with no sorting out of disabled ones, and it gets a plain `AssetEvent`.
    if (!getFlag(u"isShowParamDialog"))
        sheet.showVariableInputDialog(getInfos(), {}, false, make<AssetEvent>());
}

Value CollectConnectionParamsCommand::getData() const
{
    const auto aliases = make<ValueList>();
    // Gives one alias for each variable, in the order of the infos, whether or not `execute`
    // showed a dialog.
    for (const Value& variable : *getInfos())
        aliases->add(variable.object<VariableInfo>()->getAlias());
    return aliases;
}

}  // namespace fl
