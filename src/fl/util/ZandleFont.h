#pragma once

#include "fl/Platform.h"

#include <optional>

namespace fl {

// A font as a plain value. Formats carry it as a text, such as Arial-BOLDITALIC-11. With an extended style,
// the codes of the two line styles follow: Arial-UNDERLINE-11-4097-0
class ZandleFont
{
public:
    static constexpr int PLAIN = 0;
    static constexpr int BOLD = 1;
    static constexpr int ITALIC = 2;
    static constexpr int UNDERLINE = 16;
    static constexpr int STRIKETHROUGH = 32;
    static constexpr int SUPERSCRIPT = 64;
    static constexpr int SUBSCRIPT = 128;
    static constexpr int SHADOW = 256;
    static constexpr int SMALLCAPS = 512;
    static constexpr int ALLCAPS = 1024;
    // The extended styles.
    static constexpr int ZANDLE_FONT_MASK = 0xFFF0;

    // Line styles are codes of `ZandleConstants`, -1 when unset. A size of NaN is unset.
    explicit ZandleFont(const Text& name = {}, double size = kNaN, int style = PLAIN, int underline = -1,
                        int strikeline = -1)
        : name_(name), size_(size), style_(style), underline_(underline), strikeline_(strikeline)
    {}

    // Nothing when there is no text. Sizes are read as whole numbers.
    static std::optional<ZandleFont> parseString(const Text& text);

    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    double getSize() const { return size_; }
    void setSize(double size) { size_ = size; }
    int getStyle() const { return style_; }
    void setStyle(int style) { style_ = style; }
    int getUnderlineStyle() const { return underline_; }
    void setUnderlineStyle(int style) { underline_ = style; }
    int getStrikelineStyle() const { return strikeline_; }
    void setStrikelineStyle(int style) { strikeline_ = style; }

    Text toString() const { return getString(); }
    // The text that `parseString` reads. With the style in the user's language it is only for display.
    Text getString(bool localised = false) const;
    // The same, but with the family name unchanged; only for display.
    Text getDescription() const;

    // Line styles are only compared when there is an extended style.
    friend bool operator==(const ZandleFont& a, const ZandleFont& b);

private:
    static ZandleFont parse(QStringView text);
    bool isExtended() const { return style_ & ZANDLE_FONT_MASK; }

    Text name_;
    double size_;
    std::int32_t style_;
    std::int32_t underline_;
    std::int32_t strikeline_;
};

}  // namespace fl
