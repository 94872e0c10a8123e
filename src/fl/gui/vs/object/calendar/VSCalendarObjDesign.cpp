// What an author does with a calendar object.

#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/calendar/AbstractCalendar.h"
#include "fl/gui/vs/object/calendar/VSCalendarObj.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/XSchema.h"

namespace fl {

// While the format painter is active, the format at this path goes to the painter and no provider
// is offered. Otherwise the context's providers are cleared first, so the part offered here
// replaces what was on offer instead of joining it.
void VSCalendarObj::fixFormatProvider(int type, bool offers)
{
    if (isPaintFormat()) {
        const Ref<TableDataPath> path = make<TableDataPath>(-1, type);
        return paintFormat(getInfo().getFormatInfo()->getFormat(*path), path);
    }
    getVSContext()->clearFormatProviders();
    offerProvider(type, offers);
}

// Adds to the providers without clearing them; a caller that wants to replace them has to clear
// them itself, as fixFormatProvider does.
void VSCalendarObj::offerProvider(int type, bool offers)
{
    const Ref<TableDataPath> path = make<TableDataPath>(-1, type);
    const Ref<VSCompositeFormat> format = getInfo().getFormatInfo()->getFormat(*path);
    // The provider's name joins the path with the object's name, which keeps the same part of two
    // calendar objects apart. A part without a format gets a new one, so the provider isn't built
    // on null.
    offerFormatProvider(*this,
                        makeFormatProvider(path->toText() + u"_" + getName(),
                                           format ? format : make<VSCompositeFormat>(), path, path->toText()),
                        offers);
}

// The first calendar with a selection decides, because the return leaves the loop. Without a
// selection nothing is offered.
void VSCalendarObj::offerCalendarsProvider()
{
    const int items = getInfo().isYearView() ? TableDataPath::YEAR_CALENDAR : TableDataPath::MONTH_CALENDAR;
    for (const Ref<AbstractCalendar>& calendar : calendars_) {
        if (!calendar->selection().isEmpty())
            return offerProvider(calendar->selection().isWhole() ? TableDataPath::CALENDAR_TITLE : items,
                                 true);
    }
}

bool VSCalendarObj::setSelected(bool selected, bool part, bool withContainer)
{
    if (selected && isPaintFormat()) {
        // With the pointer over the title, the format painter applies to the title alone.
        if (titleCell_->mouseIn())
            return false;
        // Clearing the flag makes the next test drop the title's selection, so the object is
        // selected as a whole.
        part = false;
    }
    if (!selected || !part)
        clearSelectedCells();
    return VSFloatableObj::setSelected(selected, part, withContainer);
}

bool VSCalendarObj::isPartSelected() const
{
    return titleCell_->isSelected();
}

void VSCalendarObj::clearSelectedCells()
{
    titleCell_->setSelected(false);
}

bool VSCalendarObj::isDragAccepted(const Ref<Transferable>& payload)
{
    // The first column alone decides. A payload without columns leaves the type empty, which
    // matches neither date type.
    const DataColumns columns = columnsOf(payload);
    const Text type = columns.empty() ? Text() : columns.front().getDataRef()->getDataType();
    return (type == XSchema::DATE || type == XSchema::TIME_INSTANT) &&
           VSFloatableObj::isDragAccepted(payload);
}

void VSCalendarObj::drop(const Ref<Transferable>& payload, bool)
{
    const DataColumns columns = columnsOf(payload);
    if (columns.empty())
        return;
    // The info is changed before the event is made, since the event is built from the assembly
    // info.
    getInfo().setTableName(columns.front().getTable());
    getInfo().setDataRef(columns.front().getDataRef());
    fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext(), true));
}

std::vector<platform::Component*> VSCalendarObj::getMoveObject()
{
    return {titleCell_.get()};
}

}  // namespace fl
