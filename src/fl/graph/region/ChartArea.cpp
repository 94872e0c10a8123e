/*
 * Builds the whole chart from one block of bytes and makes the combined brush key for a set of
 * areas. The root reads the palette first and hands it to the parts that look up texts by index.
 * Parts follow in a fixed order, each behind a flag that tells whether it is absent, so moving one
 * call shifts the reading of everything after it.
 */
#include "fl/graph/region/ChartArea.h"

#include "fl/graph/region/AreaReader.h"

#include <QStringList>

namespace fl {

namespace {

// The parts of the root have fixed classes, so no name stands before them.
template <class T>
void readPart(AreaReader& reader, Ref<T>& part, const Ref<StringSet>& palette = {})
{
    // A true flag means that the part is absent, and its reference is left as it was.
    if (reader.bytes.readFlag())
        return;
    part = make<T>();
    // Decided at compile time, so a part that is no DefaultArea needs no setPalette. Titles,
    // content and facet corners are called without a palette and get the empty default.
    if constexpr (std::is_base_of_v<DefaultArea, T>)
        part->setPalette(palette);
    part->read(reader);
}

}  // namespace

bool ChartArea::supportBrush(const DefaultArea* area)
{
    // Radar labels inherit a brush prefix from the ordinary labels, so they have to be ruled out
    // by class.
    return area && !as<const RadarDimensionLabelArea>(area) && area->getBrushPrefix().isFilled();
}

Text ChartArea::joinBrushKeys(const AreaList& areas)
{
    QStringList keys;
    for (const Ref<DefaultArea>& area : areas) {
        // Areas without a key add no separator. One area may bring several keys, already joined by
        // the same separator.
        if (supportBrush(area.get()))
            keys.append(area->getBrushPrefix().string());
    }
    return Text(keys.join(QStringView(kBrushKeySeparator)));
}

void ChartArea::read(AreaReader& reader)
{
    DefaultArea::read(reader);
    ByteReader& bytes = reader.bytes;
    const auto palette = make<StringSet>();
    palette->parseData(bytes);
    setPalette(palette);

    readPart(reader, bottomAxis_, palette);
    hasLegend_ = bytes.readFlag();
    isChangedByScript_ = bytes.readFlag();
    isMetaData_ = bytes.readFlag();
    readPart(reader, legends_, palette);
    readPart(reader, topAxis_, palette);
    readPart(reader, xTitle_);
    readPart(reader, x2Title_);
    readPart(reader, leftAxis_, palette);
    readPart(reader, rightAxis_, palette);
    readPart(reader, yTitle_);
    readPart(reader, y2Title_);
    readPart(reader, content_);
    for (Ref<FixedArea>* corner : {&facetTL_, &facetTR_, &facetBL_, &facetBR_})
        readPart(reader, *corner);
    for (int left = reader.readCountOrNone(6); left > 0; --left)
        data_.push_back({bytes.readText(), bytes.readText(), bytes.readText()});
    readPart(reader, plot_, palette);
}

}  // namespace fl
