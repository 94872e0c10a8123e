/*
 * Runs the start of an application or dialog: creation prepares the remote window, if there is
 * one, and requests the texts, whose arrival leads to catalogOver, which fills the form and
 * announces it. Apart from that, the root application checks regularly that something has the
 * focus. Closing the window and the escape key both end in closed.
 */
#include "fl/widget/base/Application2.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/widget/menu/ContextMenu.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/control/FocusRing.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kFocusCheck = 1000;  // milliseconds

}  // namespace

Application2::Application2()
{
    // The constructor of Box2 calls its own setDirection, not the one below, so the gap has to be
    // cleared here as well.
    setGap(0);
    listen(on::creationComplete, Handler(this, &Application2::created));
    listen(on::addedToStage, Handler(this, &Application2::added));
    listen(on::press, Handler(this, &Application2::pressed));
    listenForDialogKeys(*this);
}

Application2::~Application2() = default;

void Application2::setDirection(const Text& direction)
{
    Box2::setDirection(direction);
    // The new direction brought a new layout with its own gap.
    setGap(0);
}

void Application2::created()
{
    if (RemoteWindow* window = remoteWindow()) {
        window->center();
        window->setApplication(this);
        window->listen(on::close, Handler(this, &Application2::closed));
    }
    executeCommunication();
}

void Application2::executeCommunication()
{
    const Ref<CatalogHandler> catalog = make<CatalogHandler>();
    catalog->putAll(getIDs());
    // The form isn't localised or populated until this callback runs, so code that needs the texts
    // belongs in localize or populate.
    catalog->executeCommunication({this, [this](XMLWebHandler&) { catalogOver(); }});
}

// The order matters to overrides: populate finds the texts in place and may change the focus
// index, initFocus finds the filled form, and listeners to INIT_COMPLETE find all of it done.
void Application2::catalogOver()
{
    localize();
    setFocusIndex(1);
    populate();
    if (!hidesFocus_)
        initFocus();
    showFocus();
    send(make<Event>(INIT_COMPLETE, true));
}

void Application2::closed()
{
    if (RemoteWindow* window = remoteWindow())
        window->popDown();
    send(make<Event>(CLOSED, true));
}

// Once the content has a size, its window can be centred.
void Application2::updateDisplayList(double width, double height)
{
    Box2::updateDisplayList(width, height);
    // Only the first layout centres the window. Later ones leave it where it has been moved.
    if (std::exchange(isSized_, true))
        return;
    if (RemoteWindow* window = remoteWindow())
        window->center();
}

ContextMenu* Application2::getContextMenu() const
{
    return Box2::getContextMenu();
}

bool Application2::mouseIn() const
{
    return own::isUnderPointer(*this);
}

bool Application2::hasFocus() const
{
    return own::holdsFocus(*this);
}

platform::DisplayObject* Application2::window() const
{
    return remoteWindow();
}

RemoteWindow* Application2::remoteWindow() const
{
    return platform::findAncestor<RemoteWindow>(parent());
}

List<Text> Application2::getIDs() const
{
    return listOf<Text>({});
}

// ---- The focus: something must always have it, so that the shortcuts are heard.

void Application2::added()
{
    // Only the root watches the focus, so a dialog's application starts no timer of its own.
    if (ContextManager::getRoot() != this)
        return;
    focusCheck_ = make<Timer>(kFocusCheck, 0, Callback<>(this, &Application2::keepFocus));
    focusCheck_->start();
    // Doesn't leave the first interval without a focus.
    keepFocus();
}

void Application2::setActivedWindow(platform::Component* window)
{
    activedWindow_ = window;
}

void Application2::keepFocus()
{
    // Takes the focus only if nobody has it and no other window is active, so it never pulls it
    // out of a field.
    if (isOnStage() && !activedWindow() && !platform::FocusManager::focused())
        setFocus();
}

// What moves the focus is the press of a mouse and the tap of a finger, so this waits a frame.
void Application2::pressed()
{
    stage()->pointer().whenMeant(
        *this, {this, [this] { platform::nextFrame(Callback<>(this, &Application2::showFocus)); }});
}

void Application2::showFocus()
{
    // hasFocus must be asked before the focused object is dereferenced, as that can be null.
    // Inside a remote window no ring is shown.
    if (mouseFocusIndicator_ && !window() && hasFocus())
        platform::FocusRing::show(*platform::FocusManager::focused());
}

}  // namespace fl
