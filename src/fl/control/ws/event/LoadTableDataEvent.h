#pragma once

#include "fl/control/AssetEvent.h"

namespace fl {

// Asks for a block of rows of a worksheet's table, counted from 1. With only a name it asks for the first
// one.
class LoadTableDataEvent : public WorksheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(LoadTableDataEvent, WorksheetEvent, "quorvane.fl.control.ws.event.LoadTableDataEvent",
               "quorvane.report.composition.event.LoadTableDataEvent")
public:
    static constexpr int BLOCK = 100;

    explicit LoadTableDataEvent(const Text& name = {}, double mode = kNaN, double start = kNaN,
                                double num = kNaN)
    {
        putObject(u"name", name);
        putNumber(u"mode", mode);
        putNumber(u"start", start);
        putNumber(u"num", num);
    }
};

}  // namespace fl
