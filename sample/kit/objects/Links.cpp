/*
 * Converts between the "link" lines of an object and the hyperlinks of the client. linkOf and
 * linksOn produce what a viewer follows, with the value filled in. hyperlinkOn produces what an
 * author edits, and linksIn turns the edited elements back into lines. A target that contains
 * "://" counts as an address and any other as a dashboard, so lineOf must not let a dashboard with
 * "://" into a line.
 */
#include "sample/kit/objects/Links.h"

#include "sample/kit/objects/Refs.h"
#include "sample/kit/store/Files.h"
#include "sample/kit/store/Repository.h"
#include "sample/kit/wire/Fault.h"

#include <QUrl>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Of the client's kinds of links.
constexpr int kWeb = 1;
constexpr int kDashboard = 8;

bool isAddress(const QString& target)
{
    return target.contains(u"://");
}

// Nothing in it can end the text that the client reads it from, or the line.
QString checkedAddress(const QString& typed)
{
    // QUrl puts the scheme in lower case, so "HTTPS" passes as well.
    const QUrl address(typed.trimmed());
    if ((address.scheme() != u"http" && address.scheme() != u"https") || address.host().isEmpty())
        throw Fault{u"\"%1\" is no address of the web. It must begin with https:// or http://"_s.arg(typed)};
    // Encoding turns "{}" into "%7B%7D", which linkOf wouldn't find, so it is put back. A "|"
    // would split the line into more parts and stays encoded.
    return QString::fromLatin1(address.toEncoded()).replace(u"%7B%7D"_s, u"{}"_s).replace(u'|', u"%7C"_s);
}

QString lineOf(const Element& hyperlink, const QString& field)
{
    const QString link = hyperlink.attribute(u"Link");
    const bool isOfTheWeb = hyperlink.attribute(u"LinkType") == Word(kWeb);
    const QString target = isOfTheWeb ? checkedAddress(link) : pathOf(link);
    // From here on, whatever holds "://" counts as an address.
    if (!isOfTheWeb && isAddress(target))
        throw Fault{u"There is no dashboard %1."_s.arg(target)};
    // The label is the host of an address or the last part of a path. "Sales/North" on the field
    // Region gives "North | Sales/North | Region".
    const QString label = isOfTheWeb ? QUrl(target).host() : target.section(u'/', -1);
    return QStringList{label, target, field}.join(u" | "_s);
}

}  // namespace

QString linkOf(const Sheet& sheet, const QString& line, const FieldValue& sent, const QString& column)
{
    QString target = partsOf(line).value(1);
    // The value is percent-encoded before it replaces "{}", so "a&b" arrives as "a%26b" and a
    // quote as "%22", which can't end the quoted text.
    if (isAddress(target))
        return u"open(\"%1\",\"_blank\")"_s.arg(
            target.replace(u"{}"_s, QString::fromLatin1(QUrl::toPercentEncoding(sent.value))));
    // Four empty places follow the identifier, and the parameters come after them in pairs of name
    // and value.
    QStringList fields = {identifierOf(target, sheet.user), {}, {}, {}, {}};
    if (!sent.field.isEmpty())
        fields << sent.field << sent.value;
    // The same value goes out under a second name. When both names agree, one pair is enough.
    if (!column.isEmpty() && column != sent.field)
        fields << column << sent.value;
    return u"__HYPERLINK_BEGIN_%1__HYPERLINK_END_"_s.arg(fields.join(u"|~|"_s));
}

// A line without a third part has an empty field, so it matches only when the field asked for is
// empty too.
Pairs linksOn(const Sheet& sheet, const Object& object, const QString& field, const FieldValue& sent,
              const QString& column)
{
    Pairs links;
    for (const QString& line : object.all("link")) {
        if (partsOf(line).value(2) == field)
            links.emplace_back(partsOf(line).front(), linkOf(sheet, line, sent, column));
    }
    return links;
}

Element hyperlinkOn(const Sheet& sheet, const Object& object, const QString& field)
{
    // The first line on the field wins, since an author edits one link per field. linksOn returns
    // them all.
    for (const QString& line : object.all("link")) {
        const QString target = partsOf(line).value(1);
        if (sheet.isDesigned && partsOf(line).value(2) == field)
            return element("Hyperlink",
                           {{"Link", isAddress(target) ? target : identifierOf(target, sheet.user)},
                            {"LinkType", isAddress(target) ? kWeb : kDashboard}});
    }
    return {};
}

QStringList linksIn(const Object& object, const Element& info)
{
    QStringList lines;
    // An element without a "Link" adds no line, so the callers below needn't test whether a part
    // has a hyperlink.
    const auto add = [&](const Element& hyperlink, const QString& field = {}) {
        if (!hyperlink.attribute(u"Link").isEmpty())
            lines << lineOf(hyperlink, field);
    };
    if (object.isTable()) {
        // Where the field of a link is found depends on the kind: in a table it is the name in the
        // path of the part, in a chart the name of the ref on either axis. Other objects have a
        // single link without a field.
        for (const Element& part : info.child(u"hyperlinkAttr").firstChild().children)
            add(part.child(u"Hyperlink"), Path::read(part.child(u"tableDataPath")).name);
    } else if (object.is(Kind::Chart)) {
        for (const QStringView axis : {u"xrefs", u"yrefs"}) {
            for (const Element& ref : info.child(u"VSChartInfo").child(axis).children)
                add(ref.child(u"Hyperlink"), nameIn(ref));
        }
    } else {
        add(info.child(u"hyperLink").firstChild());
    }
    return lines;
}

}  // namespace sample
