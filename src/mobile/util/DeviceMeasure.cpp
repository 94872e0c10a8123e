/*
 * Puts a bundled page into the program's storage, opens it in the platform's web page and waits
 * for it to go to an address whose query carries the measurements. Addresses that arrive are
 * handed to `read`, and one that is complete fills the context and closes the page.
 */
#include "mobile/util/DeviceMeasure.h"

#include "mobile/MobileExploreViewContext.h"
#include "platform/app/Surroundings.h"
#include "platform/store/StoreFile.h"

#include <QFile>
#include <QUrlQuery>

using namespace Qt::StringLiterals;

namespace mobile {

void DeviceMeasure::start(const Ref<MobileExploreViewContext>& context)
{
    // Web engines open only files in the program's own folder. An existing page is kept.
    const platform::StoreFile page(u"browser_params.html");
    // A page that reads as empty counts as missing. If the resource can't be opened or the copy
    // can't be written, no page is opened and the context keeps its values.
    if (page.read() == QByteArray()) {
        QFile original(u":/browser_params.html"_s);
        if (!original.open(QIODevice::ReadOnly) || !page.write(original.readAll()))
            return;
    }
    platform::WebPage::current().open(
        u"file://" + page.path(),
        Callback<Text>(context.get(), [context = context.get()](const Text& location) {
            if (read(location, *context))
                platform::WebPage::current().close();
        }));
}

bool DeviceMeasure::read(const Text& location, MobileExploreViewContext& context)
{
    const qsizetype mark = location.view().indexOf(u'?');
    if (mark < 0)
        return false;
    const QUrlQuery query(location.string().mid(mark + 1));
    const auto value = [&](const QString& name) {
        return query.hasQueryItem(name) ? Text(query.queryItemValue(name, QUrl::FullyDecoded)) : Text();
    };
    const double width = platform::readInt(value(u"width"_s));
    const double ratio = platform::readReal(value(u"ratio"_s));
    // Both numbers are checked before the first assignment, so a rejected address leaves the
    // context unchanged.
    if (std::isnan(width) || std::isnan(ratio))
        return false;
    context.cssWidth = platform::numberText(width);
    context.cssRatio = platform::fixedText(ratio, 1);
    context.userAgent = value(u"agent"_s);
    return true;
}

}  // namespace mobile
