#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/wire/Answer.h"

namespace sample {

// The rows of a table on a worksheet, of its preview, or of a detail pane.
struct BoxRows
{
    QString sheet;
    QString name;
    // The client uses the mode of the first rows when it asks for more.
    int mode;
    Listing listing;
    // How the author has arranged the columns; empty for rows outside the composer.
    QList<Column> columns = {};

    // Sends a block of rows, counted from 1. It is always binary, since only that form can tell an empty text
    // from a missing one.
    void show(Answer& answer, Database& data, int start) const;
    void showCount(Answer& answer, Database& data) const;
};

}  // namespace sample
