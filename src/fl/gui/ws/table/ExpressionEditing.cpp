#include "fl/gui/ws/table/ExpressionEditing.h"

#include "fl/control/Outcome.h"
#include "fl/control/ws/command/AnswerCommands.h"
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/BindingFields.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/adhoc/FieldItemList.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/dialog/FormulaManager.h"
#include "fl/gui/ws/table/WSPreviewTable.h"

namespace fl {

namespace {

Ref<ExpressionRef> expressionOf(const Ref<DataRef>& ref)
{
    const auto* column = dynamic_cast<const ColumnRef*>(ref.get());
    return column ? Value(column->getDataRef()).object<ExpressionRef>() : nullptr;
}

// An expression can use all fields but itself.
Ref<FieldItemList> fieldsOf(const WSDataTable& table, const ExpressionRef& edited)
{
    const auto fields = make<ListObject<Ref<DataRef>>>();
    for (const Ref<DataRef>& ref : *table.tableInfo().getPrivateColumnSelection()->getAttributes()) {
        const Ref<ExpressionRef> expression = expressionOf(ref);
        const auto* column = dynamic_cast<const ColumnRef*>(ref.get());
        if (expression && expression->getName() == edited.getName())
            continue;
        if (!expression && column && table.isCube())
            fields->add(make<ColumnRef>(
                make<AttributeRef>(Text(), column->getAlias().orElse(column->getAttribute()))));
        else
            fields->add(ref);
    }
    const auto folders = make<FieldItemList>();
    folders->addFields(u"Table", fields);
    return folders;
}

List<Text> variablesOf(const WSPane& pane)
{
    const auto names = make<ListObject<Text>>();
    for (const Ref<WSObject>& box : pane.getObjects()) {
        if (box->getType() == AssetConstants::VARIABLE_ASSET && box->getAssemblyInfo()->isVisible())
            names->add(box->getName());
    }
    return names;
}

// Until new infos come with the rows, the old ones name the column as the server now does: those that are
// shown, and those of events that waited for the answer.
void takeNewName(const WSDataTable& table, const Ref<ColumnInfo>& renamed, const Text& name)
{
    const Ref<ColumnSelection>& columns = table.tableInfo().getPrivateColumnSelection();
    if (!columns)
        return;
    const Text before = renamed->getName();
    for (const Ref<DataRef>& ref : *columns->getAttributes()) {
        const Ref<ColumnRef> column = Value(ref).object<ColumnRef>();
        if (!column || column->getName() != name)
            continue;
        for (const Ref<ColumnInfo>& info : table.getColumnInfo()) {
            if (info->getName() == before)
                info->setColumnRef(cloneOf(column));
        }
        renamed->setColumnRef(cloneOf(column));
        return;
    }
}

}  // namespace

void renameColumn(WSDataTable& table, const Ref<ColumnInfo>& column, const Text& name,
                  const Observer& observer)
{
    const auto event = make<RenameColumnEvent>(table.getName(), column, name);
    event->putFlag(u"IsPreviewTable", dynamic_cast<WSPreviewTable*>(&table));
    const auto ended = [&table, column, name](bool gotThrough) {
        if (gotThrough)
            takeNewName(table, column, name);
    };
    table.getContext()->fireAssetEvent(event, make<Outcome>(Callback<bool>(&table, ended), observer));
}

ExpressionEditing::ExpressionEditing(WSDataTable& table) : table_(&table) {}

WSPane* ExpressionEditing::pane() const
{
    return table_ ? table_->getContext() : nullptr;
}

void ExpressionEditing::begin(const Ref<ColumnInfo>& column)
{
    column_ = column;
    // Who presses again before the editor has come gets it once.
    if (!pane() || question_)
        return;
    const auto question = make<CheckMergeableEvent>(table_->getName());
    question_ = question.get();
    pane()->fireAssetEvent(question, Ref<ExpressionEditing>(this));
}

void ExpressionEditing::notify(const Text& name, const Value& body)
{
    const QStringView mark = CheckMergeableCommand::QUERY_MERGEABLE;
    const Text text = body.text();
    if (name == u"data" && text.view().startsWith(mark))
        open(text.view().mid(mark.size()) == u"true");
}

void ExpressionEditing::open(bool isMergeable)
{
    const Ref<ColumnRef>& column = column_->getColumnRef();
    const Ref<ExpressionRef> expression = expressionOf(column);
    if (!expression || !pane())
        return;
    FormulaRequest request;
    request.availableFields = fieldsOf(*table_.get(), *expression);
    request.formula = make<FormulaField>(column->getName());
    request.formula->setScript(expression->getExpression());
    request.formula->setDataType(column->getDataType());
    request.formula->setFormulaType(column->isSQL() ? Text(FormulaField::SQL) : Text(FormulaField::SCRIPT));
    // The editor outlives the header when the server sends the columns anew.
    const Ref<ExpressionEditing> self(this);
    request.finish = make<platform::Call>([self](const Value& arguments) {
        if (const auto field = arguments.list()->at(0).object<FormulaField>())
            self->finish(*field, Observer(arguments.list()->at(1).object()));
        return Value();
    });
    request.cancel = make<platform::Call>([self](const Value& arguments) {
        self->isNew_ |= arguments.list()->at(0) == Value(true);
        return Value();
    });
    request.treeEnableMark = listOf<Value>({true, true});
    request.sqlMergeable = isMergeable;
    request.isNewExpression = std::exchange(isNew_, false);
    request.isClosedByFinish = true;
    request.variables = variablesOf(*pane());
    request.tableMergeable = table_->tableInfo().isSQLMergeable();
    FormulaManager::showFormulaWindow(pane()->getAnalyzerContext()->getRoot().get(), request);
}

void ExpressionEditing::finish(const FormulaField& field, const Observer& editor)
{
    const Ref<ColumnRef> column = cloneOf(column_->getColumnRef());
    const Ref<ExpressionRef> expression = expressionOf(column);
    const bool isSQL = field.getFormulaType() == FormulaField::SQL;
    const bool isRenamed = field.getName() != column->getName();
    const bool isChanged = field.getScript() != expression->getExpression() || isSQL != column->isSQL() ||
                           field.getDataType() != column->getDataType();
    if (!pane() || !(isChanged || isRenamed))
        return FormulaManager::closeWindow();
    if (!isChanged)
        return renameColumn(*table_.get(), column_, field.getName(), editor);

    expression->setExpression(field.getScript());
    column->setSQL(isSQL);
    column->setDataType(field.getDataType());
    const auto event = make<EditExpressionOverEvent>(table_->getName(), column);
    if (isRenamed)
        event->putObject(u"newName", field.getName());
    pane()->fireAssetEvent(event, editor);
}

}  // namespace fl
