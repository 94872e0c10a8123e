#pragma once

#include "fl/graph/region/AreaAbilities.h"
#include "fl/graph/region/Regions.h"

namespace fl {

class AreaReader;
class ChartDataPath;

// The texts of one tree; its areas name them by their index.
class StringSet : public Object, public DataSerializable
{
    CLASS_NAME(StringSet, Object, "quorvane.fl.graph.region.StringSet")
public:
    // None for an index outside the set.
    Text get(int index) const { return index >= 0 && index < size() ? values_[std::size_t(index)] : Text(); }
    int size() const { return int(values_.size()); }
    bool parseData(ByteReader& bytes) override;

private:
    std::vector<Text> values_;
};

// Into how many tiles the server cuts the picture of an area.
class SplitContainer
{
public:
    int getRows() const { return rows_; }
    int getCols() const { return cols_; }
    void parseData(ByteReader& bytes);

private:
    int rows_ = 0;
    int cols_ = 0;
};

// A part of the picture of a chart. Areas are read once, and never changed, copied or sent back.
class AbstractArea : public Object, public DataSerializable
{
    CLASS_NAME(AbstractArea, Object, "quorvane.fl.graph.region.AbstractArea",
               "quorvane.report.composition.region.AbstractArea")
public:
    const std::vector<Ref<Region>>& getRegions() const { return regions_; }
    // The first, or none.
    Region* getRegion() const { return regions_.empty() ? nullptr : regions_.front().get(); }
    // The bounds of the first region; an empty box at the origin when there is none.
    platform::Rect getBounds() const
    {
        return regions_.empty() ? platform::Rect() : getRegion()->getBounds();
    }

    // Its id finds the same area in the next tree. None for an area that has no format of its own.
    virtual Ref<ChartDataPath> getChartDataPath() const { return {}; }
    virtual bool isHAlignmentEnabled() const { return false; }
    virtual bool isVAlignmentEnabled() const { return false; }

    // False for no bytes at all; throws a ReadError for bytes that are cut or lie.
    bool parseData(ByteReader& bytes) final;
    virtual void read(AreaReader& reader);

private:
    std::vector<Ref<Region>> regions_;
};

// The bounds of a chart without its legends.
class ContentArea : public AbstractArea
{
    CLASS_NAME(ContentArea, AbstractArea, "quorvane.fl.graph.region.ContentArea",
               "quorvane.report.composition.region.ContentArea")
};

// An area that can stand in a container.
class DefaultArea : public AbstractArea
{
    CLASS_NAME(DefaultArea, AbstractArea, "quorvane.fl.graph.region.DefaultArea",
               "quorvane.report.composition.region.DefaultArea")
public:
    int getZIndex() const { return zIndex_; }
    bool contains(platform::Point point) const;
    bool intersects(const platform::Rect& range) const;

    // The tiles of an area that has a picture of its own.
    virtual int getRows() const { return 0; }
    virtual int getCols() const { return 0; }
    // What a label, a title or a legend item reads; none for all others.
    virtual Text getLabel() const { return {}; }
    // What names the area's data to the server; none for an area without data.
    virtual Text getBrushPrefix() const { return {}; }

    const Ref<StringSet>& getPalette() const { return palette_; }
    void setPalette(Ref<StringSet> palette) { palette_ = std::move(palette); }

    void read(AreaReader& reader) override;

protected:
    Text textAt(int index) const { return palette_ ? palette_->get(index) : Text(); }
    // Fills the first region when that is a rectangle.
    void fillRegion(platform::Surface& surface, double colour, double alpha) const;
    // "12_40": where the area begins.
    Text originText() const;

    // Reads the name of a class, and then an area of that class. It shares the palette.
    Ref<DefaultArea> readChild(AreaReader& reader) const;
    AreaList readChildren(AreaReader& reader, int count) const;
    static AreaList getChildAreas(const AreaList& areas);

private:
    int zIndex_ = 0;
    Ref<StringSet> palette_;
};

// A text or a line, marked by filling its rectangle.
class FilledArea : public DefaultArea, public MenuArea, public RollOverArea
{
    CLASS_NAME(FilledArea, DefaultArea, "quorvane.fl.graph.region.FilledArea")
public:
    void paintSelectedArea(platform::Surface& surface, double colour, double alpha) const override;
    void paintRollOverArea(platform::Surface& surface, double colour, double alpha) const override;
};

// A corner of a faceted chart.
class FixedArea : public DefaultArea
{
    CLASS_NAME(FixedArea, DefaultArea, "quorvane.fl.graph.region.FixedArea")
public:
    int getRows() const override { return 1; }
    int getCols() const override { return 1; }
};

// The areas that are a T, in their order.
template <class T>
AreaList areasOf(AreaList areas)
{
    std::erase_if(areas, [](const Ref<DefaultArea>& area) { return !as<T>(area); });
    return areas;
}

}  // namespace fl
