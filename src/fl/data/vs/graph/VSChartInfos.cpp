/*
 * Adapts the chart binding to charts that draw their measures as one mark: radars, candles and
 * maps. The shared base turns a single frame into a map and back, and each kind decides through
 * `supportsAesthetic` whether there is anything to apply it to. Candles and maps also keep refs
 * outside the axes, as design and runtime refs paired by role or by position. They add these to
 * the lists and lookups of the base class, so code that works on any binding finds them too.
 */
#include "fl/data/vs/graph/VSChartInfos.h"

#include "fl/data/ColumnSelection.h"
#include "fl/data/HighlightGroup.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartFields.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/util/Hyperlink.h"
#include "fl/util/SimpleMap.h"

namespace fl {

namespace {

using Refs = VSChartInfo::Refs;

template <class Frame>
Ref<Frame> firstOf(const SimpleMap& frames)
{
    // Takes the first entry whatever its key, and ignores the rest. An empty map gives none, so
    // passing one to a setter such as `setColorFrameMap` hands on a null frame.
    return frames.isEmpty() ? nullptr : frames.begin()->value.object<Frame>();
}

}  // namespace

Ref<SimpleMap> MergedVSChartInfo::mapOf(const Value& frame) const
{
    const auto frames = make<SimpleMap>();
    // With nothing to apply a frame to, the map stays empty, even if the chart has a frame.
    if (supportsAesthetic())
        frames->put(u"key", frame);
    return frames;
}

Ref<SimpleMap> MergedVSChartInfo::getColorFrameMap() const
{
    return mapOf(getColorFrame());
}

void MergedVSChartInfo::setColorFrameMap(const SimpleMap& frames)
{
    setColorFrame(firstOf<ColorFrame>(frames));
}

void MergedVSChartInfo::clear()
{
    VSChartInfo::clear();
    highlights_.reset();
    link_.reset();
}

void MergedVSChartInfo::describe(Fields& f)
{
    VSChartInfo::describe(f);
    // An empty group isn't written. Reading can't depend on the group held so far, so it goes
    // ahead in any case.
    if (f.isReading() || (highlights_ && !highlights_->isEmpty()))
        f.wrapped("highlightGroup", highlights_);
    f.wrapped("hyperLink", link_);
}

// ---- Radars.

Ref<SimpleMap> RadarVSChartInfo::getShapeFrameMap(bool) const
{
    // The argument is ignored, as all measures share the one line frame.
    return mapOf(getLineFrame());
}

void RadarVSChartInfo::setShapeFrameMap(const SimpleMap& frames)
{
    setLineFrame(firstOf<LineFrame>(frames));
}

Ref<SimpleMap> RadarVSChartInfo::getSizeFrameMap() const
{
    return mapOf(getSizeFrame());
}

void RadarVSChartInfo::setSizeFrameMap(const SimpleMap& frames)
{
    setSizeFrame(firstOf<SizeFrame>(frames));
}

bool RadarVSChartInfo::supportsAesthetic() const
{
    return !getModelRefs()->isEmpty();
}

void RadarVSChartInfo::clear()
{
    MergedVSChartInfo::clear();
    // Replaced by a new descriptor and not reset to none, so the label axis is still there after
    // clearing.
    labelAxis_ = make<AxisDescriptor>();
}

void RadarVSChartInfo::describe(Fields& f)
{
    MergedVSChartInfo::describe(f);
    f.kept().wrapped("labelAxisDescriptor", labelAxis_);
}

// ---- Candles.

Refs CandleVSChartInfo::bound(const Prices& prices)
{
    const auto refs = make<ListObject<Ref<DataRef>>>();
    // Skips unbound roles and keeps the order of `Role`: with only low and close bound, the result
    // is close, then low. Places here are therefore no roles and mustn't index `design_`.
    std::ranges::copy_if(prices, std::back_inserter(refs->items()),
                         [](const Ref<DataRef>& ref) { return bool(ref); });
    return refs;
}

Refs CandleVSChartInfo::getBindingRefs() const
{
    return joined({MergedVSChartInfo::getBindingRefs(), bound(design_)});
}

Ref<DataRef> CandleVSChartInfo::getFieldByName(const Text& fullName) const
{
    for (const Role role : {kClose, kOpen, kHigh, kLow}) {
        // The name may be that of a design ref or the full name of a runtime ref. Both arrays are
        // indexed by the same role, so a match on either side leads to the design ref.
        if (hasName(design_[role], fullName) || hasFullName(runtime_[role], fullName))
            return design_[role];
    }
    return MergedVSChartInfo::getFieldByName(fullName);
}

Refs CandleVSChartInfo::getAggregateRefs(bool) const
{
    return joined({MergedVSChartInfo::getAggregateRefs(true), bound(runtime_)});
}

int CandleVSChartInfo::getAggregateCount() const
{
    // Counts design prices, while `getAggregateRefs` lists runtime ones, so the two can differ
    // while only one side is filled.
    return MergedVSChartInfo::getAggregateCount() + bound(design_)->size();
}

Text CandleVSChartInfo::getDefaultMeasure() const
{
    // The order is one of preference and not that of `Role`. With only open and low at runtime,
    // the full name of open is returned; with no price at all, an empty text.
    for (const Role role : {kHigh, kClose, kOpen, kLow}) {
        if (as<VSDataRef>(runtime_[role]))
            return fullNameOf(runtime_[role]);
    }
    return {};
}

Ref<SimpleMap> CandleVSChartInfo::getShapeFrameMap(bool) const
{
    return mapOf(getTextureFrame());
}

void CandleVSChartInfo::setShapeFrameMap(const SimpleMap& frames)
{
    setTextureFrame(firstOf<TextureFrame>(frames));
}

Ref<SimpleMap> CandleVSChartInfo::getSizeFrameMap() const
{
    return mapOf(getSizeFrame());
}

void CandleVSChartInfo::setSizeFrameMap(const SimpleMap& frames)
{
    setSizeFrame(firstOf<SizeFrame>(frames));
}

bool CandleVSChartInfo::supportsAesthetic() const
{
    return !bound(design_)->isEmpty();
}

void CandleVSChartInfo::removeFields()
{
    MergedVSChartInfo::removeFields();
    // Both sides go together, or `getFieldByName` would still match runtime names whose design
    // refs are gone.
    design_ = runtime_ = {};
}

void CandleVSChartInfo::clear()
{
    MergedVSChartInfo::clear();
    design_ = {};
}

void CandleVSChartInfo::describe(Fields& f)
{
    MergedVSChartInfo::describe(f);
    // Each role is tied to its name explicitly, so the order of `Role` can change without changing
    // the form of the element.
    describeRef(f, "close", design_[kClose]);
    describeRef(f, "open", design_[kOpen]);
    describeRef(f, "high", design_[kHigh]);
    describeRef(f, "low", design_[kLow]);
    describeRef(f, "rclose", runtime_[kClose]);
    describeRef(f, "ropen", runtime_[kOpen]);
    describeRef(f, "rhigh", runtime_[kHigh]);
    describeRef(f, "rlow", runtime_[kLow]);
}

// ---- Maps.

Ref<DataRef> VSMapInfo::getGeoField(int index) const
{
    return index >= 0 && index < geoRefs_->size() ? geoRefs_->at(index) : nullptr;
}

void VSMapInfo::removeGeoField(int index)
{
    geoRefs_->removeAt(index);
    // With two places, removing one keeps the map type; removing the second empties the list and
    // clears the type.
    if (geoRefs_->isEmpty())
        setMapType(u"");
}

void VSMapInfo::removeGeoFields()
{
    // A new list leaves the old one intact for whoever took it from `getGeoFields`.
    geoRefs_ = make<ListObject<Ref<DataRef>>>();
    setMapType(u"");
}

Refs VSMapInfo::getBindingRefs() const
{
    return joined({MergedVSChartInfo::getBindingRefs(), geoRefs_});
}

Refs VSMapInfo::getRTRefs() const
{
    return joined({MergedVSChartInfo::getRTRefs(), rGeoRefs_});
}

Ref<DataRef> VSMapInfo::getFieldByName(const Text& fullName) const
{
    // Axes, groups and path come first; a place is returned only when none of them answers to the
    // name.
    if (const Ref<DataRef> field = MergedVSChartInfo::getFieldByName(fullName))
        return field;
    const Refs places = designRefsOf(fullName, geoRefs_, rGeoRefs_);
    return places->isEmpty() ? nullptr : places->at(0);
}

bool VSMapInfo::supportsAesthetic() const
{
    return !getModelRefs()->isEmpty();
}

void VSMapInfo::removeFields()
{
    MergedVSChartInfo::removeFields();
    removeGeoFields();
    // `removeGeoFields` replaces just the design list, so the runtime list, which pairs with it by
    // position, is replaced here.
    rGeoRefs_ = make<ListObject<Ref<DataRef>>>();
    geoCols_ = make<ColumnSelection>();
}

void VSMapInfo::clear()
{
    MergedVSChartInfo::clear();
    removeGeoFields();
}

void VSMapInfo::describe(Fields& f)
{
    MergedVSChartInfo::describe(f);
    describeRefs(f, "geoRefs", geoRefs_);
    describeRefs(f, "rGeoRefs", rGeoRefs_);
}

}  // namespace fl
