#include "mobile/action/ObjectActions.h"

#include "fl/control/vs/event/ChartEvents.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "mobile/components/ImageButton.h"
#include "mobile/components/MiniToolbar.h"

namespace mobile {

using fl::ActionCatalog;

void addObjectActions()
{
    ActionCatalog::add(u"MobileMultiSelectionAction", [](Object* view, const ActionCatalog::Arguments&) {
        return make<MobileMultiSelectionAction>(as<fl::VSObject>(view));
    });
    ActionCatalog::add(u"MobileChartSortAction", [](Object* view, const ActionCatalog::Arguments& sort) {
        const auto& chart = dynamic_cast<fl::VSObject&>(*view);
        return make<MobileChartSortAction>(chart.getName(), sort.at(0).text(), sort.at(1).text(),
                                           chart.getVSContext());
    });
}

MobileExpandAction::MobileExpandAction(MiniToolbar* toolbar)
    : MobileAnalyzerAction(u"More"), toolbar_(toolbar)
{}

void MobileExpandAction::actionPerformed(Event*)
{
    if (toolbar_)
        toolbar_->showAllActions();
}

MobileMultiSelectionAction::MobileMultiSelectionAction(fl::VSObject* view)
    : MobileAnalyzerAction(u"Multi-select", true), view_(view)
{}

Ref<ImageButton> MobileMultiSelectionAction::createImageButton()
{
    return createPlainImageButton();
}

void MobileMultiSelectionAction::actionPerformed(Event*)
{
    if (view_)
        view_->changeMultiSelect();
    setSelected(!isSelected());
}

MobileChartSortAction::MobileChartSortAction(const Text& chart, const Text& operation, const Text& field,
                                             fl::EVPane* pane)
    : MobileAnalyzerAction(u"Sort"), chart_(chart), operation_(operation), field_(field), pane_(pane)
{}

void MobileChartSortAction::actionPerformed(Event*)
{
    if (pane_)
        pane_->fireAssetEvent(make<fl::SortAxisEvent>(chart_, operation_, field_));
}

}  // namespace mobile
