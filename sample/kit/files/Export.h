#pragma once

#include "sample/kit/sheet/Listing.h"
#include "sample/kit/sheet/Sheet.h"

namespace sample {

// Sheets under their titles: the same dashboard as it is, and as its bookmarks have it.
using Views = std::vector<std::pair<QString, Sheet>>;

// The headline numbers, and the data of each table and chart. Long tables are cut, and say so.
QByteArray workbookOf(const Views& views);
QByteArray workbookOf(const QString& title, const Listing& listing, Database& data);
QByteArray pdfOf(const Views& views);

}  // namespace sample
