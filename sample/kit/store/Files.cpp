#include "sample/kit/store/Files.h"

#include <QFile>

using namespace Qt::StringLiterals;

namespace sample {

std::vector<Section> readSections(const QString& path)
{
    std::vector<Section> sections(1);
    QFile file(path);
    if (path.isEmpty() || !file.open(QFile::ReadOnly))
        return sections;
    for (const QString& whole : QString::fromUtf8(file.readAll()).split(u'\n')) {
        const QString line = whole.trimmed();
        if (line.isEmpty() || line.startsWith(u'#'))
            continue;
        Pairs& pairs = sections.back().pairs;
        const qsizetype equals = whole.indexOf(u" = ");
        if (whole.startsWith(u"  ") && !pairs.empty())
            pairs.back().second += u' ' + line;
        else if (equals > 0)
            pairs.emplace_back(whole.left(equals).trimmed(),
                               whole.mid(equals + 3).trimmed().replace(u"\\n"_s, u"\n"_s));
        else if (line.startsWith(u'[') && line.endsWith(u']'))
            sections.push_back({line.mid(1).chopped(1)});
        else
            sections.back().strays << line;
    }
    return sections;
}

Pairs readPairs(const QString& path)
{
    return readSections(path).front().pairs;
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
