#pragma once

#include "fl/data/vs/table/VSTableLens.h"

#include <map>

namespace fl {

// The formats that the cells of a table show: the server's, with the table's outer borders for cells at its
// edges. Cells that look alike share one, so that a cell that is scrolled mostly keeps the one it has.
class CellFormats
{
public:
    // What a cell's place adds to its own format.
    struct Place
    {
        bool isLeft = false;
        bool isRight = false;
        bool isBottom = false;
        // Whether the cell has a link that can be followed.
        bool isUnderlined = false;
        // The line under the table's last row. Set for the last row in sight.
        const VSTableLens::BottomBorder* lastLine = nullptr;
        // The format of the table's last column, for its right border. Set for the last column in sight.
        Ref<VSCompositeFormat> lastColumn = {};
    };

    // Forgets all, and takes the format of the table as a whole.
    void reset(const Ref<VSCompositeFormat>& table);
    // Never none.
    const Ref<VSCompositeFormat>& of(const Ref<VSCompositeFormat>& format, const Place& place);

private:
    using Key = std::tuple<const Object*, const Object*, int, std::int32_t, std::int32_t>;
    struct Entry
    {
        // Held, so that no other format gets the addresses of the key.
        Ref<VSCompositeFormat> source;
        Ref<VSCompositeFormat> lastColumn;
        Ref<VSCompositeFormat> shown;
    };

    void addBorders(VSCompositeFormat& format, const Place& place) const;

    Ref<VSCompositeFormat> table_;
    std::map<Key, Entry> entries_;
};

}  // namespace fl
