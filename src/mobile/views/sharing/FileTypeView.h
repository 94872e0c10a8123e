#pragma once

#include "mobile/components/FormView.h"

namespace mobile {

// Chooses one of the formats in which a viewsheet can be exported.
//
// Data and result: the `fileType`, a type of `FileFormatInfo`.
class FileTypeView : public FormView
{
    CLASS_NAME(FileTypeView, FormView, "quorvane.mobile.views.FileTypeView")
public:
    FileTypeView() : FormView(u"Format") {}

protected:
    void build() override;
    Value result() const override;

private:
    void mark(int type);

    std::vector<std::pair<int, Ref<StyleLabel>>> items_;
};

// The base of screens that make a file from a viewsheet. They have a row for its format.
//
// Data: the `fileType`, once there is one.
class FileFormView : public FormView
{
    CLASS_NAME(FileFormView, FormView, "quorvane.mobile.views.FileFormView")
public:
    List<Text> getIDs() const override;
    void localize() override;

protected:
    using FormView::FormView;

    // Makes the row for the format. It shows what the chooser has returned, else the format of the data, else
    // the first one that the sheet allows.
    Ref<StyleLabel> formatRow();
    virtual void chooseFormat();
    // -1 when the sheet allows no format.
    int fileType() const;

private:
    Ref<StyleLabel> formatChooseBtn_;
};

}  // namespace mobile
