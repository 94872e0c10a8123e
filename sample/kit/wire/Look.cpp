#include "sample/kit/wire/Look.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// The bits that say that a layer sets everything but a number format and a presenter.
constexpr int kSetsAll = 0xFFFF;

QString fontOf(const Look& look)
{
    return u"SansSerif-%1-%2"_s.arg(look.isBold ? u"BOLD" : u"PLAIN").arg(look.size);
}

QString lineColoursOf(const Look& look)
{
    return u"%1,%1,%1,%1"_s.arg(look.lineColour);
}

int sideLineOf(const Look& look)
{
    return look.lines == Look::Around ? kThinLine : 0;
}

int bottomLineOf(const Look& look)
{
    return look.lines == Look::None ? 0 : kThinLine;
}

// Nearly every field stands twice: as it was designed, and as it is.
void writeLayer(Bytes& bytes, const Look& look, bool isSet)
{
    bytes.int32(look.align).int32(look.align).flag(look.wraps).flag(look.wraps);
    bytes.present().text(fontOf(look)).present().text(fontOf(look)).absent(4);
    if (look.ground)
        bytes.present().int32(*look.ground);
    else
        bytes.absent();
    bytes.present().int32(look.ink).absent().int32(100).int32(100).absent(2);
    const int side = sideLineOf(look);
    for (int i = 0; i < 2; ++i)
        bytes.present().int32(side).int32(side).int32(bottomLineOf(look)).int32(side);
    bytes.present().text(lineColoursOf(look)).present().text(lineColoursOf(look));
    // Sixteen flags say what is set; no number format and no presenters.
    bytes.raw(QByteArray(16, isSet)).raw(QByteArray(6, false));
}

void writeEmptyStyleSheet(Bytes& bytes)
{
    bytes.absent(3).int32(0).text("").text("").int32(0).int32(100).flag(false).absent(6);
    bytes.raw(QByteArray(12, false));
}

}  // namespace

Element Look::toXml(double scale) const
{
    Element layer = element(
        "VSFormat", {{"class", "quorvane.uql.viewsheet.VSFormat"}, {"fgColor", ink}, {"hint", kSetsAll}});
    layer.setDesigned({{"align", align}, {"wrap", wraps}, {"font", fontOf(*this)}, {"alpha", 100}});
    layer.addTexts({{"foreground", ink}});
    if (ground)
        layer.set({{"bgColor", *ground}, {"backgroundDefined", true}}).addTexts({{"background", *ground}});
    const int side = sideLineOf(*this);
    for (const char* name : {"border", "borderValue"})
        layer.add(
            element(name, {{"top", side}, {"left", side}, {"bottom", bottomLineOf(*this)}, {"right", side}}));
    layer.addTexts({{"borderColor", lineColoursOf(*this)}, {"borderColorValue", lineColoursOf(*this)}});
    return element("VSCompositeFormat",
                   {{"class", "quorvane.uql.viewsheet.VSCompositeFormat"}, {"rscaleFont", scale}})
        .add(element("userFormat").add(layer));
}

void Look::write(Bytes& bytes, double scale) const
{
    bytes.flag(true).float32(scale);
    writeLayer(bytes, *this, true);
    writeEmptyStyleSheet(bytes);
    writeLayer(bytes, {}, false);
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
    bytes.int32(level).int32(0).flag(false).flag(name.isEmpty()).int32(type).absent().int32(!name.isEmpty());
    if (!name.isEmpty())
        bytes.present().text(name);
}

}  // namespace sample
