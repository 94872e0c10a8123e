/*
 * Keeps two fixed tables that tie views and components to their icons. A view is looked up in two
 * steps: kindOf() turns it into its class name, and iconOfKind() searches the first table for that
 * name. The second table is handed out whole, and callers do their own search in it. Both are
 * built at the first call and never changed afterwards.
 */
#include "fl/gui/designer/tree/ObjectKinds.h"

#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/gui/vs/object/base/VSObject.h"

namespace fl {

// The span points into a static array, so it stays valid after the call and needs no owner.
std::span<const ObjectKind> objectKinds()
{
    // Each key must be spelled exactly like the bare class name that kindOf() returns; a class
    // renamed without its row here loses its icon. Keys occur once, but icons may repeat: plain
    // and embedded tables share vstableIcon.
    static const ObjectKind kinds[] = {
        {u"VSChartObj", u"chartIcon"},
        {u"VSTableObj", u"vstableIcon"},
        {u"VSEmbeddedTableObj", u"vstableIcon"},
        {u"VSCalcTableObj", u"vscalctableIcon"},
        {u"VSCrosstabObj", u"crosstabIcon"},
        {u"VSSelectionTreeObj", u"selectionTreeIcon"},
        {u"VSSelectionListObj", u"selectionListIcon"},
        {u"VSTimeSliderObj", u"timeSliderIcon"},
        {u"VSCalendarObj", u"calendarIcon"},
        {u"VSCurrentSelectionObj", u"selectionContainerIcon"},
        {u"VSTextObj", u"textIcon"},
        {u"VSImageObj", u"imageIcon"},
        {u"VSGaugeObj", u"gaugeIcon"},
        {u"VSThermometerObj", u"thermometerIcon"},
        {u"VSSlidingScaleObj", u"slidingIcon"},
        {u"VSCylinderObj", u"cylinderIcon"},
        {u"VSSliderObj", u"sliderIcon"},
        {u"VSSpinnerObj", u"spinnerIcon"},
        {u"VSCheckBoxObj", u"checkBoxIcon"},
        {u"VSRadioButtonObj", u"radioGroupIcon"},
        {u"VSComboBoxObj", u"comboBoxIcon"},
        {u"VSTextInputObj", u"textInputIcon"},
        {u"VSSubmitObj", u"submitIcon"},
        {u"VSUploadObj", u"uploadIcon"},
        {u"VSLineObj", u"lineIcon"},
        {u"VSRectangleObj", u"rectangleIcon"},
        {u"VSOvalObj", u"ovalIcon"},
        {u"VSTabObj", u"tabIcon"},
        {u"VSGroupContainerObj", u"groupContainerIcon"},
        {u"ViewsheetObjectObj", u"viewsheetIcon"},
    };
    return kinds;
}

Text kindOf(const VSObject& view)
{
    // A string view need not end in a zero, so its length is passed along with the data.
    const std::string_view name = view.classInfo().bareName();
    return Text(QString::fromLatin1(name.data(), qsizetype(name.size())));
}

Name iconOfKind(const Text& view)
{
    // Whole names are compared: "VSEmbeddedTableObj" gives vstableIcon, while "VSEmbeddedTable"
    // finds nothing and gives the empty name. Callers must expect that for an unknown view.
    for (const ObjectKind& kind : objectKinds()) {
        if (view == kind.view)
            return kind.icon;
    }
    return {};
}

std::span<const ComponentKind> componentKinds()
{
    using C = ViewsheetConstants;
    // A row has a path with a slash at both ends, the asset constant, the icon and a label. The
    // last eight rows, from the embedded table on, leave the label out. Labels need not follow the
    // constants, as TIME_SLIDER_ASSET is "Range Slider", and vstableIcon occurs twice, so only the
    // constant tells rows apart. Apart from drillBoxIcon, the icons also occur in objectKinds(),
    // so a renamed icon has to be changed in both tables.
    static const ComponentKind kinds[] = {
        {u"/dataview/", C::CHART_ASSET, u"chartIcon", u"Chart"},
        {u"/dataview/", C::CROSSTAB_ASSET, u"crosstabIcon", u"Crosstab"},
        {u"/dataview/", C::TABLE_VIEW_ASSET, u"vstableIcon", u"Table"},
        {u"/dataview/", C::FORMULA_TABLE_ASSET, u"vscalctableIcon", u"Freehand Table"},
        {u"/selection/", C::SELECTION_LIST_ASSET, u"selectionListIcon", u"Selection List"},
        {u"/selection/", C::SELECTION_TREE_ASSET, u"selectionTreeIcon", u"Selection Tree"},
        {u"/selection/", C::TIME_SLIDER_ASSET, u"timeSliderIcon", u"Range Slider"},
        {u"/selection/", C::CALENDAR_ASSET, u"calendarIcon", u"Calendar"},
        {u"/selection/", C::CURRENT_SELECTION_ASSET, u"selectionContainerIcon", u"Selection Container"},
        {u"/output/", C::TEXT_ASSET, u"textIcon", u"Text"},
        {u"/output/", C::IMAGE_ASSET, u"imageIcon", u"Image"},
        {u"/output/", C::GAUGE_ASSET, u"gaugeIcon", u"Gauge"},
        {u"/input/", C::SLIDER_ASSET, u"sliderIcon", u"Slider"},
        {u"/input/", C::SPINNER_ASSET, u"spinnerIcon", u"Spinner"},
        {u"/input/", C::CHECKBOX_ASSET, u"checkBoxIcon", u"CheckBox"},
        {u"/input/", C::RADIOBUTTON_ASSET, u"radioGroupIcon", u"RadioButton"},
        {u"/input/", C::COMBOBOX_ASSET, u"comboBoxIcon", u"ComboBox"},
        {u"/input/", C::TEXTINPUT_ASSET, u"textInputIcon", u"TextInput"},
        {u"/input/", C::SUBMIT_ASSET, u"submitIcon", u"Submit"},
        {u"/input/", C::UPLOAD_ASSET, u"uploadIcon", u"Upload"},
        {u"/shape/", C::LINE_ASSET, u"lineIcon", u"Line"},
        {u"/shape/", C::RECTANGLE_ASSET, u"rectangleIcon", u"Rectangle"},
        {u"/shape/", C::OVAL_ASSET, u"ovalIcon", u"Oval"},
        {u"/dataview/", C::EMBEDDEDTABLE_VIEW_ASSET, u"vstableIcon"},
        {u"/selection/", C::DRILL_BOX_ASSET, u"drillBoxIcon"},
        {u"/output/", C::THERMOMETER_ASSET, u"thermometerIcon"},
        {u"/output/", C::SLIDING_SCALE_ASSET, u"slidingIcon"},
        {u"/output/", C::CYLINDER_ASSET, u"cylinderIcon"},
        {u"/compound/", C::TAB_ASSET, u"tabIcon"},
        {u"/compound/", C::GROUPCONTAINER_ASSET, u"groupContainerIcon"},
        {u"/compound/", C::VIEWSHEET_ASSET, u"viewsheetIcon"},
    };
    // As above, the array is static and outlives the span.
    return kinds;
}

}  // namespace fl
