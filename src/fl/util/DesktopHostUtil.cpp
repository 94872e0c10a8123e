#include "fl/util/DesktopHostUtil.h"

#include "fl/ContextManager.h"
#include "fl/util/Codings.h"
#include "platform/app/Browser.h"
#include "platform/net/Http.h"
#include "platform/store/Files.h"

#include <QUrlQuery>

namespace fl {

namespace {

// The file ending for one of the server's format numbers.
QString viewsheetEnding(const Text& format)
{
    static const QStringList endings = {QStringLiteral(".xls"), QStringLiteral(".ppt"),
                                        QStringLiteral(".pdf"), QStringLiteral(".vso")};
    const double number = platform::readInt(format);
    return number >= 0 && number < double(endings.size()) ? endings[int(number)] : QString();
}

void save(const Text& address)
{
    const auto load = make<platform::HttpLoad>();
    const Text name = DesktopHostUtil::exportName(address);
    load->complete = [load = load.get(), name] {
        constexpr int kFound = 200;
        SaveDialog::get().save(name, load->status() == kFound ? load->body() : QByteArray());
    };
    // Without content, the dialog tells that there is nothing to save.
    load->ioFailure = load->securityFailure = [name](const Text&) { SaveDialog::get().save(name, {}); };
    platform::HttpRequest request;
    request.address = address;
    load->get(request);
}

}  // namespace

void DesktopHostUtil::runCommand(const Text& command, const Text& address)
{
    if (command == u"export") {
        save(address);
    } else if (command == u"previewPrintLayout") {
        const Text session = ContextManager::getSessionId();
        platform::openAddress(session ? address + u"&sessionid=" + session : address);
    }
}

Text DesktopHostUtil::exportName(const Text& address)
{
    const QUrlQuery query(address.string().section(u'?', 1));
    const auto value = [&](const char16_t* name) {
        return Tool::byteDecode(Text(query.queryItemValue(QString::fromUtf16(name), QUrl::FullyDecoded)))
            .string();
    };
    const QString operation = value(u"operation");
    QString name;
    if (operation == u"exportWorksheet" || operation == u"exportVSTable")
        name = value(u"tname") + u'.' + value(u"format");
    else if (operation == u"exportViewsheet")
        name = value(u"fname") + viewsheetEnding(Text(value(u"format")));
    else if (operation == u"getAssemblyImage")
        name = value(u"fname") + QStringLiteral(".png");
    // The name comes from an address of the server, so it must not lead out of the folder.
    return platform::Files::safeName(Text(name)).orElse(u"export");
}

}  // namespace fl
