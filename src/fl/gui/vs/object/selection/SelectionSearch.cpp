/*
 * Lays a text field and a close icon over the title of a list and turns what is typed there into
 * search events for the server. Both parts are made at the first call of show() or setText() and
 * are then only shown and hidden. Typing and cancelling go through searchSoon(), which queues the
 * event under one key with a delay, and taking the field off the stage runs what waits under that
 * key. The outcome of the latest event is held weakly, and isUnderWay() reads it.
 */
#include "fl/gui/vs/object/selection/SelectionSearch.h"

#include "fl/control/Outcome.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/input/InputViews.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/util/EventQueue.h"
#include "fl/widget/image/Image2.h"
#include "fl/widget/text/UITextField2.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

const Text kSearch = u"search";
constexpr double kDelay = 500;  // milliseconds
constexpr double kCloseSize = 14;
constexpr double kLeastHeight = 18;

}  // namespace

Text SelectionSearch::text() const
{
    return field_ ? field_->text() : Text();
}

void SelectionSearch::setText(const Text& text)
{
    if (isShown())
        return;
    makeField();
    field_->setText(text);
}

bool SelectionSearch::isShown() const
{
    return field_ && field_->isVisible();
}

bool SelectionSearch::mouseIn() const
{
    return isShown() && field_->mouseIn();
}

void SelectionSearch::makeField()
{
    if (field_)
        return;
    field_ = make<UITextField2>(false, false);
    field_->setStyleName(u"selectionSearch");
    // A soft keyboard that suggests words would keep back each one until it is complete.
    field_->setStyle(u"spelling", false);
    field_->setEditable(true);
    field_->setSelectable(true);
    field_->setCentred(true);
    field_->setPadded(true);
    field_->setBackground(field_->styleNumber(u"backgroundColor"));
    field_->setBorder(field_->styleNumber(u"borderColor"));
    field_->listen(on::keyDown, Handler(this, &SelectionSearch::keyPressed));
    field_->listen(on::change, Handler(this, u"typed", [this](Event& event) {
                       event.stop();
                       searchSoon();
                   }));

    // A view that goes asks at once.
    field_->listen(on::removedFromStage,
                   Handler(this, u"left", [] { EventQueue::getEventQueue().runWaiting(kSearch); }));

    close_ = make<Image2>();
    close_->setSource(list_->style(u"closeIcon"));
    close_->setSmooth(true);
    close_->listen(on::release, Handler(this, u"close", [this](Event& event) {
                       if (!close_->stage()->pointer().makesClick(*close_))
                           return;
                       event.stop();
                       cancel();
                   }));
    // hide() uses close_ as soon as field_ is set, so it can only run once both exist. The parts
    // join the list hidden, since setText() makes them without showing them.
    hide();
    list_->addChild(field_);
    list_->addChild(close_);
}

void SelectionSearch::show()
{
    makeField();
    const double scale = markScaleOf(*list_.get());
    const double height = std::max(kLeastHeight * scale, list_->getTitleRowHeight());
    // With a scale of 1 and a title 12 high, the field is 18 high. The icon is 14 wide, starts 16
    // left of the list's right edge and stands 2 below the top.
    const double size = kCloseSize * scale;
    field_->setFormat({.size = field_->styleNumber(u"fontSize") * fieldScaleOf(*list_.get())});
    field_->setActualSize(list_->width(), height);
    close_->move(list_->width() - size - 2 * scale, (height - size) / 2);
    close_->setActualSize(size, size);
    close_->setHitMargin(25, 5 * scale, 25, 25);
    for (platform::Component* part :
         std::initializer_list<platform::Component*>{field_.get(), close_.get()}) {
        part->setVisible(true);
        GUITool::activate(*part);
    }
    field_->setFocus();
}

void SelectionSearch::hide()
{
    if (!field_)
        return;
    // The focus moves to the list first, so that it doesn't stay on a hidden field.
    if (field_->hasFocus())
        list_->setFocus();
    field_->setVisible(false);
    close_->setVisible(false);
    list_->refreshMobileActions();
}

void SelectionSearch::cancel()
{
    // hide() keeps the text, so it is emptied here. The call queued below then sends an empty
    // search text.
    field_->setText(u"");
    hide();
    list_->applyWhatWaits();
    searchSoon();
}

void SelectionSearch::keyPressed(platform::KeyEvent& event)
{
    if (event.code != platform::key::enter && event.code != platform::key::escape)
        return;
    event.take(*this);
    if (event.code == platform::key::enter)
        hide();
    else
        cancel();
}

void SelectionSearch::searchSoon()
{
    // The text is read when the call runs, not when it is queued, so it is the latest one. By
    // then, the list may be gone or have no info.
    const auto search = [this] {
        if (!list_ || !list_->getAssemblyInfo())
            return;
        const auto outcome = make<Outcome>();
        // A later search replaces this reference, so that only the later outcome counts.
        asked_ = outcome;
        list_->fireAssetEvent(make<SortSelectionEvent>(list_->getAssemblyInfo(), text(), false), outcome);
    };
    EventQueue::getEventQueue().addEvent(kSearch, {this, search}, kDelay, true);
}

}  // namespace fl
