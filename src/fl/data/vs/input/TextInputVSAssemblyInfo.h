#pragma once

#include "fl/data/vs/input/InputVSAssemblyInfo.h"

namespace fl {

class ColumnOption;

// Takes typed text, or what the editor of its option gives.
class TextInputVSAssemblyInfo : public InputVSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(TextInputVSAssemblyInfo, InputVSAssemblyInfo, "quorvane.fl.data.vs.TextInputVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.TextInputVSAssemblyInfo")
public:
    const Text& getValue() const { return value_; }
    void setValue(const Text& value) { value_ = value; }
    // The kind of editor and what it accepts; without one any text.
    const Ref<ColumnOption>& getColumnOption() const { return option_; }
    void setColumnOption(const Ref<ColumnOption>& option) { option_ = option; }
    // Shows inside the field while there is no value.
    const Text& getToolTip() const { return toolTip_; }
    void setToolTip(const Text& text) { toolTip_ = text; }
    bool isInsetStyle() const { return isInset_; }
    void setInsetStyle(bool flag) { isInset_ = flag; }
    bool isMultiline() const { return isMultiline_; }
    void setMultiline(bool flag) { isMultiline_ = flag; }
    const Text& getText() const { return text_; }

    Ref<ValueList> getEntered() const override { return listOf<Value>({value_}); }
    void setEntered(const ValueList& values) override
    {
        value_ = values.isEmpty() ? Text() : values.at(0).text();
    }
    Text getViewName() const override { return u"VSTextInput"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text value_;
    Ref<ColumnOption> option_;
    Text text_;
    Text toolTip_;
    bool isInset_ = false;
    bool isMultiline_ = false;
};

}  // namespace fl
