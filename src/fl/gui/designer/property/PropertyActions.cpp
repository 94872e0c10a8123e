/*
 * Opens the property dialogs of the sheet's objects, and of the texts and images in a layout. A
 * row of type `Kind` says which dialog to open and which info it accepts; `open` combines that
 * with the object's info and has the pane show the window. Charts, crosstabs and calc tables have
 * classes of their own, because they prepare the dialog after it opens or pass it something extra.
 * `addPropertyActions` has to run before the `ActionCatalog` can make these actions by name.
 */
#include "fl/gui/designer/property/PropertyActions.h"

#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/gui/designer/property/StylePropertyDialog.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/vs/object/crosstab/VSCalcTableObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/util/Boxed.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

namespace {

using Kind = VSObjectPropertyAction::Kind;

// Its instances fill the `takes` member of a row. Since it is a `dynamic_cast`, classes derived
// from `Info` are accepted too.
template <class Info>
bool is(const VSAssemblyInfo& info)
{
    return dynamic_cast<const Info*>(&info);
}

const Kind kChart{u"Chart", u"Chart Properties", u"ChartProperties", u"graph/ChartPropertyDialog",
                  is<ChartVSAssemblyInfo>};
const Kind kCrosstab{
    u"Crosstab", u"Crosstab Properties", u"CrosstabTableProperties", {}, is<CrosstabVSAssemblyInfo>};
const Kind kCalcTable{u"CalcTable", u"Freehand Table Properties", u"FreehandTableProperties"};

// Kinds that need nothing beyond their row. A row without `takes` accepts any info. The catalog's
// functions keep references to these rows, so the table has to live as long as the program.
const Kind kPlainKinds[] = {
    {u"Text", u"Text Properties", u"TextProperties", {}, is<TextVSAssemblyInfo>},
    {u"Image", u"Image Properties", u"ImageProperties"},
    {u"Gauge", u"Gauge Properties", u"OutputComponentProperties"},
    {u"Thermometer", u"Thermometer Properties", u"OutputComponentProperties"},
    {u"Cylinder", u"Cylinder Properties", u"OutputComponentProperties"},
    {u"SlidingScale", u"Sliding Scale Properties", u"OutputComponentProperties"},
    {u"TableView", u"TableView Properties", u"TableProperties"},
    {u"SelectionList", u"SelectionList Properties", u"SelectionListProperties"},
    {u"SelectionTree", u"Selection Tree Properties", u"SelectionTreeProperties"},
    {u"CurrentSelection", u"Selection Container Properties", u"SelectionContainerProperties"},
    {u"TimeSlider", u"Range Slider Properties", u"RangeSliderProperties"},
    {u"Calendar", u"Calendar Properties", u"CalendarProperties"},
    {u"TextInput", u"TextInput Properties", u"TextInputProperties"},
    {u"Slider", u"Slider Properties", u"SliderandSpinnerProperties"},
    {u"Spinner", u"Spinner Properties", u"SliderandSpinnerProperties"},
    {u"ComboBox", u"ComboBox Properties", u"RadioCheckComboProperties"},
    {u"RadioButton", u"RadioButton Properties", u"RadioCheckComboProperties"},
    {u"CheckBox", u"CheckBox Properties", u"RadioCheckComboProperties"},
    {u"Submit", u"Submit Properties", u"SubmitButtonProperties"},
    {u"Upload", u"Upload Properties", u"UploadProperties"},
    {u"Line", u"Line Properties", u"ShapeProperties"},
    {u"Oval", u"Oval Properties", u"ShapeProperties"},
    {u"Rectangle", u"Rectangle Properties", u"ShapeProperties", u"RectPropertyDialog"},
    {u"Tab", u"Tab Properties", {}, {}, is<TabVSAssemblyInfo>, false},
    {u"GroupContainer", u"Container Properties", u"ContainerProperties"},
    {u"ViewsheetObject", u"Viewsheet Properties"},
};

// The subject is either a view or a `LayoutObject`; anything else has no pane, and then `open`
// does nothing.
EVPane* paneOf(Object* object)
{
    if (const auto* view = as<VSObject>(object))
        return view->getVSContext();
    const auto* placed = as<LayoutObject>(object);
    return placed ? placed->getVSContext() : nullptr;
}

Ref<VSAssemblyInfo> infoOf(Object* object)
{
    if (const auto* view = as<VSObject>(object))
        return view->getAssemblyInfo();
    const auto* placed = as<LayoutObject>(object);
    return placed ? placed->getAssemblyInfo() : nullptr;
}

// Makes the actions that have a class of their own. The catalog's arguments are ignored, so a
// chart's dialog opened this way gets no particular tab.
template <class Action>
Ref<AnalyzerAction> onObject(Object* object, const ActionCatalog::Arguments&)
{
    return make<Action>(paneOf(object), object);
}

}  // namespace

VSObjectPropertyAction::VSObjectPropertyAction(const Kind& kind, EVPane* pane, Object* object)
    : ActionOn(object, u"Properties", u"Ctrl+T"), kind_(kind), pane_(pane)
{
    setShowDialog(true);
}

// In a preview the menu shows no key.
Text VSObjectPropertyAction::mnemonic() const
{
    const Ref<AnalyzerContext> context = pane_ ? pane_->getAnalyzerContext() : nullptr;
    const IRef<GridContext> front = context ? context->getCurrentContext() : nullptr;
    return front && front->isPreviewPane() ? Text() : ActionOn::mnemonic();
}

Ref<RemoteWindow> VSObjectPropertyAction::open(const Ref<Record>& properties)
{
    if (!pane_ || !subject())
        return {};
    const Ref<VSAssemblyInfo> info = infoOf(subject());
    // The name of the dialog is derived unless the row gives one: "Text" opens
    // "TextPropertyDialog", while "Rectangle" opens "RectPropertyDialog". An info that the row
    // doesn't take is replaced by none, and the dialog is still asked for.
    const Ref<RemoteWindow> window = pane_->showDialog({
        .name = kind_.dialog.orElse(kind_.name + u"PropertyDialog"),
        .title = kind_.title,
        .info = info && (!kind_.takes || kind_.takes(*info)) ? info : nullptr,
        .properties = properties,
        .hasHelpButton = kind_.hasHelpButton,
        .helpId = kind_.helpId,
    });
    // A window that is already down again counts as not opened, so callers don't go on to prepare
    // its dialog.
    if (!window->isPopDown())
        return window;
    // Otherwise the next dialog would open on its script page, for whichever object.
    pane_->design().setScriptPane(false);
    return {};
}

void VSObjectPropertyAction::whenReady(RemoteWindow& window,
                                       const std::function<void(StylePropertyDialog&)>& use)
{
    auto* dialog = as<StylePropertyDialog>(window.elementAt(0));
    // A dialog whose window has its application is ready now. Otherwise `use` has to wait, since
    // parts such as the tabs may not exist yet. The handler copies `use`, because the caller's
    // function is gone by the time the event arrives. If the window's first element is no
    // `StylePropertyDialog`, `use` isn't called.
    if (dialog && window.application())
        use(*dialog);
    else if (dialog)
        dialog->listen(platform::on::creationComplete,
                       Handler(dialog, u"ready", [=](Event&) { use(*dialog); }));
}

ChartPropertyAction::ChartPropertyAction(EVPane* pane, Object* chart, double tab)
    : VSObjectPropertyAction(kChart, pane, chart), tab_(tab)
{}

void ChartPropertyAction::actionPerformed(Event*)
{
    // The dialog opens in any case; NaN only means that no tab is chosen. A tab of 2.0 becomes
    // index 2.
    const Ref<RemoteWindow> window = open();
    if (!window || std::isnan(tab_))
        return;
    whenReady(*window, [tab = platform::toInt32(tab_)](StylePropertyDialog& dialog) {
        // Set before the tab changes, so that the dialog is already marked as initing when the
        // selection reaches it.
        dialog.setIniting(true);
        if (dialog.tabbedPane)
            dialog.tabbedPane->setSelectedIndex(tab);
    });
}

CrosstabPropertyAction::CrosstabPropertyAction(EVPane* pane, Object* crosstab)
    : VSObjectPropertyAction(kCrosstab, pane, crosstab)
{}

void CrosstabPropertyAction::actionPerformed(Event*)
{
    if (const Ref<RemoteWindow> window = open())
        whenReady(*window, [](StylePropertyDialog& dialog) { dialog.setIniting(true); });
}

CalcTablePropertyAction::CalcTablePropertyAction(EVPane* pane, Object* table)
    : VSObjectPropertyAction(kCalcTable, pane, table)
{}

void CalcTablePropertyAction::actionPerformed(Event*)
{
    // Only the view itself knows its display size, so for any other subject no dialog opens.
    if (const auto* table = as<VSCalcTableObj>(subject()))
        open(recordOf({{u"displaySize", boxed(table->getTableDisplaySize())}}));
}

void addPropertyActions()
{
    // The name is the row's name with "PropertyAction" behind it, as in "GaugePropertyAction".
    // Binding `kind` by reference matters: the functions refer to the row in the table, not to a
    // loop variable that ends here.
    for (const Kind& kind : kPlainKinds) {
        ActionCatalog::add(kind.name + u"PropertyAction", [&kind](Object* object, const auto&) {
            return make<VSObjectPropertyAction>(kind, paneOf(object), object);
        });
    }
    ActionCatalog::add(u"ChartPropertyAction", onObject<ChartPropertyAction>);
    ActionCatalog::add(u"CrosstabPropertyAction", onObject<CrosstabPropertyAction>);
    ActionCatalog::add(u"CalcTablePropertyAction", onObject<CalcTablePropertyAction>);
}

}  // namespace fl
