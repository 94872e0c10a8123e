/*
 * Copies, cuts, pastes and removes boxes of a worksheet, and asks the server to make one primary
 * or to update a mirror. Copy, cut, paste and remove test isEnabled() again when performed, so a
 * call at the wrong moment does nothing. Removal ends in removeSelected(), either at once or after
 * the user has agreed.
 */
#include "fl/gui/designer/worksheet/AssemblyActions.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/gui/ws/box/WSObject.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/Cursors.h"

namespace fl {

namespace {

// Reads the selection itself, because it may run only after a question was answered. An empty
// selection sends nothing.
void removeSelected(WSPane& pane)
{
    const std::vector<Text> names = pane.getSelectedNames();
    if (names.empty())
        return;
    // The names must be read before this, since they come from the selection that is cleared here.
    pane.clearSelectedObjects();
    pane.fireAssetEvent(make<RemoveAssemblyEvent>(names));
}

}  // namespace

bool SelectedObjectsAction::isEnabled() const
{
    return worksheet() && !worksheet()->getSelectedObjects().empty();
}

void CopyWSObjectAction::actionPerformed(Event*)
{
    if (isEnabled())
        worksheet()->copyObjects();
}

void CutWSObjectAction::actionPerformed(Event*)
{
    if (isEnabled())
        worksheet()->cutObjects();
}

void DeleteObjectAction::actionPerformed(Event*)
{
    if (!isEnabled())
        return;
    WSPane* pane = WSPane::current(*subject());
    Text primary;
    // The name stays empty when no primary box is selected, and then no question is asked.
    for (const Text& name : pane->getSelectedNames()) {
        if (pane->getObject(name)->isPrimary())
            primary = name;
    }
    if (primary) {
        // Any answer but yes leaves the boxes and their selection as they are.
        const auto answered = [pane](int answer) {
            if (answer == Answer::YES)
                removeSelected(*pane);
        };
        AlertManager::confirm(ContextManager::getString(u"common.composition.PrimaryWarning", {primary}),
                              false, {pane, answered}, subject()->getRoot().get());
    } else {
        removeSelected(*pane);
    }
    platform::Cursors::removeAll();
}

bool PasteWSObjectAction::isEnabled() const
{
    return worksheet() && worksheet()->supportsPaste();
}

void PasteWSObjectAction::actionPerformed(Event*)
{
    if (isEnabled())
        worksheet()->pasteObjects(cell_);
}

bool SetPrimaryAction::isEnabled() const
{
    return subject() && subject()->getOnlySelected();
}

void SetPrimaryAction::actionPerformed(Event*)
{
    // front() needs an element, so an empty selection is passed over.
    if (subject() && !subject()->getSelectedNames().empty())
        subject()->fireAssetEvent(make<SetPrimaryAssemblyEvent>(subject()->getSelectedNames().front()));
}

bool UpdateMirrorAction::isEnabled() const
{
    const Ref<WSObject> box = subject() ? subject()->getOnlySelected() : nullptr;
    return box && box->isOuterMirror();
}

void UpdateMirrorAction::actionPerformed(Event*)
{
    // Needs only a single box to name; that it is an outer mirror is tested by isEnabled().
    if (const Ref<WSObject> box = subject() ? subject()->getOnlySelected() : nullptr)
        subject()->fireAssetEvent(make<UpdateMirrorEvent>(box->getName()));
}

void SetUpdateModeAction::actionPerformed(Event*)
{
    if (subject())
        subject()->fireAssetEvent(make<SetUpdateModeEvent>(name_));
}

}  // namespace fl
