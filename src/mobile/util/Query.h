#pragma once

#include "mobile/Platform.h"

#include <QUrl>

namespace mobile {

// Another parameter for a request's address: "&userid=anna". The value is encoded, so that it can't change
// the rest of the request. None and "" add nothing.
inline Text queryParameter(const Text& name, const Text& value)
{
    if (value.isNoneOrEmpty())
        return {};
    return u"&" + name + u"=" + Text(QString::fromLatin1(QUrl::toPercentEncoding(value.string())));
}

}  // namespace mobile
