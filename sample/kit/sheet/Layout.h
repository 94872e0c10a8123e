#pragma once

#include "sample/kit/sheet/Object.h"

namespace sample {

// A row of a table or a list, and the columns of the grid below all objects, at scale 1.
constexpr int kRowHeight = 36;
constexpr int kColumnWidth = 70;
constexpr int kTabBarHeight = 44;

struct Screen
{
    // In pixels.
    int width = 1024;
    // Pixels for one of the units in which dashboards are written.
    double scale = 1;
    // The same for the device, where a sheet that is too wide has shrunk.
    double density = 1;

    int pixels(double units) const { return qRound(std::clamp(units * scale, -1e7, 1e7)); }
};

// Gives each object its box, and says how high the sheet is. Objects flow into twelve columns, each to the
// highest place where it fits; on a narrow screen they take the whole width unless they say otherwise.
int layOut(Objects& objects, const Screen& screen);

// The objects of a sheet that an author designs lie where he has put them.
constexpr int kFarthest = 20'000;
QRect placeOf(const Object& object);
void setPlace(Object& object, const QRect& place);
// Gives each object its box, and says how high the sheet is. One that is too wide for the screen shrinks.
int scaleToFit(Objects& objects, Screen& screen);

// The place that an entry of a layout gives its object.
QRect placeOf(const Element& entry);
// The objects at the places of those entries. A group takes its members along. Those without a place are
// hidden, and go on filtering.
Objects arranged(const Objects& objects, const std::vector<Element>& entries);

}  // namespace sample
