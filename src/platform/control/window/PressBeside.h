#pragma once

namespace platform {

class Event;

// Whether a press beside an open list or editor puts that away. One on a message that came unasked doesn't,
// since a message only borrows the focus.
bool isPressBeside(const Event& press);

}  // namespace platform
