#include "fl/data/vs/selection/TimeSliderVSAssemblyInfo.h"

#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/data/vs/selection/TimeInfo.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

List<Ref<DataRef>> TimeSliderVSAssemblyInfo::getDataRefs() const
{
    return timeInfo_ ? timeInfo_->getDataRefs() : SelectionVSAssemblyInfo::getDataRefs();
}

int TimeSliderVSAssemblyInfo::getTotalLength() const
{
    return ticks_ ? ticks_->getSelectionValueCount() : 0;
}

int TimeSliderVSAssemblyInfo::getCurrentPos() const
{
    for (int i = 0; i < getTotalLength(); ++i) {
        if (ticks_->getSelectionValue(i)->isSelected())
            return i;
    }
    return 0;
}

void TimeSliderVSAssemblyInfo::setCurrentPos(double position)
{
    const double length = timeInfo_ ? timeInfo_->getLength() : kNaN;
    if (!(position >= 0 && position < getTotalLength()) || std::isnan(length))
        return;
    for (int i = 0; i < getTotalLength(); ++i) {
        const bool isInRange = length == 0 ? i == position : i >= position && i < position + length;
        ticks_->getSelectionValue(i)->setSelected(isInRange);
    }
}

void TimeSliderVSAssemblyInfo::describe(Fields& f)
{
    SelectionVSAssemblyInfo::describe(f);
    describeTicks(f);
    f.attribute("compositeDate", isComposite_);
    f.attribute("logScale", isLogScale_);
    describeEnds(f);
    f.attribute("listHeight", listHeight_, 2);
    f.attribute("upperInclusive", isUpperInclusive_);
    f.attribute("adhocFilter", isAdhocFilter_);
    describeTimeInfo(f);
    f.object("SelectionList", ticks_);
    describeTitle(f);
}

void TimeSliderVSAssemblyInfo::describeTimeInfo(Fields& f)
{
    // The kind follows from the flag, whatever class the element names.
    const Xml element = f.isReading() ? f.xml().child("timeInfo") : Xml();
    if (element) {
        timeInfo_ = isComposite_ ? Ref<TimeInfo>(make<CompositeTimeInfo>()) : make<SingleTimeInfo>();
        timeInfo_->parseXML(element);
    } else {
        f.object("timeInfo", timeInfo_);
    }
}

Text TimeSliderVSAssemblyInfo::toText() const
{
    return SelectionVSAssemblyInfo::toText() +
           Tool::bracketed({getCurrentPos(), getTotalLength(), isLogScale(), isUpperInclusive()});
}

}  // namespace fl
