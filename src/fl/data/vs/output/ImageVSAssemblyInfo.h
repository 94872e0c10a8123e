#pragma once

#include "fl/data/vs/output/OutputVSAssemblyInfo.h"
#include "fl/data/vs/output/ScaleInfo.h"

namespace fl {

class ImageVSAssemblyInfo : public ClickableOutputVSAssemblyInfo,
                            public FloatableVSAssemblyInfo,
                            public PopVSAssemblyInfo,
                            public ScaleInfo
{
    CLASS_NAME(ImageVSAssemblyInfo, ClickableOutputVSAssemblyInfo, "quorvane.fl.data.vs.ImageVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.ImageVSAssemblyInfo")
public:
    // What the names of images begin with: of those that the server keeps, that a user uploaded, and that
    // belong to the skin.
    static constexpr char16_t SERVER_IMAGE[] = u"^SERVER^";
    static constexpr char16_t UPLOADED_IMAGE[] = u"^UPLOADED^";
    static constexpr char16_t SKIN_IMAGE[] = u"^SKIN^";
    static constexpr char16_t EMPTY_IMAGE[] = u"/quorvane/report/images/emptyimage.gif";

    // Whether the designer can't move and resize it.
    bool isLocked() const { return isLocked_; }
    void setLocked(bool flag) { isLocked_ = flag; }
    // The name by which the server has the picture; none without one.
    const Text& getImage() const { return image_.runtime; }
    const Text& getImageValue() const { return image_.design; }
    void setImageValue(const Text& name) { image_.design = name; }
    bool isDynamic() const { return isDynamic_; }
    void setDynamic(bool flag) { isDynamic_ = flag; }
    bool isAnimateGIF() const { return isAnimated_; }
    void setAnimateGIF(bool flag) { isAnimated_ = flag; }

    Text getViewName() const override { return u"VSImage"; }
    bool isClickable() const override { return ClickableOutputVSAssemblyInfo::isClickable() || popsUp(); }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    bool isLocked_ = false;
    Designed<Text> image_;
    bool isDynamic_ = false;
    bool isAnimated_ = false;
};

}  // namespace fl
