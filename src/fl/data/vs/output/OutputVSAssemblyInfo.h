#pragma once

#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/util/ZandleFont.h"

namespace fl {

class HighlightGroup;

// Shows one value.
class OutputVSAssemblyInfo : public VSAssemblyInfo,
                             public ScalarBindableVSAssemblyInfo,
                             public VSDynamicBindableAssemblyInfo,
                             public BaseAnnotationVSAssemblyInfo
{
    CLASS_NAME(OutputVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.OutputVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.OutputVSAssemblyInfo")
public:
    static constexpr int HORIZONTAL_STYLE = 0;
    static constexpr int VERTICAL_STYLE = 1;

    Ref<ScalarBindingInfo> getScalarBindingInfo() const override { return binding_; }
    void setScalarBindingInfo(const Ref<ScalarBindingInfo>& binding) override { binding_ = binding; }
    Ref<BindingInfo> getBindingInfo() const override;
    // Makes a new one for the table of the binding.
    Ref<SourceInfo> getSourceInfo() const override;
    Ref<ConditionList> getPreConditionList() const override { return conditions_; }
    void setPreConditionList(const Ref<ConditionList>& conditions) override { conditions_ = conditions; }
    bool supportsConditionList() const override { return true; }

    // The value as text.
    const Text& getDisplayValue() const { return displayValue_; }
    const List<Ref<HyperlinkEntry>>& getHyperlinks() const { return hyperlinks_; }
    bool isShadow() const { return hasShadow_.runtime; }
    void setShadow(bool flag) { hasShadow_.runtime = flag; }
    bool getShadowValue() const { return hasShadow_.design; }
    void setShadowValue(bool flag) { hasShadow_.design = flag; }

    const Ref<HighlightGroup>& getHighlightGroup() const { return highlights_; }
    void setHighlightGroup(const Ref<HighlightGroup>& highlights) { highlights_ = highlights; }
    // What the highlight that applies now asks for; NaN or none where it says nothing.
    double getHighlightForeground() const { return highlightForeground_; }
    double getHighlightBackground() const { return highlightBackground_; }
    const std::optional<ZandleFont>& getHighlightFont() const { return highlightFont_; }

    bool isClickable() const override { return !hyperlinks_->isEmpty(); }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<ScalarBindingInfo> binding_;
    Ref<ConditionList> conditions_;
    Text displayValue_;
    List<Ref<HyperlinkEntry>> hyperlinks_ = make<ListObject<Ref<HyperlinkEntry>>>();
    Designed<bool> hasShadow_;
    Ref<HighlightGroup> highlights_;
    double highlightForeground_ = kNaN;
    double highlightBackground_ = kNaN;
    std::optional<ZandleFont> highlightFont_;
};

// An output that can also run a script when it is clicked.
class ClickableOutputVSAssemblyInfo : public OutputVSAssemblyInfo
{
    CLASS_NAME(ClickableOutputVSAssemblyInfo, OutputVSAssemblyInfo,
               "quorvane.fl.data.vs.ClickableOutputVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.ClickableOutputVSAssemblyInfo")
public:
    static constexpr int NO_POP_OPTION = 0;
    static constexpr int POP_OPTION = 1;

    const Text& getOnClick() const { return onClick_; }
    void setOnClick(const Text& script) { onClick_ = script; }

    bool isClickable() const override;

protected:
    void describe(Fields& f) override;

private:
    Text onClick_;
};

}  // namespace fl
