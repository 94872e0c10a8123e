#pragma once

#include <functional>

namespace test {

// Waits for replies from the network: runs Qt's event loop until the condition holds. False when that took
// more than `limit` milliseconds of real time.
bool runUntil(const std::function<bool()>& condition, int limit = 30'000);

}  // namespace test
