#include "platform/base/Object.h"

#include <sanitizer/asan_interface.h>

namespace platform {

// Memory checks need each object to have memory of its own.
#if __has_feature(address_sanitizer) || defined(__SANITIZE_ADDRESS__)

void* Object::operator new(std::size_t size)
{
    return ::operator new(size);
}

void Object::operator delete(void* memory, std::size_t) noexcept
{
    ::operator delete(memory);
}

#else

namespace {

// Objects come by the thousand, in few sizes and on one thread. So the memory of a destroyed object is kept
// for the next one of its size.
constexpr std::size_t kStep = 16;
constexpr std::size_t kLargest = 1024;
constexpr std::size_t kBlock = 64 * 1024;

struct Place
{
    Place* next;
};
Place* freePlaces[kLargest / kStep + 1];
char* rest = nullptr;
std::size_t restSize = 0;

}  // namespace

void* Object::operator new(std::size_t size)
{
    if (size > kLargest)
        return ::operator new(size);
    const std::size_t steps = (size + kStep - 1) / kStep;
    if (Place* place = freePlaces[steps]) {
        freePlaces[steps] = place->next;
        return place;
    }
    size = steps * kStep;
    if (restSize < size) {
        rest = static_cast<char*>(::operator new(kBlock));
        restSize = kBlock;
    }
    restSize -= size;
    return std::exchange(rest, rest + size);
}

void Object::operator delete(void* memory, std::size_t size) noexcept
{
    if (size > kLargest)
        return ::operator delete(memory);
    Place*& first = freePlaces[(size + kStep - 1) / kStep];
    first = new (memory) Place{first};
}

#endif

}  // namespace platform
