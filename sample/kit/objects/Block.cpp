/*
 * Writes a stretch of table rows in the client's format and supplies the standard looks of cells.
 * The cells go out first and refer to looks, paths and lists of links by index; those lists fill
 * up while the cells are written, so they can only follow afterwards. The looks build on one
 * another: a change to that of a plain cell reaches totals and headers too.
 */
#include "sample/kit/objects/Block.h"

namespace sample {

namespace {

// The index of a thing in a list. Cells refer to what they share by that.
template <class Thing>
qsizetype share(QList<Thing>& list, const Thing& thing)
{
    // Things that compare equal share one entry. The list only grows at its end, so an index stays
    // valid once it is written. With two looks there from the start, the first look unlike either
    // gets 2.
    if (!list.contains(thing))
        list << thing;
    return list.indexOf(thing);
}

}  // namespace

void Block::write(Bytes& bytes, double scale) const
{
    // The client uses the first two formats for rows that it has changed itself.
    QList<Look> looks = {editedLook(cellLookOf({})), addedLook(cellLookOf({}))};
    QList<Path> paths;
    QList<Pairs> links;

    bytes.int32(names.size()).int32(std::ssize(cells)).int32(start);
    // Only the block that starts the table carries the names.
    for (qsizetype column = 0; start == 0 && column < names.size(); ++column)
        bytes.present().text(names[column]);
    for (const std::vector<Cell>& row : cells)
        bytes.int32(row.empty() ? 1 : row.front().lines);

    // The client is told rows times names, so each row must have a cell for every name, even where
    // a merged cell covers it: 3 rows under 4 names make 12.
    bytes.int32(std::ssize(cells) * names.size());
    for (qsizetype row = 0; row < std::ssize(cells); ++row) {
        for (qsizetype column = 0; column < names.size(); ++column) {
            const Cell& cell = cells[row][column];
            // Rows count from the top of the whole table: with a start of 100, the third row here
            // is 102.
            bytes.int32(start + row).int16(column).flag(cell.value.has_value());
            bytes.int16(share(looks, cell.look)).int16(share(paths, cell.path));
            if (cell.links.empty())
                bytes.absent();
            else
                bytes.present().int16(share(links, cell.links)).int16(0);
            if (cell.span == QSize(1, 1))
                bytes.absent();
            else
                bytes.present().int16(cell.span.width()).int16(cell.span.height());
            bytes.flag(cell.isPicture).flag(cell.isMarkup).present().longText(cell.text);
            if (cell.value)
                bytes.byte(2).text(*cell.value);
            else
                bytes.byte(1);
            bytes.absent().text(cell.drill);
        }
    }

    bytes.int32(looks.size());
    for (qsizetype i = 0; i < looks.size(); ++i)
        looks[i].write(bytes.int32(i), scale);
    bytes.int32(paths.size());
    for (qsizetype i = 0; i < paths.size(); ++i)
        paths[i].write(bytes.int32(i));
    // Unlike all others, this flag means "present".
    bytes.flag(true).int32(links.size());
    for (qsizetype i = 0; i < links.size(); ++i) {
        bytes.int32(i).int32(std::ssize(links[i]));
        for (const auto& [label, link] : links[i])
            bytes.text(label).text(link).absent();
    }
    bytes.absent();
    for (qsizetype column = 0; column < names.size(); ++column)
        bytes.int32(kThinLine).int32(colour::kHairline);
}

Look cellLookOf(const Field& field)
{
    return {.size = 13,
            .align = (field.isNumber()  ? Look::Right
                      : field.isCentred ? Look::Centre
                                        : Look::Left) |
                     Look::Middle,
            .lines = Look::Below,
            .lineColour = colour::kHairline};
}

Look headerLookOf(const Field& field)
{
    Look look = totalLookOf(field);
    look.size = 12;
    look.ink = colour::kQuiet;
    return look;
}

Look totalLookOf(const Field& field)
{
    Look look = cellLookOf(field);
    look.isBold = true;
    look.ground = 0xF8FAFB;
    return look;
}

Look editedLook(Look look)
{
    look.ground = 0xFFF8E6;
    return look;
}

Look addedLook(Look look)
{
    look.ground = 0xE8F4EE;
    return look;
}

}  // namespace sample
