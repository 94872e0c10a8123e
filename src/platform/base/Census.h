#pragma once

namespace platform {

// How many objects there are now: what goes round in circles must not make it grow.
long objectsAlive();

}  // namespace platform
