#include "platform/app/Browser.h"

#include "platform/base/Guard.h"
#include "platform/net/Http.h"

#include <QDesktopServices>
#include <QUrl>
#include <QUrlQuery>

namespace platform {

namespace {

struct Hooks
{
    std::function<Text()> serverAddress;
    std::function<void(const Text&)> open;
};

Hooks& hooks()
{
    static Hooks& instance = *new Hooks();
    return instance;
}

// Unlike a request, a page may be opened at a part of it, which is named after a "#".
QUrl urlOf(const Text& address)
{
    const QString text = address.string().trimmed();
    const qsizetype mark = text.indexOf(u'#');
    QUrl url = QUrl::fromEncoded(encodeAddress(Text(text.left(mark))));
    if (mark >= 0)
        url.setFragment(text.mid(mark + 1));
    return url;
}

bool mayLeave(const QUrl& url)
{
    const QString scheme = url.scheme();
    return scheme == u"mailto" || ((scheme == u"http" || scheme == u"https") && !url.host().isEmpty());
}

// Keeps only the fields of a letter. Some mail programs take more from an address, above all files to attach.
void keepLetter(QUrl& mail)
{
    static const QStringList fields = {QStringLiteral("subject"), QStringLiteral("body"),
                                       QStringLiteral("cc"), QStringLiteral("bcc")};
    QUrlQuery letter;
    for (const auto& [field, value] : QUrlQuery(mail).queryItems(QUrl::FullyEncoded)) {
        if (fields.contains(QUrl::fromPercentEncoding(field.toLatin1()), Qt::CaseInsensitive))
            letter.addQueryItem(field, value);
    }
    mail.setQuery(letter);
}

}  // namespace

bool openAddress(const Text& address)
{
    QUrl url = urlOf(address);
    if (url.isRelative() && !url.isEmpty() && hooks().serverAddress)
        url = urlOf(hooks().serverAddress()).resolved(url);
    if (!mayLeave(url)) {
        trace(u"This address is not opened: " + address);
        return false;
    }
    if (url.scheme() == u"mailto" && url.hasQuery())
        keepLetter(url);
    if (hooks().open)
        hooks().open(Text(QString::fromLatin1(url.toEncoded())));
    else
        QDesktopServices::openUrl(url);
    return true;
}

void setServerAddress(std::function<Text()> address)
{
    hooks().serverAddress = std::move(address);
}

void setBrowser(std::function<void(const Text&)> open)
{
    hooks().open = std::move(open);
}

}  // namespace platform
