/*
 * Builds areas from the server's bytes and answers hit tests, range tests and fills from the
 * regions they hold. parseData wraps the bytes in an AreaReader and calls the virtual read(),
 * where an area here reads its base's fields first and then its own, so the order of the calls is
 * the format. readChild creates the class that the stream names and gives it the parent's palette.
 * getChildAreas opens containers into the areas that they list.
 */
#include "fl/graph/region/DefaultArea.h"

#include "fl/graph/region/AreaReader.h"

namespace fl {

namespace {

// Each tile is a request and four megabytes.
constexpr int kMostTiles = 1024;

// The fewest bytes of a region (a class name, and a rectangle with its name) and of an area (a class name, a
// count of regions and a z index).
constexpr int kLeastRegion = 20;
constexpr int kLeastArea = 10;

}  // namespace

bool StringSet::parseData(ByteReader& bytes)
{
    if (bytes.left() == 0)
        return false;
    values_ = AreaReader(bytes).readTexts();
    return true;
}

void SplitContainer::parseData(ByteReader& bytes)
{
    rows_ = bytes.readInt32();
    cols_ = bytes.readInt32();
    // The product is taken in 64 bits: 65536 by 65536 would wrap to 0 in 32 and pass the limit. 32
    // by 32 just passes, 33 by 32 fails, and zero tiles are allowed.
    if (rows_ < 0 || cols_ < 0 || std::int64_t(rows_) * cols_ > kMostTiles)
        bytes.fail("no picture has such a number of tiles");
}

bool AbstractArea::parseData(ByteReader& bytes)
{
    if (bytes.left() == 0)
        return false;
    AreaReader reader(bytes);
    read(reader);
    return true;
}

void AbstractArea::read(AreaReader& reader)
{
    regions_.resize(std::size_t(reader.readCountOrNone(kLeastRegion)));
    for (Ref<Region>& region : regions_) {
        region = reader.create<Region>();
        region->parseData(reader.bytes);
    }
}

bool DefaultArea::contains(platform::Point point) const
{
    return std::ranges::any_of(getRegions(),
                               [&](const Ref<Region>& region) { return region->contains(point.x, point.y); });
}

bool DefaultArea::intersects(const platform::Rect& range) const
{
    return std::ranges::any_of(getRegions(),
                               [&](const Ref<Region>& region) { return region->intersects(range); });
}

void DefaultArea::read(AreaReader& reader)
{
    AbstractArea::read(reader);
    zIndex_ = reader.bytes.readInt32();
}

void DefaultArea::fillRegion(platform::Surface& surface, double colour, double alpha) const
{
    // A first region of another shape, or no region, leaves the surface as it was.
    if (const auto* rectangle = as<RectangleRegion>(getRegion()))
        rectangle->fill(surface, colour, alpha);
}

Text DefaultArea::originText() const
{
    return textOf(getBounds().x) + u"_" + textOf(getBounds().y);
}

Ref<DefaultArea> DefaultArea::readChild(AreaReader& reader) const
{
    const AreaReader::Level level(reader);
    Ref<DefaultArea> child = reader.create<DefaultArea>();
    // Set before read(), since a container reads its own children there and passes on the palette
    // that it holds by then.
    child->setPalette(palette_);
    child->read(reader);
    return child;
}

AreaList DefaultArea::readChildren(AreaReader& reader, int count) const
{
    AreaList children(std::size_t(reader.checkGrid(1, count, kLeastArea)));
    for (Ref<DefaultArea>& child : children)
        child = readChild(reader);
    return children;
}

AreaList DefaultArea::getChildAreas(const AreaList& areas)
{
    AreaList leaves;
    leaves.reserve(areas.size());
    for (const Ref<DefaultArea>& area : areas) {
        // Opened one level, in place and in order. A container that lists itself, as a legend's
        // content may, stays as one entry.
        if (const auto* container = as<ContainerArea>(area))
            std::ranges::move(container->getAllAreas(), std::back_inserter(leaves));
        else
            leaves.push_back(area);
    }
    return leaves;
}

void FilledArea::paintSelectedArea(platform::Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

void FilledArea::paintRollOverArea(platform::Surface& surface, double colour, double alpha) const
{
    fillRegion(surface, colour, alpha);
}

}  // namespace fl
