#pragma once

#include "fl/data/vs/table/VSTableLens.h"

#include <map>

namespace fl {

// The formats of a table's cells. They are those of the server, with the outer borders of the table added at
// its edges. Equal formats are shared, so that a cell usually keeps its format while the table scrolls.
class CellFormats
{
public:
    // What the format of a cell depends on besides the server's format.
    struct Place
    {
        bool isLeft = false;
        bool isRight = false;
        bool isBottom = false;
        // Whether the cell has a link that can be followed.
        bool isUnderlined = false;
        // The line below the last row of the table. Only set for the last visible row.
        const VSTableLens::BottomBorder* lastLine = nullptr;
        // The format of the last column of the table, from which the right border is taken. Only set for the
        // last visible column.
        Ref<VSCompositeFormat> lastColumn = {};
    };

    // Removes all formats, and sets that of the table as a whole.
    void reset(const Ref<VSCompositeFormat>& table);
    // The result is never null.
    const Ref<VSCompositeFormat>& of(const Ref<VSCompositeFormat>& format, const Place& place);

private:
    using Key = std::tuple<const Object*, const Object*, int, std::int32_t, std::int32_t>;
    struct Entry
    {
        // These are kept alive, so that their addresses stay unique.
        Ref<VSCompositeFormat> source;
        Ref<VSCompositeFormat> lastColumn;
        Ref<VSCompositeFormat> shown;
    };

    void addBorders(VSCompositeFormat& format, const Place& place) const;

    Ref<VSCompositeFormat> table_;
    std::map<Key, Entry> entries_;
};

}  // namespace fl
