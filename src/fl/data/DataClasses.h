#pragma once

namespace fl {

// Makes the entries, refs and conditions known by the names that the server uses for them.
void registerDataClasses();

}  // namespace fl
