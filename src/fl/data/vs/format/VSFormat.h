/*
 * Keeps the values of one format layer together with a bit mask that records which of them the
 * layer defines. The getters read the stored value whether or not it is defined, so code that
 * resolves several layers has to ask the matching query for the mask before it trusts a value.
 * Runtime and design values are stored side by side, with a bit for each. Values and mask sit in a
 * single struct, which lets the layer go back to its initial state in one assignment.
 */
#pragma once

#include "fl/XConstants.h"
#include "fl/ZandleConstants.h"
#include "fl/data/vs/format/XVSFormat.h"
#include "fl/util/FontSetting.h"

namespace fl {

// A declaration is enough here because the class appears only as a reference parameter, so this
// header doesn't need the composite's definition.
class VSCompositeFormat;

// One layer of a format: what the author set on an object, or the defaults for its kind.
class VSFormat : public XVSFormat
{
    CLASS_NAME(VSFormat, XVSFormat, "quorvane.fl.data.vs.VSFormat", "quorvane.uql.viewsheet.VSFormat")
public:
    // Font and size that a new layer holds for both its runtime and its design value, without
    // counting as defined.
    static constexpr char16_t DEFAULT_FONT[] = u"Arial";
    static constexpr double DEFAULT_FONT_SIZE = 11;
    // These are references to the shared constants, so the constants keep their exact type and
    // there is no second copy to keep in step.
    static constexpr const auto& DATE_FORMAT = XConstants::DATE_FORMAT;
    static constexpr const auto& DECIMAL_FORMAT = XConstants::DECIMAL_FORMAT;
    static constexpr const auto& CURRENCY_FORMAT = XConstants::CURRENCY_FORMAT;
    static constexpr const auto& PERCENT_FORMAT = XConstants::PERCENT_FORMAT;
    static constexpr const auto& MESSAGE_FORMAT = XConstants::MESSAGE_FORMAT;

    // Which values this layer sets, as bits: for each property the runtime value and then the design value.
    static constexpr int NONE_DEFINED = 0;
    // The runtime bit is even and the design bit is the odd one right after it. kDesignBits
    // depends on this pairing, so a new property has to take the next two bits in the same order,
    // and the mask has to grow with it.
    static constexpr int ALIGN_DEFINED = 1 << 0;
    static constexpr int ALIGN_VAL_DEFINED = 1 << 1;
    static constexpr int BACKGROUND_DEFINED = 1 << 2;
    static constexpr int BACKGROUND_VAL_DEFINED = 1 << 3;
    static constexpr int FOREGROUND_DEFINED = 1 << 4;
    static constexpr int FOREGROUND_VAL_DEFINED = 1 << 5;
    static constexpr int BORDER_COLOR_DEFINED = 1 << 6;
    static constexpr int BORDER_COLOR_VAL_DEFINED = 1 << 7;
    static constexpr int BORDER_DEFINED = 1 << 8;
    static constexpr int BORDER_VAL_DEFINED = 1 << 9;
    static constexpr int FONT_DEFINED = 1 << 10;
    static constexpr int FONT_VAL_DEFINED = 1 << 11;
    static constexpr int WRAPPING_DEFINED = 1 << 12;
    static constexpr int WRAPPING_VAL_DEFINED = 1 << 13;
    // These two bits belong to the alpha value, in spite of their name.
    static constexpr int TRANS_DEFINED = 1 << 14;
    static constexpr int TRANS_VAL_DEFINED = 1 << 15;
    // The pattern of a format has no bit of its own; only the kind has a pair here. The span has
    // none either.
    static constexpr int FORMAT_DEFINED = 1 << 16;
    static constexpr int FORMAT_VAL_DEFINED = 1 << 17;
    static constexpr int PRESENTER_DEFINED = 1 << 18;
    static constexpr int PRESENTER_VAL_DEFINED = 1 << 19;

    // A new default layer for the format of an object or of a worksheet's column, for its title, or for one
    // of its cells. The object may be none.
    static Ref<VSFormat> getDefaultFormat(const Ref<Object>& info, bool title = false, bool detail = false);

    // A plain read of the stored value. On a layer that never set an alignment this is the initial
    // left and top, which looks just like a deliberate choice until isAlignmentDefined is asked.
    double getAlignment() const override { return v_.align; }
    double getAlignmentValue() const override;
    // NaN means no background. NaN compares unequal even to itself, so test for it with an NaN
    // check and not with ==.
    double getBackground() const override { return v_.background; }
    Text getBackgroundValue() const override { return v_.backgroundValue; }
    double getForeground() const override { return v_.foreground; }
    Text getForegroundValue() const override { return v_.foregroundValue; }
    // Borders and their colours are returned by value. Changing the returned copy leaves the layer
    // as it was; the change has to go back through the setter, which also deals with the bit.
    std::optional<BorderColors> getBorderColors() const override { return v_.borderColors; }
    std::optional<BorderColors> getBorderColorsValue() const override { return v_.borderColorsValue; }
    std::optional<Insets> getBorders() const override { return v_.borders; }
    std::optional<Insets> getBordersValue() const override { return v_.bordersValue; }
    std::optional<ZandleFont> getFont() const override { return v_.font; }
    std::optional<ZandleFont> getFontValue() const override { return v_.fontValue; }
    Text getFormat() const override { return v_.format; }
    Text getFormatValue() const override { return v_.formatValue; }
    Text getFormatExtent() const override { return v_.formatExtent; }
    Text getFormatExtentValue() const override { return v_.formatExtentValue; }
    double getAlpha() const override { return v_.alpha; }
    double getAlphaValue() const override { return v_.alphaValue; }
    bool isWrapping() const override { return v_.wrapping; }
    bool isWrappingValue() const override { return v_.wrappingValue; }
    Ref<PresenterRef> getPresenter() const override { return v_.presenter; }
    Ref<PresenterRef> getPresenterValue() const override { return v_.presenterValue; }
    std::optional<Dimension> getSpan() const override { return v_.span; }

    // Each also marks its value as defined here: borders and their colours only when they are present.
    // NaN leaves the alignment as it was.
    virtual void setAlignment(double bits);
    virtual void setAlignmentValue(double bits);
    virtual void setBackground(double colour);
    // A design colour that is a number is the runtime colour too.
    virtual void setBackgroundValue(const Text& colour);
    virtual void setForeground(double colour);
    virtual void setForegroundValue(const Text& colour);
    virtual void setBorderColors(const std::optional<BorderColors>& colours);
    virtual void setBorderColorsValue(const std::optional<BorderColors>& colours);
    virtual void setBorders(const std::optional<Insets>& borders);
    virtual void setBordersValue(const std::optional<Insets>& borders);
    virtual void setFont(const std::optional<ZandleFont>& font);
    virtual void setFontValue(const std::optional<ZandleFont>& font);
    virtual void setFormat(const Text& kind);
    virtual void setFormatValue(const Text& kind);
    virtual void setFormatExtent(const Text& pattern);
    virtual void setFormatExtentValue(const Text& pattern);
    virtual void setAlpha(double percent);
    virtual void setAlphaValue(double percent);
    virtual void setWrapping(bool flag);
    virtual void setWrappingValue(bool flag);
    virtual void setPresenter(const Ref<PresenterRef>& presenter);
    virtual void setPresenterValue(const Ref<PresenterRef>& presenter);
    // Stores the span without touching the mask, as no bit exists for it. Whether a span is set
    // shows only in the optional itself, and passing an empty one removes it.
    virtual void setSpan(const std::optional<Dimension>& span) { v_.span = span; }

    // These queries look at the mask alone. An alpha of 100 that is merely the initial value is
    // not defined, while the same 100 with its bit set is.
    bool isAlignmentDefined() const override { return defines(ALIGN_DEFINED); }
    bool isAlignmentValueDefined() const override { return defines(ALIGN_VAL_DEFINED); }
    bool isBackgroundDefined() const override { return defines(BACKGROUND_DEFINED); }
    bool isBackgroundValueDefined() const override { return defines(BACKGROUND_VAL_DEFINED); }
    bool isForegroundDefined() const override { return defines(FOREGROUND_DEFINED); }
    bool isForegroundValueDefined() const override { return defines(FOREGROUND_VAL_DEFINED); }
    bool isBorderColorsDefined() const override { return defines(BORDER_COLOR_DEFINED); }
    bool isBorderColorsValueDefined() const override { return defines(BORDER_COLOR_VAL_DEFINED); }
    bool isBordersDefined() const override { return defines(BORDER_DEFINED); }
    bool isBordersValueDefined() const override { return defines(BORDER_VAL_DEFINED); }
    bool isFontDefined() const override { return defines(FONT_DEFINED); }
    bool isFontValueDefined() const override { return defines(FONT_VAL_DEFINED); }
    bool isAlphaDefined() const override { return defines(TRANS_DEFINED); }
    bool isAlphaValueDefined() const override { return defines(TRANS_VAL_DEFINED); }
    // The bit gives a flag three states: not set here, set to off and set to on. Without it, a
    // layer that turns wrapping off would look the same as one that says nothing.
    bool isWrappingDefined() const override { return defines(WRAPPING_DEFINED); }
    bool isWrappingValueDefined() const override { return defines(WRAPPING_VAL_DEFINED); }
    bool isPresenterDefined() const override { return defines(PRESENTER_DEFINED); }
    bool isPresenterValueDefined() const override { return defines(PRESENTER_VAL_DEFINED); }
    // These two are not part of the common interface, so they can be called only through a
    // VSFormat.
    virtual bool isFormatDefined() const { return defines(FORMAT_DEFINED); }
    virtual bool isFormatValueDefined() const { return defines(FORMAT_VAL_DEFINED); }

    // Whether this layer defines any design value.
    virtual bool isDefined() const { return v_.defined & kDesignBits; }
    // Marks as defined what differs from the layer that this one replaces, or was defined in both.
    virtual void setDefined(const VSFormat& old);
    virtual bool isEmpty() const;
    virtual void clearAll() { v_ = Values(); }

    void copyFormat(const XVSFormat& source, bool all) override;
    // Fills in what this layer doesn't define.
    virtual void merge(const VSFormat& other);

    virtual void applyFontSetting(const FontSetting& setting);
    // Takes over what the object itself looks like. This format is then the default layer of one of its
    // parts.
    virtual void copyDefaultFormat(const VSCompositeFormat& object);

    // Compares the alignments only; what edits several formats at once relies on it.
    bool equals(const Value& other) const override;
    Ref<Object> clone() const override;
    Text toText() const override;

    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    // The odd bits from 1 to 19, one for each design value. With only BACKGROUND_DEFINED set, the
    // mask is 4 and 4 & 0xAAAAA is 0, so isDefined answers false; with BACKGROUND_VAL_DEFINED it
    // is 8, the result is 8 and the answer is true.
    static constexpr int kDesignBits = 0xAAAAA;

    // The initializers are the state of a new layer and also what clearAll restores. A field added
    // here is reset along with the others, while one added beside v_ would survive clearAll.
    struct Values
    {
        // One horizontal and one vertical bit combined in a single number.
        double align = ZandleConstants::H_LEFT | ZandleConstants::V_TOP;
        // -1 stands for the default.
        double alignValue = -1;
        double background = kNaN;
        Text backgroundValue;
        // Black, stored as a number here and as the text of the same number in the design value
        // below. The two initial values have to agree.
        double foreground = 0;
        Text foregroundValue = u"0";
        // An empty optional means that there are no borders or colours to speak of, which is
        // different from borders whose sides are all 0.
        std::optional<BorderColors> borderColors;
        std::optional<BorderColors> borderColorsValue;
        std::optional<Insets> borders;
        std::optional<Insets> bordersValue;
        // The runtime and design fonts start out equal, so a layer without a font of its own still
        // gives its readers a usable one.
        std::optional<ZandleFont> font = ZandleFont(DEFAULT_FONT, DEFAULT_FONT_SIZE);
        std::optional<ZandleFont> fontValue = ZandleFont(DEFAULT_FONT, DEFAULT_FONT_SIZE);
        Text format;
        Text formatValue;
        Text formatExtent;
        Text formatExtentValue;
        // Fully opaque, in percent.
        double alpha = 100;
        double alphaValue = 100;
        bool wrapping = false;
        bool wrappingValue = false;
        Ref<PresenterRef> presenter;
        Ref<PresenterRef> presenterValue;
        std::optional<Dimension> span;
        // Starts with no bit set, so the initial values above don't hide those of a lower layer.
        int defined = NONE_DEFINED;
    };

    // Any nonzero result becomes true. Given several bits at once, it would answer whether at
    // least one of them is set.
    bool defines(int bit) const { return v_.defined & bit; }
    // Sets or clears a bit and leaves the others alone. From a mask of 4,
    // define(BACKGROUND_VAL_DEFINED) gives 4 | 8 = 12, and define(BACKGROUND_DEFINED, false) then
    // gives 12 & ~4 = 8.
    void define(int bit, bool flag = true) { v_.defined = flag ? v_.defined | bit : v_.defined & ~bit; }

    // The whole state of the layer. Because the mask lives inside it, replacing it can't leave
    // bits behind for values that are gone.
    Values v_;
};

}  // namespace fl
