#pragma once

#include "sample/host/dialogs/Form.h"

namespace fl {
class CheckBox2;
}

namespace platform {
class HttpLoad;
}

namespace host {

// Fills a table of a worksheet from a workbook or a text file.
class ImportDialog : public Form
{
    CLASS_NAME(ImportDialog, Form, "quorvane.sample.ImportDialog")

public:
    // The wizard goes on to save the worksheet.
    void notify(const Text& name, const Value& body) override;

protected:
    void fill() override;
    void accept() override;

private:
    void chooseFile();
    void uploaded();

    QByteArray content_;
    platform::Weak<fl::Button2> file_;
    platform::Weak<fl::CheckBox2> hasNames_;
    Ref<platform::HttpLoad> upload_;
};

}  // namespace host
