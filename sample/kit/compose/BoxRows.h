#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/wire/Answer.h"

namespace sample {

// The rows of a box on a worksheet, a preview or a pane of details.
struct BoxRows
{
    QString sheet;
    QString name;
    // The client asks for further rows in the mode that came with the first ones.
    int mode;
    Listing listing;
    // How an author has arranged those that the listing has; none for rows that only run.
    QList<Column> columns = {};

    // A block, in binary form, where alone an empty text is no missing one. Rows count from 1.
    void show(Answer& answer, Database& data, int start) const;
    void showCount(Answer& answer, Database& data) const;
};

}  // namespace sample
