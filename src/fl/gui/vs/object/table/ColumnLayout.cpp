#include "fl/gui/vs/object/table/ColumnLayout.h"

#include <algorithm>
#include <cmath>

namespace fl {

ColumnLayout ColumnLayout::scrolled(const std::vector<double>& widths, double room, double offset)
{
    ColumnLayout layout;
    double x = -offset;
    for (std::size_t col = 0; col < widths.size() && x < room; x += widths[col++]) {
        const double full = col + 1 == widths.size() ? room - x : widths[col];
        if (x + full <= 0 && layout.slots_.empty())
            ++layout.first_;
        else
            layout.slots_.push_back({x, std::min(full, room - x), full});
    }
    return layout;
}

ColumnLayout ColumnLayout::inPlace(const std::vector<double>& widths, double room)
{
    ColumnLayout layout;
    double x = 0;
    for (std::size_t col = 0; col < widths.size() && x < room; x += widths[col++]) {
        const double width = col + 1 == widths.size() ? room - x : std::min(widths[col], room - x);
        layout.slots_.push_back({x, width, width});
    }
    return layout;
}

double ColumnLayout::x(int col) const
{
    if (slots_.empty())
        return 0;
    if (col > last())
        return slots_.back().x + slots_.back().width;
    return slots_[std::size_t(std::max(col - first_, 0))].x;
}

double ColumnLayout::fullWidth(int col) const
{
    return isDisplayed(col) ? slots_[std::size_t(col - first_)].fullWidth : 0;
}

int ColumnLayout::edgeAt(double at, double reach) const
{
    double nearest = reach;
    int found = -1;
    for (int col = first_; col <= last(); ++col) {
        if (const double distance = std::abs(at - x(col + 1)); distance <= nearest) {
            nearest = distance;
            found = col;
        }
    }
    return found;
}

int fillWithColumns(std::vector<double>& widths, double room, int available)
{
    std::size_t count = 0;
    double sum = 0;
    while (count < widths.size() && sum < room)
        sum += widths[count++];
    if (count == 0)
        return 0;

    const double usual = count == 1 ? widths[0] : std::max(widths[count - 2], widths[count - 1]);
    for (; sum < room && int(count) < available; ++count)
        sum += widths.emplace_back(usual);
    return int(count);
}

}  // namespace fl
