/*
 * Finds and replaces the fields of a report's chart across its axes, groups, path and roles. The
 * lookups differ in how far they reach: some search only the x, y and group refs, others add the
 * roles of the chart and of its measures. None of the lists built here includes the path. Results
 * are gathered in separate lists, so that the chart's own lists do not grow.
 */
#include "fl/data/adhoc/graph/ReportChartInfo.h"

#include "fl/data/adhoc/graph/ReportAggregateRef.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

template <class Test>
Ref<DataRef> find(const AbstractChartInfo::Refs& refs, Test test)
{
    const auto found = std::find_if(refs->begin(), refs->end(), test);
    return found == refs->end() ? Ref<DataRef>() : *found;
}

void addAll(const AbstractChartInfo::Refs& refs, const ChartBindable& bindable)
{
    for (const Ref<AbstractAestheticRef>& field : bindable.getAestheticFields())
        refs->add(field);
}

}  // namespace

void ReportAestheticRef::describe(Fields& f)
{
    f.plainElement("ReportAestheticRef");
    f.always().child("view", view_);
    AbstractAestheticRef::describe(f);
}

Ref<ReportChartInfo> ReportChartInfo::createReportChartInfo(const Xml& element)
{
    return Tool::createObject<ReportChartInfo>(element);
}

void ReportChartInfo::convertRef(const Ref<DataRef>& old, const Ref<DataRef>& ref,
                                 const ChartBindable* measure)
{
    for (const Refs& refs : {getXFields(), getYFields(), getGroupFields()}) {
        // The list is shared with the chart, so assigning to the entry changes the binding itself.
        // The return leaves later occurrences of the old ref alone.
        if (const int index = refs->indexOf(old); index >= 0) {
            refs->at(index) = ref;
            return;
        }
    }
    if (getPathField() == old)
        return setPathField(ref);

    // With a measure given, the chart's own roles are not searched at all.
    const ChartBindable& target = measure ? *measure : *this;
    for (const Ref<AbstractAestheticRef>& field : target.getAestheticFields()) {
        if (!(field->getDataRef() == old))
            continue;
        auto* text = as<ChartRef>(ref);
        // The text format belongs to the ref and not to the role, so it would be lost with the old
        // ref. It is carried over only for the text role, and only when both refs are a
        // `ChartRef`.
        if (const auto* oldText = as<ChartRef>(old); field == target.getTextField() && text && oldText)
            text->setTextFormat(oldText->getTextFormat());
        return field->setDataRef(ref);
    }
}

List<Ref<ReportAggregateRef>> ReportChartInfo::getAllAggregateRefs() const
{
    const Refs refs = getBindingRefs();
    // Adds the fields behind the roles, not the role objects as `getAllDataRefs` does, since the
    // cast below looks for measures. The roles of the measures themselves are not visited.
    for (const Ref<AbstractAestheticRef>& field : getAestheticFields())
        refs->add(field->getDataRef());

    const auto measures = make<ListObject<Ref<ReportAggregateRef>>>();
    // Runs backwards, so measures A, B, C come out as C, B, A.
    for (int i = refs->size() - 1; i >= 0; --i) {
        if (auto* measure = as<ReportAggregateRef>(refs->at(i)))
            measures->add(Ref<ReportAggregateRef>(measure));
    }
    return measures;
}

AbstractChartInfo::Refs ReportChartInfo::getAllDataRefs() const
{
    const Refs fields = getBindingRefs();
    // The loop below walks the first list while this copy grows; adding to the list being walked
    // could invalidate its iterators.
    const Refs refs = fields->copy();
    addAll(refs, *this);
    for (const Ref<DataRef>& ref : *fields) {
        if (const auto* measure = as<ChartAggregateRef>(ref))
            addAll(refs, *measure);
    }
    return refs;
}

Ref<DataRef> ReportChartInfo::getField(const Text& name) const
{
    // On equal names an axis or group field wins over a role, because the roles come later in the
    // list.
    return find(getAllDataRefs(), [&](const Ref<DataRef>& ref) { return hasName(ref, name); });
}

AbstractChartInfo::Refs ReportChartInfo::getXYRefs() const
{
    // A copy, so that adding the y fields does not put them on the x axis.
    const Refs refs = getXFields()->copy();
    for (const Ref<DataRef>& ref : *getYFields())
        refs->add(ref);
    return refs;
}

Ref<DataRef> ReportChartInfo::getFieldByName(const Text& fullName) const
{
    return find(getBindingRefs(), [&](const Ref<DataRef>& ref) { return hasFullName(ref, fullName); });
}

Ref<DataRef> ReportChartInfo::getRTFieldByName(const Text& name) const
{
    return find(getBindingRefs(), [&](const Ref<DataRef>& ref) { return hasName(ref, name); });
}

AbstractChartInfo::Refs ReportChartInfo::getFields(const Text& name) const
{
    const auto fields = make<ListObject<Ref<DataRef>>>();
    for (const Refs& refs : {getYFields(), getXFields()}) {
        for (const Ref<DataRef>& ref : *refs) {
            // One test for both names adds a ref once per place, even when both match.
            if (hasName(ref, name) || hasFullName(ref, name))
                fields->add(ref);
        }
    }
    return fields;
}

void ReportChartInfo::describe(Fields& f)
{
    f.element("ReportChartInfo");
    AbstractChartInfo::describe(f);
    f.child("toolTip", toolTip_);
}

}  // namespace fl
