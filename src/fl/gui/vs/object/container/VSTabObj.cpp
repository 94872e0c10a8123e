/*
 * Ties a row of tabs to the children of a container, so that only the content of the chosen tab
 * shows. A new info passes through processInfoChanged(), which fills the bar, and a user's choice
 * arrives from the bar in selectPane(), which reports and stores it. Both then call showOnly(),
 * where Unveiling walks down through nested containers and embedded viewsheets. The choice is kept
 * in the info, or in `missingPick_` while the child has no view, and selectedIndex() combines the
 * two.
 */
#include "fl/gui/vs/object/container/VSTabObj.h"

#include "fl/control/vs/event/InputEvents.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/container/VSTabBar.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/widget/tools/LineStyles.h"

#include <unordered_set>

namespace fl {

namespace {

bool isRunning(const EVPane& pane)
{
    return pane.getMode() == ViewsheetConstants::VIEWSHEET_RUNTIME_MODE;
}

// Shows or hides objects together with everything that they contain. Each is handled only once, since
// containers may contain each other.
class Unveiling
{
public:
    // Names put into `done_` here are skipped by set() later. In a designer nothing is put in, so
    // there the tabs decide about data tips too. Because `done_` only grows, each pass needs a new
    // instance.
    explicit Unveiling(const EVPane& pane) : pane_(pane)
    {
        if (!isRunning(pane))
            return;
        // Tabs don't decide whether a data tip shows.
        for (const Ref<VSObject>& view : pane.getObjects()) {
            if (view->isDataTipView())
                done_.insert(view->siblingName(view->infoAs<TipVSAssemblyInfo>()->getTipView()));
        }
    }

    void set(const Text& name, bool shows, bool isInSheet = false)
    {
        const Ref<VSObject> view = pane_.getObject(name);
        // The name is marked before its children are visited, which ends the recursion in a cycle.
        // It also means that the first call for a name decides and later ones are ignored. A name
        // without a view isn't marked.
        if (!view || !view->getAssemblyInfo() || !done_.insert(name).second)
            return;
        // An object that is hidden by a tab inside an embedded viewsheet stays hidden when that viewsheet is
        // shown.
        if (const auto* tab = isInSheet && shows ? as<VSTab>(pane_.getTabContainer(name)) : nullptr)
            shows = tab->getSelected() == name;
        setOwn(*view, shows);

        if (const auto* sheet = view->infoAs<ViewsheetVSAssemblyInfo>()) {
            for (const Text& child : *sheet->getChildAssemblies())
                set(child, shows, true);
        } else if (const auto* container = view->infoAs<ContainerVSAssemblyInfo>()) {
            const auto* tab = as<VSTab>(view);
            const List<Text> children = container->getAbsoluteAssemblies();
            // A nested tab passes `shows` on to its chosen child alone, so showing the outer
            // object doesn't reveal the others. Hiding reaches them all.
            for (const Text& child : *children)
                set(child, shows && (!tab || tab->getSelected() == child));
        }
    }

private:
    static void setOwn(VSObject& view, bool shows)
    {
        // A maximized object is left as it is, and an unchanged one is spared the update.
        if (view.isMaxMode() || view.isVisible() == shows)
            return;
        view.setVisible(shows);
        // What the user is still asked about goes on showing.
        if (!view.isAsking())
            view.processInfoOnUpdate();
    }

    const EVPane& pane_;
    std::unordered_set<Text> done_;
};

}  // namespace

VSTabObj::VSTabObj() : bar_(make<VSTabBar>()) {}

void VSTabObj::createChildren()
{
    VSFloatableObj::createChildren();
    bar_->listen(on::change, Handler(this, &VSTabObj::selectPane));
    addChild(bar_);
    if (VSUtil::isRuntime(getAssemblyInfo().get(), getVSContext()))
        listen(on::keyDown, Handler(this, &VSTabObj::keyPressed));
}

List<Text> VSTabObj::childNames() const
{
    const auto* info = infoAs<TabVSAssemblyInfo>();
    return info ? info->getAbsoluteAssemblies() : make<ListObject<Text>>();
}

int VSTabObj::selectedIndex() const
{
    const auto* info = infoAs<TabVSAssemblyInfo>();
    if (!info)
        return 0;
    // The pick comes first because the info still names the previous child. It is ignored once the
    // list has become too short for it.
    if (missingPick_ && *missingPick_ < info->getAssemblies()->size())
        return *missingPick_;
    return std::max(0, info->getAssemblies()->indexOf(info->getSelected()));
}

Text VSTabObj::getSelected() const
{
    const auto* info = infoAs<TabVSAssemblyInfo>();
    // selectedIndex() returns 0 for an empty list too, so the list has to be checked before at().
    return info && !info->getAssemblies()->isEmpty() ? siblingName(info->getAssemblies()->at(selectedIndex()))
                                                     : Text();
}

void VSTabObj::processInfoChanged()
{
    // A new info overrules an earlier pick. This must happen before selectedIndex() is used below.
    missingPick_.reset();
    VSFloatableObj::processInfoChanged();
    const auto& info = *infoAs<TabVSAssemblyInfo>();
    if (const Ref<VSCompositeFormat> format = getFormat()) {
        if (format->getFont())
            GUITool::setFont(*bar_, format->getFont());
        if (!std::isnan(format->getForeground()))
            bar_->setForeground(format->getForeground());
    }

    std::vector<Text> labels = info.getAssemblies()->items();
    // The two lists may differ in length, and a blank label falls back to the name. Assemblies A,
    // B, C with the labels "Sales" and "" give the tabs "Sales", B, C.
    for (int i = 0; info.getLabels() && i < std::min(int(labels.size()), info.getLabels()->size()); ++i) {
        if (info.getLabels()->at(i).isFilled())
            labels[std::size_t(i)] = info.getLabels()->at(i);
    }
    // An empty container still gets one tab, which selectPane() ignores because no child belongs
    // to it.
    bar_->setLabels(labels.empty() ? std::vector<Text>{u"Tab"} : labels);
    bar_->setMarkScale(markScaleOf(*this));
    // This has to follow setLabels(), since the bar refuses an index beyond its current labels.
    bar_->setSelectedIndex(selectedIndex());
    bar_->setExplicitSize(width(), info.getLayoutSize() ? height() : getRowHeight(0));
    // In a designer the tabs work even when the object is disabled, so that authors can reach each
    // child.
    bar_->setEnabled(info.isEnabled() || !isRunning(*getVSContext()));
    showOnly(selectedIndex());
}

void VSTabObj::showOnly(int index)
{
    Unveiling unveiling(*getVSContext());
    const List<Text> children = childNames();
    // While the tab object itself isn't visible, the chosen child is hidden like the others.
    for (int i = 0; i < children->size(); ++i)
        unveiling.set(children->at(i), i == index && isObjectVisible());
}

void VSTabObj::resetVisibility()
{
    if (!getVSContext())
        return;
    Unveiling unveiling(*getVSContext());
    const List<Text> children = childNames();
    // Each direct child is shown, whichever is chosen, but a tab among them still shows only its
    // own chosen child.
    for (const Text& child : *children)
        unveiling.set(child, true);
}

void VSTabObj::selectPane()
{
    const List<Text> children = childNames();
    const int index = bar_->selectedIndex();
    EVPane* pane = getVSContext();
    if (!pane || index < 0 || index >= children->size())
        return;
    pane->fireAssetEvent(make<ChangeTabStateEvent>(getName(), children->at(index)));
    auto& info = *infoAs<TabVSAssemblyInfo>();
    missingPick_.reset();
    // Both name lists are read at the same index: the pane and the event take the absolute name,
    // while the info stores the one from getAssemblies().
    if (pane->getObject(children->at(index)))
        info.setSelected(info.getAssemblies()->at(index));
    else
        missingPick_ = index;
    showOnly(index);
    pane->clearSelectedObjects(this);
    setSelected(true, false);
}

void VSTabObj::keyPressed(platform::KeyEvent& event)
{
    // Keys that bubble up from another component must not switch tabs.
    if (event.target.get() != this || !GUITool::isActionableKeyEvent(event))
        return;
    bar_->keyDownHandler0(event);
    provideAccessibility();
}

void VSTabObj::provideAccessibility()
{
    const EntryReading reading = bar_->getAccessibilityProperties();
    screenRead(reading.name, reading.description);
}

// ---- In a designer.

Ref<AbstractResizeBox> VSTabObj::createResizeBox()
{
    return VSObjectObj::createResizeBox();
}

void VSTabObj::resetResizable()
{
    // All sides are turned off first, so that east and west are the only ones left.
    disableResize();
    for (const int side : {ResizeBox::EAST, ResizeBox::WEST})
        getResizeBox()->setResizable(side, true);
}

// A tab bar stays on the lines of the grid, except for an edge that was dragged.
bool VSTabObj::setResizeInfo(const platform::Rect& box, bool leftTab)
{
    // This is compared before the base class applies the box, as afterwards the widths could no
    // longer tell a resize from a move.
    const bool isResized = box.width != width();
    const bool isChanged = VSFloatableObj::setResizeInfo(box, leftTab);
    auto& info = *infoAs<TabVSAssemblyInfo>();
    // An offset of (7, 4) becomes (7, 0) after a resize and (0, 0) after a mere move.
    info.setPixelOffset(Position(isResized ? info.getPixelOffset().value_or(Position()).x : 0, 0));
    return isChanged;
}

}  // namespace fl
