#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ws/CSVInfo.h"
#include "fl/gui/designer/shell/WorksheetWizardContext.h"
#include "fl/gui/designer/viewer/FileChooser.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/util/Codings.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/button/CheckBox2.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/net/Http.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

#include <QFileInfo>

namespace host {

using namespace fl;
using platform::Weak;

namespace {

// Fills a table of a worksheet from a workbook or a text file.
class ImportDialog : public Form
{
    CLASS_NAME(ImportDialog, Form, "quorvane.sample.ImportDialog")

    // After the import, the wizard goes on to save the worksheet, by the name of the file.
    void notify(const Text& name, const Value& body) override
    {
        const auto sheet = property(u"context").object<WSPane>();
        const Ref<AnalyzerContext> context = sheet ? sheet->getAnalyzerContext() : nullptr;
        Form::notify(name, body);
        auto* wizard = as<WorksheetWizardContext>(context);
        if (!wizard || name != ZandleConstants::LEVEL_MESSAGE || !looseEquals(body, ZandleConstants::OK))
            return;
        sheet->getEntry()->setAlias(Text(QFileInfo(name_.string()).completeBaseName()));
        wizard->showSaveWorksheetDialog();
    }

    void fill() override
    {
        content_.clear();
        file_ = addRow<Button2>(u"File");
        file_->setLabel(u"Choose ...");
        file_->listen(platform::on::tap, Handler(this, &ImportDialog::chooseFile));
        hasNames_ = addRow<CheckBox2>(u"First row");
        hasNames_->setLabel(u"Holds the names of the columns");
        hasNames_->setSelected(true);
    }
    void accept() override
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
        upload_->complete = {this, &ImportDialog::uploaded};
        upload_->ioFailure =
            upload_->securityFailure = {this, [](const Text& reason) { AlertManager::alert(reason); }};
        upload_->post(request);
    }

    void chooseFile()
    {
        FileChooser::choose(u"Upload File", u"*.xlsx;*.csv;*.tsv;*.txt",
                            {this, [this](const Text& name, const QByteArray& content) {
                                 content_ = content;
                                 name_ = name;
                                 if (file_)
                                     file_->setLabel(name);
                             }});
    }
    void uploaded()
    {
        const auto sheet = property(u"context").object<WSPane>();
        if (!sheet || !hasNames_)
            return;
        const auto options = make<CSVInfo>();
        options->setFirstRowAsHeader(hasNames_->isSelected());
        post(make<ImportCSVOverEvent>(property(u"tname").text(), sheet->getID(), options));
    }

    Text name_;
    QByteArray content_;
    Weak<Button2> file_;
    Weak<CheckBox2> hasNames_;
    // A further upload takes the place of one that is under way.
    const Ref<platform::HttpLoad> upload_ = make<platform::HttpLoad>();
};

}  // namespace

void addImportDialog()
{
    DialogModules::add(kComposerDialogs + u"ImportCSVDialog", ImportDialog::kClass);
}

}  // namespace host
