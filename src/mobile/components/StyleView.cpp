/*
 * Gives a view its own action bar, with an apply button behind a decorating icon at the left and a
 * backward button at the right. The constructor fills the bar completely, so texts and title can
 * be set before createChildren adds the bar to the view. Releases that count as clicks go on to
 * applyHandler and backwardHandler. Each layout pass refreshes the icon and moves the view's first
 * element, the form, below the bar.
 */
#include "mobile/components/StyleView.h"

#include "fl/ContextManager.h"
#include "mobile/components/ButtonLabel.h"
#include "mobile/util/CatalogKeys.h"
#include "platform/control/Icon.h"
#include "platform/control/Look.h"
#include "platform/control/window/ActionBar.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace mobile {

using fl::ContextManager;
using platform::LinearLayout;

namespace {

Ref<LinearLayout> makeRow(double gap)
{
    const Ref<LinearLayout> row = make<LinearLayout>();
    row->gap = gap;
    row->horizontalAlign = row->verticalAlign = platform::Align::middle;
    return row;
}

Ref<ButtonLabel> makeButton()
{
    const Ref<ButtonLabel> button = make<ButtonLabel>();
    button->setPercentHeight(100);
    // It reaches over the sign before it.
    const double dp = platform::densityScale();
    // The margins widen only the area that reacts to touch, and they follow the density.
    button->setHitMargin(5 * dp, 30 * dp, 5 * dp, 30 * dp);
    return button;
}

}  // namespace

int StyleView::scaled(double size)
{
    // Cuts off the fraction: 5 at a scale of 1.5 gives 7, not 7.5.
    return int(size * platform::densityScale());
}

StyleView::StyleView()
    : bar_(make<platform::ActionBar>()),
      decoratorDisplay_(make<platform::Icon>()),
      applyDis_(makeButton()),
      backwardDis_(makeButton())
{
    // The view adds bar_ as its own element instead.
    setShowsActionBar(false);

    const Ref<platform::Container> back = make<platform::Container>();
    back->setLayout(makeRow(scaled(5)));
    back->setPercentHeight(100);
    back->addElement(decoratorDisplay_);
    back->addElement(applyDis_);

    const Ref<LinearLayout> left = makeRow(BUTTON_GAP());
    left->padding.left = LEFT_GAP();
    // The container belongs to bar_, which the initializer list has already made.
    navigationContainer().setLayout(left);
    navigationContainer().addElement(back);

    const Ref<LinearLayout> right = makeRow(BUTTON_GAP());
    right->padding.right = RIGHT_GAP();
    actionContainer().setLayout(right);
    actionContainer().addElement(backwardDis_);

    applyDis_->listen(on::release, Handler(this, &StyleView::applyReleased));
    backwardDis_->listen(on::release, Handler(this, &StyleView::backwardReleased));
}

void StyleView::applyReleased(platform::PointerEvent& event)
{
    // A release alone isn't enough; the pointer decides whether it completes a click on this
    // button.
    if (stage()->pointer().makesClick(*applyDis_))
        applyHandler(event);
}

void StyleView::backwardReleased(platform::PointerEvent& event)
{
    if (stage()->pointer().makesClick(*backwardDis_))
        backwardHandler(event);
}

void StyleView::createChildren()
{
    View2::createChildren();
    addElement(bar_);
}

ButtonLabel& StyleView::applyDis()
{
    return *applyDis_;
}

ButtonLabel& StyleView::backwardDis()
{
    return *backwardDis_;
}

platform::Container& StyleView::navigationContainer()
{
    return bar_->left();
}

platform::Container& StyleView::titleContainer()
{
    return bar_->middle();
}

platform::Container& StyleView::actionContainer()
{
    return bar_->right();
}

void StyleView::setApply(const Text& text)
{
    apply_ = text;
    applyDis_->setText(text);
}

void StyleView::setBackward(const Text& text)
{
    backward_ = text;
    backwardDis_->setText(text);
}

void StyleView::setDecorated(bool decorated)
{
    if (decorated_ == decorated)
        return;
    decorated_ = decorated;
    // The icon is shown or hidden in updateDisplayList, so a layout pass is enough to apply the
    // change.
    requestLayout();
}

void StyleView::setTitle(const Text& title)
{
    View2::setTitle(title);
    bar_->setTitle(title);
}

void StyleView::hideBackward()
{
    platform::showPart(backwardDis_.get(), false);
}

double StyleView::getActionBarHeight() const
{
    return bar_->height();
}

List<Text> StyleView::getIDs() const
{
    return keys({u"OK", u"Cancel", u"Back"}, View2::getIDs());
}

void StyleView::localize()
{
    View2::localize();
    backwardDis_->setText(ContextManager::getString(u"Cancel"));
    applyDis_->setText(ContextManager::getString(u"OK"));
}

void StyleView::updateDisplayList(double width, double height)
{
    View2::updateDisplayList(width, height);
    const Value icon = style(u"icon");
    decoratorDisplay_->setSource(icon);
    // The icon needs both the flag and a style that names a picture; otherwise it is hidden.
    platform::showPart(decoratorDisplay_.get(), decorated_ && icon);

    // Only the first element is treated as the form. A view that is empty, or whose first element
    // is the bar or no container, has nothing to place.
    auto* form = elementCount() > 0 ? dynamic_cast<platform::Container*>(elementAt(0)) : nullptr;
    if (!form || form == bar_.get())
        return;
    // Uses the preferred height, so it doesn't depend on the bar having been laid out already.
    const double top = bar_->preferredHeight();
    form->move(0, top);
    // A form that fills the screen gets the room below the bar.
    if (!std::isnan(form->percentHeight()))
        form->setActualSize(form->width(), std::min(form->height(), std::max(0.0, height - top)));
}

}  // namespace mobile
