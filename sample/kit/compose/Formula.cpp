#include "sample/kit/compose/Formula.h"

#include "sample/kit/sheet/Field.h"
#include "sample/kit/wire/Fault.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Operators and functions as they are typed, and as they are written in SQL. Without the factor, SQL would
// round down the quotient of whole numbers.
const std::pair<QString, QString> kWords[] = {
    {u"year("_s, u"strftime('%Y', "_s}, {u"floor("_s, u"floor("_s}, {u"/"_s, u"* 1.0 /"_s}};

const std::pair<QString, QString>* wordAt(QStringView text)
{
    const auto word =
        std::ranges::find_if(kWords, [&](const auto& each) { return text.startsWith(each.first); });
    return word == std::end(kWords) ? nullptr : word;
}

// The blanks, number or sign at the start of a text; empty when there is something else.
QString signAt(QStringView text)
{
    static const QRegularExpression plain(u"\\A(\\s+|\\d+(\\.\\d+)?|[-+*()])"_s);
    return plain.match(text.toString()).captured();
}

// The column with the longest name that the text begins with.
const Column* columnAt(const Table& table, QStringView text)
{
    const Column* found = nullptr;
    for (const Column& column : table.columns) {
        if (text.startsWith(column.name) && (!found || found->name.size() < column.name.size()))
            found = &column;
    }
    return found;
}

// What stands for a column in a formula. The formula of a computed one may use all others.
Query valueOfColumn(QList<Column> columns, const QString& id)
{
    const auto column = std::ranges::find(columns, id, &Column::id);
    if (column == columns.end())
        throw Fault{u"A column can't be computed from itself."_s};
    if (!column->isComputed)
        return {id};
    const QString formula = column->formula;
    columns.erase(column);
    const Query value = valueOf(columns, formula);
    return {u'(' + value.sql + u')', value.values};
}

}  // namespace

QString formulaOf(const Table& table, const QString& typed)
{
    QString formula;
    QStringView rest = typed;
    while (!rest.isEmpty()) {
        const Column* column = columnAt(table, rest);
        const auto* word = wordAt(rest);
        const QString taken = column ? column->name : word ? word->first : signAt(rest);
        const QString kept = column ? column->id() : taken;
        // Two parts that touch could be read as one.
        const bool touches = !formula.isEmpty() && formula.back().isDigit() && !kept.isEmpty() &&
                             kept.front().isLetterOrNumber();
        if (taken.isEmpty() || touches)
            throw Fault{
                u"The sample server computes with columns, numbers, + - * / ( ), year(...) and "
                "floor(...), but not with \"%1\"."_s.arg(rest)};
        rest = rest.sliced(taken.size());
        const bool isInYear = formula.trimmed().endsWith(u"year(") && rest.trimmed().startsWith(u')');
        if (column && !(isInYear ? column->format == u"date" : Field{{}, {}, column->format}.isNumber()))
            throw Fault{u"%1 doesn't hold %2, so nothing is computed from it."_s.arg(
                column->name, isInYear ? u"dates"_s : u"numbers"_s)};
        formula += kept;
    }
    return formula;
}

QString typedOf(const Table& table, const QString& formula)
{
    static const QRegularExpression id(u"\\bc\\d+\\b"_s);
    QString named;
    qsizetype at = 0;
    for (auto ids = id.globalMatch(formula); ids.hasNext();) {
        const QRegularExpressionMatch match = ids.next();
        const auto column = std::ranges::find(table.columns, match.captured(), &Column::id);
        named += formula.sliced(at, match.capturedStart() - at) +
                 (column == table.columns.end() ? match.captured() : column->name);
        at = match.capturedEnd();
    }
    return named + formula.sliced(at);
}

Query valueOf(const QList<Column>& columns, const QString& formula)
{
    static const QRegularExpression id(u"\\Ac\\d+"_s);
    if (formula.isEmpty())
        return {u"NULL"_s};
    Query value;
    QStringView rest = formula;
    while (!rest.isEmpty()) {
        const auto* word = wordAt(rest);
        const QString column = id.match(rest.toString()).captured();
        const QString taken = word ? word->first : column.isEmpty() ? signAt(rest) : column;
        Query part = {word ? word->second : taken};
        if (!word && !column.isEmpty())
            part = valueOfColumn(columns, column);
        else if (taken.front().isDigit())
            part = {u"?"_s, {taken.toDouble()}};
        // Signs are separated by blanks, since two of them could begin a comment.
        value.sql += u' ' + part.sql;
        value.values << part.values;
        rest = rest.sliced(taken.size());
    }
    return value;
}

}  // namespace sample
