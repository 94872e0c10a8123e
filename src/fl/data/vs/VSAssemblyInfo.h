#pragma once

#include "fl/data/vs/VSAbilities.h"
#include "fl/data/ws/AssemblyInfo.h"

namespace fl {

class FormatInfo;
class Hyperlink;
class TableDataPath;
class VSCompositeFormat;

// The model of one object on a viewsheet. A design value, whose name ends in `Value`, is what the author set
// and what goes back to the server; the runtime value is what the server made of it.
class VSAssemblyInfo : public AssemblyInfo
{
    CLASS_NAME(VSAssemblyInfo, AssemblyInfo, "quorvane.fl.data.vs.VSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.VSAssemblyInfo")
public:
    // The colour of border sides to which the format gives none.
    static constexpr int DEFAULT_BORDER_COLOR = 0x888888;
    // The place of the object's own format among those of its parts.
    static const Ref<TableDataPath>& OBJECTPATH;

    VSAssemblyInfo();

    const Text& getClassName() const { return className_; }
    void setClassName(const Text& name) { className_ = name; }
    bool isScriptEnabled() const { return isScriptEnabled_; }
    void setScriptEnabled(bool flag) { isScriptEnabled_ = flag; }
    const Text& getScript() const { return script_; }
    void setScript(const Text& script) { script_ = script; }

    bool isEnabled() const { return isEnabled_; }
    const Text& getEnabledValue() const { return enabledValue_; }
    void setEnabledValue(const Text& text) { enabledValue_ = text; }
    bool isVisible() const override { return isVisible_; }
    void setVisible(bool flag) override { isVisible_ = flag; }
    const Text& getVisibleValue() const { return visibleValue_; }
    void setVisibleValue(const Text& text) { visibleValue_ = text; }
    // When false, the object is drawn faded, and left out of a preview's layout.
    bool isVisible2() const { return isVisible2_; }
    void setVisible2(bool flag) { isVisible2_ = flag; }
    // What `isVisible` was when a view took this info over: a tab that is shown again shows its children by
    // it.
    bool isOriginalVisible() const { return isOriginalVisible_; }
    void setOriginalVisible(bool flag) { isOriginalVisible_ = flag; }

    // The object's own format; none when it has none.
    Ref<VSCompositeFormat> getFormat() const;
    void setFormat(const Ref<VSCompositeFormat>& format);
    const Ref<FormatInfo>& getFormatInfo() const { return formatInfo_; }
    void setFormatInfo(const Ref<FormatInfo>& formats) { formatInfo_ = formats; }

    const Ref<Hyperlink>& getHyperlink() const { return hyperlink_; }
    void setHyperlink(const Ref<Hyperlink>& link) { hyperlink_ = link; }
    const Text& getDescription() const { return description_; }
    void setDescription(const Text& text) { description_ = text; }
    // With the names of the viewsheets around it: "Dash1.Chart1".
    const Text& getAbsoluteName() const { return absoluteName_; }
    virtual void setAbsoluteName(const Text& name) { absoluteName_ = name; }
    // Whether the object belongs to a viewsheet inside the sheet.
    bool isEmbedded() const { return isEmbedded_; }
    void setEmbedded(bool flag) { isEmbedded_ = flag; }

    // Pixels in place of cells: of objects that are free of the grid, and under the present device layout.
    const std::optional<Position>& getPixelPosition() const { return pixelPosition_; }
    void setPixelPosition(const std::optional<Position>& position) { pixelPosition_ = position; }
    const std::optional<Position>& getLayoutPosition() const { return layoutPosition_; }
    const std::optional<Dimension>& getLayoutSize() const { return layoutSize_; }
    const std::optional<Position>& getScalePosition() const { return scalePosition_; }
    const std::optional<Dimension>& getScaleSize() const { return scaleSize_; }
    // Higher is in front.
    double getZIndex() const { return zIndex_; }
    void setZIndex(double index) { zIndex_ = index; }

    // The view is the class "VS..Obj" of this name; one without a name of its own uses its parent's.
    virtual Text getViewName() const { return u"VSObject"; }
    // Whether an action of that label may be offered.
    bool isActionVisible(const Text& name) const;
    virtual bool isClickable() const { return false; }

    // The copy is enabled and visible as this one is.
    Ref<Object> clone() const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text className_;
    Text enabledValue_;
    Text visibleValue_;
    bool isEnabled_ = true;
    bool isVisible_ = true;
    bool isVisible2_ = true;
    bool isOriginalVisible_ = true;
    Ref<FormatInfo> formatInfo_;
    Text description_;
    Text absoluteName_;
    bool isEmbedded_ = false;
    Ref<Hyperlink> hyperlink_;
    std::optional<Position> pixelPosition_;
    std::optional<Position> layoutPosition_;
    std::optional<Dimension> layoutSize_;
    std::optional<Position> scalePosition_;
    std::optional<Dimension> scaleSize_;
    double zIndex_ = 0;
    Text script_;
    bool isScriptEnabled_ = true;
    List<Text> hiddenActions_ = make<ListObject<Text>>();
};

}  // namespace fl
