#pragma once

#include "sample/kit/wire/Element.h"

namespace sample {

// The lines of a plain file up to a heading in brackets, or below one.
struct Section
{
    QString heading;
    // The lines "key = value". "\n" in a value is a line break, and an indented line goes on with it.
    Pairs pairs = {};
    // Lines that are none of all that, and no remark behind a "#" either.
    QStringList strays = {};
};

// The first one has no heading.
std::vector<Section> readSections(const QString& path);
// Those of the first section.
Pairs readPairs(const QString& path);
// Empty when missing.
QString valueOf(const Pairs& pairs, QStringView key);

}  // namespace sample
