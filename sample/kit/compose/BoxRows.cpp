/*
 * Writes the rows of a listing into an answer, block by block, as a command with a binary form
 * next to it. `show` fetches one block, and the first block also brings the descriptions of the
 * columns. `showCount` reports the total separately. The helpers append to the same `Bytes` one
 * after the other, so the order of their calls is the format itself.
 */
#include "sample/kit/compose/BoxRows.h"

#include "sample/kit/objects/Tables.h"

namespace sample {

namespace {

void writeColumnRef(Bytes& bytes, const Field& field, const Column& column)
{
    // Each optional part follows a flag. The view of the column comes last.
    bytes.int32(column.width).flag(!column.isHidden).flag(true).flag(true).text(field.dataType());
    if (column.isComputed)
        bytes.text("quorvane.uql.erm.ExpressionRef")
            .absent()
            .present()
            .text(field.name)
            .text(column.formula)
            .int32(0);
    else
        bytes.text("quorvane.uql.erm.AttributeRef").absent().text(field.name).int32(0).absent(2);
    bytes.text("").absent(3);
}

void writeColumns(Bytes& bytes, const QString& name, const Listing& listing, const QList<Column>& columns)
{
    bytes.text("list").int32(listing.fields.size());
    // There may be fewer columns than fields: `value` then gives a default `Column` instead of
    // reading past the end.
    for (qsizetype column = 0; column < listing.fields.size(); ++column) {
        const Field& field = listing.fields[column];
        writeColumnRef(bytes.flag(true).text(name).text(field.name).flag(false).present(), field,
                       columns.value(column));
        // The column that sorts is described a second time, after its direction: 2 for descending,
        // 1 for ascending. The others only mark this part as absent.
        if (column == listing.sortedBy)
            writeColumnRef(
                bytes.present().int32(listing.isDescending ? 2 : 1).text("quorvane.uql.asset.ColumnRef"),
                field, columns.value(column));
        else
            bytes.absent();
        bytes.absent(2).text("");
    }
}

// Rows come without a header, since the columns bring their names along.
void writeRows(Bytes& bytes, const Fields& fields, const Rows& rows)
{
    bytes.int32(rows.size()).int32(fields.size());
    for (const Field& field : fields)
        bytes.text(field.dataType());
    bytes.absent();
    for (const QVariantList& row : rows) {
        // The fields set the width, so a row must have at least as many values as there are
        // fields.
        for (qsizetype column = 0; column < fields.size(); ++column)
            bytes.longText(fields[column].show(row[column]));
    }
}

}  // namespace

void BoxRows::show(Answer& answer, Database& data, int start) const
{
    // The client counts from 1, the listing from 0: a start of 201 skips 200 rows. Zero and
    // negative starts are treated as 1.
    start = std::max(start, 1);
    const Rows rows = listing.rows(data, start - 1, kBlockRows);
    // Only a full first block is marked as not completed, because more rows may follow it. A short
    // one already holds everything.
    const Element command =
        baseCommand("LoadTableData", {{"__ID__", sheet},
                                      {"name", name},
                                      {"mode", mode},
                                      {"start", start},
                                      {"num", rows.size()},
                                      {"completed", start > 1 || rows.size() < kBlockRows}});
    Bytes form = binaryKeys(command);
    if (start == 1)
        writeColumns(form.present(), name, listing, columns);
    else
        form.absent();
    writeRows(form.present(), listing.fields, rows);
    answer.add(command, form);
}

void BoxRows::showCount(Answer& answer, Database& data) const
{
    answer.add(baseCommand(
        "LoadTableDataCount",
        {{"__ID__", sheet}, {"name", name}, {"count", listing.count(data)}, {"completed", true}}));
}

}  // namespace sample
