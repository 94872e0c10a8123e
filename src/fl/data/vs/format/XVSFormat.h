#pragma once

#include "fl/XMLCloneable.h"
#include "fl/data/vs/format/BorderColors.h"
#include "fl/util/Geometry.h"
#include "fl/util/PresenterRef.h"
#include "fl/util/ZandleFont.h"

#include <optional>

namespace fl {

// What can be asked of every format: of one layer, and of the composite that resolves them. A design value,
// whose name ends in `Value`, is what the author set; the runtime value is what the server made of it.
class XVSFormat : public XMLCloneable,
                  public AssetObject,
                  public DataSerializable,
                  public platform::HasEquals,
                  public platform::HasText
{
    CLASS_NAME(XVSFormat, XMLCloneable, "quorvane.fl.data.vs.XVSFormat")
public:
    // Bits of `ZandleConstants`.
    virtual double getAlignment() const = 0;
    virtual double getAlignmentValue() const = 0;
    // Colours are 0xRRGGBB, NaN for none; a design colour is a number, an expression or a variable.
    virtual double getBackground() const = 0;
    virtual Text getBackgroundValue() const = 0;
    virtual double getForeground() const = 0;
    virtual Text getForegroundValue() const = 0;
    virtual std::optional<BorderColors> getBorderColors() const = 0;
    virtual std::optional<BorderColors> getBorderColorsValue() const = 0;
    // Line styles of `ZandleConstants`.
    virtual std::optional<Insets> getBorders() const = 0;
    virtual std::optional<Insets> getBordersValue() const = 0;
    virtual std::optional<ZandleFont> getFont() const = 0;
    virtual std::optional<ZandleFont> getFontValue() const = 0;
    // The kind of a number or date format, and its pattern.
    virtual Text getFormat() const = 0;
    virtual Text getFormatValue() const = 0;
    virtual Text getFormatExtent() const = 0;
    virtual Text getFormatExtentValue() const = 0;
    // Opacity in percent.
    virtual double getAlpha() const = 0;
    virtual double getAlphaValue() const = 0;
    virtual bool isWrapping() const = 0;
    virtual bool isWrappingValue() const = 0;
    virtual Ref<PresenterRef> getPresenter() const = 0;
    virtual Ref<PresenterRef> getPresenterValue() const = 0;
    // Columns by rows.
    virtual std::optional<Dimension> getSpan() const = 0;

    // Whether this layer sets the value; if not, the one below does.
    virtual bool isAlignmentDefined() const = 0;
    virtual bool isAlignmentValueDefined() const = 0;
    virtual bool isBackgroundDefined() const = 0;
    virtual bool isBackgroundValueDefined() const = 0;
    virtual bool isForegroundDefined() const = 0;
    virtual bool isForegroundValueDefined() const = 0;
    virtual bool isBorderColorsDefined() const = 0;
    virtual bool isBorderColorsValueDefined() const = 0;
    virtual bool isBordersDefined() const = 0;
    virtual bool isBordersValueDefined() const = 0;
    virtual bool isFontDefined() const = 0;
    virtual bool isFontValueDefined() const = 0;
    virtual bool isAlphaDefined() const = 0;
    virtual bool isAlphaValueDefined() const = 0;
    virtual bool isWrappingDefined() const = 0;
    virtual bool isWrappingValueDefined() const = 0;
    virtual bool isPresenterDefined() const = 0;
    virtual bool isPresenterValueDefined() const = 0;

    // Takes over another format's values; `all` adds what belongs to the place and not to its text:
    // alignment, borders, wrapping and span.
    virtual void copyFormat(const XVSFormat& source, bool all) = 0;

protected:
    // Four borders as an element with attributes.
    static void describeBorders(Fields& f, const char* name, std::optional<Insets>& borders);

    // Reads a value behind a flag. The flag is true when the value is absent, which then stays as it was.
    static void readOptional(ByteReader& bytes, Text& text);
    static void readOptional(ByteReader& bytes, double& colour);
    static void readOptional(ByteReader& bytes, std::optional<ZandleFont>& font);
    static void readOptional(ByteReader& bytes, std::optional<Dimension>& span);
    static void readOptional(ByteReader& bytes, std::optional<Insets>& borders);
    static void readOptional(ByteReader& bytes, std::optional<BorderColors>& colors);
};

}  // namespace fl
