#pragma once

#include <cstddef>

namespace fl {

class AbstractGridPane;

// Whether a sheet takes one more object beside the given number. When it doesn't, the user is told once.
bool hasRoomBeside(AbstractGridPane& sheet, std::size_t objects);

}  // namespace fl
