/*
 * Opens the formula editor in a window that is kept under its dialog's name and used again.
 * showFormulaWindow finds or makes the window, turns the request into a list of properties and
 * leaves it to whenFree when they are set and the window pops up. FormulaEditor reads them by the
 * same keys, so both sides must agree on the spelling. getWindow and closeWindow work on windows
 * made before and make none.
 */
#include "fl/gui/ws/dialog/FormulaManager.h"

#include "fl/ContextManager.h"
#include "fl/control/Contexts.h"
#include "fl/data/BindingFields.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/adhoc/FieldItemList.h"
#include "fl/gui/ws/dialog/FormulaEditor.h"
#include "fl/widget/window/RemoteWindow.h"

#include <map>

namespace fl {

namespace {

std::map<Text, Ref<RemoteWindow>>& windows()
{
    // The map is made at the first call and deliberately not destroyed, so no window is torn down
    // among the static objects when the program ends.
    static auto& windows = *new std::map<Text, Ref<RemoteWindow>>();
    return windows;
}

Ref<RemoteWindow> makeWindow(const Text& name)
{
    const Text folder = u"/quorvane/fl/gui/ws/dialog/";
    // The window is given a path and not a class, so the class is registered under its path before
    // the window is made.
    DialogModules::add(folder + u"FormulaEditor", FormulaEditor::kClass);
    const Ref<RemoteWindow> window =
        make<RemoteWindow>(folder + name, ContextManager::getString(u"Formula Editor"));
    window->setHelpCommand(u"help2");
    window->setHelpId(u"FormulaEditor");
    window->setShowHelpButton(true);
    return window;
}

Ref<ValueList> enableMarks(const FormulaRequest& request)
{
    // Without a list both marks are on, and isMV has nothing left to change.
    if (!request.treeEnableMark)
        return listOf<Value>({true, true});
    if (request.isMV)
        request.treeEnableMark->at(0) = true;
    return request.treeEnableMark;
}

}  // namespace

Ref<RemoteWindow> FormulaManager::showFormulaWindow(platform::DisplayObject* parent,
                                                    const FormulaRequest& request)
{
    // A new name adds an empty entry, which is filled through this reference. References into a
    // std::map stay valid when others are added.
    Ref<RemoteWindow>& window = windows()[request.name];
    if (!window)
        window = makeWindow(request.name);
    // The values are gathered now, and the action below holds copies of them, since it may run
    // after the caller's request is gone.
    const std::vector<Record::Entry> properties{
        {u"validater", request.validater},
        {u"availableFileds", request.availableFields},
        {u"formulaField", request.formula},
        {u"finish", request.finish},
        {u"hideReturnType", request.hideReturnType},
        {u"hideName", request.hideName},
        {u"cancel", request.cancel},
        {u"treeEnableMark", enableMarks(request)},
        {u"isCalc", request.isCalc},
        {u"isMV", request.isMV},
        {u"name", request.name},
        {u"aggregateFunc", request.changeAggregate},
        {u"updateAggregateFunc", request.updateAggregates},
        {u"checkFunc", request.check},
        {u"aggegateOnly", request.aggregateOnly},
        {u"columnList", request.columns},
        {u"aggregates", request.aggregates},
        {u"sqlMergeable", request.sqlMergeable},
        {u"isNewExpression", request.isNewExpression},
        {u"createCalcField", request.createCalcField},
        {u"isCloseByFinishFunc", request.isClosedByFinish},
        {u"variables", request.variables},
        {u"assemblyName", request.assemblyName},
        {u"tableMergeable", request.tableMergeable},
    };
    // The action holds a plain pointer, so a window that stores it doesn't keep itself alive. The
    // map owns the window, and no entry is taken out of it.
    const auto open = [=, window = window.get()] {
        for (const Record::Entry& property : properties)
            window->setProperty(property.key, property.value);
        // Unlike the properties in the list, the context and the available cells are left
        // untouched when the request has none.
        if (request.context)
            window->setProperty(u"contextInfo", recordOf({{u"context", request.context.object()}}));
        if (request.availableCells)
            window->setProperty(u"availableCells", request.availableCells);
        window->popUp(parent);
    };
    window->whenFree({parent, open});
    return window;
}

Ref<RemoteWindow> FormulaManager::getWindow(const Text& name)
{
    // Looking up with find adds no empty entry for an unknown name, as the index operator would.
    const auto known = windows().find(name);
    return known == windows().end() ? Ref<RemoteWindow>() : known->second;
}

void FormulaManager::closeWindow(const Text& name)
{
    if (const Ref<RemoteWindow> window = getWindow(name))
        window->popDown();
}

}  // namespace fl
