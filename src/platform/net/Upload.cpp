#include "platform/net/Upload.h"

#include <QUuid>

namespace platform {

HttpRequest formWith(const Text& name, const QByteArray& content)
{
    const QByteArray boundary = QUuid::createUuid().toByteArray(QUuid::Id128);
    HttpRequest request;
    request.contentType = "multipart/form-data; boundary=" + boundary;
    request.body = "--" + boundary + "\r\nContent-Disposition: form-data; name=\"Filedata\"; filename=\"" +
                   name.string().toUtf8().toPercentEncoding() +
                   "\"\r\nContent-Type: application/octet-stream\r\n\r\n" + content + "\r\n--" + boundary +
                   "--\r\n";
    return request;
}

}  // namespace platform
