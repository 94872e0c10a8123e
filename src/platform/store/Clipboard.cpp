#include "platform/store/Clipboard.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>

namespace platform {

Text Clipboard::text() const
{
    const QMimeData* data = QGuiApplication::clipboard()->mimeData();
    return data && data->hasText() ? Text(data->text()) : Text();
}

void Clipboard::setText(const Text& text)
{
    QGuiApplication::clipboard()->setText(text.string());
}

}  // namespace platform
