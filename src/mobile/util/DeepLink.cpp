#include "mobile/util/DeepLink.h"

#include "fl/data/RepositoryEntry.h"
#include "fl/util/Codings.h"
#include "fl/util/ItemMap.h"
#include "fl/util/Texts.h"

#include <QStringDecoder>

namespace mobile {

using fl::RepositoryEntry;

namespace {

constexpr QStringView kScheme = u"quorvanemobile://";
constexpr QStringView kParameter = u"VSPARAM_";

bool isHex(QChar c)
{
    return c < QChar(128) && std::isxdigit(c.unicode());
}

// The bytes of the escapes that follow each other from there on, as many as one character may take.
QByteArray escapesAt(QStringView text, qsizetype place)
{
    QByteArray bytes;
    for (; bytes.size() < 4 && place + 2 < text.size() && text[place] == u'%'; place += 3) {
        if (!isHex(text[place + 1]) || !isHex(text[place + 2]))
            break;
        bytes += char(text.sliced(place + 1, 2).toInt(nullptr, 16));
    }
    return bytes;
}

// The first value with this name.
Text first(const fl::SimpleMap& map, const Text& name)
{
    const Ref<ValueList> values = map.get(name).list();
    return values ? values->at(0).text() : Text();
}

// An empty value counts as none.
Text filled(const fl::SimpleMap& map, const Text& name)
{
    const Text value = first(map, name);
    return value.isFilled() ? value : Text();
}

Ref<fl::ItemMap> viewsheetParameters(const fl::SimpleMap& map)
{
    const auto parameters = make<fl::ItemMap>();
    for (const fl::SimpleMap::Entry& entry : map) {
        const Text name = entry.key.text();
        if (!name.view().startsWith(kParameter))
            continue;
        const Ref<ValueList> values = entry.value.list();
        const Text value =
            values->size() == 1 ? values->at(0).text() : u"^[" + fl::Tool::arrayToString(values) + u"]^";
        parameters->map.put(Text(name.view().mid(kParameter.size())), value);
    }
    return parameters;
}

}  // namespace

std::optional<DeepLink> DeepLink::parse(const Text& address)
{
    if (!address.view().startsWith(kScheme, Qt::CaseInsensitive))
        return std::nullopt;
    const Ref<fl::SimpleMap> map = getParameterMap(Text(address.view().mid(kScheme.size())));
    DeepLink link{.sessionId = filled(*map, u"_sessionId_"),
                  .userName = filled(*map, u"userid"),
                  .password = first(*map, u"password"),
                  .viewsheetEntry = createViewsheetEntry(first(*map, u"viewsheet")),
                  .params = viewsheetParameters(*map)};
    if (const Text title = first(*map, u"title"); title && link.viewsheetEntry)
        link.viewsheetEntry->setLabel(title);
    return link;
}

Text DeepLink::decodeURL(const Text& text)
{
    const Text plain = fl::Tool::byteDecode(text);
    QString decoded;
    for (qsizetype i = 0; i < plain.length(); ++i) {
        const QByteArray bytes = escapesAt(plain.view(), i);
        if (bytes.isEmpty()) {
            decoded += plain.at(i) == u'+' ? u' ' : plain.at(i);
            continue;
        }
        // Browsers write a character as the bytes of its UTF-8, others as its own number.
        const char16_t first = uchar(bytes[0]);
        const int count = first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
        QStringDecoder utf8(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
        const QString character = utf8(bytes.first(std::min<qsizetype>(count, bytes.size())));
        const bool isWhole = !utf8.hasError();
        decoded += isWhole ? character : QString(QChar(first));
        i += 3 * (isWhole ? count : 1) - 1;
    }
    return Text(decoded);
}

Ref<fl::SimpleMap> DeepLink::getParameterMap(const Text& text)
{
    const auto map = make<fl::SimpleMap>();
    const Text decoded = decodeURL(text);
    for (const QStringView piece : decoded.view().split(u'&')) {
        const qsizetype sign = piece.indexOf(u'=');
        if (sign < 1)
            continue;
        const Text name(piece.left(sign));
        if (!map->contains(name))
            map->put(name, make<ValueList>());
        map->get(name).list()->add(Text(piece.mid(sign + 1)));
    }
    return map;
}

Ref<fl::ViewsheetEntry> DeepLink::createViewsheetEntry(const Text& value)
{
    if (value.isNoneOrEmpty())
        return {};
    const qsizetype slash = value.view().indexOf(u'/');
    if (slash <= 0)
        return make<fl::ViewsheetEntry>(Text(value.view().mid(slash + 1)), RepositoryEntry::VIEWSHEET);
    return make<fl::ViewsheetEntry>(Text(RepositoryEntry::MY_REPORT) + Text(value.view().mid(slash)),
                                    RepositoryEntry::VIEWSHEET, Text(value.view().left(slash)));
}

}  // namespace mobile
