#include "fl/data/vs/format/FormatInfo.h"

namespace fl {

Ref<VSCompositeFormat> FormatInfo::find(const TableDataPath& path) const
{
    for (const Entry& entry : entries_) {
        if (entry.path->isSame(path))
            return entry.format;
    }
    return {};
}

Ref<VSCompositeFormat> FormatInfo::getFormat(const TableDataPath& path, bool isAlone) const
{
    const Ref<VSCompositeFormat> format = find(path);
    if (isAlone || !format || path.isSame(*TableDataPath::OBJECTPATH))
        return format;
    if (const Ref<VSCompositeFormat> object = find(*TableDataPath::OBJECTPATH))
        format->getDefaultFormat()->copyDefaultFormat(*object);
    return format;
}

void FormatInfo::setFormat(const Ref<TableDataPath>& path, const Ref<VSCompositeFormat>& format)
{
    const auto entry = std::find_if(entries_.begin(), entries_.end(),
                                    [&](const Entry& entry) { return entry.path->isSame(*path); });
    if (entry == entries_.end()) {
        if (format)
            entries_.push_back({path, format});
    } else if (format) {
        entry->format = format;
    } else {
        entries_.erase(entry);
    }
}

std::vector<Ref<TableDataPath>> FormatInfo::getPaths() const
{
    std::vector<Ref<TableDataPath>> paths;
    for (const Entry& entry : entries_)
        paths.push_back(entry.path);
    return paths;
}

bool FormatInfo::parseXML(const Xml& element)
{
    for (const Xml& child : elements(element)) {
        const Xml first = child.firstElement();
        const Ref<TableDataPath> path = make<TableDataPath>();
        const Ref<VSCompositeFormat> format = make<VSCompositeFormat>();
        if (!path->parseXML(first) || !format->parseXML(first.nextElement()))
            return false;
        setFormat(path, format);
    }
    return bool(element);
}

Xml FormatInfo::writeXML(Xml parent) const
{
    Xml element = parent.append("formatInfo");
    element.setAttribute("class", serverName());
    for (const Entry& entry : entries_) {
        if (entry.format->isTableRuntimeMode())
            continue;
        const Xml child = element.append("aFormat");
        entry.path->writeXML(child);
        entry.format->writeXML(child);
    }
    return element;
}

bool FormatInfo::parseData(ByteReader& bytes)
{
    // A path and a format take more than 100 bytes.
    for (int left = bytes.readCount(100); left > 0; --left) {
        const Ref<TableDataPath> path = make<TableDataPath>();
        const Ref<VSCompositeFormat> format = make<VSCompositeFormat>();
        path->parseData(bytes);
        format->parseData(bytes);
        setFormat(path, format);
    }
    return true;
}

Text FormatInfo::toText() const
{
    QStringList entries;
    for (const Entry& entry : entries_)
        entries << textOf(entry.path).string() + u'=' + entry.format->toText().string();
    return u"FormatInfo: [{" + Text(entries.join(QStringLiteral(", "))) + u"}]";
}

}  // namespace fl
