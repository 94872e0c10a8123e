#pragma once

#include "fl/Platform.h"

#include <optional>
#include <vector>

namespace fl {

// What the user has entered into a field before, newest first. It is kept in the client's own store under its
// id, and read from there only once.
class InputHistory
{
public:
    static constexpr int MAX_ITEM_COUNT = 9;

    const Text& id() const { return id_; }
    void setId(const Text& id);

    // Adds a text, up to its first carriage return and without the blanks around it. A text with a line feed
    // is read back as two entries.
    void add(const Text& text);
    std::vector<Text> startingWith(const Text& text);

private:
    std::vector<Text>& entries();

    Text id_;
    std::optional<std::vector<Text>> entries_;
};

}  // namespace fl
