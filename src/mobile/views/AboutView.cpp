#include "mobile/views/AboutView.h"

#include "fl/ContextManager.h"
#include "fl/util/Texts.h"
#include "mobile/components/Form.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/util/CatalogKeys.h"
#include "platform/navigation/Navigator.h"

#include <QDateTime>

namespace mobile {

using fl::ContextManager;

namespace {

// The catalogue key for the name of whoever runs the server.
constexpr char16_t kCompany[] = u"mobile.company.name";

}  // namespace

List<Text> AboutView::getIDs() const
{
    return keys({u"About Quorvane", u"Back", u"Version Number", u"Build #", u"Copyright", kCompany,
                 u"report.designer.copyright"},
                StyleView::getIDs());
}

void AboutView::createChildren()
{
    versionLabel_ = make<StyleLabel>();
    buildLabel_ = make<StyleLabel>();
    copyrightLabel_ = make<StyleLabel>();
    const auto form = make<Form>();
    form->addRows({versionLabel_.get(), buildLabel_.get(), copyrightLabel_.get()});
    addElement(form);
    StyleView::createChildren();
    // The way back is the apply button, labelled "Back", so the usual backward button is hidden.
    setDecorated(true);
    hideBackward();
    // Shows the keys until the texts have come.
    localize();
}

void AboutView::localize()
{
    StyleView::localize();
    setTitle(ContextManager::getString(u"About Quorvane"));
    setApply(ContextManager::getString(u"Back"));
    versionLabel_->setLabel(ContextManager::getString(u"Version Number"));
    buildLabel_->setLabel(ContextManager::getString(u"Build #"));
    copyrightLabel_->setLabel(ContextManager::getString(u"Copyright"));
}

void AboutView::populate()
{
    // `getString` gives the key itself when the catalogue has no text for it. The test keeps such
    // a key off the screen and gives none instead.
    const auto known = [](const Text& key) {
        return ContextManager::hasString(key) ? ContextManager::getString(key) : Text();
    };
    versionLabel_->setValue(ContextManager::get(u"serverVersion").text());
    buildLabel_->setValue(ContextManager::get(u"serverBuild").text());
    const int year = QDateTime::fromMSecsSinceEpoch(qint64(platform::Clock::wall())).date().year();
    // When the company is unknown, trimming removes the blank after the year: "2030 " becomes
    // "2030".
    copyrightLabel_->setValue(fl::Tool::trimString(textOf(year) + u" " + known(kCompany)));
    copyrightLabel_->setMessage(known(u"report.designer.copyright"));
}

void AboutView::applyHandler(platform::PointerEvent&)
{
    navigator()->popScreen(*this);
}

}  // namespace mobile
