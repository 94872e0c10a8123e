#pragma once

namespace test {

// Lets Qt's network threads finish, once all tests are done. They would leak requests that were aborted just
// before the end.
void settleNetwork();

}  // namespace test
