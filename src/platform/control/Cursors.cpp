#include "platform/control/Cursors.h"

#include <algorithm>

namespace platform {

namespace {

struct Cursor
{
    int id;
    Cursors::Priority priority;
};

struct Set
{
    std::vector<Cursor> cursors;
    int last = 0;
};

Set& all()
{
    static Set& set = *new Set();
    return set;
}

}  // namespace

int Cursors::set(const Value&, Priority priority, Point)
{
    all().cursors.push_back({++all().last, priority});
    return all().last;
}

void Cursors::remove(int id)
{
    std::erase_if(all().cursors, [id](const Cursor& cursor) { return cursor.id == id; });
}

void Cursors::removeAll()
{
    all().cursors.clear();
}

int Cursors::current()
{
    const auto& cursors = all().cursors;
    const auto shown = std::max_element(cursors.begin(), cursors.end(), [](const Cursor& a, const Cursor& b) {
        return std::pair(a.priority, a.id) < std::pair(b.priority, b.id);
    });
    return shown == cursors.end() ? 0 : shown->id;
}

}  // namespace platform
