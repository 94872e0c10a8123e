/*
 * Shows a dialog from the table of `DialogModules` in a window that is made once and reopened. The
 * first `popUp` makes the dialog from its source; later ones reuse it and centre it again. Callers
 * that share a window queue in `whenFree`, and the removal from the stage lets the next one in.
 * Focus, texts and IDs are passed on to the dialog's root, which has to be set with
 * `setApplication` first.
 */
#include "fl/widget/window/RemoteWindow.h"

#include "fl/ContextManager.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/WinManager.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/Frames.h"

#include <map>

namespace fl {

using platform::Component;
using platform::PopUps;

namespace {

std::map<Text, const platform::ClassInfo*>& modules()
{
    static auto& modules = *new std::map<Text, const platform::ClassInfo*>();
    return modules;
}

// The path in an address, such as "/quorvane/fl/gui/ws/dialog/Name".
Text pathOf(const Text& source)
{
    // The last "/quorvane/" counts. "http:/x/quorvane/fl/gui/ws/dialog/Name.ext&a=1" loses what
    // stands before it, then the part from "&", then the ending, which leaves
    // "/quorvane/fl/gui/ws/dialog/Name". Without that mark the cuts start from the whole text.
    const qsizetype begin = source.string().lastIndexOf(u"/quorvane/");
    return Text(
        source.view().mid(std::max<qsizetype>(begin, 0)).toString().section(u'&', 0, 0).section(u'.', 0, 0));
}

}  // namespace

void DialogModules::add(const Text& path, const platform::ClassInfo& root)
{
    // The key is stored as given, so it must already have the form that `pathOf` returns. A second
    // entry for a path replaces the first.
    modules()[path] = &root;
}

Ref<Component> DialogModules::make(const Text& source)
{
    const auto known = modules().find(pathOf(source));
    return known == modules().end() ? Ref<Component>()
                                    : Ref<Component>(dynamic_cast<Component*>(known->second->make().get()));
}

RemoteWindow::RemoteWindow(const Text& source, const Text& title, bool modal, bool closeButton)
    : source_(source), modal_(modal)
{
    setTitle(title);
    setShowsCloseButton(closeButton);
    setVisible(false);
    // The dialog may still have to end what closed it.
    listen(platform::on::removedFromStage, Handler(this, u"next", [this] {
               if (!waiting_.empty())
                   platform::nextFrame(Callback<>(this, &RemoteWindow::letNextOpen));
           }));
}

void RemoteWindow::whenFree(const Callback<>& open)
{
    // Joins the end of the queue even when the window is free, so that nobody overtakes those who
    // wait.
    waiting_.push_back(open);
    letNextOpen();
}

void RemoteWindow::letNextOpen()
{
    // Goes on until a callback really opens the window. One that doesn't, or whose dialog is
    // missing, doesn't hold up the others.
    while (isPopDown() && !waiting_.empty()) {
        const Callback<> open = std::move(waiting_.front());
        // Removed before the call, since `open` may come back here through `whenFree`.
        waiting_.pop_front();
        open();
    }
}

void RemoteWindow::popUp(platform::DisplayObject* parent, bool visible)
{
    if (!isPopDown())
        return;
    visible_ = visible;
    setOpenedOver(parent);
    if (parent) {
        setMaxWidth(parent->width());
        setMaxHeight(parent->height());
    }
    // Taken before the window opens again, for use in `measure`.
    formerSize_ = {width(), height()};
    const bool isFirst = elementCount() == 0;
    if (isFirst && !hasContent()) {
        // The window never opened, so `popDown` would do nothing; the properties set for this
        // attempt have to go here.
        clearProperties();
        AlertManager::alert(ContextManager::getString(u"This dialog is not available."), title(), u"info");
        return;
    }
    PopUps::add(this, modal_ ? PopUps::Mode::modal : PopUps::Mode::plain);
    // A new dialog isn't ready yet, so the window stays hidden for now. Only a kept one can go on
    // to be centred, which also makes it visible.
    if (isFirst || !application())
        return;
    application()->catalogOver();
    center();
}

void RemoteWindow::measure()
{
    TitleWindow2::measure();
    // If it was 400 wide when last open and now needs 350, it stays at 400.
    setMeasured(std::max(measuredWidth(), formerSize_.width), std::max(measuredHeight(), formerSize_.height));
}

// Makes the dialog, if there is one. One that is missing now may exist the next time.
bool RemoteWindow::hasContent()
{
    const Ref<Component> content = DialogModules::make(source_);
    if (!content)
        return false;
    content->setPercentWidth(100);
    content->setPercentHeight(100);
    addElement(content);
    return true;
}

void RemoteWindow::popDown()
{
    if (isPopDown())
        return;
    setVisible(false);
    WinManager::removePopUp(*this);
    // Comes after the removal, whose listeners can still read the properties. The next opener runs
    // a frame later, so what it sets isn't wiped here.
    clearProperties();
}

bool RemoteWindow::isPopDown() const
{
    return !PopUps::isOpen(*this);
}

bool RemoteWindow::center()
{
    // With `visible_` false this must not reach `centerOver`, which would show the window.
    return visible_ && centerOver(*this, openedOver());
}

void RemoteWindow::initFocus()
{
    if (application())
        application()->initFocus();
}

void RemoteWindow::setFocusIndex(double index)
{
    if (application())
        application()->setFocusIndex(index);
}

double RemoteWindow::getFocusIndex() const
{
    return application() ? application()->getFocusIndex() : kNaN;
}

List<Text> RemoteWindow::getIDs() const
{
    const List<Text> ids = TitleWindow2::getIDs();
    if (application()) {
        for (const Text& id : *application()->getIDs())
            ids->add(id);
    }
    return ids;
}

void RemoteWindow::localize()
{
    if (application())
        application()->localize();
}

}  // namespace fl
