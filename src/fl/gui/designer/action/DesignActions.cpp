// Registers the actions in the menus of objects and of the grid.

#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/designer/action/ArrangeActions.h"
#include "fl/gui/designer/action/DeleteVSObjectAction.h"
#include "fl/gui/designer/action/GridActions.h"
#include "fl/gui/designer/format/OpenFormatDialogAction.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"

namespace fl {

namespace {

using Arguments = ActionCatalog::Arguments;

// The context of a view or a pane. If the subject is the context itself, the result is the subject.
AnalyzerContext* contextOf(Object* subject)
{
    const auto* view = as<VSObject>(subject);
    const EVPane* pane = view ? view->getVSContext() : as<EVPane>(subject);
    // A view without a pane falls through to the last cast, as a subject of any other kind does.
    return pane ? pane->getAnalyzerContext().get() : as<AnalyzerContext>(subject);
}

Value argument(const Arguments& arguments, std::size_t index)
{
    // Callers may pass fewer arguments than an action knows, so a missing one becomes an empty
    // value instead of a read past the end.
    return index < arguments.size() ? arguments[index] : Value();
}

std::optional<Position> cellOf(const Arguments& arguments)
{
    // Both coordinates are needed: with one argument or none there is no cell, with 4 and 2 it is
    // Position(4, 2).
    return arguments.size() < 2 ? std::optional<Position>()
                                : Position(arguments[0].number(), arguments[1].number());
}

template <class Action>
Ref<AnalyzerAction> onContext(Object* subject, const Arguments&)
{
    return make<Action>(contextOf(subject));
}

template <class Action>
Ref<AnalyzerAction> onCell(Object* subject, const Arguments& arguments)
{
    // These actions need the pane itself. For any other subject they get null and then do nothing
    // when performed. Without a cell they start from a default position.
    return make<Action>(as<EVPane>(subject), cellOf(arguments).value_or(Position()));
}

}  // namespace

void addDesignActions()
{
    // Each entry pairs the name of an action with a function that makes it for a subject and its
    // arguments.
    const auto add = &ActionCatalog::add;

    add(u"CutAction", onContext<CutAction>);
    add(u"CopyAction", onContext<CopyAction>);
    add(u"UngroupAction", onContext<UngroupAction>);
    add(u"PreviewVSAction", onContext<PreviewVSAction>);
    add(u"ShowVSPropertyAction", onContext<ShowVSPropertyAction>);
    add(u"InsertCellAction", onCell<InsertCellAction>);
    add(u"DeleteCellAction", onCell<DeleteCellAction>);
    add(u"HeaderInsertCellAction", onCell<HeaderInsertCellAction>);
    add(u"HeaderDeleteCellAction", onCell<HeaderDeleteCellAction>);

    add(u"PasteAction", [](Object* subject, const Arguments& arguments) {
        // Unlike the cell actions, pasting is told when no cell was given, as the optional is
        // passed on unresolved.
        return make<PasteAction>(contextOf(subject), cellOf(arguments));
    });
    // A child of a selection container is deleted by itself.
    add(u"DeleteVSObjectAction", [](Object* subject, const Arguments&) {
        // Any other view leads to null, with which the action deletes the whole selection instead
        // of this view.
        auto* view = as<VSObject>(subject);
        return make<DeleteVSObjectAction>(contextOf(subject),
                                          view && view->isInCurrentSelection() ? view : nullptr);
    });
    add(u"GroupComponentAction", [](Object* subject, const Arguments&) {
        return make<GroupComponentAction>(contextOf(subject), as<VSObject>(subject));
    });
    add(u"LockAction", [](Object* subject, const Arguments&) {
        auto* view = as<VSObject>(subject);
        // The result is null instead of an action when there is no view or LockAction refuses it.
        return view && LockAction::isLockEnabled(*view) ? make<LockAction>(view) : nullptr;
    });
    add(u"ChangeLayerAction", [](Object* subject, const Arguments& arguments) {
        const bool toFront = argument(arguments, 0).flag();
        return make<ChangeLayerAction>(as<VSObject>(subject),
                                       toFront ? ChangeLayerAction::UP : ChangeLayerAction::DOWN);
    });
    add(u"OpenFormatDialogAction", [](Object* subject, const Arguments& arguments) {
        // The first argument is a flag, the second is handed on as it is.
        return make<OpenFormatDialogAction>(as<GridObject>(subject), argument(arguments, 0).flag(),
                                            argument(arguments, 1));
    });
}

}  // namespace fl
