#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class DataRef;
class EVPane;
class TipVSAssemblyInfo;
class VSAssemblyInfo;
class VSObject;

// A chart or a table: other objects can follow the data that is selected in it.
class FlyoverSource
{
public:
    virtual bool hasFlyoverSelection() const = 0;
    // Another object's selection has taken over.
    virtual void clearFlyoverSelection() = 0;

protected:
    ~FlyoverSource() = default;
};

// Flyover views show the data that is pointed at or selected in another object. A condition names that data;
// an empty one says that there is none any more.
namespace TipUtil {

struct Cell
{
    // In the table's data; header rows lie below 0.
    int row;
    int col;
    Ref<DataRef> ref;
    bool isOfCrosstab = false;
};

bool hasFlyoverViews(const VSObject* view);
// Then the flyovers follow selections only, not the pointer.
bool hasAnchoredFlyout(const EVPane* pane, const TipVSAssemblyInfo* info);

// Sends the last condition of a burst, unless it was the last that was sent. False without flyover views.
bool refreshFlyover(VSObject* view, const Text& conditions);
// The next request goes out even when it repeats the last.
void reset();

// "3X2;4X2"
Text getFlyoverConditions(const std::vector<Cell>& cells);
bool isFlyoverCell(const VSAssemblyInfo* info, int row, int col, const DataRef* ref);

}  // namespace TipUtil

}  // namespace fl
