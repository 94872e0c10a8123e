#pragma once

#include "sample/kit/sheet/Object.h"

#include <functional>

namespace sample {

// The height of a row in tables and lists, and the width of a column of the grid, at scale 1.
constexpr int kRowHeight = 36;
constexpr int kColumnWidth = 70;
constexpr int kTabBarHeight = 44;

struct Screen
{
    // The width of the screen in pixels.
    int width = 1024;
    // How many pixels a unit of the dashboard's file has.
    double scale = 1;
    // How many pixels such a unit would have on this device. The scale is lower when a wide sheet was shrunk
    // to fit.
    double density = 1;
    // Whether an author has laid out the sheet for such devices. Then its letters aren't shrunk.
    bool isLaidOutFor = false;

    int pixels(double units) const { return qRound(std::clamp(units * scale, -1e7, 1e7)); }
};

// Places all objects and returns the height of the sheet. Objects flow into twelve columns, each to the
// highest place where it fits. On a narrow screen they take the full width unless their file says otherwise.
// The function tells how high an object of that width is at least.
int layOut(Objects& objects, const Screen& screen, const std::function<int(const Object&, int)>& leastHeight);

// On a sheet that is being designed, objects are where the author has put them.
constexpr int kFarthest = 20'000;
QRect placeOf(const Object& object);
void setPlace(Object& object, const QRect& place);
// Places all objects and returns the height of the sheet. A sheet that is too wide for the screen is shrunk.
// In a layout for the device, whose width follows from the author's window, only the places move together.
int scaleToFit(Objects& objects, Screen& screen);

// The place that an entry of a layout gives its object.
QRect placeOf(const Element& entry);
// The objects at the places of those entries. A group takes its members along. Those without a place are
// hidden, and go on filtering.
Objects arranged(const Objects& objects, const std::vector<Element>& entries);

}  // namespace sample
