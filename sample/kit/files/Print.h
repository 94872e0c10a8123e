#pragma once

#include "sample/kit/files/Export.h"

namespace sample {

// Whether an author has put anything on those pages.
bool isUsed(const Element& printLayout);
// The pages as they were laid out. Tables show all their rows, which moves what stands below them. Drawings
// come from that folder.
QByteArray printOf(const Views& views, const Element& printLayout, const QString& drawings);

}  // namespace sample
