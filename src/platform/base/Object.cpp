#include "platform/base/Object.h"

#include "platform/base/Census.h"
#include "platform/base/Event.h"
#include "platform/base/Listeners.h"

#include <vector>

namespace platform {

namespace {

struct Departing
{
    int holds = 0;
    std::vector<Object*> objects;
};

Departing& departing()
{
    static Departing instance;
    return instance;
}

// The count of an object that is being destroyed, so that references made and dropped meanwhile don't destroy
// it again.
constexpr unsigned kDying = 1u << 30;

}  // namespace

namespace detail {

void destroy(Object* object) noexcept
{
    object->count_ = kDying;
    delete object;
}

void retain(Object* object) noexcept
{
    ++object->count_;
}

void release(Object* object) noexcept
{
    if (--object->count_ > 0)
        return;

    Departing& waiting = departing();
    if (waiting.holds == 0) {
        destroy(object);
    } else if (!object->waitsForEnd_) {
        object->waitsForEnd_ = true;
        waiting.objects.push_back(object);
    }
}

Object* living(const WeakLink* link) noexcept
{
    Object* object = link->object;
    return object && object->count_ > 0 && object->count_ < kDying ? object : nullptr;
}

WeakLink* link(Object* object)
{
    if (!object)
        return nullptr;
    if (!object->link_)
        object->link_ = new WeakLink{object, 1};  // the object's own share
    ++object->link_->count;
    return object->link_;
}

void unlink(WeakLink* link) noexcept
{
    if (--link->count == 0)
        delete link;
}

void throwMissing(const char* what)
{
    throw Missing(what);
}

}  // namespace detail

namespace {
long alive = 0;
}

long objectsAlive()
{
    return alive;
}

Object::Object() noexcept
{
    ++alive;
}

Object::~Object()
{
    --alive;
    // This also runs when a constructor throws.
    if (link_) {
        link_->object = nullptr;
        detail::unlink(link_);
    }
}

Ref<Object> Object::newOfSameClass() const
{
    return classInfo().make ? classInfo().make() : Ref<Object>();
}

Hold::Hold() noexcept
{
    ++departing().holds;
}

Hold::~Hold()
{
    Departing& waiting = departing();
    if (waiting.holds > 1) {
        --waiting.holds;
        return;
    }
    // `holds` is still above 0, so objects that a destructor releases join the end of this list instead of
    // being destroyed inside it.
    for (std::size_t i = 0; i < waiting.objects.size(); ++i) {
        Object* object = waiting.objects[i];
        object->waitsForEnd_ = false;
        if (object->count_ == 0)
            detail::destroy(object);
    }
    waiting.objects.clear();
    --waiting.holds;
}

}  // namespace platform
