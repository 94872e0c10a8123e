#include "platform/text/TextFormat.h"

#include "platform/data/Numbers.h"

namespace platform {

TextFormat TextFormat::over(const TextFormat& beneath) const
{
    const auto number = [](double own, double below) { return std::isnan(own) ? below : own; };
    const auto option = [](const auto& own, const auto& below) { return own ? own : below; };

    TextFormat result;
    result.family = family.orElse(beneath.family);
    result.size = number(size, beneath.size);
    result.colour = number(colour, beneath.colour);
    result.leading = number(leading, beneath.leading);
    result.bold = option(bold, beneath.bold);
    result.italic = option(italic, beneath.italic);
    result.underline = option(underline, beneath.underline);
    result.strikeThrough = option(strikeThrough, beneath.strikeThrough);
    result.align = option(align, beneath.align);
    result.link = link.orElse(beneath.link);
    return result;
}

bool operator==(const TextFormat& a, const TextFormat& b)
{
    return a.family == b.family && sameNumber(a.size, b.size) && sameNumber(a.colour, b.colour) &&
           sameNumber(a.leading, b.leading) && a.bold == b.bold && a.italic == b.italic &&
           a.underline == b.underline && a.strikeThrough == b.strikeThrough && a.align == b.align &&
           a.link == b.link;
}

}  // namespace platform
