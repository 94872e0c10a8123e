#include "fl/data/vs/graph/VSChartRefs.h"

#include "fl/data/HighlightGroup.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/ChartFields.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/FeatureMapping.h"
#include "fl/data/graph/ForeignFrame.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/data/vs/graph/VSAestheticRef.h"
#include "fl/util/Hyperlink.h"

namespace fl {

namespace {

void describeType(Fields& f, const char* name, double& type)
{
    std::int32_t code = platform::toInt32(type);
    f.kept().attribute(name, code);
    type = code;
}

}  // namespace

VSChartRefImpl::VSChartRefImpl() : axis(make<AxisDescriptor>()), format(make<CompositeTextFormat>())
{
    axis->setAxisCSS(u"x");
}

void VSChartRefImpl::describe(Fields& f)
{
    describeInPlace(f, "axisDescriptor", axis);
    describeInPlace(f, "compositeTextFormat", format);
}

bool VSChartRefImpl::equals(const VSChartRefImpl& other) const
{
    return looseEquals(format, other.format) && looseEquals(axis, other.axis);
}

bool VSChartRefImpl::mixedEquals(const VSChartRefImpl& other) const
{
    return format ? format->mixedEquals(other.format) : !other.format;
}

// ---- Measures.

VSChartAggregateRef::VSChartAggregateRef()
    : summaryTexture_(make<StaticTextureFrame>()), title_(make<TitleDescriptor>())
{
    clearStyles();
    rtype_ = 0;
    const auto purple = make<StaticColorFrame>();
    purple->setColor(0x7030A0);
    summaryColor_ = purple;
}

Ref<AbstractAestheticRef> VSChartAggregateRef::createAestheticRef() const
{
    return make<VSAestheticRef>();
}

bool VSChartAggregateRef::equals(const Value& other) const
{
    const auto ref = other.object<VSChartAggregateRef>();
    return ref && VSAggregateRef::equals(other) && equalsContent(other) && chartType_ == ref->chartType_ &&
           shared_.equals(ref->shared_);
}

bool VSChartAggregateRef::equalsContent(const Value& other) const
{
    const auto ref = other.object<VSChartAggregateRef>();
    return ref && VSAggregateRef::equalsContent(other) && secondaryY_ == ref->secondaryY_ &&
           discrete_ == ref->discrete_;
}

void VSChartAggregateRef::describe(Fields& f)
{
    VSAggregateRef::describe(f);
    describeType(f, "chartType", chartType_);
    describeType(f, "rchartType", rtype_);
    f.attribute("y2", secondaryY_);
    f.attribute("discrete", discrete_);

    shared_.describe(f);
    describeFrame(f, "shapeVisualFrame", shapeFrame_);
    describeFrame(f, "colorVisualFrame", colorFrame_);
    describeFrame(f, "lineVisualFrame", lineFrame_);
    if (f.isReading() || (highlights_ && !highlights_->isEmpty()))
        f.kept().object("HighlightGroup", highlights_);
    f.kept().object("Hyperlink", link_);
    describeFrame(f, "summaryColorVisualFrame", summaryColor_);
    describeFrame(f, "summaryTextureVisualFrame", summaryTexture_);
    describeFrame(f, "textureVisualFrame", textureFrame_);
    f.kept().object("titleDescriptor", title_);
    describeFrame(f, "sizeVisualFrame", sizeFrame_);
    describeRoles(f);
}

// ---- Dimensions.

bool VSChartDimensionRef::equals(const Value& other) const
{
    const auto ref = other.object<VSChartDimensionRef>();
    return ref && VSDimensionRef::equals(other) && shared_.equals(ref->shared_) &&
           looseEquals(link_, ref->link_);
}

bool VSChartDimensionRef::mixedEquals(const Value& other) const
{
    const auto ref = other.object<VSChartDimensionRef>();
    return ref && VSDimensionRef::mixedEquals(other) && shared_.mixedEquals(ref->shared_);
}

void VSChartDimensionRef::describe(Fields& f)
{
    VSDimensionRef::describe(f);
    shared_.describe(f);
    f.kept().object("Hyperlink", link_);
}

VSChartGeoRef::VSChartGeoRef() : option_(make<GeographicOption>()) {}

Ref<VSChartGeoRef> VSChartGeoRef::from(const VSDimensionRef& dimension)
{
    const auto ref = make<VSChartGeoRef>();
    ref->parseXML(dimension.writeXML(Xml("copy")));
    return ref;
}

void VSChartGeoRef::describe(Fields& f)
{
    VSChartDimensionRef::describe(f);
    describeInPlace(f, "GeographicOption", option_);
}

}  // namespace fl
