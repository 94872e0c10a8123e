#pragma once

#include "fl/XMLCloneable.h"
#include "fl/ZandleConstants.h"
#include "fl/util/FontSetting.h"

namespace fl {

// One layer of how a text in a chart looks. Colours hold an integer, whose upper byte may say that they are
// opaque; NaN is unset.
class TextLayer : public XMLCloneable, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(TextLayer, XMLCloneable, "quorvane.fl.data.vs.graph.TextLayer")
public:
    double getColor() const { return look_.color; }
    double getBackground() const { return look_.background; }
    // In percent.
    double getAlpha() const { return look_.alpha; }
    const std::optional<ZandleFont>& getFont() const { return look_.font; }
    // Bits of `ZandleConstants`.
    double getAlignment() const { return look_.align; }

    // Whether this layer decides; if not, the one below does.
    bool isColorDefined() const { return look_.definesColor; }
    bool isBackgroundDefined() const { return look_.definesBackground; }
    bool isAlphaDefined() const { return look_.definesAlpha; }
    bool isFontDefined() const { return look_.definesFont; }
    bool isAlignmentDefined() const { return look_.definesAlign; }

protected:
    struct Look
    {
        double alpha = kNaN;
        double align = kNaN;
        double color = kNaN;
        double background = kNaN;
        std::optional<ZandleFont> font;
        bool definesColor = false;
        bool definesBackground = false;
        bool definesAlpha = false;
        bool definesFont = false;
        bool definesAlign = false;
    };

    TextLayer(double alpha, double align)
    {
        look_.alpha = alpha;
        look_.align = align;
    }

    void describeColorsAndFont(Fields& f);
    void describeAlignment(Fields& f);
    bool hasValuesOf(const TextLayer& other) const;
    bool hasFlagsOf(const TextLayer& other) const;

    Look look_;
};

// What the author set, or the defaults. A value that is set is defined, also when it is NaN.
class TextFormat : public TextLayer
{
    CLASS_NAME(TextFormat, TextLayer, "quorvane.fl.data.vs.graph.TextFormat",
               "quorvane.uql.viewsheet.graph.TextFormat")
public:
    TextFormat() : TextLayer(100, ZandleConstants::NONE) {}

    void setColor(double color);
    void setBackground(double color);
    void setAlpha(double percent);
    void setAlignment(double bits);
    // None leaves the font undefined.
    void setFont(const std::optional<ZandleFont>& font);
    // In degrees.
    double getRotation() const { return rotation_; }
    void setRotation(double degrees);
    // The kind of a number or date format, and its pattern.
    const Text& getFormat() const { return format_; }
    void setFormat(const Text& kind) { format_ = kind; }
    const Text& getFormatSpec() const { return formatSpec_; }
    void setFormatSpec(const Text& pattern) { formatSpec_ = pattern; }

    void setColorDefined(bool flag) { look_.definesColor = flag; }
    void setBackgroundDefined(bool flag) { look_.definesBackground = flag; }
    void setAlphaDefined(bool flag) { look_.definesAlpha = flag; }
    void setFontDefined(bool flag) { look_.definesFont = flag; }
    void setAlignmentDefined(bool flag) { look_.definesAlign = flag; }
    bool isRotationDefined() const { return definesRotation_; }
    void setRotationDefined(bool flag) { definesRotation_ = flag; }

    // Starts from `base`, or else from the font of the setting.
    void applyFontSetting(const FontSetting& setting, const std::optional<ZandleFont>& base = {});
    void copyFormat(const TextFormat& source);
    void clearAll() { copyFormat(TextFormat()); }

    // `mixedEquals` leaves out what is defined.
    bool equals(const Value& other) const override;
    bool mixedEquals(const Value& other) const;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    double rotation_ = kNaN;
    bool definesRotation_ = false;
    Text format_;
    Text formatSpec_;
};

// What the style sheet says, found by the selector.
class CSSTextFormat : public TextLayer
{
    CLASS_NAME(CSSTextFormat, TextLayer, "quorvane.fl.data.vs.graph.CSSTextFormat",
               "quorvane.uql.viewsheet.graph.CSSTextFormat")
public:
    CSSTextFormat() : TextLayer(kNaN, kNaN) {}

    const Text& getCSSType() const { return cssType_; }
    void setCSSType(const Text& type) { cssType_ = type; }
    const Text& getCSSID() const { return cssID_; }
    void setCSSID(const Text& id) { cssID_ = id; }
    const Text& getCSSClass() const { return cssClass_; }
    void setCSSClass(const Text& name) { cssClass_ = name; }
    // What the style sheet offers to choose from; empty when it says nothing.
    List<Text> getCSSIDs() const;
    List<Text> getCSSClasses() const;
    // Shared with the copies of this layer.
    const Map<Text>& getCSSAttributes() const { return attributes_; }
    void setCSSAttributes(const Map<Text>& attributes) { attributes_ = attributes; }
    // None removes the key.
    void addCSSAttribute(const Text& key, const Text& value);

    // Leaves the font as it is where the source has none.
    void copyFormat(const CSSTextFormat& source);
    // Compares all but the ids and classes that the style sheet offers.
    bool equals(const Value& other) const override;
    Ref<Object> clone() const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text cssType_;
    Text cssID_;
    Text cssClass_;
    Map<Text> attributes_;
    List<Text> ids_;
    List<Text> classes_;
};

}  // namespace fl
