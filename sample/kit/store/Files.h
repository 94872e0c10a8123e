#pragma once

#include "sample/kit/wire/Element.h"

namespace sample {

// A part of a plain text file. It begins with a heading in brackets, except for the first one.
struct Section
{
    QString heading;
    // The lines of the form "key = value". "\n" in a value is a line break. Indented lines continue the value
    // above them.
    Pairs pairs = {};
    // Lines of any other form, except comments behind a "#".
    QStringList strays = {};
};

// The first section has no heading.
std::vector<Section> readSections(const QString& path);
// The pairs of the first section.
Pairs readPairs(const QString& path);
// Empty when it is missing.
QString valueOf(const Pairs& pairs, QStringView key);

}  // namespace sample
