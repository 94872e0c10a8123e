#pragma once

#include "fl/data/vs/output/OutputVSAssemblyInfo.h"

namespace fl {

// A button that sends what the inputs hold.
class SubmitVSAssemblyInfo : public ClickableOutputVSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(SubmitVSAssemblyInfo, ClickableOutputVSAssemblyInfo,
               "quorvane.fl.data.vs.SubmitVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.SubmitVSAssemblyInfo")
public:
    const Text& getLabelName() const { return label_; }
    void setLabelName(const Text& label) { label_ = label; }
    // Whether the sheet is refreshed afterwards.
    bool isRefresh() const { return refreshes_.runtime; }
    void setRefresh(bool flag) { refreshes_.runtime = flag; }
    bool getRefreshValue() const { return refreshes_.design; }
    void setRefreshValue(bool flag) { refreshes_.design = flag; }

    Text getViewName() const override { return u"VSSubmit"; }

protected:
    void describe(Fields& f) override;

private:
    Text label_;
    Designed<bool> refreshes_{true, true};
};

// A button that uploads a file.
class UploadVSAssemblyInfo : public VSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(UploadVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.UploadVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.UploadVSAssemblyInfo")
public:
    const Text& getLabelName() const { return label_; }
    void setLabelName(const Text& label) { label_ = label; }
    // Whether a file has been uploaded, and which.
    bool isLoaded() const { return isLoaded_; }
    void setLoaded(bool flag) { isLoaded_ = flag; }
    void setFileName(const Text& name) { fileName_ = name; }
    // Whether the server is told at once, and not with the next click on a submit button.
    bool isSubmitOnChange() const { return submits_.runtime; }
    void setSubmitOnChange(bool flag) { submits_.runtime = flag; }
    bool getSubmitOnChangeValue() const { return submits_.design; }
    void setSubmitOnChangeValue(bool flag) { submits_.design = flag; }

    Text getViewName() const override { return u"VSUpload"; }

protected:
    void describe(Fields& f) override;

private:
    Text label_;
    bool isLoaded_ = false;
    Text fileName_;
    Designed<bool> submits_{true, true};
};

}  // namespace fl
