#pragma once

#include "fl/data/vs/output/OutputVSAssemblyInfo.h"

namespace fl {

class TextVSAssemblyInfo : public ClickableOutputVSAssemblyInfo,
                           public FloatableVSAssemblyInfo,
                           public PopVSAssemblyInfo
{
    CLASS_NAME(TextVSAssemblyInfo, ClickableOutputVSAssemblyInfo, "quorvane.fl.data.vs.TextVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.TextVSAssemblyInfo")
public:
    const Text& getText() const { return text_.runtime; }
    void setText(const Text& text) { text_.runtime = text; }
    const Text& getTextValue() const { return text_.design; }
    void setTextValue(const Text& text) { text_.design = text; }
    // Whether the text decides how high the object is.
    bool isAutoSize() const { return isAutoSize_.runtime; }
    void setAutoSize(bool flag) { isAutoSize_.runtime = flag; }
    bool getAutoSizeValue() const { return isAutoSize_.design; }
    void setAutoSizeValue(bool flag) { isAutoSize_.design = flag; }

    Text getViewName() const override { return u"VSText"; }
    bool isClickable() const override { return ClickableOutputVSAssemblyInfo::isClickable() || popsUp(); }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Designed<Text> text_;
    Designed<bool> isAutoSize_;
};

}  // namespace fl
