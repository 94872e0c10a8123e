/*
 * Keeps formats in a list by data path, reads them from XML or bytes and writes them as XML.
 * Lookups go through placeOf, which scans a short list and builds an index by name for a long one.
 * The index is filled as lookups need it, so code that moves entries or hands out their paths has
 * to drop it.
 */
#include "fl/data/vs/format/FormatInfo.h"

namespace fl {

int FormatInfo::placeOf(const TableDataPath& path) const
{
    constexpr std::size_t kFew = 32;
    if (entries_.size() <= kFew) {
        const auto entry =
            std::ranges::find_if(entries_, [&](const Entry& other) { return other.path->isSame(path); });
        return entry == entries_.end() ? -1 : int(entry - entries_.begin());
    }
    // Adds the entries that came since the last lookup: with 33 indexed and a 34th appended, one
    // is added.
    for (; indexed_ < std::ssize(entries_); ++indexed_) {
        const QString name = entries_[std::size_t(indexed_)].path->keyName();
        // Of two entries with the same name the earlier place stays, as the scan above would find
        // it.
        places_.insert(name, places_.value(name, indexed_));
    }
    return places_.value(path.keyName(), -1);
}

void FormatInfo::forgetPlaces() const
{
    places_.clear();
    indexed_ = 0;
}

Ref<VSCompositeFormat> FormatInfo::find(const TableDataPath& path) const
{
    const int place = placeOf(path);
    return place < 0 ? Ref<VSCompositeFormat>() : entries_[std::size_t(place)].format;
}

Ref<VSCompositeFormat> FormatInfo::getFormat(const TableDataPath& path, bool isAlone) const
{
    const Ref<VSCompositeFormat> format = find(path);
    // The object's own format is left out, as it would otherwise be copied into its own default
    // layer.
    if (isAlone || !format || path.isSame(*TableDataPath::OBJECTPATH))
        return format;
    if (const Ref<VSCompositeFormat> object = find(*TableDataPath::OBJECTPATH))
        format->getDefaultFormat()->copyDefaultFormat(*object);
    return format;
}

void FormatInfo::setFormat(const Ref<TableDataPath>& path, const Ref<VSCompositeFormat>& format)
{
    const int place = placeOf(*path);
    if (place < 0) {
        if (format)
            entries_.push_back({path, format});
    } else if (format) {
        // The path that came with the format is dropped, and the index stays right since nothing
        // moves.
        entries_[std::size_t(place)].format = format;
    } else {
        entries_.erase(entries_.begin() + place);
        // Every entry after the removed one has moved down a place, so the index is wrong now.
        forgetPlaces();
    }
}

std::vector<Ref<TableDataPath>> FormatInfo::getPaths() const
{
    // A caller may change the paths, and with them the names that the index goes by.
    forgetPlaces();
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
        // Stops at the first entry that can't be read; those before it stay in.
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
