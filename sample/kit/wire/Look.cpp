/*
 * Builds format layers from a Look and writes them, and the Path that says where a look belongs,
 * as XML or bytes. Three sources are stacked: the look's own fields, then what is inherited, then
 * what the author has chosen, and the later one wins. The output keeps the chosen layer apart from
 * the one below it, while whole merges them.
 */
#include "sample/kit/wire/Look.h"

#include "sample/kit/wire/Event.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The bits of a layer that sets everything except a number format and a presenter.
constexpr int kSetsAll = 0xFFFF;

Format layerOf(const Look& look)
{
    const int side = look.lines == Look::Around ? kThinLine : 0;
    // The lines are top, left, bottom and right, so Below gives 0, 0, 4097, 0. A bold look of size
    // 14 gets the font "SansSerif-BOLD-14". Inherited parts then replace these values.
    return Format{.parts = kSetsAll,
                  .align = look.align,
                  .ground = look.ground,
                  .ink = look.ink,
                  .lineColours = u"%1,%1,%1,%1"_s.arg(look.lineColour),
                  .lines = {side, side, look.lines == Look::None ? 0 : kThinLine, side},
                  .font = u"SansSerif-%1-%2"_s.arg(look.isBold ? u"BOLD" : u"PLAIN").arg(look.size),
                  .wraps = look.wraps}
        .take(look.inherited);
}

void writeEmptyStyleSheet(Bytes& bytes)
{
    bytes.absent(3).int32(0).text("").text("").int32(0).int32(100).flag(false).absent(6);
    bytes.raw(QByteArray(12, false));
}

}  // namespace

Format Look::whole() const
{
    return layerOf(*this).take(chosen.value_or(Format()));
}

Element Look::toXml(double scale) const
{
    Element format = element("VSCompositeFormat",
                             {{"class", "quorvane.uql.viewsheet.VSCompositeFormat"}, {"rscaleFont", scale}});
    // Without a choice there is no default layer, and the look itself stands in as the user's
    // layer.
    if (chosen)
        format.add(element("defaultFormat").add(layerOf(*this).toXml()));
    return format.add(element("userFormat").add(chosen.value_or(layerOf(*this)).toXml()));
}

void Look::write(Bytes& bytes, double scale) const
{
    bytes.flag(true).float32(scale);
    chosen.value_or(layerOf(*this)).write(bytes);
    writeEmptyStyleSheet(bytes);
    // The second layer is always written, as its place in the bytes is fixed. Without a choice it
    // is that of a plain Look with no parts, so its flags are all false.
    Format below = layerOf(chosen ? *this : Look());
    if (!chosen)
        below.parts = 0;
    below.write(bytes);
}

Path Path::read(const Element& path)
{
    return {Type(path.child(u"type").text.toUShort()), path.child(u"path").texts().value(0),
            wholeNumber(path.child(u"level").text, -1)};
}

Element Path::toXml() const
{
    return element("tableDataPath")
        .addTexts({{"level", level},
                   {"index", 0},
                   {"col", false},
                   {"row", name.isEmpty()},
                   {"type", int(type)},
                   {"dtype", "string"}})
        .addList("path", "aPath", name.isEmpty() ? QStringList() : QStringList(name));
}

void Path::write(Bytes& bytes) const
{
    // The last number is the count of names that follow. A path named "Sales" writes a row flag of
    // false, the count 1 and the name; an empty one writes true and 0, and nothing after it.
    bytes.int32(level).int32(0).flag(false).flag(name.isEmpty()).int32(type).absent().int32(!name.isEmpty());
    if (!name.isEmpty())
        bytes.present().text(name);
}

}  // namespace sample
