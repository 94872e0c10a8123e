#pragma once

#include "sample/kit/compose/Worksheet.h"
#include "sample/kit/sheet/Listing.h"
#include "sample/kit/sheet/Source.h"

namespace sample {

// The rows of a table on a worksheet. The first form is for previews, viewsheets and other tables, the second
// one for the table's own box, which also has the hidden columns.
Listing listingOf(const Tables& tables, const Table& table);
Listing boxListingOf(const Tables& tables, const Table& table);
// Copies the rows of a worksheet that is saved to where a viewsheet reads them. `before` is what was saved
// last. The viewsheet goes on reading each column by the name that it knows, and those that are gone are
// empty. Dates and numbers stay what they are, so that what is made of them does, too.
void publish(Database& data, const Tables& tables, const Tables& before, QList<Source>& sources);

// Sets what a new table is made of. It gets the visible columns of its parts.
void join(Table& joined, const Tables& parts, const QList<Link>& links);
void stack(Table& stacked, const Tables& parts, const QList<Link>& links);
// Turns each column but the first into a row. The first column becomes the headers.
void rotate(Table& rotated, const Tables& tables, const Table& table, Database& data);
// Throws when the headers of a rotated table would no longer be what its source has in the first column.
void checkHeaders(const Tables& before, const Tables& tables, Database& data);
// Each column of a table that is made of others holds what those hold that it comes from, and texts where
// they differ.
void takeFormats(Table& made, const Tables& tables);

}  // namespace sample
