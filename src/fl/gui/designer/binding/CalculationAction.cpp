/*
 * Creates, edits and removes calculated fields from the field tree. For ordinary tables the action
 * asks the sheet for its columns, sorts the answer into lists, asks for a name if the field is
 * new, opens the formula editor and sends the result as a modifying event. For cubes a separate
 * measure dialog does this work. Much of it runs in callbacks, so the sheet is remembered when the
 * action is made and events go only to that one; the lists filled by an answer serve the name
 * check and the editor alike.
 */
#include "fl/gui/designer/binding/CalculationAction.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/data/BindingFields.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/adhoc/FieldItemList.h"
#include "fl/data/graph/XAggregateRef.h"
#include "fl/data/vs/table/CalculateRef.h"
#include "fl/data/ws/AggregateRef.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/gui/designer/binding/CreateCalcDialog.h"
#include "fl/gui/designer/binding/TreeFields.h"
#include "fl/gui/ws/dialog/FormulaManager.h"
#include "fl/util/Texts.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"
#include "fl/widget/window/WinManager.h"

namespace fl {

namespace {

// Passes everything on to two observers, either of which may be null.
class BothObservers : public Object, public WSObserver
{
    CLASS_NAME(BothObservers, Object, "quorvane.fl.gui.vs.action.BothObservers")
public:
    BothObservers(const Observer& first, const Observer& second) : observers_{first, second} {}

    void notify(const Text& name, const Value& body) override
    {
        // The order is that of the constructor: the observer that came with the field hears a
        // message before the editor or the action itself.
        for (const Observer& observer : observers_) {
            if (observer)
                observer->notify(name, body);
        }
    }

private:
    const Observer observers_[2];
};

struct TreeActions final : CalculationActions
{
    IRef<IMenuAction> newField(const CalculatedField& field) override
    {
        return make<CalculationAction>(false, field);
    }
    IRef<IMenuAction> editField(const CalculatedField& field) override
    {
        return make<CalculationAction>(true, field);
    }
    IRef<IMenuAction> removeField(const CalculatedField& field) override
    {
        return make<RemoveCalcAction>(field);
    }
};

// Asks for what a field can be calculated from. Who chooses the action again before the answer has come asks
// the same, so its dialog opens once.
class ColumnsQuestion : public GetColumnSelectionEvent
{
public:
    ColumnsQuestion(const Text& table, const Text& object, const Ref<AssetEntry>& entry)
        : GetColumnSelectionEvent(table, false, true, true, object), entry_(entry)
    {}

    // The id alone doesn't tell two fields of a table apart, as the field isn't passed to the
    // base; hence the entries are compared as well.
    bool equals(const Value& other) const override
    {
        const auto question = other.object<ColumnsQuestion>();
        return question && question->getID() == getID() && entry_->equals(question->entry_);
    }

private:
    const Ref<AssetEntry> entry_;
};

Value argument(const Value& arguments, int index)
{
    const Ref<ValueList> list = arguments.list();
    return list && index < list->size() ? list->at(index) : Value();
}

bool says(const AssetEntry& entry, const Text& property)
{
    return entry.getObjProperty(property) == u"true";
}

bool isOfAggregates(const Ref<DataRef>& ref)
{
    const auto* field = as<CalculateRef>(ref);
    // True for a calculated field that is computed from aggregates rather than from detail.
    // Sorting the columns keeps such fields out of what a formula can use.
    return field && !field->isBaseOnDetail();
}

// The sheet that is in front when its tree offers the action. When the answer comes, another sheet may be in
// front.
Weak<Object> sheetOf(const CalculatedField& field)
{
    return field.context ? field.context->getCurrentContext().object() : nullptr;
}

}  // namespace

// The three lists are made once and from then on emptied and refilled in place, since openEditor
// hands columns_ and aggregates_ on to the editor.
CalculationAction::CalculationAction(bool edit, const CalculatedField& field)
    : AnalyzerAction(edit ? Text(u"Edit") : Text(u"New Calculated Field")),
      edit_(edit),
      context_(field.context),
      sheet_(sheetOf(field)),
      entry_(field.entry),
      vsname_(field.objectName),
      observer_(field.observer.object()),
      cubeMeasures_(field.cubeMeasures),
      dimtype_(field.isDimension),
      columns_(make<ColumnSelection>()),
      aggregates_(make<ColumnSelection>()),
      allcolumns_(make<ColumnSelection>())
{}

void CalculationAction::install()
{
    static TreeActions actions;
    CalculationActions::install(&actions);
}

Text CalculationAction::tableName() const
{
    return RemoveCalcAction::getTableName(sourceEntry(), fieldEntry());
}

Text CalculationAction::formerName() const
{
    return edit_ ? RemoveCalcAction::getNameFromPath(entry_->getPath()) : Text();
}

void CalculationAction::actionPerformed(Event*)
{
    if (!context_)
        return;
    // Measures of a cube need no list of columns, so their dialog opens at once; otherwise the
    // work goes on in notify.
    if (RemoveCalcAction::isCube(sourceEntry(), fieldEntry()))
        openMeasureDialog();
    else
        send(make<ColumnsQuestion>(tableName(), vsname_, entry_), this);
}

void CalculationAction::send(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (auto* sheet = as<GridContext>(sheet_.get()))
        sheet->fireAssetEvent(event, observer);
}

void CalculationAction::notify(const Text& name, const Value& body)
{
    // An OK closes the measure dialog, as win_ is set only where that is opened. Such a message
    // then ends at the test below, because it carries no columns.
    if (name == ZandleConstants::LEVEL_MESSAGE && win_ && looseEquals(body, ZandleConstants::OK))
        win_.lock()->popDown();

    const auto selection = body.object<ColumnSelection>();
    if (name != ZandleConstants::DATA_MESSAGE || !selection || !context_ || !sheet_)
        return;
    sqlMergeable_ = selection->getProperty(u"sqlMergeable") == u"true";
    // An answer may come again for the same action, so what the last one left is cleared before
    // the lists are filled.
    for (const Ref<ColumnSelection>& list : {columns_, aggregates_, allcolumns_})
        list->removeAllAttributes();
    calcFieldsGroup_.clear();
    distribute(*selection);
    // A new field gets its kind from the dialog for the name, an existing one from its entry.
    // Whatever isn't marked as based on detail counts as an aggregate.
    if (!edit_)
        return askForName();
    isAggregate_ = !says(*entry_, u"basedOnDetail");
    openEditor(formerName());
}

void CalculationAction::distribute(const ColumnSelection& selection)
{
    for (const Ref<DataRef>& ref : *selection.getAttributes()) {
        const auto* summed = as<XAggregateRef>(ref);
        // Aggregates go into aggregates_ alone, so their names don't count as taken. One that sums
        // up a field of aggregates is left out entirely.
        if (summed || as<AggregateRef>(ref)) {
            if (!summed || !isOfAggregates(summed->getDataRef()))
                aggregates_->addAttribute0(ref);
            continue;
        }
        // A plain column lands in columns_ and allcolumns_. A calculated field of aggregates skips
        // columns_: it can't be used in a formula, but its name is taken and is also listed in
        // calcFieldsGroup_.
        if (!isOfAggregates(ref))
            columns_->addAttribute(ref);
        if (as<CalculateRef>(ref))
            calcFieldsGroup_.push_back(ref->getName());
        allcolumns_->addAttribute(ref);
    }
}

bool CalculationAction::refusesAsDuplicate(const Text& name) const
{
    // Case is ignored: with a column Profit, PROFIT is refused. The field's own old name is
    // skipped, so Total can be renamed to total while it is edited.
    const auto hasName = [&](const Ref<DataRef>& column) {
        return column->getName() != formerName() &&
               column->getName().view().compare(name.view(), Qt::CaseInsensitive) == 0;
    };
    const List<Ref<DataRef>>& taken = allcolumns_->getAttributes();
    if (name == formerName() || std::none_of(taken->begin(), taken->end(), hasName))
        return false;
    AlertManager::alert(ContextManager::getString(u"Duplicate Name"));
    return true;
}

// ---- The name and the formula.

void CalculationAction::askForName()
{
    const Ref<CreateCalcDialog> dialog =
        as<CreateCalcDialog>(WinManager::showWindow(context_->getRoot().get(), true, CreateCalcDialog::kClass,
                                                    ContextManager::getString(u"Calculated Field")));
    dialog->refreshInputDialog(calcFieldsGroup_);
    // A duplicate leaves the dialog open, so this event can come several times until a name is
    // accepted or the user cancels.
    dialog->listen(InputNameEvent::NAME_OK,
                   Handler(this, u"name",
                           [this, asked = dialog.get()](Event& answer) {
                               nameGiven(*asked, dynamic_cast<InputNameEvent&>(answer));
                           }),
                   {.keep = true});
}

void CalculationAction::nameGiven(CreateCalcDialog& dialog, const InputNameEvent& answer)
{
    if (!answer.canceled && refusesAsDuplicate(answer.name))
        return;
    // Read before the window is destroyed, as the choice lives in the dialog.
    isAggregate_ = dialog.aggregate();
    WinManager::destroyWindow(&dialog);
    if (!answer.canceled && context_)
        openEditor(answer.name);
}

void CalculationAction::openEditor(const Text& name)
{
    const auto formula = make<FormulaField>(name);
    formula->setScript(edit_ ? entry_->getObjProperty(u"script") : Text(u""));
    // An edited field keeps its type. A new one starts as a number if it is computed from
    // aggregates and as text otherwise.
    formula->setDataType(edit_          ? entry_->getObjProperty(u"dtype")
                         : isAggregate_ ? Text(u"double")
                                        : Text(u"string"));
    if (edit_ && says(*entry_, u"isSQL"))
        formula->setFormulaType(FormulaField::SQL);

    // Works on a copy: the edited field is removed from what is offered, lest its formula refer to
    // itself, and the action's own list must not lose it.
    const List<Ref<DataRef>> offered = (isAggregate_ ? aggregates_ : columns_)->getAttributes()->copy();
    std::erase_if(offered->items(), [&](const Ref<DataRef>& ref) { return edit_ && ref->getName() == name; });
    const auto fields = make<FieldItemList>();
    fields->addFields(u"Table", offered);

    // While the editor is open, these callbacks keep the action alive.
    const Ref<CalculationAction> self = this;
    // Takes the formula, an observer and the flag for checking, in this order. It serves as both
    // finish and check below, and returns false when the first argument is no formula or its name
    // is refused.
    const auto finished = make<platform::Call>([self](const Value& given) -> Value {
        const auto edited = argument(given, 0).object<FormulaField>();
        return edited &&
               self->finish(*edited, Observer(argument(given, 1).object()), argument(given, 2).flag());
    });
    const auto changeAggregate = make<platform::Call>([self](const Value& given) {
        self->send(make<ModifyAggregateFieldEvent>(self->tableName(), argument(given, 0), argument(given, 1),
                                                   self->vsname_),
                   Observer(argument(given, 2).object()));
        return Value();
    });
    const auto updateAggregates = make<platform::Call>([self](const Value& given) {
        if (const auto selection = argument(given, 0).object<ColumnSelection>()) {
            self->aggregates_->removeAllAttributes();
            self->distribute(*selection);
        }
        return Value();
    });

    FormulaManager::showFormulaWindow(context_->getRoot().get(), {.availableFields = fields,
                                                                  .formula = formula,
                                                                  .finish = finished,
                                                                  .changeAggregate = changeAggregate,
                                                                  .updateAggregates = updateAggregates,
                                                                  .check = finished,
                                                                  .aggregateOnly = isAggregate_,
                                                                  .columns = columns_,
                                                                  .aggregates = aggregates_,
                                                                  .sqlMergeable = sqlMergeable_,
                                                                  .isNewExpression = !edit_,
                                                                  .context = IRef<GridContext>(sheet_.get()),
                                                                  .createCalcField = true});
}

bool CalculationAction::finish(const FormulaField& formula, const Observer& editor, bool checks)
{
    if (!context_ || refusesAsDuplicate(formula.getName()))
        return false;
    const auto expression = make<ExpressionRef>(Text(), formula.getName());
    expression->setExpression(formula.getScript());
    const auto field = make<CalculateRef>(expression);
    field->setSQL(formula.getFormulaType() == FormulaField::SQL);
    field->setDataType(formula.getDataType());
    field->setBaseOnDetail(!isAggregate_);

    const bool checksTrap = checks && edit_ && isOfLogicalModel(*entry_);
    // The two flags say that nothing is removed and whether the field is new; RemoveCalcAction
    // sends true and false in their place.
    send(make<ModifyCalculateFieldEvent>(tableName(), field, false, !edit_, formerName(), vsname_, checksTrap,
                                         dimtype_),
         make<BothObservers>(Observer(observer_.lock()), editor));
    // Says only that the name was accepted and the field passed on; the outcome reaches the
    // observers later.
    return true;
}

// ---- The measures of a cube.

void CalculationAction::openMeasureDialog()
{
    const Text path = tableName() + u"/Measure";
    const auto window = make<RemoteWindow>(u"/quorvane/fl/gui/vs/dialog/CreateMeasureDialog",
                                           ContextManager::getString(u"Create Measure"));
    window->setProperty(u"__vsName__", vsname_);
    window->setProperty(u"__context__", context_.lock());
    // The action observes the dialog as well, since notify closes the window on an OK.
    window->setProperty(u"__observer__", make<BothObservers>(Observer(observer_.lock()), this));
    window->setProperty(u"__vsPath__", path);
    window->setProperty(u"__vstableName__", tableName());
    window->setProperty(u"__vsNodes__", cubeMeasures_);
    if (edit_)
        window->setProperty(u"__calcRef__", editedMeasure(path));
    win_ = window;
    window->popUp(context_->getRoot().get());
}

Ref<CalculateRef> CalculationAction::editedMeasure(const Text& path) const
{
    // Rebuilds the measure from the path and the texts in its entry. The type is set on both the
    // expression and the field around it.
    const auto expression = make<ExpressionRef2>(path, formerName());
    expression->setExpression2(entry_->getObjProperty(u"script"));
    expression->setDataType(entry_->getObjProperty(u"dtype"));
    const auto measure = make<CalculateRef>(expression);
    measure->setDataType(expression->getDataType());
    measure->setSQL(says(*entry_, u"isSQL"));
    measure->setBaseOnDetail(says(*entry_, u"basedOnDetail"));
    return measure;
}

// ---- Removing.

RemoveCalcAction::RemoveCalcAction(const CalculatedField& field)
    : AnalyzerAction(u"Remove"),
      sheet_(sheetOf(field)),
      entry_(field.entry),
      vsname_(field.objectName),
      observer_(field.observer.object())
{}

void RemoveCalcAction::actionPerformed(Event*)
{
    // The reference to itself keeps the action alive until the user answers. The sheet is looked
    // up only then, as it may have been closed while the question was open.
    const auto remove = [self = Ref<RemoveCalcAction>(this), this](int answer) {
        auto* sheet = as<GridContext>(sheet_.get());
        if (answer != Answer::YES || !sheet)
            return;
        sheet->fireAssetEvent(make<ModifyCalculateFieldEvent>(getTableName({}, entry_), Value(), true, false,
                                                              entry_->getObjProperty(u"attribute"), vsname_),
                              Observer(observer_.lock()));
    };
    AlertManager::confirm(ContextManager::getString(u"common.composition.tree.deleteCalField"), false,
                          remove);
}

bool RemoveCalcAction::isCube(const Ref<AssetEntry>& source, const Ref<AssetEntry>& field)
{
    return source ? Tool::couldCreateCubeMeasure(source) : field && Tool::couldEditCubeMeasure(field);
}

Text RemoveCalcAction::getTableName(const Ref<AssetEntry>& source, const Ref<AssetEntry>& field)
{
    // A measure is in a folder of its cube.
    if (isCube(source, field)) {
        // The last part of the parent path is dropped, so a parent of Sales/Measures gives Sales.
        return AbstractAssembly::CUBE_VS +
               (source ? source->getPath() : Text(field->getParentPath().string().section(u'/', 0, -2)));
    }
    const Ref<AssetEntry>& entry = source ? source : field;
    if (!entry)
        return {};
    // The table is preferred to the assembly, and the first that yields a name wins.
    for (const Text& property : {Text(u"table"), Text(u"assembly")}) {
        if (const Text name = getNameFromPath(entry->getObjProperty(property)); name.isFilled())
            return name;
    }
    // Only a source falls back on its own path; a field without either property yields an empty
    // name.
    return source && (source->isTable() || source->isLogicModel()) ? getNameFromPath(source->getPath())
                                                                   : Text();
}

Text RemoveCalcAction::getNameFromPath(const Text& path)
{
    // Sales/Orders gives Orders, and Orders stays as it is, but a path that ends in a slash gives
    // an empty name.
    const Text trimmed = Tool::trimString(path);
    return trimmed.isFilled() ? Text(trimmed.string().section(u'/', -1)) : trimmed;
}

}  // namespace fl
