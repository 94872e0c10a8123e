/*
 * Reads pairs from a text file in the order of its lines, and finds the first value under a key. A
 * file that can't be opened gives no pairs.
 */
#include "sample/kit/Files.h"

#include <QFile>

using namespace Qt::StringLiterals;

namespace sample {

Pairs readPairs(const QString& path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        return {};
    Pairs pairs;
    for (const QString& line : QString::fromUtf8(file.readAll()).split(u'\n')) {
        // Only the first " = " splits a line: "a = b = c" gives "a" and "b = c".
        const qsizetype equals = line.indexOf(u" = ");
        if (equals > 0 && !line.startsWith(u'#'))
            pairs.emplace_back(line.left(equals).trimmed(),
                               line.mid(equals + 3).trimmed().replace(u"\\n"_s, u"\n"_s));
    }
    return pairs;
}

QString valueOf(const Pairs& pairs, QStringView wanted)
{
    for (const auto& [key, value] : pairs) {
        if (key == wanted)
            return value;
    }
    return {};
}

}  // namespace sample
