#include "mobile/util/DeepLink.h"

#include "fl/data/RepositoryEntry.h"
#include "fl/util/Codings.h"
#include "fl/util/ItemMap.h"
#include "fl/util/Texts.h"

namespace mobile {

using fl::RepositoryEntry;

namespace {

constexpr QStringView kScheme = u"quorvanemobile://";
constexpr QStringView kParameter = u"VSPARAM_";

bool isHex(char c)
{
    return std::isxdigit(static_cast<unsigned char>(c));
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
        const char16_t unit = plain.at(i);
        const QByteArray code = plain.view().mid(i + 1, 2).toLatin1();
        if (unit == u'%' && code.size() == 2 && isHex(code[0]) && isHex(code[1])) {
            decoded += QChar(code.toInt(nullptr, 16));
            i += 2;
        } else {
            decoded += unit == u'+' ? u' ' : unit;
        }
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
