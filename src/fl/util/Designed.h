#pragma once

namespace fl {

// A value that an author sets, and what the server makes of it. The sheet shows the runtime value; the design
// value, which may be an expression, goes back to the server.
template <class V>
struct Designed
{
    V runtime{};
    V design{};
};

}  // namespace fl
