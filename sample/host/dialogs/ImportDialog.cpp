#include "sample/host/dialogs/ImportDialog.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/data/ws/CSVInfo.h"
#include "fl/gui/designer/shell/WorksheetWizardContext.h"
#include "fl/gui/designer/viewer/FileChooser.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/util/Codings.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/button/CheckBox2.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/net/Http.h"

namespace host {

using namespace fl;

void ImportDialog::fill()
{
    content_.clear();
    file_ = addRow<Button2>(u"File");
    file_->setLabel(u"Choose ...");
    file_->listen(platform::on::tap, Handler(this, &ImportDialog::chooseFile));
    hasNames_ = addRow<CheckBox2>(u"First row");
    hasNames_->setLabel(u"Holds the names of the columns");
    hasNames_->setSelected(true);
}

void ImportDialog::chooseFile()
{
    FileChooser::choose(u"Upload File", u"*.xlsx;*.csv;*.tsv;*.txt",
                        {this, [this](const Text& name, const QByteArray& content) {
                             content_ = content;
                             if (file_)
                                 file_->setLabel(name);
                         }});
}

void ImportDialog::accept()
{
    const auto sheet = property(u"context").object<WSPane>();
    if (content_.isEmpty())
        return chooseFile();
    if (!sheet)
        return;
    platform::HttpRequest request;
    request.address = ContextManager::getUploadUri() + u"?op=viewsheetweb&operation=uploadData&vid=" +
                      Tool::byteEncode(sheet->getID());
    request.body = content_;
    request.contentType = "application/octet-stream";
    upload_ = make<platform::HttpLoad>();
    upload_->complete = {this, &ImportDialog::uploaded};
    upload_->ioFailure =
        upload_->securityFailure = {this, [](const Text& reason) { AlertManager::alert(reason); }};
    upload_->post(request);
}

void ImportDialog::uploaded()
{
    const auto sheet = property(u"context").object<WSPane>();
    if (!sheet || !hasNames_)
        return;
    const auto options = make<CSVInfo>();
    options->setFirstRowAsHeader(hasNames_->isSelected());
    sheet->fireAssetEvent(make<ImportCSVOverEvent>(property(u"tname").text(), sheet->getID(), options), this);
}

void ImportDialog::notify(const Text& name, const Value& body)
{
    const auto sheet = property(u"context").object<WSPane>();
    const Ref<AnalyzerContext> context = sheet ? sheet->getAnalyzerContext() : nullptr;
    Form::notify(name, body);
    auto* wizard = as<WorksheetWizardContext>(context);
    if (wizard && name == ZandleConstants::LEVEL_MESSAGE && looseEquals(body, ZandleConstants::OK))
        wizard->showSaveWorksheetDialog();
}

}  // namespace host
