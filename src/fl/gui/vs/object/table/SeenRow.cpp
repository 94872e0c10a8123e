#include "fl/gui/vs/object/table/SeenRow.h"

#include <algorithm>

namespace fl {

std::optional<int> SeenRow::findIn(const RowTexts& now, bool areSameRecords) const
{
    const RowTexts& before = seen ? *seen : now;
    const auto record = before.find(number), there = now.find(number);
    if (record == before.end())
        return {};
    const auto reads = [](const std::vector<Text>& texts) {
        return [&texts](const auto& row) { return row.second == texts; };
    };
    // Of several rows with these texts, each keeps its place among them, unless there are more or fewer now.
    const auto isLike = reads(record->second);
    if (there != now.end() && isLike(*there) &&
        std::ranges::count_if(now, isLike) != std::ranges::count_if(before, isLike))
        return number;
    auto place = std::count_if(before.begin(), record, isLike);
    const auto found =
        std::ranges::find_if(now, [&](const auto& row) { return isLike(row) && place-- == 0; });
    if (found != now.end())
        return found->first;

    // Either its texts have changed, or it has gone and another record has its number now.
    if (!areSameRecords || there == now.end())
        return {};
    const auto isNew = reads(there->second);
    return std::ranges::count_if(now, isNew) > std::ranges::count_if(before, isNew) ? std::optional(number)
                                                                                    : std::nullopt;
}

}  // namespace fl
