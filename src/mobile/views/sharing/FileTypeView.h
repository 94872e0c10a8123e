#pragma once

#include "mobile/components/FormView.h"

namespace mobile {

// Chooses one of the formats that a viewsheet may be exported in.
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

// The base of the screens that make a file of a viewsheet: they have a row for its format.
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

    // With what the chooser handed back, else what it had, else the sheet's first format.
    Ref<StyleLabel> formatRow();
    virtual void chooseFormat();
    // -1 for a sheet that allows none.
    int fileType() const;

private:
    Ref<StyleLabel> formatChooseBtn_;
};

}  // namespace mobile
