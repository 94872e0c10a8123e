#pragma once

#include "mobile/Platform.h"

#include <QUrl>

namespace mobile {

// A further parameter behind a request's handler: "&userid=anna". Nothing in the value can change the
// request. None and "" add nothing.
inline Text queryParameter(const Text& name, const Text& value)
{
    if (value.isNoneOrEmpty())
        return {};
    return u"&" + name + u"=" + Text(QString::fromLatin1(QUrl::toPercentEncoding(value.string())));
}

}  // namespace mobile
