/*
 * Looks up, converts, labels and renames the fields that tables, crosstabs and charts are bound
 * to, and checks condition lists. The functions keep nothing between calls. The extract functions
 * and `syncTableVSAssemblyInfo` change the object passed in, while the conversions return new
 * refs. The tree functions build on each other: `getGrayedOutFields` walks the result of
 * `getDescendants` and compares the `getFieldName` of each entry with the names of the refs.
 */
#include "fl/gui/vs/util/Bindings.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/AssetTreeModel.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ConditionList.h"
#include "fl/data/HighlightGroup.h"
#include "fl/data/TableHighlightAttr.h"
#include "fl/data/TextHighlight.h"
#include "fl/data/graph/AbstractChartInfo.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/vs/table/CalculateRef.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/ws/AggregateFormula.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/AssetConditions.h"
#include "fl/data/ws/AssetUtil.h"
#include "fl/util/Hyperlink.h"
#include "fl/widget/window/AlertManager.h"

#include <algorithm>

namespace fl {

namespace {

// Compares each full name with the name as given and with its form without brackets, so
// "[Region].[City]" also finds "Region.City". Brackets in a field's own name are kept, so the
// reverse doesn't match. Without a name or a list, nothing is removed and the result is null.
template <class Field>
Ref<Field> extract(const Text& name, const List<Ref<Field>>& fields)
{
    const Text bare(QString(name.string()).remove(u'[').remove(u']'));
    for (int i = 0; name && fields && i < fields->size(); ++i) {
        const Text fullName = fields->at(i)->getFullName();
        if (fullName == name || fullName == bare)
            return fields->removeAt(i);
    }
    return {};
}

// All of the bits must be set, not just one: for bits 6, a type of 7 passes and a type of 2
// doesn't.
bool hasBits(const Text& refType, int bits)
{
    return (platform::toInt32(platform::readInt(refType)) & bits) == bits;
}

// Makes a ref of another class, with everything that both classes write.
template <class Target>
Ref<Target> readAs(const DataRef& ref)
{
    const auto target = make<Target>();
    // The copy goes through XML, so whatever the target class doesn't read from it is lost. The
    // source ref stays as it is.
    target->parseXML(ref.writeXML(Xml("copy")));
    return target;
}

void addDescendants(const AssetTreeNode& node, std::vector<Ref<AssetTreeNode>>& all)
{
    // A child is added before its own descendants, which gives the order that `getDescendants`
    // promises.
    for (const Ref<AssetTreeNode>& child : *node.getNodes()) {
        all.push_back(child);
        addDescendants(*child, all);
    }
}

void setAliasIn(const ConditionList& conditions, const Ref<DataRef>& column, const Text& alias)
{
    for (int row = 0; row < conditions.getSize(); ++row) {
        auto* field = as<ColumnRef>(conditions.getAttribute(row));
        // Rows whose attribute isn't a `ColumnRef` are passed over. The others are matched by
        // `equals`, not by identity, because a condition can hold its own copy of the column.
        if (field && field->equals(column))
            field->setAlias(alias);
    }
}

void setAliasIn(const HighlightGroup& group, const Ref<DataRef>& column, const Text& alias)
{
    for (const Text& level : group.getLevels()) {
        for (const Text& name : group.names0(level))
            setAliasIn(*group.getHighlight0(level, name)->conditions, column, alias);
    }
}

// The catalogue key for what a condition lacks, or none if it is complete.
Text gapIn(const ConditionItem& item)
{
    // A missing field is reported before a missing query. A condition without a subquery counts as
    // complete once it has a field.
    if (!item.attr)
        return u"common.composition.condition.emptyField";
    const auto* condition = as<AssetCondition>(item.getXCondition().object());
    const Ref<SubQueryValue> query = condition ? condition->getSubQueryValue() : nullptr;
    return query && query->getQuery().isNoneOrEmpty() ? Text(u"common.composition.condition.queryNull")
                                                      : Text();
}

}  // namespace

Text VSUtil::getDefaultFormula(const Ref<DataRef>& ref, bool forceNone)
{
    // "None" is the result for a null ref, for `forceNone`, and when `AssetUtil` has no formula to
    // offer.
    const Ref<AggregateFormula> formula = ref && !forceNone ? AssetUtil::getDefaultFormula(ref) : nullptr;
    return formula ? formula->getFormulaName() : Text(u"None");
}

Ref<VSAggregateRef> VSUtil::extractAggregate(const Text& name, VSCrosstabInfo& crosstab)
{
    return extract(name, crosstab.getAggregates());
}

Ref<VSDimensionRef> VSUtil::extractDimension(const Text& name, VSCrosstabInfo& crosstab)
{
    const Ref<VSDimensionRef> row = extract(name, crosstab.getRowHeaders());
    // Columns are searched only if no row matched, so a name that occurs in both loses just its
    // row field in one call.
    return row ? row : extract(name, crosstab.getColHeaders());
}

Ref<AggregateRef> VSUtil::getAggregateRefByName(const Text& name, const Ref<Object>& holder)
{
    // The holder is first taken as an `AggregateInfo` itself; a chart or a crosstab then supplies
    // its own. Any other class leaves `info` null, and the result is null too.
    Ref<AggregateInfo> info = as<AggregateInfo>(holder);
    if (const auto* chart = as<AbstractChartInfo>(holder))
        info = chart->getAggregateInfo();
    else if (const auto* crosstab = as<VSCrosstabInfo>(holder))
        info = crosstab->getAggregateInfo();
    if (!info || !name)
        return {};
    for (const Ref<AggregateRef>& aggregate : *info->getAggregates()) {
        if (aggregate->getName() == name)
            return aggregate;
    }
    return {};
}

Text VSUtil::getCaption(const Value& ref)
{
    const bool isField = ref.object<VSDimensionRef>() || ref.object<VSAggregateRef>();
    const Text caption = isField ? ref.object<DataRef>()->getCaption() : Text();
    // A dimension or an aggregate without a caption falls back to its text, as does a value of any
    // other kind. An empty value keeps the empty caption.
    return caption || !ref ? caption : textOf(ref);
}

Text VSUtil::getGroupName(VSDimensionRef& dimension, const std::vector<Text>& names)
{
    for (const Text& name : names) {
        // "Sales.Region.East" is looked up as "East". A name without a "." is looked up whole.
        if (const Text group(name.string().section(u'.', -1)); dimension.containsGroup(group))
            return group;
    }
    return {};
}

bool VSUtil::isCubeMeasure(const Text& refType)
{
    return hasBits(refType, AbstractDataRef::CUBE_MEASURE);
}

bool VSUtil::isAggrCalcType(const Text& refType)
{
    return hasBits(refType, AbstractDataRef::AGG_CALC);
}

bool VSUtil::isAggrCalc(const Text& name, const Refs& refs)
{
    // A calculated field that is based on detail rows doesn't count, even if its name matches.
    return std::ranges::any_of(refs, [&](const Ref<DataRef>& ref) {
        const auto* field = as<CalculateRef>(ref);
        return field && field->getName() == name && !field->isBaseOnDetail();
    });
}

bool VSUtil::isFake(const Ref<DataRef>& ref)
{
    if (const auto* field = as<CalculateRef>(ref); field && field->isFake())
        return true;
    // Wrappers can be nested, so the search goes inwards until a fake field is found or a ref
    // wraps nothing more.
    const auto* wrapper = as<DataRefWrapper>(ref);
    return wrapper && isFake(wrapper->getDataRef());
}

Text VSUtil::getLocalizedAggregate(const Ref<DataRef>& ref, const Text& dataSourceType)
{
    const auto* aggregate = as<XAggregateRef>(ref);
    if (!aggregate)
        return {};
    // The order of the cases matters: a cube ref is labelled as such even if it is also a
    // calculated aggregate. Here a single common bit is enough, unlike in `hasBits`.
    if (ref->getRefType() & AbstractDataRef::CUBE)
        return dataSourceType == u"SQLServer" ? aggregate->getFullName() : ref->getCaption();
    if (ref->getRefType() & AbstractDataRef::AGG_CALC)
        return ref->getCaption();
    // The original view is preferred; the original full name stands in when the view isn't filled.
    const Text view = aggregate->toOriginalView();
    return view.isFilled() ? view : aggregate->getOriginalFullName();
}

std::vector<Text> VSUtil::getLocalizedAggregates(const Refs& refs, const Text& dataSourceType)
{
    std::vector<Text> labels;
    for (const Ref<DataRef>& ref : refs) {
        // Refs without a label are left out, so positions in the result needn't match those in
        // `refs`.
        if (const Text label = getLocalizedAggregate(ref, dataSourceType))
            labels.push_back(label);
    }
    return labels;
}

Ref<DataRef> VSUtil::convertRefForTransferable(const Ref<DataRef>& ref)
{
    if (as<VSChartGeoRef>(ref)) {
        const Ref<VSChartGeoRef> copy = readAs<VSChartGeoRef>(*ref);
        // The link and the inner chart ref are cleared on the copy only; the dragged ref keeps
        // both.
        copy->setHyperlink({});
        copy->setVSChartRefImpl({});
        return copy;
    }
    if (as<VSDimensionRef>(ref))
        return readAs<VSChartDimensionRef>(*ref);
    return as<VSAggregateRef>(ref) ? readAs<VSChartAggregateRef>(*ref) : nullptr;
}

bool VSUtil::isVariableValue(const Text& text)
{
    // The first ")" must be the last character. "$(a)" passes, but "$(a)b" and "$(a)$(b)" don't.
    return text.view().startsWith(u"$(") && text.view().indexOf(u')') == text.length() - 1;
}

bool VSUtil::isExpressionValue(const Text& text)
{
    // Only both ends are looked at: ="a" passes, while =a doesn't, as it lacks the quotes.
    return text.view().startsWith(u"=\"") && text.view().endsWith(u'"');
}

std::vector<Text> VSUtil::getVariables(const std::vector<Text>& variables, const VSAssemblyInfo& info)
{
    std::vector<Text> others = variables;
    // For an object named "List1", every "$(List1)" is removed from the copy. The match is exact,
    // so "$(List10)" stays.
    std::erase(others, u"$(" + info.getName() + u")");
    return others;
}

std::vector<Ref<AssetTreeNode>> VSUtil::getDescendants(const Ref<AssetTreeNode>& node)
{
    // The node itself isn't part of the result, and a null node gives an empty one.
    std::vector<Ref<AssetTreeNode>> all;
    if (node)
        addDescendants(*node, all);
    return all;
}

Text VSUtil::getFieldName(const Ref<AssetEntry>& entry)
{
    if (!entry)
        return u"";
    const Text entity = entry->getObjProperty(u"entity");
    const Text attribute = entry->getObjProperty(u"attribute");
    // Entity "Orders" and attribute "City" give "Orders.City"; without an entity it is "City", and
    // without an attribute the entry's own name.
    const Text name = !attribute ? entry->getName() : entity ? entity + u"." + attribute : attribute;
    // Only the first colon becomes a dot: "Orders:City" turns into "Orders.City". Such a name is
    // returned before the assembly is considered.
    if (const qsizetype colon = name.view().indexOf(u':'); colon >= 0)
        return Text(QString(name.string()).replace(colon, 1, u'.'));
    const Text assembly = entry->getObjProperty(u"assembly");
    // The assembly takes the place of the entity: with "Table1" and "City" the result is
    // "Table1.City".
    return assembly ? assembly + u"." + textOf(attribute) : name;
}

std::vector<Text> VSUtil::getGrayedOutFields(const AssetTreeModel& tree, const Refs& refs)
{
    std::vector<Text> identifiers;
    for (const Ref<AssetTreeNode>& node : getDescendants(tree.getRoot())) {
        const Ref<AssetEntry>& entry = node->getEntry();
        // The name is worked out once for each node and kept in the lambda, not once for each ref.
        // `getFieldName` accepts a null entry, so the entry can be checked afterwards.
        const auto isItsField = [name = getFieldName(entry)](const Ref<DataRef>& ref) {
            return ref->getName() == name;
        };
        if (entry && !entry->isFolder() && std::ranges::any_of(refs, isItsField))
            identifiers.push_back(entry->toIdentifier());
    }
    return identifiers;
}

void VSUtil::syncTableVSAssemblyInfo(TableVSAssemblyInfo& table, int index, const Text& alias)
{
    const Ref<DataRef> column = table.getColumnSelection()->getAttribute(index);
    if (!column)
        return;
    // This is the name before the change. Formats and link parameters are matched by it, highlight
    // conditions by equality with the column.
    const Text name = column->getName();

    if (const Ref<FormatInfo>& formats = table.getFormatInfo()) {
        for (const Ref<TableDataPath>& path : formats->getPaths())
            std::ranges::replace(*path->path, name, alias);
    }
    if (const Ref<Hyperlink>& link = table.getHyperlink()) {
        for (Hyperlink::Parameter& parameter : link->paraArray) {
            if (parameter.data == name)
                parameter.label2 = parameter.data = alias;
        }
    }
    if (const Ref<TableHighlightAttr>& highlights = table.getHighlightAttr()) {
        for (const Ref<HighlightGroup>& group : highlights->groups())
            setAliasIn(*group, column, alias);
    }
}

bool VSUtil::isConditionValid(const Ref<ConditionList>& conditions)
{
    for (int row = 0; conditions && row < conditions->getSize(); ++row) {
        const Ref<ConditionItem> item = conditions->getCondition(row);
        // Rows without a condition item are skipped. The first gap ends the loop, so the user sees
        // one message at most.
        if (const Text gap = item ? gapIn(*item) : Text()) {
            AlertManager::alert(ContextManager::getString(gap));
            return false;
        }
    }
    // A null list is invalid, but no message is shown for it. An existing list without rows is
    // valid.
    return bool(conditions);
}

}  // namespace fl
