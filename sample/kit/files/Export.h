#pragma once

#include "sample/kit/sheet/Listing.h"
#include "sample/kit/sheet/Sheet.h"

namespace sample {

// Sheets with their titles: a dashboard as it is, and as it is in its bookmarks.
using Views = std::vector<std::pair<QString, Sheet>>;

// A workbook with the headline numbers, and the data of each table and chart. Long tables are cut off, and
// say so.
QByteArray workbookOf(const Views& views);
QByteArray workbookOf(const QString& title, const Listing& listing, Database& data);
QByteArray workbookOf(const Sheet& sheet, const Object& table);
QByteArray pdfOf(const Views& views);

}  // namespace sample
