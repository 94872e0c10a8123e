/*
 * Ties the worksheet's boxes to the composer: it registers box classes with the pane parts and
 * fills the action catalog with makers that build an action when one is asked for by name. The
 * helper templates sort the actions by constructor, so an action has to be listed under the helper
 * whose arguments it accepts. Actions that need values from the caller get a maker of their own.
 * The module also gathers the texts that these parts translate.
 */
#include "fl/gui/designer/worksheet/WorksheetModule.h"

#include "fl/data/ws/ColumnInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/designer/worksheet/AssemblyActions.h"
#include "fl/gui/designer/worksheet/ColumnEditActions.h"
#include "fl/gui/designer/worksheet/ObjectMenus.h"
#include "fl/gui/designer/worksheet/TableActions.h"
#include "fl/gui/grid/PaneParts.h"
#include "fl/gui/ws/box/NamedBoxes.h"
#include "fl/gui/ws/box/WSTitlePane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSConcatenatedTable.h"
#include "fl/gui/ws/table/WSEmbeddedTable.h"
#include "fl/gui/ws/table/WSMirrorTable.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

using Arguments = ActionCatalog::Arguments;

// The key comes from the declared class information, not from the C++ identifier, so a changed
// CLASS_NAME changes the key as well.
template <class Action>
Text nameOf()
{
    return Text::fromUtf8(Action::kClass.bareName());
}

// Registers an action whose subject is a box.
template <class Action, class Maker>
void addForBox(Maker maker)
{
    // The maker is captured by value, because the catalog calls it long after addForBox has
    // returned.
    ActionCatalog::add(nameOf<Action>(), [maker](Object* subject, const Arguments& arguments) {
        // The cast is to a reference: a subject that is not a WSObject throws std::bad_cast, and a
        // null subject is not allowed.
        return maker(dynamic_cast<WSObject&>(*subject), arguments);
    });
}

// The fold over the comma registers the classes one after another, in the order of the list. These
// makers expect the analyzer context as their subject, not a box.
template <class... Action>
void addOnContext()
{
    (ActionCatalog::add(
         nameOf<Action>(),
         [](Object* context, const Arguments&) { return make<Action>(as<AnalyzerContext>(context)); }),
     ...);
}

// For constructors that take the pane alone; what they act on is then found through that pane.
template <class... Action>
void addOnPane()
{
    (addForBox<Action>([](WSObject& box, const Arguments&) { return make<Action>(box.getContext()); }), ...);
}

// For constructors that take the pane and a name. The name is read when the action is made, so the
// action keeps the one the box had then.
template <class... Action>
void addOnName()
{
    (addForBox<Action>(
         [](WSObject& box, const Arguments&) { return make<Action>(box.getContext(), box.getName()); }),
     ...);
}

// The new table is placed one column further to the right.
template <class... Action>
void addDeriving()
{
    (addForBox<Action>([](WSObject& box, const Arguments&) {
         // The column comes first and the row stays the same: a box with column 2 and row 5 gives
         // the position (3, 5).
         return make<Action>(box.getContext(), Position(box.cells().col + 1, box.cells().row));
     }),
     ...);
}

template <class... Action>
void addOnColumn()
{
    (addForBox<Action>([](WSObject& box, const Arguments& arguments) {
         // The caller has to pass the column's ColumnInfo as the first argument.
         return make<Action>(box.getContext(), box.getName(), arguments.at(0).object<ColumnInfo>());
     }),
     ...);
}

}  // namespace

void WorksheetModule::init()
{
    // The pointers lead to the static class information of each type, so no box is created for
    // this.
    for (const platform::ClassInfo* type :
         {&WSEmbeddedTable::kClass, &WSConcatenatedTable::kClass, &WSMirrorTable::kClass, &WSVariable::kClass,
          &WSDateRange::kClass, &WSCondition::kClass, &WSGrouping::kClass})
        PaneParts::add(*type);

    // Menus and shortcuts without a box use these, hence the context as subject.
    addOnContext<CutWSObjectAction, CopyWSObjectAction, PasteWSObjectAction, DeleteObjectAction,
                 PreviewAction, DeleteColumnAction, NewSQLQueryAction>();
    addOnPane<SetPrimaryAction, UpdateMirrorAction, ShowPlanAction>();
    addOnName<TablePropertyAction, WSAggregateAction, WSSortColumnAction, ExpressionAction,
              EditSQLQueryAction>();
    addDeriving<TableRotateAction, TableUnpivotAction, TableMirrorAction, TableConvertAction>();
    addOnColumn<ColumnTypeAction, ValueRangeAction>();

    // Kept out of addOnName because the icon style comes with the call, as its first argument.
    addForBox<ConditionAction>([](WSObject& box, const Arguments& iconStyle) {
        return make<ConditionAction>(box.getContext(), box.getName(), iconStyle.at(0).text());
    });
    // This action works on the analyzer context behind the pane. The caller supplies the label
    // first and the icon second.
    addForBox<SetUpdateModeAction>([](WSObject& box, const Arguments& labelAndIcon) {
        return make<SetUpdateModeAction>(box.getContext()->getAnalyzerContext().get(), box.getName(),
                                         labelAndIcon.at(0).text(), labelAndIcon.at(1).text());
    });
    // Here the box is the part to be removed and the argument names the composite around it. For
    // the box Query1 and the argument Join1 the action is built with Join1, then Query1.
    addForBox<DeleteSubTableAction>([](WSObject& box, const Arguments& parent) {
        return make<DeleteSubTableAction>(box.getContext(), parent.at(0).text(), box.getName());
    });
    // The arguments are the column and a flag. A flag that does not equal true is passed on as
    // false.
    addForBox<InsertColumnAction>([](WSObject& box, const Arguments& columnAndInsert) {
        return make<InsertColumnAction>(box.getContext(), box.getName(),
                                        columnAndInsert.at(0).object<ColumnInfo>(),
                                        columnAndInsert.at(1) == Value(true));
    });
}

List<Text> WorksheetModule::ids()
{
    // A label used by one of the actions has to be listed here as well if its translation is to be
    // requested with the others.
    const List<Text> keys = Tool::textsOf(
        u"Primary", u"Not Editable", u"record(s)", u"common.composition.limited.rows", u"composer.ws.start",
        u"Set As Primary", u"Update Mirror", u"Remove", u"common.composition.PrimaryWarning",
        u"Enable Auto Update", u"Disable Auto Update", u"Show Plan", u"Show Meta Data", u"Show Live Data",
        u"Rotate", u"Unpivot", u"Mirror", u"Convert To Embedded Table", u"Define Condition",
        u"Sort Column(s)", u"Create Expression", u"Expression", u"Expression Name", u"Edit Query",
        u"Change View", u"Default", u"Full", u"Composition", u"Live Preview", u"Detail Preview",
        u"Hide Column", u"Show Column", u"Show All Columns", u"Delete Column(s)", u"Insert Column",
        u"Append Column", u"New Range Column", u"Column Name", u"designer.property.emptyNullError", u"My",
        u"is", u"is not", u"equal to", u"or equal to", u"one of", u"less than", u"greater than", u"between",
        u"starting with", u"contains", u"null", u"like", u"in range", u"and", u"or");
    // The lists of the parts are appended behind the module's own texts. Repeats are not filtered
    // out, so a text named by two parts appears twice.
    for (const List<Text>& more : {WSPane::dialogIDs(), WSTitlePane::ids(), HeaderCellComponent::getIDs(),
                                   WSConcatenatedTable::ids(), EmbeddedDataCellComponent::ids()})
        keys->items().insert(keys->end(), more->begin(), more->end());
    return keys;
}

}  // namespace fl
