#pragma once

#include "mobile/views/sharing/ContentFormView.h"

namespace mobile {

// Exports the open viewsheet to a file and saves it on the device. It stays until that has succeeded.
class ExportVSView : public ContentFormView
{
    CLASS_NAME(ExportVSView, ContentFormView, "quorvane.mobile.views.ExportVSView")
public:
    ExportVSView();

protected:
    void build() override { addContent(); }
    void chooseFormat() override;
    void applyHandler(platform::PointerEvent& event) override;

private:
    Text address() const;
};

}  // namespace mobile
