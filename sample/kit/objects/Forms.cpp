/*
 * Keeps the edits of a form as rows of text on the object and turns them into SQL when they are to
 * be saved. Editing, adding and deleting start from a copy of what draftOf returns, check the
 * request, change the copy and store it whole, so a throw leaves the earlier draft as it was. The
 * number and the mark close each row, which is why code reaches them from the end and columns from
 * the start. savesOf works from the kept draft and the remembered deletions alone, and hands back
 * its writes for the caller to run.
 */
#include "sample/kit/objects/Forms.h"

#include "sample/kit/objects/Inputs.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// A row of a draft consists of the texts of its cells, its number in the table, which a new row doesn't have,
// and a mark: this one, or the numbers of its edited cells.
const QString kAdded = u"added"_s;

// Counts from the end, so it works for any number of columns. Empty for an added row.
QString idOf(const QStringList& row)
{
    return row[row.size() - 2];
}

QList<QStringList> storedRows(const Sheet& sheet, const Object& form)
{
    Listing listing = listingOf(sheet, form);
    // The rowid is asked for behind the fields and an empty mark is appended below, which gives
    // the layout of a draft: "Ann", "5", "7", "" for row 7.
    listing.query = select(sheet, form, listing.fields + Fields{{{}, u"rowid"_s}}, conditionOf(sheet, form));
    QList<QStringList> rows;
    for (const QVariantList& row : listing.rows(sheet.data))
        rows << QVariant(row).toStringList() + QStringList(QString());
    return rows;
}

QList<QStringList> draftOf(const Sheet& sheet, const Object& form)
{
    if (hasDraft(form))
        return form.keptRows("draft");
    // Edits name a row by its place, so they must count in the rows that were last sent. A fresh
    // query could give others in the meantime.
    const auto sent = sheet.sentRows.find(form.name);
    return sent == sheet.sentRows.end() ? storedRows(sheet, form) : *sent;
}

void keepDraft(Object& form, const QList<QStringList>& draft)
{
    form.keepRows("draft", draft);
    // A flag of its own, because a draft whose rows were all deleted is empty but still a draft.
    form.keepText("changed", true);
}

void check(const Object& form, bool isValid)
{
    if (!isValid || !(form.is(Kind::Form, Kind::Embedded)))
        throw Fault{u"%1 can't be changed there."_s.arg(form.name)};
}

}  // namespace

Cells formCellsOf(const Sheet& sheet, const Object& form)
{
    const Fields fields = form.fields("column");
    Cells cells;
    for (const QStringList& row : draftOf(sheet, form)) {
        std::vector<Cell>& line = cells.emplace_back();
        for (const Field& field : fields) {
            // The cells written so far give the column, so exactly one cell has to be pushed for
            // each field.
            const QString text = row[std::ssize(line)];
            const Look look = cellLookOf(field);
            Cell cell{text.isEmpty() ? text : field.show(text),
                      row.back() == kAdded   ? addedLook(look)
                      : row.back().isEmpty() ? look
                                             : editedLook(look),
                      {Path::Detail, field.name}};
            // A cell with an editor carries its raw text instead of the formatted one, and a
            // secret goes out empty.
            if (!field.editor.isEmpty())
                cell.value = field.format == u"secret" ? QString() : text;
            line.push_back(std::move(cell));
        }
    }
    return cells;
}

void readRows(Sheet& sheet, const Object& form)
{
    sheet.sentRows[form.name] = storedRows(sheet, form);
}

bool hasDraft(const Object& form)
{
    return !form.kept("changed").isEmpty();
}

Rows draftRows(const Object& form)
{
    Rows rows;
    // The rows come out whole, with number and mark at their end. Empty texts become null values.
    for (const QStringList& row : form.keptRows("draft")) {
        QVariantList& cells = rows.emplace_back();
        for (const QString& text : row)
            cells << (text.isEmpty() ? QVariant() : text);
    }
    return rows;
}

void dropDraft(Object& form)
{
    // All three go together: deletions left behind would turn into DELETE queries at the next
    // save.
    for (const char* key : {"draft", "changed", "deleted"})
        form.keep(key, {});
}

void sortDraft(Object& form, qsizetype column, bool isDescending)
{
    QList<QStringList> draft = form.keptRows("draft");
    // Numbers compare by value, so 9 comes before 10. Texts that aren't numbers count as 0 and are
    // then ordered as text. Descending swaps the operands instead of reversing the result, so
    // equal rows keep their order both ways.
    const auto keyOf = [&](const QStringList& row) { return std::pair(row[column].toDouble(), row[column]); };
    std::ranges::stable_sort(draft, [&](const auto& a, const auto& b) {
        return isDescending ? keyOf(b) < keyOf(a) : keyOf(a) < keyOf(b);
    });
    form.keepRows("draft", draft);
}

void editCell(const Sheet& sheet, Object& form, int row, qsizetype column, const QString& text)
{
    QList<QStringList> draft = draftOf(sheet, form);
    const Field field = form.fields("column").value(column);
    // Has to pass before the draft is indexed with the row below.
    check(form, row >= 0 && row < draft.size() && !field.editor.isEmpty());
    // In an embedded table, editing starts with the formatted number.
    const bool isAsShown = form.is(Kind::Embedded) && field.isNumber();
    // For example, "€1,234" becomes "1234".
    const QString typed = isAsShown ? QString(text).remove(u'€').remove(u',') : text;
    draft[row][column] = checkedValue(sheet, form, field.editor, typed).toString();
    // Editing column 2 and then column 0 makes the mark " 2 0". An added row keeps its mark, since
    // all its editable cells are written anyway.
    if (QString& mark = draft[row].back(); mark != kAdded)
        mark += u' ' + QString::number(column);
    keepDraft(form, draft);
}

void addRow(const Sheet& sheet, Object& form, int row)
{
    QList<QStringList> draft = draftOf(sheet, form);
    check(form, form.is(Kind::Form));
    QStringList cells;
    for (const Field& field : form.fields("column"))
        cells << (field.editor == u"boolean" ? u"false"_s : QString());
    // A place out of range becomes the nearest end. The number stays empty, which tells deleteRow
    // that the table doesn't know this row.
    draft.insert(std::clamp<qsizetype>(row, 0, draft.size()), cells << QString() << kAdded);
    keepDraft(form, draft);
}

void deleteRow(const Sheet& sheet, Object& form, int row)
{
    QList<QStringList> draft = draftOf(sheet, form);
    check(form, form.is(Kind::Form) && row >= 0 && row < draft.size());
    // Only a stored row needs a DELETE later. An added one is gone once it leaves the draft.
    if (const QString id = idOf(draft.takeAt(row)); !id.isEmpty())
        form.keep("deleted", form.kept("deleted") << id);
    keepDraft(form, draft);
}

Saves savesOf(const Sheet& sheet, const Object& form)
{
    const QString table = form.get("from");
    Saves saves;
    for (const QString& id : form.kept("deleted"))
        saves.queries << Query{u"DELETE FROM %1 WHERE rowid = ?"_s.arg(table), {id.toLongLong()}};
    const Fields fields = form.fields("column");
    for (const QStringList& row : form.keptRows("draft")) {
        if (row.back().isEmpty())
            continue;
        const bool isNew = row.back() == kAdded;
        // The leading space of the mark yields an empty first part, which matches no column.
        const QStringList edited = row.back().split(u' ');
        Fields written;
        QVariantList values;
        for (qsizetype column = 0; column < fields.size(); ++column) {
            if (fields[column].editor.isEmpty() || !(isNew || edited.contains(QString::number(column))))
                continue;
            written << fields[column];
            values << checkedValue(sheet, form, fields[column].editor, row[column]);
        }
        if (isNew) {
            // Never the number of a row that was deleted, since somebody may still be editing that one.
            constexpr qlonglong kBehindAll = 1'000'000'000'000;
            // The first placeholder takes the rowid, and each value adds another: two values give
            // "?, ?, ?".
            saves.queries << Query{u"INSERT INTO %1 (rowid, %2) VALUES (?%3)"_s.arg(
                                       table, sqlOf(written), u", ?"_s.repeated(values.size())),
                                   QVariantList{kBehindAll + Object::newId()} + values};
            continue;
        }
        const qlonglong id = idOf(row).toLongLong();
        // Reads the present values of just the columns that are about to be overwritten, for the
        // reset.
        const Rows stored =
            sheet.data.run({u"SELECT %1 FROM %2 WHERE rowid = ?"_s.arg(sqlOf(written), table), {id}});
        if (stored.isEmpty())
            throw Fault{u"Nothing is stored, since somebody else has deleted the row \"%1\"."_s.arg(row[0])};
        // mid(2) cuts the leading comma and space: ", ?, ?" becomes "?, ?".
        const QString update = u"UPDATE %1 SET (%2) = (%3) WHERE rowid = ?"_s.arg(
            table, sqlOf(written), u", ?"_s.repeated(values.size()).mid(2));
        saves.queries << Query{update, values << id};
        // The same statement with the former values undoes the edit. Inserts and deletions get no
        // reset.
        saves.resets << Query{update, stored[0] + QVariantList{id}};
    }
    return saves;
}

}  // namespace sample
