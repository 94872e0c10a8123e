#pragma once

namespace platform {

// How many objects are alive. Doing something and undoing it must not make this number grow.
long objectsAlive();

}  // namespace platform
