/*
 * Runs a property dialog made of tabs: it fills them from the edited info, has them write their
 * changes back, and handles OK, Cancel and Apply. The edited info and the pane are properties of
 * the `RemoteWindow` around it, so they are missing until the dialog is in one. Tabs are either
 * made together or on demand, in which case each is localized and filled once it has been created.
 * OK and Apply share `okClicked` and differ by `applied_`, which `closed` reads to decide whether
 * the dialog stays open.
 */
#include "fl/gui/designer/property/StylePropertyDialog.h"

#include "fl/ContextManager.h"
#include "fl/control/CatalogHandler.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/widget/base/Groups.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/tab/TabBar2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/window/RemoteWindow.h"

namespace fl {

namespace {

// How many places in the focus order each tab has for its controls.
constexpr int kFocusRoom = 1000;

// Stops at the first `IContainer2` on each branch, which answers for its own contents. Other
// containers are searched through all their children.
void collectIDs(platform::DisplayObject* part, ListObject<Text>& keys)
{
    if (const auto* pane = as<IContainer2>(part)) {
        const List<Text> own = pane->getIDs();
        keys.items().insert(keys.end(), own->begin(), own->end());
    } else if (const auto* box = as<platform::Container>(part)) {
        for (int i = 0; i < box->elementCount(); ++i)
            collectIDs(box->elementAt(i), keys);
    }
}

// Changes the absolute name after the object was renamed. If "Sub.Chart1" is now called "Sales", it becomes
// "Sub.Sales".
void followName(VSAssemblyInfo& info)
{
    // The part up to the last dot is kept, so "A.B.Chart1" renamed to "Sales" becomes "A.B.Sales".
    // Without a dot the new name stands alone, and without a name nothing changes.
    const QString before = info.getAbsoluteName().string();
    const qsizetype dot = before.lastIndexOf(u'.');
    if (const Text name = info.getName(); name && Text(before) != name)
        info.setAbsoluteName(dot > 0 ? Text(before.left(dot + 1)) + name : name);
}

}  // namespace

StylePropertyDialog::StylePropertyDialog()
    : okBtn_(make<Button2>()), cancelBtn_(make<Button2>()), applyBtn_(make<Button2>())
{}

void StylePropertyDialog::createChildren()
{
    // Comes before the base class creates the children, so that the listeners are in place when
    // the first page is made.
    hookTabs();
    Application2::createChildren();

    const auto bar = make<HGroup2>();
    bar->setStyleName(u"dialogButtons");
    bar->setPercentWidth(100);
    bar->row().horizontalAlign = platform::Align::end;
    bar->row().gap = 8;
    const auto add = [&](const Ref<Button2>& button, const Text& label,
                         void (StylePropertyDialog::*clicked)()) {
        button->setLabel(label);
        button->setMnemonic(Text(label.string().left(1)));
        button->setMinWidth(80);
        button->listen(on::tap, Handler(this, clicked));
        bar->addElement(button);
    };
    add(okBtn_, u"OK", &StylePropertyDialog::okClicked0);
    add(cancelBtn_, u"Cancel", &StylePropertyDialog::cancelClicked);
    add(applyBtn_, u"Apply", &StylePropertyDialog::applyClicked);
    addElement(bar);

    // Runs before the listener of the base class. The close button cancels the dialog, even after an "Apply"
    // that was refused.
    if (auto* host = as<RemoteWindow>(window()))
        host->listen(on::close, Handler(this, u"cancel", [this](Event&) { applied_ = false; }),
                     {.priority = 1});
}

void StylePropertyDialog::hookTabs()
{
    if (!tabbedPane)
        return;
    tabbedPane->setPercentWidth(100);
    tabbedPane->setPercentHeight(100);
    tabbedPane->setCreatesAllPages(!onDemand_);
    // The controls on the tabs send the same event.
    tabbedPane->listen(on::change, Handler(this, u"selectPane", [this](Event& event) {
                           // Changes inside the tabs arrive here too. Without this test, each of
                           // them would take the focus away from the control in use.
                           if (event.target.get() == tabbedPane.get())
                               initFocus();
                       }));
    for (int tab = 0; onDemand_ && tab < tabCount(); ++tab) {
        tabbedPane->elementAt(tab)->listen(on::creationComplete,
                                           Handler(this, u"tab", [this, tab](Event&) { tabCreated(tab); }));
    }
}

void StylePropertyDialog::tabCreated(int tab)
{
    const IContainer2* pane = paneAt<IContainer2>(tab);
    if (!pane)
        return;
    // The texts of a tab made on demand are fetched first, and the tab is localized and filled
    // when they are there. The pane is looked up again at that point instead of being kept across
    // the wait.
    const auto catalog = make<CatalogHandler>();
    catalog->putAll(pane->getIDs());
    catalog->executeCommunication({this, [this, tab](XMLWebHandler&) {
                                       if (IContainer2* created = paneAt<IContainer2>(tab))
                                           created->localize();
                                       populateTab(tab);
                                   }});
}

// ---- From its window.

Value StylePropertyDialog::getProperty(const Text& name) const
{
    const auto* host = as<RemoteWindow>(window());
    return host ? host->getProperty(name) : Value();
}

EVPane* StylePropertyDialog::context() const
{
    return getProperty(u"__context__").object<EVPane>().get();
}

Ref<VSAssemblyInfo> StylePropertyDialog::info() const
{
    return getProperty(u"__info__").object<VSAssemblyInfo>();
}

// The window gets a clone, so what the tabs change doesn't reach the caller's info. Without a
// `RemoteWindow` the call does nothing.
void StylePropertyDialog::setInfo(const Ref<VSAssemblyInfo>& info)
{
    if (auto* host = as<RemoteWindow>(window()))
        host->setProperty(u"__info__", info ? cloneOf(info) : nullptr);
}

// ---- Its tabs.

int StylePropertyDialog::tabCount() const
{
    return tabbedPane ? tabbedPane->getTabCount() : 0;
}

// Walks from the tab's page down through the first child of each container until it meets a
// `Pane`, so a pane may be wrapped in groups. Gives none for an index out of range, an empty
// container, or a pane that isn't the first child.
template <class Pane>
Pane* StylePropertyDialog::paneAt(int tab) const
{
    platform::DisplayObject* part = tab >= 0 && tab < tabCount() ? tabbedPane->elementAt(tab) : nullptr;
    while (part && !as<Pane>(part)) {
        const auto* box = as<platform::Container>(part);
        part = box && box->elementCount() > 0 ? box->elementAt(0) : nullptr;
    }
    return as<Pane>(part);
}

List<Text> StylePropertyDialog::getIDs() const
{
    const List<Text> keys = listOf<Text>({});
    for (int tab = 0; tab < tabCount(); ++tab)
        collectIDs(tabbedPane->elementAt(tab), *keys);
    keys->add(u"OK");
    keys->add(u"Cancel");
    return keys;
}

void StylePropertyDialog::localize()
{
    okBtn_->setLabel(ContextManager::getString(u"OK"));
    cancelBtn_->setLabel(ContextManager::getString(u"Cancel"));
    applyBtn_->setLabel(ContextManager::getString(u"Apply"));
    for (int tab = 0; tab < tabCount(); ++tab) {
        if (IContainer2* pane = paneAt<IContainer2>(tab))
            pane->localize();
    }
}

void StylePropertyDialog::setFocusIndex(double index)
{
    Application2::setFocusIndex(index);
    // Each tab gets a block of 1000 places, even one without a pane. With index 0 and two tabs,
    // they begin at 1000 and 2000, and the buttons get 3000, 3001 and 3002, behind the controls of
    // the tabs.
    int next = platform::toInt32(index) + kFocusRoom;
    for (int tab = 0; tab < tabCount(); ++tab, next += kFocusRoom) {
        if (IContainer2* pane = paneAt<IContainer2>(tab))
            pane->setFocusIndex(next);
    }
    for (const Ref<Button2>& button : {okBtn_, cancelBtn_, applyBtn_})
        button->setTabIndex(next++);
}

// The dialog takes the focus first, so that the selected tab can then move it to one of its
// controls.
void StylePropertyDialog::initFocus()
{
    setFocus();
    if (IStylePane* pane = tabbedPane ? paneAt<IStylePane>(tabbedPane->selectedIndex()) : nullptr)
        pane->initFocus();
}

void StylePropertyDialog::initDefaultFocus()
{
    okBtn_->setFocus();
}

void StylePropertyDialog::populate()
{
    for (int tab = 0; tab < tabCount(); ++tab)
        populateTab(tab);

    EVPane* pane = context();
    if (!pane || !pane->design().showScriptPane())
        return;
    // The request for the script page holds for one dialog, so it is cleared even if this one has
    // no such tab. The tab is found by its localized title, and -1 leaves the selection alone.
    pane->design().setScriptPane(false);
    if (const int tab = tabbedPane ? tabbedPane->indexOfTab(ContextManager::getString(u"Script")) : -1;
        tab >= 0)
        tabbedPane->setSelectedIndex(tab);
}

void StylePropertyDialog::populateTab(int tab)
{
    if (IDesignPane* pane = paneAt<IDesignPane>(tab))
        pane->populate();
}

// Asks the tabs in order and stops at the first that refuses, which is then shown. If the second
// of three refuses, the first has already been updated and the third isn't asked.
bool StylePropertyDialog::update()
{
    for (int tab = 0; tab < tabCount(); ++tab) {
        const TabButton* button = tabbedPane->getTabAt(tab);
        // Tabs that the user can't get to are skipped, as a refusal there couldn't be put right.
        // With the tab bar hidden, only the selected tab counts.
        const bool isReachable = (tabbedPane->tabBarVisible() || tab == tabbedPane->selectedIndex()) &&
                                 (!button || button->isVisible());
        if (IDesignPane* pane = paneAt<IDesignPane>(tab); pane && isReachable && !pane->update()) {
            tabbedPane->setSelectedIndex(tab);
            return false;
        }
    }
    return true;
}

// ---- Its buttons.

void StylePropertyDialog::setApplyNeeded(bool needed)
{
    if (needed)
        return;
    applyBtn_->setVisible(false);
    applyBtn_->setTakesRoom(false);
}

void StylePropertyDialog::okClicked0()
{
    // An "Apply" that was refused may have left the flag set, and OK would then fail to close the
    // dialog.
    applied_ = false;
    okClicked();
}

void StylePropertyDialog::applyClicked()
{
    applied_ = true;
    okClicked();
}

void StylePropertyDialog::cancelClicked()
{
    applied_ = false;
    closed();
}

void StylePropertyDialog::closed()
{
    // The flag is cleared as it is read, so an "Apply" holds the dialog open once and the next
    // call closes it.
    if (!std::exchange(applied_, false))
        return Application2::closed();
    // From now on, the dialog has to recognise its object by the new name.
    if (const Ref<VSAssemblyInfo> edited = info())
        followName(*edited);
}

}  // namespace fl
