/*
 * Shows a spinner in the middle of an otherwise empty view, without an action bar.
 */
#include "mobile/views/BusyIndicatorView.h"

#include "platform/control/Progress.h"
#include "platform/display/Stage.h"

namespace mobile {

BusyIndicatorView::BusyIndicatorView()
{
    setShowsActionBar(false);
}

void BusyIndicatorView::createChildren()
{
    // Scaled by the density, so that it looks equally large on different screens.
    const double size = 75 * platform::densityScale();
    const Ref<platform::BusySpinner> spinner = make<platform::BusySpinner>();
    spinner->setExplicitSize(size, size);
    spinner->setConstraints({.horizontalCenter = 0, .verticalCenter = 0});
    addElement(spinner);
}

}  // namespace mobile
