#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/sheet/Source.h"

namespace sample {

// The rows of a worksheet's table: as previews, viewsheets and other tables get them, and as its own box
// shows them, with the hidden columns.
Listing listingOf(const Tables& tables, const Table& table);
Listing boxListingOf(const Tables& tables, const Table& table);
// Copies the rows that it has now into a table of the database.
Source stored(Database& data, const Tables& tables, const Table& table, const QString& as);

// What a new table is made of: it gets the columns that its parts show.
void join(Table& joined, const Tables& parts, const QList<Link>& links);
void stack(Table& stacked, const Tables& parts, const QList<Link>& links);
// Each column but the first becomes a row, and the first one the headers.
void rotate(Table& rotated, const Tables& tables, const Table& table, Database& data);

}  // namespace sample
