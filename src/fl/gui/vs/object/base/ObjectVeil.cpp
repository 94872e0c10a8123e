/*
 * Lays a mask and a busy sign over a view. Each is created when first needed, then kept and merely
 * shown or hidden, so switching on also has to bring it to the front and fit it again.
 */
#include "fl/gui/vs/object/base/ObjectVeil.h"

#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/control/Progress.h"

namespace fl {

namespace {

constexpr double kSignSize = 18;
constexpr double kMostScale = 8;

// Moves a part to the front of its view, or adds it again, since a view may have removed all its children.
void putInFront(platform::Component& view, const Ref<platform::Component>& part)
{
    part->setTakesRoom(false);
    if (!part->parent())
        view.addChild(part);
    GUITool::activate(*part);
}

}  // namespace

double markScaleOf(const VSObject& view)
{
    const EVPane* pane = view.getVSContext();
    // Font scales of 0.5, 1.5 and 12 give 1, 1.5 and 8. Without a pane, or with a NaN scale, the
    // result is 1.
    return pane && pane->getRScaleFont() > 1 ? std::min(pane->getRScaleFont(), kMostScale) : 1;
}

bool ObjectVeil::isMasked() const
{
    return mask_ && mask_->isVisible();
}

void ObjectVeil::setMasked(bool masked)
{
    if (masked) {
        if (!mask_)
            mask_ = view_.createMask();
        // Set on each masking, because the mask is reused while the permission may have changed.
        if (auto* control = as<IUIComponent2>(mask_))
            control->setMouseEventConsumed(!view_.isPermitted(GridObject::LAYOUT));
        putInFront(view_, mask_);
        fit();
    }
    if (mask_)
        mask_->setVisible(masked);
}

void ObjectVeil::setMaskInFront(bool inFront)
{
    if (isMasked())
        inFront ? GUITool::activate(*mask_) : GUITool::deactivate(*mask_);
}

void ObjectVeil::setBusy(bool busy)
{
    if (busy) {
        if (!sign_)
            sign_ = make<platform::BusySpinner>();
        putInFront(view_, sign_);
        fit();
    }
    if (sign_)
        sign_->setVisible(busy);
}

void ObjectVeil::fit()
{
    if (mask_)
        mask_->setExplicitSize(view_.width(), view_.height());
    if (!sign_)
        return;
    const double size = kSignSize * markScaleOf(view_);
    sign_->setExplicitSize(size, size);
    // At scale 1.5 the sign is 27 wide, so a view of 100 puts it at 36.5. In a view smaller than
    // the sign it starts at 0 and not at a negative place.
    sign_->move(std::max((view_.width() - size) / 2, 0.0), std::max((view_.height() - size) / 2, 0.0));
}

}  // namespace fl
