#include "platform/navigation/Navigator.h"

#include "platform/display/Frames.h"
#include "platform/display/Renderer.h"

#include <algorithm>

#include <QImage>

namespace platform {

void Navigator::constructed()
{
    addChild(shown_);
}

void Navigator::push(ClassToken screen, const Ref<Record>& data, Transition transition)
{
    ask(transition, [this, screen, data] {
        cover();
        add(screen, data);
    });
}

void Navigator::pop(Transition transition)
{
    ask(transition, [this] { removeTop(Screen::Leaving::pop); });
}

void Navigator::popScreen(Screen& screen, Transition transition)
{
    ask(transition, [this, screen = Weak<Screen>(&screen)] {
        if (screen && !stack_.empty() && stack_.back().screen == screen.get())
            removeTop(Screen::Leaving::pop);
    });
}

void Navigator::popThrough(ClassToken screen, Transition transition)
{
    ask(transition, [this, screen] {
        const auto isMeant = [&](const Entry& entry) { return entry.type.info == screen.info; };
        bool isOver = std::ranges::none_of(stack_, isMeant);
        while (!isOver) {
            isOver = isMeant(stack_.back());
            removeTop(Screen::Leaving::pop);
        }
    });
}

void Navigator::popAll(Transition transition)
{
    ask(transition, [this] {
        while (!stack_.empty())
            removeTop(Screen::Leaving::pop);
    });
}

void Navigator::replace(ClassToken screen, const Ref<Record>& data, Transition transition)
{
    ask(transition, [this, screen, data] {
        removeTop(Screen::Leaving::replace);
        add(screen, data);
    });
}

void Navigator::replaceAll(ClassToken screen, const Ref<Record>& data, Transition transition)
{
    ask(transition, [this, screen, data] {
        while (!stack_.empty())
            removeTop(Screen::Leaving::replace);
        add(screen, data);
    });
}

void Navigator::ask(Transition transition, std::function<void()> run)
{
    steps_.push_back({std::move(run), transition});
    if (steps_.size() == 1 && !isRunning_ && !cover_)
        nextFrame(Callback<>(this, &Navigator::runSteps));
}

void Navigator::runSteps()
{
    if (steps_.empty() || isRunning_)
        return;
    isRunning_ = true;
    const Ref<Screen> before = active_;
    const bool moves = before && isOnStage() && TransitionCover::duration > 0;
    const QImage picture = moves ? snapshot(*this) : QImage();

    const std::vector<Step> steps = std::exchange(steps_, {});
    for (const Step& step : steps)
        guarded(step.run);
    const Ref<Screen> now = showTop();
    isRunning_ = false;

    const Transition transition = steps.back().transition;
    if (moves && now && now != before && transition.kind != Transition::Kind::none) {
        cover_ = make<TransitionCover>(transition, picture, shown_);
        addChild(cover_);
        cover_->start(Callback<>(this, &Navigator::transitionEnded));
    } else if (!steps_.empty()) {
        nextFrame(Callback<>(this, &Navigator::runSteps));
    }
}

void Navigator::transitionEnded()
{
    removeChild(std::exchange(cover_, {}).get());
    runSteps();
}

void Navigator::add(ClassToken screen, const Ref<Record>& data)
{
    stack_.push_back({screen, data ? data : make<Record>(), {}});
}

// Covers the top screen. It stays in the stack, but is discarded unless it is kept.
void Navigator::cover()
{
    if (stack_.empty())
        return;
    Entry& top = stack_.back();
    if (!top.screen)
        return;
    guarded([&] { top.screen->leaving(Screen::Leaving::push); });
    if (!top.screen->isKept())
        top.screen.reset();
}

void Navigator::releaseCovered()
{
    for (Entry& entry : stack_) {
        if (entry.screen != active_)
            entry.screen.reset();
    }
}

void Navigator::removeTop(Screen::Leaving kind)
{
    if (stack_.empty())
        return;
    const Entry top = std::move(stack_.back());
    stack_.pop_back();
    if (!top.screen)
        return;
    guarded([&] { top.screen->leaving(kind); });
    if (kind == Screen::Leaving::pop)
        guarded([&] { returned_ = top.screen->result(); });
}

// Shows the top screen in place of the last one, and makes it first if necessary.
Ref<Screen> Navigator::showTop()
{
    const Value returned = std::exchange(returned_, {});
    const Ref<Screen> shown = stack_.empty() ? Ref<Screen>() : stack_.back().screen;
    if (active_ && active_ == shown)
        return shown;
    if (active_)
        shown_->removeChild(active_.get());
    active_.reset();
    if (stack_.empty())
        return {};

    Entry& top = stack_.back();
    if (!top.screen) {
        const Ref<Object> made = top.type.info && top.type.info->make ? top.type.info->make() : Ref<Object>();
        top.screen = Ref<Screen>(dynamic_cast<Screen*>(made.get()));
        if (!top.screen) {
            trace(u"There is no such screen");
            stack_.pop_back();
            return showTop();
        }
        top.screen->navigator_ = this;
        top.screen->record_ = top.data;
    }
    active_ = top.screen;
    active_->returned_ = returned;
    arrange();
    shown_->addChild(active_, 0);
    // Off the stage, a screen waits for its parts until it comes there.
    if (isOnStage())
        validateNow(*this);
    screenChanged(*active_);
    return active_;
}

void Navigator::setActionBar(const Ref<Component>& bar)
{
    if (bar_ == bar)
        return;
    if (bar_)
        shown_->removeChild(bar_.get());
    bar_ = bar;
    if (bar_)
        shown_->addChild(bar_);
    requestLayout();
}

void Navigator::screenChanged(const Screen& screen)
{
    if (&screen != active_.get())
        return;
    arrange();
    if (bar_)
        bar_->send(u"activeChange");
}

void Navigator::updateDisplayList(double, double)
{
    arrange();
}

void Navigator::arrange()
{
    shown_->setActualSize(width(), height());
    double top = 0;
    if (bar_) {
        bar_->setVisible(active_ && active_->showsActionBar());
        top = bar_->isVisible() ? bar_->preferredHeight() : 0;
        bar_->setActualSize(width(), top);
    }
    if (!active_)
        return;
    active_->move(0, top);
    active_->setActualSize(width(), height() - top);
}

}  // namespace platform
