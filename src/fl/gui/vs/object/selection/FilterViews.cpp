#include "fl/gui/vs/object/selection/FilterViews.h"

#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/vs/action/selection/AdhocFilterAction.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/calendar/MonthCalendar.h"
#include "fl/gui/vs/object/calendar/VSCalendarObj.h"
#include "fl/gui/vs/object/currentselection/VSCurrentSelectionObj.h"
#include "fl/gui/vs/object/selection/VSSelectionTreeObj.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"

namespace fl {

void addFilterViews()
{
    VSModule::addViews<VSSelectionListObj, VSSelectionTreeObj, VSCalendarObj, VSTimeSliderObj,
                       VSCurrentSelectionObj>();
    // For a chart or a table, the arguments are x and y on the grid, the column, and the kind and pattern of
    // its format.
    ActionCatalog::add(u"AdhocFilterAction",
                       [](Object* subject, ActionCatalog::Arguments given) -> Ref<AnalyzerAction> {
                           const auto& target = dynamic_cast<VSObject&>(*subject);
                           given.resize(5);
                           return make<AdhocFilterAction>(target.getVSContext(), target.getName(),
                                                          Position(given[0].number(), given[1].number()),
                                                          given[2], given[3].text(), given[4].text());
                       });

    // For lists and trees.
    VSModule::addTexts(u"(none)", u"Others", u"More", u"Selected", u"Not Selected", u"Space to Select",
                       u"Space to Deselect", u"Selection List", u"Collapse", u"Expand", u"Collapsed",
                       u"Expanded", u"Left to Collapse", u"Right to Expand",
                       u"viewer.viewsheet.acc.arrowKeyNavigate", u"viewer.viewsheet.formDataChanged");
    // For calendars.
    const List<Text> dateTexts = MonthCalendar::ids();
    for (const Text& key : *dateTexts)
        VSModule::addTexts(key);
    VSModule::addTexts(u"Calendar", u"viewer.viewsheet.acc.calSpace", u"Previous Year", u"Previous Month",
                       u"Date Comparison", u"Date Range", u"Space to Activate", u"Space to activate");
    // For range sliders.
    VSModule::addTexts(u"Slider", u"Value", u"viewer.viewsheet.acc.timeSliderEnter",
                       u"viewer.viewsheet.acc.timeSliderEscape", u"viewer.viewsheet.acc.timeSliderUpDown",
                       u"wrong from number", u"wrong to number", u"From", u"To");
    // For actions.
    VSModule::addTexts(u"Search", u"Sort", u"Reverse", u"Clear", u"Apply", u"Select Subtree",
                       u"Clear Subtree", u"Clear All Selections", u"Show", u"Hide", u"Month View",
                       u"Year View", u"Simple View", u"Range View", u"Range", u"Comparison", u"Edit",
                       u"Filter", u"Convert to Range Slider", u"Convert to Selection List",
                       u"fl.action.adhocfilter.createContainer");
    // For authors only.
    VSModule::addTexts(u"Title", u"Cell", u"Measure Text", u"Measure Bar", u"Measure Bar(-)",
                       u"dateBindingSuggestion", u"common.composition.selfUseForbidden");
}

}  // namespace fl
