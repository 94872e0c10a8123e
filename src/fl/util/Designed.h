#pragma once

namespace fl {

// A value that an author sets, together with what the server makes of it. The sheet shows the runtime value.
// The design value, which may be an expression, goes back to the server.
template <class V>
struct Designed
{
    V runtime{};
    V design{};
};

}  // namespace fl
