/*
 * Keeps the requested cursors in one list for the whole program and works out from it which one
 * shows. Since the choice is never stored, removing the shown cursor brings back the next best by
 * itself. Changes to the list are reported to a single function, which can read the new state
 * through current and look.
 */
#include "platform/control/Cursors.h"

#include "platform/data/Numbers.h"
#include "platform/display/Drawing.h"

#include <algorithm>

#include <QPainter>

namespace platform {

namespace {

constexpr double kSide = 20;

struct Cursor
{
    int id;
    Cursors::Priority priority;
    Cursors::Look look;
};

struct Set
{
    std::vector<Cursor> cursors;
    int last = 0;
    std::function<void()> show;

    void changed() const
    {
        if (show)
            show();
    }

    const Cursor* shown() const
    {
        // Ids only grow, so the larger id is the later cursor: medium 3 beats medium 2, but high 1
        // beats both.
        const auto first = std::ranges::max_element(
            cursors, {}, [](const Cursor& each) { return std::pair(each.priority, each.id); });
        return first == cursors.end() ? nullptr : &*first;
    }
};

Set& all()
{
    static Set& set = *new Set();
    return set;
}

}  // namespace

QImage Cursors::Look::image(double pixelRatio) const
{
    const Ref<Drawing> drawing = picture ? Drawing::named(picture) : nullptr;
    if (!drawing)
        return {};

    // A ratio of 2 gives 40 pixels with a rim of 2; below 1 the rim still keeps one pixel.
    const int side = toInt32(kSide * pixelRatio), rim = std::max(1, toInt32(pixelRatio));
    QImage image(side, side, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    // Copies shifted by the rim in each direction form the outline, so the dark drawing has to
    // come after them.
    for (const int x : {-rim, 0, rim}) {
        for (const int y : {-rim, 0, rim})
            painter.drawImage(x, y, drawing->image(side, side, 0xFFFFFF));
    }
    painter.drawImage(0, 0, drawing->image(side, side, 0));
    painter.end();
    image.setDevicePixelRatio(pixelRatio);
    return image;
}

int Cursors::add(const Value& picture, Priority priority, Point offset)
{
    all().cursors.push_back({++all().last, priority, {picture.text(), offset}});
    all().changed();
    return all().last;
}

void Cursors::remove(int id)
{
    if (std::erase_if(all().cursors, [id](const Cursor& cursor) { return cursor.id == id; }) > 0)
        all().changed();
}

void Cursors::removeAll()
{
    // The list is emptied before the call, so the listener already finds the plain cursor.
    if (!std::exchange(all().cursors, {}).empty())
        all().changed();
}

int Cursors::current()
{
    return all().shown() ? all().shown()->id : 0;
}

Cursors::Look Cursors::look()
{
    return all().shown() ? all().shown()->look : Look();
}

void Cursors::onChange(std::function<void()> show)
{
    // Replaces the earlier listener and does not call the new one for a cursor that shows already.
    all().show = std::move(show);
}

}  // namespace platform
