/*
 * Holds one layer of formatting from a style sheet in a single block of values and answers the
 * questions of XVSFormat from it. Where a property has a runtime getter and a design getter, both
 * read the same field, so the two can't drift apart. Flags beside the values say which of them
 * count as given, and VSCompositeFormat uses those flags to choose between this layer, the
 * author's and the defaults. The selector and its attributes live in the same block.
 */
#pragma once

#include "fl/data/vs/format/XVSFormat.h"

namespace fl {

// What the viewsheet's style sheet says of an object or a part of it, with the selector that picked it. It
// has one value for each property, runtime and design alike, and no number format and no presenter.
class VSCSSFormat : public XVSFormat
{
    CLASS_NAME(VSCSSFormat, XVSFormat, "quorvane.fl.data.vs.VSCSSFormat",
               "quorvane.uql.viewsheet.VSCSSFormat")
public:
    // An unset number is NaN, not 0, so ask the matching flag or test for NaN before calculating
    // with it.
    double getAlignment() const override { return v_.align; }
    double getAlignmentValue() const override { return v_.align; }
    double getBackground() const override { return v_.background; }
    // The colour is stored as a number only, so its design text is made from that number on each
    // call.
    Text getBackgroundValue() const override { return colourText(v_.background); }
    double getForeground() const override { return v_.foreground; }
    Text getForegroundValue() const override { return colourText(v_.foreground); }
    std::optional<BorderColors> getBorderColors() const override { return v_.borderColors; }
    std::optional<BorderColors> getBorderColorsValue() const override { return v_.borderColors; }
    std::optional<Insets> getBorders() const override { return v_.borders; }
    std::optional<Insets> getBordersValue() const override { return v_.borders; }
    std::optional<ZandleFont> getFont() const override { return v_.font; }
    std::optional<ZandleFont> getFontValue() const override { return v_.font; }
    // These empty answers just satisfy the interface: the getters of VSCompositeFormat take number
    // formats from the author's layer or the defaults.
    Text getFormat() const override { return {}; }
    Text getFormatValue() const override { return {}; }
    Text getFormatExtent() const override { return {}; }
    Text getFormatExtentValue() const override { return {}; }
    double getAlpha() const override { return v_.alpha; }
    double getAlphaValue() const override { return v_.alpha; }
    bool isWrapping() const override { return v_.wrapping; }
    bool isWrappingValue() const override { return v_.wrapping; }
    Ref<PresenterRef> getPresenter() const override { return {}; }
    Ref<PresenterRef> getPresenterValue() const override { return {}; }
    // No flag goes with the span, so an empty optional is the only sign that there is none.
    // VSCompositeFormat::getSpan doesn't consult this one.
    std::optional<Dimension> getSpan() const override { return v_.span; }

    bool isAlignmentDefined() const override { return v_.defines.align; }
    bool isAlignmentValueDefined() const override { return v_.defines.align; }
    bool isBackgroundDefined() const override { return v_.defines.background; }
    // Only the two colours keep a design flag apart from the runtime one. With `background` true
    // and `backgroundValue` false, VSCompositeFormat::getBackground can pick this layer while
    // getBackgroundValue passes on to the defaults.
    bool isBackgroundValueDefined() const override { return v_.defines.backgroundValue; }
    bool isForegroundDefined() const override { return v_.defines.foreground; }
    bool isForegroundValueDefined() const override { return v_.defines.foregroundValue; }
    bool isBorderColorsDefined() const override { return v_.defines.borderColors; }
    bool isBorderColorsValueDefined() const override { return v_.defines.borderColors; }
    bool isBordersDefined() const override { return v_.defines.borders; }
    bool isBordersValueDefined() const override { return v_.defines.borders; }
    bool isFontDefined() const override { return v_.defines.font; }
    bool isFontValueDefined() const override { return v_.defines.font; }
    bool isAlphaDefined() const override { return v_.defines.alpha; }
    // Goes through the virtual runtime test, so a subclass that overrides isAlphaDefined changes
    // both answers.
    bool isAlphaValueDefined() const override { return isAlphaDefined(); }
    bool isWrappingDefined() const override { return v_.defines.wrapping; }
    bool isWrappingValueDefined() const override { return v_.defines.wrapping; }
    // A constant false makes VSCompositeFormat go past this layer to the defaults when the author
    // set no presenter.
    bool isPresenterDefined() const override { return false; }
    bool isPresenterValueDefined() const override { return false; }

    // The selector by which the style sheet was searched.
    virtual Text getCSSType() const { return v_.cssType; }
    // The selector's setters only store the text: they neither search the style sheet again nor
    // touch the values already held.
    virtual void setCSSType(const Text& type) { v_.cssType = type; }
    virtual Text getCSSID() const { return v_.cssID; }
    virtual void setCSSID(const Text& id) { v_.cssID = id; }
    virtual Text getCSSClass() const { return v_.cssClass; }
    virtual void setCSSClass(const Text& name) { v_.cssClass = name; }
    // What the style sheet offers to choose from; empty when it says nothing.
    virtual List<Text> getCSSIDs() const;
    virtual List<Text> getCSSClasses() const;
    // Shared with the copies of this layer.
    virtual Map<Text> getCSSAttributes() const { return v_.attributes; }
    virtual void setCSSAttributes(const Map<Text>& attributes) { v_.attributes = attributes; }
    // None removes the key.
    void addCSSAttribute(const Text& key, const Text& value);

    // An id or a class counts as defined when it isn't empty, or differs from that of the base layer.
    void setCSSDefined(const VSCSSFormat& base);
    // Reads the two stored flags, not the texts. They start false, and setCSSID and setCSSClass
    // leave them alone, so a new id doesn't count until the flags are worked out again.
    bool isCSSDefined() const { return v_.definesID || v_.definesClass; }

    void copyFormat(const XVSFormat& source, bool all) override;
    // Fills in what this layer doesn't define.
    virtual void merge(const XVSFormat& other);

    bool equals(const Value& other) const override;
    Ref<Object> clone() const override;
    Text toText() const override;

    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    // Kept apart from the values because a value can't always tell: `wrapping` false may come from
    // the style sheet or be just the start value.
    struct Defines
    {
        bool align = false;
        bool background = false;
        bool borderColors = false;
        bool borders = false;
        bool font = false;
        bool foreground = false;
        bool wrapping = false;
        bool alpha = false;
        bool foregroundValue = false;
        bool backgroundValue = false;
    };
    // One assignment of this struct carries over the whole state, flags included, so a field added
    // here is copied with the rest.
    struct Values
    {
        Text cssClass;
        Text cssID;
        Text cssType;
        Map<Text> attributes;
        bool definesID = false;
        bool definesClass = false;
        List<Text> ids;
        List<Text> classes;
        double align = kNaN;
        std::optional<Insets> borders;
        std::optional<BorderColors> borderColors;
        std::optional<ZandleFont> font;
        bool wrapping = false;
        double background = kNaN;
        double foreground = kNaN;
        std::optional<Dimension> span;
        double alpha = kNaN;
        Defines defines;
    };

    static Text colourText(double colour);

    Values v_;
};

}  // namespace fl
