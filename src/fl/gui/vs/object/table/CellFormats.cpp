#include "fl/gui/vs/object/table/CellFormats.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"

namespace fl {

namespace {

void underline(VSCompositeFormat& format)
{
    std::optional<ZandleFont> font = format.getOriginalFont();
    if (!font || font->getStyle() & ZandleFont::UNDERLINE)
        return;
    font->setStyle(ZandleFont::UNDERLINE);
    format.getUserDefinedFormat()->setFont(font);
}

}  // namespace

void CellFormats::reset(const Ref<VSCompositeFormat>& table)
{
    table_ = table;
    entries_.clear();
}

const Ref<VSCompositeFormat>& CellFormats::of(const Ref<VSCompositeFormat>& format, const Place& place)
{
    const VSTableLens::BottomBorder line =
        place.lastLine ? *place.lastLine : VSTableLens::BottomBorder{-1, -1};
    const int flags = place.isLeft | place.isRight << 1 | place.isBottom << 2 | place.isUnderlined << 3;
    Entry& entry = entries_[{format.object(), place.lastColumn.object(), flags, line.style, line.color}];
    if (entry.shown)
        return entry.shown;

    entry = {format, place.lastColumn, format ? cloneOf(format) : make<VSCompositeFormat>()};
    if (place.isLeft || place.isRight || place.isBottom)
        addBorders(*entry.shown, place);
    if (place.isUnderlined)
        underline(*entry.shown);
    return entry.shown;
}

void CellFormats::addBorders(VSCompositeFormat& format, const Place& place) const
{
    constexpr double kUsual = VSAssemblyInfo::DEFAULT_BORDER_COLOR;
    Insets styles = format.getBorders().value_or(Insets());
    BorderColors colours = format.getBorderColors().value_or(BorderColors{kUsual, kUsual, kUsual, kUsual});

    if (place.lastLine) {
        styles.bottom = place.lastLine->style;
        colours.bottomColor = place.lastLine->color;
    }
    if (place.lastColumn) {
        styles.right = place.lastColumn->getBorders().value_or(styles).right;
        colours.rightColor = place.lastColumn->getBorderColors().value_or(colours).rightColor;
    }

    const Insets outer = table_ ? table_->getBorders().value_or(Insets()) : Insets();
    const BorderColors outerColours = table_ ? table_->getBorderColors().value_or(colours) : colours;
    const auto take = [&](bool isAtEdge, std::int32_t Insets::*style, double BorderColors::*colour) {
        if (isAtEdge && outer.*style != 0) {
            styles.*style = outer.*style;
            colours.*colour = outerColours.*colour;
        }
    };
    take(place.isLeft, &Insets::left, &BorderColors::leftColor);
    take(place.isRight, &Insets::right, &BorderColors::rightColor);
    take(place.isBottom, &Insets::bottom, &BorderColors::bottomColor);

    format.getUserDefinedFormat()->setBorders(styles);
    format.getUserDefinedFormat()->setBorderColors(colours);
}

}  // namespace fl
