/*
 * Keeps a chart's fields in separate lists for x, y, groups and path, next to its roles, axes and
 * visual frames. Reading starts from `clear`, so that little of an earlier binding survives, and
 * then fills the object through `describe`. The path is a list inside, but is mostly handled as
 * its first entry, and only that entry is stored in XML.
 */
#include "fl/data/graph/AbstractChartInfo.h"

#include "fl/data/graph/AbstractAestheticRef.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartFields.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/ForeignFrame.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

Ref<AxisDescriptor> newAxis(const Text& name)
{
    const auto axis = make<AxisDescriptor>();
    axis->setAxisCSS(name);
    return axis;
}

// When a frame of another kind is read, the old one stays as it was.
template <class Kind>
void describeOwnFrame(Fields& f, const char* name, Ref<Kind>& frame)
{
    // Remembered because `describeFrame` can leave the frame as none.
    const Ref<Kind> old = frame;
    describeFrame(f, name, frame);
    if (!frame)
        frame = old;
}

}  // namespace

AbstractChartInfo::AbstractChartInfo() = default;

AbstractChartInfo::~AbstractChartInfo() = default;

void AbstractChartInfo::add(const Refs& refs, const Ref<DataRef>& ref, int index)
{
    // Any index outside the list means the end: with 3 refs, 1 inserts before the second, while
    // -1, 3 and 7 all append.
    refs->insert(index >= 0 && index < refs->size() ? index : refs->size(), ref);
}

Ref<DataRef> AbstractChartInfo::getPathField() const
{
    return pathRefs_->isEmpty() ? Ref<DataRef>() : pathRefs_->at(0);
}

void AbstractChartInfo::setPathField(const Ref<DataRef>& ref)
{
    // Replaces the first entry only; further path fields stay in the list.
    if (pathRefs_->isEmpty())
        pathRefs_->add(ref);
    else
        pathRefs_->at(0) = ref;
}

void AbstractChartInfo::setPathFields(const Refs& refs)
{
    // The list must never be none, as `getPathField` uses it without a check.
    pathRefs_ = Tool::orEmpty(refs);
}

AbstractChartInfo::Refs AbstractChartInfo::getBindingRefs() const
{
    return joined({xrefs_, yrefs_, grefs_});
}

void AbstractChartInfo::clearRefs()
{
    // Puts new lists in place instead of emptying the old ones, so a caller who still holds an old
    // list keeps its contents.
    for (Refs* refs : {&xrefs_, &yrefs_, &grefs_, &pathRefs_})
        *refs = make<ListObject<Ref<DataRef>>>();
}

// Takes the fields away but leaves the axes and the flags. The aggregate info becomes an empty
// object here, whereas `clear` leaves none.
void AbstractChartInfo::removeFields()
{
    ainfo_ = make<AggregateInfo>();
    clearRefs();
    clearRoles();
}

void AbstractChartInfo::clear()
{
    ainfo_.reset();
    clearRefs();
    clearStyles();
    adhoc_ = true;
    separated_ = true;
    multi_ = false;
    axisDesc_ = newAxis(u"y");
    axisDesc2_ = newAxis(u"y2");
}

bool AbstractChartInfo::parseXML(const Xml& element)
{
    // Must come before the base class reads, or refs missing from the element would remain from
    // the previous binding.
    clear();
    XMLCloneable::parseXML(element);
    return true;
}

void AbstractChartInfo::describe(Fields& f)
{
    f.filled().attribute("chartType", chartType_, 0);
    f.attribute("separated", separated_);
    f.attribute("multi", multi_);
    f.kept().filled().attribute("rtype", rtype_);
    f.attribute("adhocEnabled", adhoc_);
    f.attribute("isFacet", isFacet_);
    f.real().pair("unitWidthRatio", "unitHeightRatio", unitRatio_);
    f.real().pair("currWidthRatio", "currHeightRatio", currRatio_);
    f.attribute("widthResized", widthResized_);
    f.attribute("heightResized", heightResized_);
    f.attribute("mapType", mapType_, u"");

    f.kept().object("axisDescriptor", axisDesc_);
    f.kept().wrapped("yaxis2", axisDesc2_);
    f.wrapped("ainfo", ainfo_);
    describeRoles(f);
    describeOwnFrame(f, "sizeVisualFrame", sizeFrame_);
    describeOwnFrame(f, "colorVisualFrame", colorFrame_);
    describeOwnFrame(f, "shapeVisualFrame", shapeFrame_);
    describeOwnFrame(f, "lineVisualFrame", lineFrame_);
    describeOwnFrame(f, "textureVisualFrame", textureFrame_);
    describeRefs(f, "xrefs", xrefs_);
    describeRefs(f, "yrefs", yrefs_);
    describeRefs(f, "grefs", grefs_);

    // Works on a local ref because the member is a list. The check when reading keeps an absent
    // path from adding an empty entry, which would make the list look filled.
    Ref<DataRef> path = getPathField();
    describeRef(f, "pathRef", path);
    if (f.isReading() && path)
        setPathField(path);
}

}  // namespace fl
