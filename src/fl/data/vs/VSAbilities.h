#pragma once

#include "fl/Platform.h"
#include "fl/util/Designed.h"
#include "fl/util/Geometry.h"

#include <optional>

// What some viewsheet objects can do besides being one. Panes and views ask an info for an ability by its
// type; an info that has one derives from it and describes its fields where they belong.

namespace fl {

class BindingInfo;
class ConditionList;
class Fields;
class ListBindingInfo;
class ListData;
class ScalarBindingInfo;
class SourceInfo;
class TitleInfo;

// An object that is placed by pixels: with an offset from its cell, and a size in place of its cells.
class FloatableVSAssemblyInfo
{
public:
    virtual std::optional<Position> getPixelOffset() const { return pixelOffset_; }
    virtual void setPixelOffset(const std::optional<Position>& offset) { pixelOffset_ = offset; }
    virtual std::optional<Dimension> getPixelSize() const { return pixelSize_; }
    virtual void setPixelSize(const std::optional<Dimension>& size) { pixelSize_ = size; }

protected:
    ~FloatableVSAssemblyInfo() = default;
    void describePixels(Fields& f);

private:
    std::optional<Position> pixelOffset_;
    std::optional<Dimension> pixelSize_;
};

// Bound to a table or query whose rows conditions can filter first.
class VSDynamicBindableAssemblyInfo
{
public:
    virtual Ref<SourceInfo> getSourceInfo() const = 0;
    virtual Ref<ConditionList> getPreConditionList() const = 0;
    virtual void setPreConditionList(const Ref<ConditionList>& conditions) = 0;
    virtual bool supportsConditionList() const = 0;

protected:
    ~VSDynamicBindableAssemblyInfo() = default;
};

// Carries annotations, by the names of their objects.
class BaseAnnotationVSAssemblyInfo
{
public:
    // The list itself, in the order added.
    const List<Text>& getAnnotations() const { return annotations_; }
    void addAnnotation(const Text& name);
    void removeAnnotation(const Text& name);

protected:
    ~BaseAnnotationVSAssemblyInfo() = default;
    void describeAnnotations(Fields& f);

private:
    List<Text> annotations_ = make<ListObject<Text>>();
};

// Shows a tooltip or another object for the data under the pointer, and filters further objects by it.
class TipVSAssemblyInfo
{
public:
    // An option of `DataVSAssemblyInfo`.
    double getTipOption() const { return option_; }
    void setTipOption(double option) { option_ = option; }
    double getTipOptionValue() const { return optionValue_; }
    void setTipOptionValue(double option) { optionValue_ = option; }
    // The name of the object that is the tip, and its opacity in percent.
    const Text& getTipView() const { return view_.runtime; }
    void setTipView(const Text& name) { view_.runtime = name; }
    const Text& getTipViewValue() const { return view_.design; }
    void setTipViewValue(const Text& name) { view_.design = name; }
    const Text& getAlpha() const { return alpha_.runtime; }
    void setAlpha(const Text& percent) { alpha_.runtime = percent; }
    const Text& getAlphaValue() const { return alpha_.design; }
    void setAlphaValue(const Text& percent) { alpha_.design = percent; }
    const List<Text>& getFlyoverViews() const { return flyovers_; }
    void setFlyoverViews(const List<Text>& names) { flyovers_ = names; }
    const List<Text>& getFlyoverViewsValue() const { return flyoversValue_; }
    void setFlyoverViewsValue(const List<Text>& names) { flyoversValue_ = names; }
    // Whether the flyovers follow a click and not the pointer.
    bool isFlyOnClick() const { return isFlyOnClick_; }
    void setFlyOnClick(bool flag) { isFlyOnClick_ = flag; }
    const Text& getFlyOnClickValue() const { return flyOnClickValue_; }
    void setFlyOnClickValue(const Text& text) { flyOnClickValue_ = text; }

protected:
    ~TipVSAssemblyInfo() = default;
    void describeTip(Fields& f);
    void describeFlyovers(Fields& f);

private:
    double option_ = 0;
    double optionValue_ = 0;
    Designed<Text> view_;
    Designed<Text> alpha_;
    List<Text> flyovers_ = make<ListObject<Text>>();
    List<Text> flyoversValue_ = make<ListObject<Text>>();
    bool isFlyOnClick_ = false;
    Text flyOnClickValue_;
};

// Pops up another object when it is touched.
class PopVSAssemblyInfo
{
public:
    // An option of `ClickableOutputVSAssemblyInfo`.
    double getPopOption() const { return option_; }
    void setPopOption(double option) { option_ = option; }
    double getPopOptionValue() const { return optionValue_; }
    void setPopOptionValue(double option) { optionValue_ = option; }
    // The name of that object, and its opacity in percent.
    const Text& getPopComponent() const { return component_.runtime; }
    void setPopComponent(const Text& name) { component_.runtime = name; }
    const Text& getPopComponentValue() const { return component_.design; }
    void setPopComponentValue(const Text& name) { component_.design = name; }
    const Text& getAlpha() const { return alpha_.runtime; }
    void setAlpha(const Text& percent) { alpha_.runtime = percent; }
    const Text& getAlphaValue() const { return alpha_.design; }
    void setAlphaValue(const Text& percent) { alpha_.design = percent; }

    // Whether it pops up an object, or would by its design values.
    bool popsUp() const;

protected:
    ~PopVSAssemblyInfo() = default;
    void describePop(Fields& f);

private:
    double option_ = 0;
    double optionValue_ = 0;
    Designed<Text> component_;
    Designed<Text> alpha_;
};

// Has a title bar. The viewer sees the runtime title, the author the design one. There are defaults until a
// title is read or set.
class TitleHolder
{
public:
    Text getTitle() const;
    void setTitle(const Text& title);
    Text getTitleValue() const;
    void setTitleValue(const Text& title);
    bool isTitleVisible() const;
    void setTitleVisible(bool flag);
    bool getTitleVisibleValue() const;
    void setTitleVisibleValue(bool flag);

protected:
    ~TitleHolder() = default;
    void describeTitle(Fields& f);

private:
    TitleInfo& titleInfo();

    Ref<TitleInfo> titleInfo_;
};

// Is asked for its title by whoever edits one.
class TitledVSAssemblyInfo : public TitleHolder
{};

// A title over content of several parts.
class CompositeVSAssemblyInfo : public TitledVSAssemblyInfo
{};

// A group of check boxes or radio buttons.
class CompoundVSAssemblyInfo : public CompositeVSAssemblyInfo
{};

// Opens a list as many rows high.
class DropDownVSAssemblyInfo
{
public:
    virtual double getListHeight() const = 0;
    virtual void setListHeight(double rows) = 0;

protected:
    ~DropDownVSAssemblyInfo() = default;
};

// Slides along a scale, and says what of it is drawn.
class ScaledVSAssemblyInfo
{
public:
    bool isTickVisible() const { return showsTicks_.runtime; }
    bool isTickVisibleValue() const { return showsTicks_.design; }
    void setTickVisibleValue(bool flag) { showsTicks_.design = flag; }
    bool isLabelVisible() const { return showsLabels_.runtime; }
    bool isLabelVisibleValue() const { return showsLabels_.design; }
    void setLabelVisibleValue(bool flag) { showsLabels_.design = flag; }
    // The labels of both ends, and that of what is selected.
    bool isMinVisible() const { return showsMin_.runtime; }
    bool isMinVisibleValue() const { return showsMin_.design; }
    void setMinVisibleValue(bool flag) { showsMin_.design = flag; }
    bool isMaxVisible() const { return showsMax_.runtime; }
    bool isMaxVisibleValue() const { return showsMax_.design; }
    void setMaxVisibleValue(bool flag) { showsMax_.design = flag; }
    bool isCurrentVisible() const { return showsCurrent_.runtime; }
    bool isCurrentVisibleValue() const { return showsCurrent_.design; }
    void setCurrentVisibleValue(bool flag) { showsCurrent_.design = flag; }

protected:
    ~ScaledVSAssemblyInfo() = default;
    void describeTicks(Fields& f);
    void describeEnds(Fields& f);

private:
    Designed<bool> showsTicks_;
    Designed<bool> showsLabels_;
    Designed<bool> showsMin_;
    Designed<bool> showsMax_;
    Designed<bool> showsCurrent_;
};

// Bound to a table.
class BindableVSAssemblyInfo
{
public:
    virtual Ref<BindingInfo> getBindingInfo() const = 0;

protected:
    ~BindableVSAssemblyInfo() = default;
};

// Bound to one value of a table.
class ScalarBindableVSAssemblyInfo : public BindableVSAssemblyInfo
{
public:
    virtual Ref<ScalarBindingInfo> getScalarBindingInfo() const = 0;
    virtual void setScalarBindingInfo(const Ref<ScalarBindingInfo>& binding) = 0;
};

// Bound to two columns of a table: one of labels and one of values.
class ListBindableVSAssemblyInfo : public BindableVSAssemblyInfo
{
public:
    virtual Ref<ListBindingInfo> getListBindingInfo() const = 0;
    virtual void setListBindingInfo(const Ref<ListBindingInfo>& binding) = 0;
};

// Offers values to choose from, its own or those of a binding.
class ListValueInfo
{
public:
    virtual Ref<ListData> getListData() const = 0;
    virtual void setListData(const Ref<ListData>& data) = 0;
    virtual double getSourceType() const = 0;
    virtual void setSourceType(double type) = 0;
    virtual Ref<BindingInfo> getBindingInfo() const = 0;
    virtual Ref<ListBindingInfo> getListBindingInfo() const = 0;
    virtual void setListBindingInfo(const Ref<ListBindingInfo>& binding) = 0;
    virtual Text getDataType() const = 0;
    virtual void setDataType(const Text& type) = 0;

protected:
    ~ListValueInfo() = default;
};

}  // namespace fl
