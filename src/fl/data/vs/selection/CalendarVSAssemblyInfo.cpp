#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"

#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

List<Ref<DataRef>> CalendarVSAssemblyInfo::getDataRefs() const
{
    return column_ ? listOf({column_}) : SelectionVSAssemblyInfo::getDataRefs();
}

std::optional<Dimension> CalendarVSAssemblyInfo::getPixelSize() const
{
    return runtimeSize_ ? runtimeSize_ : SelectionVSAssemblyInfo::getPixelSize();
}

void CalendarVSAssemblyInfo::setPixelSize(const std::optional<Dimension>& size)
{
    if (runtimeSize_)
        runtimeSize_ = size;
    else
        SelectionVSAssemblyInfo::setPixelSize(size);
}

void CalendarVSAssemblyInfo::describe(Fields& f)
{
    SelectionVSAssemblyInfo::describe(f);
    f.attribute("type", showType_);
    f.attribute("mode", viewMode_);
    f.attribute("month", isYearView_);
    f.attribute("daySelection", selectsDays_);
    f.attribute("submitOnChange", submits_);
    f.attribute("period", isPeriod_);
    f.attribute("currdate1", currentDate1_);
    f.attribute("currdate2", currentDate2_);
    f.object("dataRef", column_);
    f.list("dates", "date", dates_);
    f.within("range", range_, [&](Range& range) {
        f.always().child("min", range.min);
        f.always().child("max", range.max);
    });
    describeTitle(f);

    f.received().attribute("modeSValid", isModeFixed_);
    f.received().pair("rtpixelWidth", "rtpixelHeight", runtimeSize_);
}

Text CalendarVSAssemblyInfo::toText() const
{
    return SelectionVSAssemblyInfo::toText() + Tool::bracketed({dates_, getShowType(), getViewMode(),
                                                                isYearView(), isDaySelection(), isPeriod()});
}

}  // namespace fl
