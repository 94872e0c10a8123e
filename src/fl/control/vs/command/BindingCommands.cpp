#include "fl/control/vs/command/BindingCommands.h"

#include "fl/control/Contexts.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/control/ws/command/TreeCommands.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/util/Elements.h"
#include "fl/util/ItemList.h"
#include "fl/util/SimpleMap.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

// Reads refs up to the first that can't be read; false when there was one.
bool readRefs(const Xml& list, Ref<ValueList>& refs)
{
    refs = make<ValueList>();
    for (const Xml& element : named(list, "dataRef")) {
        const Ref<DataRef> ref =
            element.hasAttribute("class")
                ? Value(Class2::newInstance(element.attributeBytes("class"))).object<DataRef>()
                : Ref<DataRef>(make<AttributeRef>());
        if (!ref || !ref->parseXML(element))
            return false;
        refs->add(ref);
    }
    return true;
}

}  // namespace

void SetWSTreeModelCommand::execute(AnalyzerContext& context)
{
    if (!getObject(u"name") && isForFront(context, *this))
        context.setBaseWSTreeModel(getObject(u"model").object<AssetTreeModel>(),
                                   getObject(u"gfields").object<ItemList>());
}

bool SetWSTreeModelCommand::parseContents(const Xml& element)
{
    if (const Xml tree = element.child("assetTreeModel")) {
        const auto model = make<AssetTreeModel>();
        model->parseXML(tree);
        putObject(u"model", model);
    }
    return AssetCommand::parseContents(element);
}

bool SetWSTreeModelCommand::parseContents2(ByteReader& bytes)
{
    // The flag is true when there is no tree. No other commands follow.
    if (!bytes.readFlag()) {
        const auto model = make<AssetTreeModel>();
        model->parseData(bytes);
        putObject(u"model", model);
    }
    return true;
}

void SetVSTreeGrayFieldsCommand::execute(VSContext& sheet)
{
    const auto fields = getObject(u"fields").object<ItemList>();
    auto* host = as<ComponentTreeHost>(sheet.getAnalyzerContext());
    if (fields && host && sheet.getAnalyzerContext()->getCurrentContext().get() == &sheet)
        host->setGrayedOutFields(fields->toArray());
}

Value GetVSTreeModelCommand::getData() const
{
    const auto model = getObject(u"model").object<AssetTreeModel>();
    if (!model || !model->getRoot())
        return model;
    for (const Ref<AssetTreeNode>& node : *model->getRoot()->getNodes()) {
        const Ref<AssetEntry>& entry = node->getEntry();
        if (entry && entry->type == AssetEntry::WORKSHEET)
            entry->type = AssetEntry::WORKSHEET | AssetEntry::FOLDER;
    }
    return model;
}

void GetCrosstabTreeModelCommand::writeContents(Xml element) const
{
    ViewsheetCommand::writeContents(element);
    if (dimensions_)
        Tool::createXNode(element, "Dimension", Value(dimensions_));
    if (measures_)
        Tool::createXNode(element, "Measures", Value(measures_));
}

bool GetCrosstabTreeModelCommand::parseContents(const Xml& element)
{
    return ViewsheetCommand::parseContents(element) && readRefs(element.child("Dimension"), dimensions_) &&
           readRefs(element.child("Measures"), measures_);
}

Value GetColumnSelectionCommand::getData() const
{
    const Value selection = getObject(u"selection");
    if (!getText(u"dataChanged").isFilled())
        return selection;
    return listOf<Value>({selection, getFlag(u"dataChanged")});
}

bool GetPredefinedNamedGroupCommand::parseContents(const Xml& element)
{
    for (const Xml& groups : named(element.child("infos"), "namedgroups")) {
        const auto info = make<AssetNamedGroupInfo>();
        info->parseXML(groups);
        groups_->add(info);
    }
    return ViewsheetCommand::parseContents(element);
}

Value RefreshAggregateInfoCommand::getData() const
{
    return getObject(u"ainfo").object<AggregateInfo>();
}

// The names come as "A[B,C]/D[E]".
Value GetDependingVSAssemblyCommand::getData() const
{
    const auto dependants = make<SimpleMap>();
    const List<Text> pieces = Tool::orEmpty(Tool::split(getText(u"names"), u"/"));
    for (const Text& piece : *pieces) {
        const QStringView text = piece.view();
        const qsizetype open = text.indexOf(u'[');
        const qsizetype close = text.indexOf(u']');
        if (open >= 0 && close > open)
            dependants->put(Text(text.first(open)), Text(text.sliced(open + 1, close - open - 1)));
        else
            dependants->put(piece, u"");
    }
    return dependants;
}

}  // namespace fl
