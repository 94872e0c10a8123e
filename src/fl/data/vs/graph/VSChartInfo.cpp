/*
 * Holds a chart's design refs beside the runtime refs, and translates a runtime full name back
 * into the design ref behind it. Lookups try an exact full name first, then the position shared by
 * both lists, and settle for the same column only at the end. `describe` fills the runtime lists
 * and roles that these lookups depend on, and `removeFields` and `clear` replace them.
 */
#include "fl/data/vs/graph/VSChartInfo.h"

#include "fl/data/ColumnSelection.h"
#include "fl/data/graph/ChartFields.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/vs/graph/VSAestheticRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/util/Elements.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

using Refs = VSChartInfo::Refs;

// Finds the design ref that belongs to the runtime ref of that full name. The first that has the full name
// itself wins; else the last that stands on the same column, at the same date level.
Ref<DataRef> findByColumn(const Text& fullName, const Refs& design, const Refs& runtime)
{
    // If no runtime ref has the full name, it is itself taken for the column name, and the level
    // stays unset, so a dimension then matches only if its level is unset too.
    Text column = fullName;
    Text level;
    for (const Ref<DataRef>& ref : *runtime) {
        if (!hasFullName(ref, fullName))
            continue;
        column = ref->getName();
        if (const auto* dimension = as<VSDimensionRef>(ref))
            level = dimension->getDateLevelValue();
    }
    Ref<DataRef> found;
    for (const Ref<DataRef>& ref : *design) {
        const auto* dimension = as<VSDimensionRef>(ref);
        if (!hasName(ref, column) || (dimension && dimension->getDateLevelValue() != level))
            continue;
        // Without a break, a later ref on the same column replaces an earlier one. With "Date" at
        // the wanted level twice in the design and neither having the full name, the second is
        // returned.
        found = ref;
        if (hasFullName(ref, fullName))
            break;
    }
    return found;
}

// A column that can't be read must not take the others with it.
void readSoundColumns(ColumnSelection& columns, const Xml& element)
{
    if (!element || columns.parseXML(element))
        return;
    // Works on a clone, so that detaching bad columns leaves the caller's element as it was.
    const Xml sound = element.clone();
    for (Xml column : sound.childrenNamed("dataRef")) {
        // Each column is tried in a selection of its own, which shows which one fails. Of three
        // columns with a bad second, the first and third remain for the last parse.
        Xml alone("ColumnSelection");
        alone.append(column.clone());
        if (!columns.parseXML(alone))
            column.detach();
    }
    columns.parseXML(sound);
}

}  // namespace

Ref<VSChartInfo> VSChartInfo::createVSChartInfo(const Xml& element)
{
    return Tool::createObject<VSChartInfo>(element);
}

Ref<DataRef> VSChartInfo::getFieldByName(const Text& fullName) const
{
    const Ref<DataRef> onX = findByColumn(fullName, getXFields(), rxrefs_);
    if (hasFullName(onX, fullName))
        return onX;
    // When periods are compared and the last ref on Y is no measure, the extra runtime ref is
    // taken to stand on X. Positions there are then off by one: runtime 1 belongs to design 0.
    const int shift = period_ && !containYMeasure() ? 1 : 0;
    if (const Refs refs = designRefsOf(fullName, getXFields(), rxrefs_, shift); !refs->isEmpty())
        return refs->at(0);
    const Ref<DataRef> onY = findByColumn(fullName, getYFields(), ryrefs_);
    if (hasFullName(onY, fullName))
        return onY;
    if (const Refs refs = designRefsOf(fullName, getGroupFields(), rgrefs_); !refs->isEmpty())
        return refs->at(0);
    if (hasName(getPathField(), fullName))
        return getPathField();
    if (hasFullName(rPathRef_, fullName))
        return rPathRef_;
    // Nothing matched exactly, so a ref that merely shares column and level has to do, with Y
    // before X.
    return onY ? onY : onX;
}

Ref<DataRef> VSChartInfo::getRTFieldByName(const Text& fullName) const
{
    const Refs refs = joined({rxrefs_, ryrefs_, listOf({rPathRef_})});
    const auto found =
        std::ranges::find_if(*refs, [&](const Ref<DataRef>& ref) { return hasFullName(ref, fullName); });
    return found == refs->end() ? nullptr : *found;
}

Refs VSChartInfo::getFields(const Text& name) const
{
    // Unequal counts on Y mean that positions don't line up, so the name is looked up first. If
    // that finds nothing, the positions are tried after all.
    if (!isYPeriodRef(name) && getYFieldCount() != ryrefs_->size()) {
        if (const Ref<DataRef> field = getFieldByName(name))
            return listOf({field});
    }
    return joined({designRefsOf(name, getYFields(), ryrefs_, period_ ? 1 : 0),
                   designRefsOf(name, getXFields(), rxrefs_)});
}

bool VSChartInfo::isPeriodRef(const Text& fullName, const Refs& design, const Refs& runtime) const
{
    if (!period_ || !fullName || runtime->isEmpty() || !hasFullName(runtime->at(0), fullName))
        return false;
    // A name that a design ref also carries belongs to that ref and not to the extra one in front.
    if (std::ranges::any_of(*design, [&](const Ref<DataRef>& ref) { return hasName(ref, fullName); }))
        return false;
    const auto* wrapper = as<DataRefWrapper>(runtime->at(0));
    const Ref<DataRef> column = wrapper ? wrapper->getDataRef() : nullptr;
    return column && XSchema::isDateType(column->getDataType());
}

bool VSChartInfo::containYMeasure() const
{
    // Looks only at the last ref, and at the design only while there are no runtime refs on Y.
    // With a dimension followed by a measure this is true; with the dimension alone it is false.
    return as<ChartAggregateRef>(lastOf(ryrefs_->isEmpty() ? getYFields() : ryrefs_));
}

Ref<AbstractAestheticRef> VSChartInfo::createAestheticRef() const
{
    return make<VSAestheticRef>();
}

Refs VSChartInfo::getOwnRTAestheticFields() const
{
    const Refs refs = listOf({roles_.color, roles_.shape, roles_.size, roles_.text});
    // Roles without a field are dropped, so a place in this list doesn't tell the role: with only
    // size and text bound, size comes first.
    std::erase(refs->items(), Ref<DataRef>());
    return refs;
}

void VSChartInfo::clearRuntimeRefs()
{
    // Makes new lists instead of emptying the old ones, which the getters hand out themselves; a
    // caller that still holds one keeps its contents.
    for (Refs* refs : {&rxrefs_, &ryrefs_, &rgrefs_})
        *refs = make<ListObject<Ref<DataRef>>>();
    roles_ = {};
}

void VSChartInfo::removeFields()
{
    AbstractChartInfo::removeFields();
    clearRuntimeRefs();
}

void VSChartInfo::clear()
{
    AbstractChartInfo::clear();
    clearRuntimeRefs();
    geoCols_ = make<ColumnSelection>();
    toolTip_ = toolTipValue_ = {};
    period_ = false;
}

void VSChartInfo::describe(Fields& f)
{
    f.element("VSChartInfo");
    AbstractChartInfo::describe(f);
    f.attribute("period", period_);

    describeRefs(f, "rxrefs", rxrefs_);
    describeRefs(f, "ryrefs", ryrefs_);
    describeRefs(f, "rgrefs", rgrefs_);
    f.within("raesRefs", [&] {
        describeRef(f, "color", roles_.color);
        describeRef(f, "shape", roles_.shape);
        describeRef(f, "size", roles_.size);
        describeRef(f, "text", roles_.text);
    });
    // Reading goes through `readSoundColumns`, so that one bad column doesn't cost the chart its
    // other places.
    if (f.isReading())
        readSoundColumns(*geoCols_, f.xml().child("geoCols").child("ColumnSelection"));
    else
        f.wrapped("geoCols", geoCols_);
    f.child("toolTipValue", toolTipValue_);
    f.received().child("toolTip", toolTip_);
    describeRef(f, "rPathRef", rPathRef_);
}

}  // namespace fl
