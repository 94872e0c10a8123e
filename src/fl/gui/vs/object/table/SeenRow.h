#pragma once

#include "fl/Platform.h"

#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace fl {

// The texts of a table's loaded rows, by the numbers of the rows.
using RowTexts = std::map<int, std::vector<Text>>;

// A row that the user has seen, and may have typed into. The server names rows only by their numbers, so when
// it sends them again, a record has to be found by its texts.
struct SeenRow
{
    int number = 0;
    // The rows among which it had this number; null when these are the present ones.
    std::shared_ptr<const RowTexts> seen = nullptr;

    // Finds the record in newer rows. If these are the same records as before, its own texts may have changed
    // meanwhile.
    std::optional<int> findIn(const RowTexts& now, bool areSameRecords) const;
};

}  // namespace fl
