/*
 * Shared helpers that describe borders as attributes and read optional values from the binary
 * form. The readers take the flag first and touch the target only when a value follows, so they
 * must be called in the order in which the data was written.
 */
#include "fl/data/vs/format/XVSFormat.h"

#include "fl/util/Fields.h"

namespace fl {

void XVSFormat::describeBorders(Fields& f, const char* name, std::optional<Insets>& borders)
{
    f.within(name, borders, [&](Insets& sides) {
        f.attribute("top", sides.top);
        f.attribute("bottom", sides.bottom);
        f.attribute("left", sides.left);
        f.attribute("right", sides.right);
    });
}

void XVSFormat::readOptional(ByteReader& bytes, Text& text)
{
    if (!bytes.readFlag())
        text = bytes.readText();
}

void XVSFormat::readOptional(ByteReader& bytes, double& colour)
{
    if (!bytes.readFlag())
        colour = bytes.readInt32();
}

void XVSFormat::readOptional(ByteReader& bytes, std::optional<ZandleFont>& font)
{
    if (!bytes.readFlag())
        font = Fields::valueOf<ZandleFont>(bytes.readText());
}

void XVSFormat::readOptional(ByteReader& bytes, std::optional<Dimension>& span)
{
    if (bytes.readFlag())
        return;
    // Columns come first in the data. They are read into a local because C++ doesn't fix the order
    // in which constructor arguments are evaluated.
    const double columns = bytes.readInt32();
    span = Dimension(columns, bytes.readInt32());
}

void XVSFormat::readOptional(ByteReader& bytes, std::optional<Insets>& borders)
{
    if (bytes.readFlag())
        return;
    Insets& sides = borders.emplace();
    // The order in the data is top, left, bottom, right, unlike that of the attributes above.
    for (std::int32_t* side : {&sides.top, &sides.left, &sides.bottom, &sides.right})
        *side = bytes.readInt32();
}

void XVSFormat::readOptional(ByteReader& bytes, std::optional<BorderColors>& colors)
{
    if (!bytes.readFlag())
        colors = Fields::valueOf<BorderColors>(bytes.readText());
}

}  // namespace fl
