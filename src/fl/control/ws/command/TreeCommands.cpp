/*
 * Hands trees to the context, returns browsed data and columns, and has the user asked for
 * variables. Parsing fills a model or a list of variables from XML, and for some commands from
 * bytes. Then `execute` passes it to the context or the worksheet, while `getData` returns a
 * result as a value. An asset tree is set whichever sheet is in front, but an assembly tree only
 * if it fits the sheet in front.
 */
#include "fl/control/ws/command/TreeCommands.h"

#include "fl/control/AssetEvent.h"
#include "fl/control/Contexts.h"
#include "fl/control/ws/AssemblyTreeModel.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/data/ws/VariableInfo.h"
#include "fl/util/Elements.h"
#include "fl/util/ItemList.h"

namespace fl {

bool isForFront(const AnalyzerContext& context, const AssetCommand& tree)
{
    // A tree without an asker fits whatever is in front, even when no sheet is. With an asker, it
    // fits only if a sheet is in front and has that id.
    const Text asker = tree.getText(u"__ID__");
    const IRef<GridContext> front = context.getCurrentContext();
    return !asker || (front && front->getID() == asker);
}

void RefreshTreeCommand::execute(AnalyzerContext& context)
{
    // Without a tree the context keeps the one it has.
    if (!model_)
        return;
    // Done first, so that the context receives the tree with its selection already set.
    model_->setSelectedEntry(getObject(u"createdWS"));
    context.setAssetTreeModel(model_);
}

void RefreshTreeCommand::writeContents(Xml element) const
{
    AssetCommand::writeContents(element);
    Tool::createXNode(element, "model", model_);
}

bool RefreshTreeCommand::parseContents(const Xml& element)
{
    model_ = Tool::parseXNode<AssetTreeModel>(element, "model");
    return AssetCommand::parseContents(element);
}

bool RefreshTreeCommand::parseContents2(ByteReader& bytes)
{
    // The flag is true when there is no tree. No other commands follow.
    if (!bytes.readFlag()) {
        model_ = make<AssetTreeModel>();
        model_->parseData(bytes);
    }
    // A missing tree is no failure. The model then stays as it was before the call.
    return true;
}

Value RefreshTreeCommand2::getData() const
{
    return model_;
}

void SearchTreeCommand::execute(AnalyzerContext& context)
{
    context.setSearchResult(getObject(u"model").object<AssetTreeModel>());
}

void RefreshAssemblyTreeCommand::execute(AnalyzerContext& context)
{
    // A tree for another sheet is dropped, not kept until that sheet comes to the front. The model
    // isn't checked here, so the context may be given none.
    if (isForFront(context, *this))
        context.setAssemblyTreeModel(model_);
}

void RefreshAssemblyTreeCommand::writeContents(Xml element) const
{
    AssetCommand::writeContents(element);
    if (model_)
        Tool::createXNode(element, "model", model_);
}

bool RefreshAssemblyTreeCommand::parseContents(const Xml& element)
{
    model_ = Tool::parseXNode<AssemblyTreeModel>(element, "model");
    return AssetCommand::parseContents(element);
}

Value BrowseDataCommand::getData() const
{
    return getObject(u"data").object<ItemList>();
}

Value GetTableColumnsCommand::getData() const
{
    // Without columns the record still has the field, with an empty value in it.
    const auto columns = getObject(u"columns").object<ItemList>();
    return recordOf({{u"tableEntry", getObject(u"tableEntry")},
                     {u"columns", columns ? Value(columns->toArray()) : Value()}});
}

namespace {

Ref<ValueList> readPrompts(const Xml& element)
{
    // Made before anything is read, so that a missing "infos" gives an empty list and not none.
    const auto prompts = make<ValueList>();
    if (const auto infos = Tool::parseXNodes<VariableInfo>(element, "infos"))
        prompts->items().assign(infos->begin(), infos->end());
    return prompts;
}

}  // namespace

void CollectVariablesCommand::execute(WSContext& sheet)
{
    // If the context doesn't ask for variables, the command ends here and the sheet isn't told.
    if (sheet.getAnalyzerContext()->asksForVariables()) {
        sheet.showVariableInputDialog(infos_, getText(u"name"), getFlag(u"recursive"),
                                      getFlag(u"enterParameter"), getFlag(u"close"));
    }
}

void CollectVariablesCommand::writeContents(Xml element) const
{
    WorksheetCommand::writeContents(element);
    Tool::createXNode(element, "infos", infos_);
}

bool CollectVariablesCommand::parseContents(const Xml& element)
{
    infos_ = readPrompts(element);
    return WorksheetCommand::parseContents(element);
}

void CollectConnectionVariablesCommand::execute(AnalyzerContext& context)
{
    // The event goes to the dialog together with the variables. Nothing is sent from here.
    context.showConnectionVariableInputDialog(infos_, getObject(u"event").object<AssetEvent>());
}

void CollectConnectionVariablesCommand::writeContents(Xml element) const
{
    AssetCommand::writeContents(element);
    Tool::createXNode(element, "infos", infos_);
}

bool CollectConnectionVariablesCommand::parseContents(const Xml& element)
{
    infos_ = readPrompts(element);
    return AssetCommand::parseContents(element);
}

bool CollectConnectionVariablesCommand::parseContents2(ByteReader& bytes)
{
    // A new list each time, so that variables from an earlier reading don't remain in it. It stays
    // empty when the flag says that there is no list.
    infos_ = make<ValueList>();
    // The flag is true when there is no list. No other commands follow.
    for (int left = bytes.readFlag() ? 0 : bytes.readCount(16); left > 0; --left) {
        const auto info = make<VariableInfo>();
        info->parseData(bytes);
        infos_->add(info);
    }
    return true;
}

}  // namespace fl
