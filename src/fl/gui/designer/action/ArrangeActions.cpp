/*
 * Carries out the commands that cut, copy, paste, group, ungroup, lock and restack objects on a
 * viewsheet. Clipboard and group actions work on the pane's selection, lock and layer actions on
 * their one subject. The clipboard actions call the pane directly, while the others name the
 * objects in an event that they send through it.
 */
#include "fl/gui/designer/action/ArrangeActions.h"

#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/gui/designer/shell/UndoWait.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Texts.h"
#include "platform/store/Clipboard.h"

namespace fl {

namespace {

bool hasSelection(const EVPane* pane)
{
    return pane && !pane->getSelectedObjects().empty();
}

bool isLocked(const VSObject* object)
{
    const auto* lockable = dynamic_cast<const VSLockable*>(object);
    return lockable && lockable->islocked();
}

// The objects in the same container, or on the sheet itself. They include the object.
EVPane::Views siblingsOf(const VSObject& object, const EVPane& pane)
{
    if (const VSObject* container = object.getContainer())
        return container->getChildren();

    const VSObject* sheet = object.getParentVS();
    const auto* info = sheet ? sheet->infoAs<ViewsheetVSAssemblyInfo>() : nullptr;

    // Without the sheet's info there are no names to go by, so the pane's own list of objects is
    // used.
    if (!info)
        return pane.getVSObjects();

    EVPane::Views siblings;

    for (const List<Text> names = Tool::orEmpty(info->getChildAssemblies()); const Text& name : *names) {
        // An object inside a container is ranked among that container's children, so it is left
        // out here, as is a name without an object in the pane.
        if (const Ref<VSObject> child = pane.getObject(name); child && !child->getContainer())
            siblings.push_back(child);
    }

    return siblings;
}

}  // namespace

// ---- The clipboard.

bool CutAction::isEnabled() const
{
    return hasSelection(masterPane());
}

void CutAction::actionPerformed(Event*)
{
    if (isEnabled())
        pane()->cutObjects();
}

bool CopyAction::isEnabled() const
{
    return hasSelection(masterPane());
}

void CopyAction::actionPerformed(Event*)
{
    // In a preview the kept text comes first; without any, the selected objects are copied.
    if (isPreviewPane() && Tool::getClipStr())
        platform::Clipboard::current().setText(Tool::getClipStr());
    else if (isEnabled())
        pane()->copyObjects();
}

bool PasteAction::isEnabled() const
{
    return masterPane() && pane()->supportsPaste();
}

void PasteAction::actionPerformed(Event*)
{
    if (isEnabled() && !UndoWait::keep(*this, subject()))
        pane()->pasteObjects(pos_);
}

// ---- Groups.

GroupComponentAction::GroupComponentAction(AnalyzerContext* context, VSObject* vsobject)
    : DesignAction(context, u"Group", u"Ctrl+G"), vsobject_(vsobject)
{}

bool GroupComponentAction::supportGroup(const VSObject& object)
{
    return !dynamic_cast<const ViewsheetObject*>(&object) &&
           !dynamic_cast<const VSCurrentSelection*>(&object);
}

bool GroupComponentAction::isGroupEnabled(const VSObject* object, const EVPane& pane)
{
    // Offered from an object's menu, the command needs that object selected and not embedded; with
    // null the selection alone decides.
    if (object && (object->isEmbedded() || !object->isSelected()))
        return false;

    int inTabs = 0, free = 0;

    for (const Ref<VSObject>& view : pane.getSelectedViews()) {
        if (!supportGroup(*view))
            return false;

        inTabs += bool(as<VSTab>(view->getContainer()));
        free += !view->getContainer();
    }

    // Two free objects pass (0 + 2), as do one in a tab and one free (1 + 1). Two in tabs fail the
    // first test. An object in another kind of container adds to neither count, so with one free
    // object it fails the second (0 + 1).
    return inTabs <= 1 && inTabs + free >= 2;
}

bool GroupComponentAction::isEnabled() const
{
    return pane() && isGroupEnabled(vsobject_.get(), *pane());
}

void GroupComponentAction::actionPerformed(Event*)
{
    if (!isEnabled())
        return;

    const auto names = listOf<Text>({});

    for (const Ref<VSObject>& view : pane()->getSelectedViews())
        names->add(view->getName());

    pane()->fireAssetEvent(make<GroupVSAssemblyEvent>(names));
    pane()->clearSelectedObjects();
}

VSObject* UngroupAction::currentGroup() const
{
    VSObject* group = nullptr;

    for (const Ref<VSObject>& view : pane() ? pane()->getSelectedViews() : EVPane::Views()) {
        // A group stands for itself and any other view for its container, so a group selected
        // together with its children still counts as one. A free view or a second container ends
        // the search with null.
        VSObject* own = as<VSGroupContainer>(view) ? view.get() : view->getContainer();

        if (!own || (group && own != group))
            return nullptr;

        group = own;
    }

    return group;
}

bool UngroupAction::isEnabled() const
{
    // The selection may share a container of another kind, such as a tab, and the cast turns that
    // down.
    VSObject* group = currentGroup();
    return as<VSGroupContainer>(group) && !group->isEmbedded();
}

void UngroupAction::actionPerformed(Event*)
{
    if (!isEnabled())
        return;

    const VSObject& group = *currentGroup();
    // The children are taken before the group's removal is sent, and selected only after the
    // clearing, which would otherwise deselect them again.
    const EVPane::Views children = group.getChildren();
    pane()->fireAssetEvent(make<RemoveVSAssemblyEvent>(listOf<Text>({group.getName()}), false));
    pane()->clearSelectedObjects();

    for (const Ref<VSObject>& child : children)
        child->setSelected(true, false, false);
}

// ---- Locks and layers.

LockAction::LockAction(VSObject* object)
    : ActionOn(object, isLocked(object) ? Text(u"Unlock") : Text(u"Lock"))
{}

bool LockAction::isLockEnabled(const VSObject& object)
{
    return dynamic_cast<const VSLockable*>(&object) && !object.isEmbedded();
}

void LockAction::actionPerformed(Event*)
{
    // The new state is worked out from the object at this moment, while the label keeps what the
    // constructor saw.
    if (EVPane* pane = subject() ? subject()->getVSContext() : nullptr)
        pane->fireAssetEvent(make<ChangeLockEvent>(subject()->getName(), !isLocked(subject())));
}

ChangeLayerAction::ChangeLayerAction(VSObject* object, int type)
    : ActionOn(object, type == UP ? Text(u"Bring to Front") : Text(u"Send to Back"), {}, false, {},
               type == UP ? Text(u"icon") : Text(u"backIcon")),
      type_(type)
{}

// Needs a subject that has a pane; both callers check this first.
double ChangeLayerAction::bound() const
{
    const EVPane::Views siblings = siblingsOf(*subject(), *subject()->getVSContext());

    if (siblings.empty())
        return 0;

    const auto [back, front] =
        std::ranges::minmax(siblings, {}, [](const auto& view) { return view->getZIndex(); });
    return (type_ == UP ? front : back)->getZIndex();
}

bool ChangeLayerAction::isEnabled() const
{
    const VSObject* object = subject();

    if (!object || !object->getVSContext() || !object->getAssemblyInfo() || object->isInCurrentSelection() ||
        as<VSTab>(object->getContainer()) || !object->getAssemblyInfo()->isActionVisible(getLabel()))
        return false;

    // The bound takes in the object itself, so one already at the extreme, alone or tied, compares
    // equal and is disabled.
    return type_ == UP ? object->getZIndex() < bound() : object->getZIndex() > bound();
}

void ChangeLayerAction::actionPerformed(Event*)
{
    if (EVPane* pane = subject() ? subject()->getVSContext() : nullptr) {
        // One step past the extreme: with siblings at 1, 4 and 7, the front becomes 8 and the back
        // 0.
        const double index = bound() + (type_ == UP ? 1 : -1);
        pane->fireAssetEvent(make<ChangeLayerIndexEvent>(subject()->getName(), platform::numberText(index)));
    }
}

}  // namespace fl
