#include "sample/kit/compose/Formula.h"

#include "sample/kit/wire/Fault.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// As it is typed, and in SQL, which would cut the quotient of whole numbers.
const std::pair<QString, QString> kWords[] = {
    {u"year("_s, u"strftime('%Y', "_s}, {u"floor("_s, u"floor("_s}, {u"/"_s, u"* 1.0 /"_s}};

// The longest name that the text goes on with.
const Column* columnAt(const Table& table, QStringView text)
{
    const Column* found = nullptr;
    for (const Column& column : table.columns) {
        if (!column.isComputed && text.startsWith(column.name) &&
            (!found || found->name.size() < column.name.size()))
            found = &column;
    }
    return found;
}

}  // namespace

QString formulaOf(const Table& table, const QString& typed)
{
    static const QRegularExpression plain(u"\\A(\\s+|\\d+(\\.\\d+)?|[-+*()])"_s);
    QString formula;
    QStringView rest = typed;
    while (!rest.isEmpty()) {
        const auto word =
            std::ranges::find_if(kWords, [&](const auto& each) { return rest.startsWith(each.first); });
        const QString sign = plain.match(rest.toString()).captured();
        if (const Column* column = columnAt(table, rest)) {
            formula += column->id();
            rest = rest.sliced(column->name.size());
        } else if (word != std::end(kWords)) {
            formula += word->second;
            rest = rest.sliced(word->first.size());
        } else if (!sign.isEmpty()) {
            formula += sign;
            rest = rest.sliced(sign.size());
        } else {
            throw Fault{
                u"The sample server computes with columns, numbers, + - * / ( ), year(...) and "
                "floor(...), but not with \"%1\"."_s.arg(rest)};
        }
    }
    return formula;
}

QString typedOf(const Table& table, const QString& formula)
{
    static const QRegularExpression id(u"\\bc\\d+\\b"_s);
    QString typed = formula;
    for (const auto& [word, sql] : kWords)
        typed.replace(sql, word);
    QString named;
    qsizetype at = 0;
    for (auto ids = id.globalMatch(typed); ids.hasNext();) {
        const QRegularExpressionMatch match = ids.next();
        const auto column = std::ranges::find(table.columns, match.captured(), &Column::id);
        named += typed.sliced(at, match.capturedStart() - at) +
                 (column == table.columns.end() ? match.captured() : column->name);
        at = match.capturedEnd();
    }
    return named + typed.sliced(at);
}

}  // namespace sample
