#pragma once

namespace test {

// Lets Qt's network threads catch up, once all tests are done: they leak what was aborted just before their
// end.
void settleNetwork();

}  // namespace test
