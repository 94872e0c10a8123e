/*
 * Holds the legend settings of a chart: one object for what the legends share, such as their
 * place, border and title format, and in it up to three descriptors for the colour, shape and size
 * roles. Setters just store what they are given, and the describe methods carry the fields to and
 * from XML. The evaluated title and the RT border values are kept beside the author's and have no
 * setters, so changing the author's value leaves them as they were.
 */
#pragma once

#include "fl/ZandleConstants.h"
#include "fl/data/graph/LabelAliases.h"
#include "fl/data/vs/graph/CompositeTextFormat.h"
#include "fl/util/Geometry.h"

namespace fl {

// The settings of one legend of a chart. Sizes and positions are fractions of the chart's.
class LegendDescriptor : public XMLCloneable, public AssetObject
{
    CLASS_NAME(LegendDescriptor, XMLCloneable, "quorvane.fl.data.graph.LegendDescriptor")
public:
    // The fields are private, so a subclass reaches them through these methods. One that overrides
    // a getter to answer from elsewhere should override its setter too, or the two would disagree.
    virtual bool isVisible() const { return visible_; }
    virtual void setVisible(bool visible) { visible_ = visible; }
    virtual bool isTitleVisible() const { return titleVisible_; }
    virtual void setTitleVisible(bool visible) { titleVisible_ = visible; }
    virtual bool isLogarithmicScale() const { return logScale_; }
    virtual void setLogarithmicScale(bool flag) { logScale_ = flag; }
    virtual bool isReversed() const { return reversed_; }
    virtual void setReversed(bool flag) { reversed_ = flag; }
    virtual bool isNotShowNull() const { return notShowNull_; }
    virtual void setNotShowNull(bool flag) { notShowNull_ = flag; }

    // Empty as long as no size was set, which is not the same as a size of 0,0.
    virtual std::optional<Dimension> getPreferredSize() const { return preferredSize_; }
    virtual void setPreferredSize(const std::optional<Dimension>& size) { preferredSize_ = size; }
    // The position of a legend that stands freely on the chart.
    virtual std::optional<Position> getPosition() const { return position_; }
    virtual void setPosition(const std::optional<Position>& position) { position_ = position; }
    // The position relative to the plot, as the server gave it.
    std::optional<Position> getPlotPosition() const { return plotPos_; }
    // This pair isn't virtual, unlike that for the free position. The two positions are stored
    // apart, and setting one doesn't move the other.
    void setPlotPosition(const std::optional<Position>& position) { plotPos_ = position; }

    // The title as the author wrote it, and as the server evaluated it.
    virtual Text getTitleValue() const { return titleValue_; }
    // Changes the author's title alone. getTitle goes on giving the one last read from XML.
    virtual void setTitleValue(const Text& title) { titleValue_ = title; }
    virtual Text getTitle() const { return title_; }

    virtual Ref<CompositeTextFormat> getContentTextFormat() const { return content_; }
    // None is stored as such, so the getter may return none although a new legend starts with a
    // format.
    virtual void setContentTextFormat(const Ref<CompositeTextFormat>& format) { content_ = format; }
    virtual Text getLabelAlias(const Text& value) const { return aliases_.get(value); }
    // After an alias equal to its value, getLabelAlias gives none and not the text just passed,
    // since such an alias is removed.
    virtual void setLabelAlias(const Text& value, const Text& alias) { aliases_.set(value, alias); }

protected:
    // An override has to call this one, or the settings held here would be missing from the XML.
    void describe(Fields& f) override;

private:
    std::optional<Dimension> preferredSize_;
    std::optional<Position> position_;
    std::optional<Position> plotPos_;
    Ref<CompositeTextFormat> content_ = make<CompositeTextFormat>(u"Legend Content");
    LabelAliases aliases_;
    bool logScale_ = false;
    bool reversed_ = false;
    bool visible_ = true;
    bool titleVisible_ = true;
    bool notShowNull_ = false;
    Text titleValue_;
    Text title_;
};

// What concerns all legends of a chart, and the legend of each role.
class LegendsDescriptor : public XMLCloneable, public AssetObject
{
    CLASS_NAME(LegendsDescriptor, XMLCloneable, "quorvane.fl.data.graph.LegendsDescriptor",
               "quorvane.uql.viewsheet.graph.LegendsDescriptor")
public:
    // Where they stand.
    static constexpr int NO_LEGEND = 0;
    // The places share their codes with ZandleConstants, so an option can be compared with those
    // directly. NO_LEGEND has to stay different from each of them.
    static constexpr int TOP = ZandleConstants::TOP;
    static constexpr int RIGHT = ZandleConstants::RIGHT;
    static constexpr int BOTTOM = ZandleConstants::BOTTOM;
    static constexpr int LEFT = ZandleConstants::LEFT;
    static constexpr int IN_PLACE = ZandleConstants::IN_PLACE;

    int getOption() const { return option_; }
    // Leaves the visible flags of the single legends alone, so these keep their state while the
    // option is NO_LEGEND.
    void setOption(int option) { option_ = option; }
    std::optional<Dimension> getPreferredSize() const { return preferredSize_; }
    void setPreferredSize(const std::optional<Dimension>& size) { preferredSize_ = size; }

    // A line style and its colour; the RT ones are what the server made of them, -1 when it didn't say.
    int getBorder() const { return border_; }
    void setBorder(int style) { border_ = style; }
    int getRTBorder() const { return rtborder_; }
    double getBorderColor() const { return borderColor_; }
    void setBorderColor(double color) { borderColor_ = color; }
    double getRTBorderColor() const { return rtborderColor_; }

    const Ref<CompositeTextFormat>& getTitleTextFormat() const { return titles_; }
    void setTitleTextFormat(const Ref<CompositeTextFormat>& format) { titles_ = format; }

    // Each may be none.
    const Ref<LegendDescriptor>& getColorLegendDescriptor() const { return color_; }
    void setColorLegendDescriptor(const Ref<LegendDescriptor>& legend) { color_ = legend; }
    const Ref<LegendDescriptor>& getShapeLegendDescriptor() const { return shape_; }
    void setShapeLegendDescriptor(const Ref<LegendDescriptor>& legend) { shape_ = legend; }
    const Ref<LegendDescriptor>& getSizeLegendDescriptor() const { return size_; }
    void setSizeLegendDescriptor(const Ref<LegendDescriptor>& legend) { size_ = legend; }
    // Counts the descriptors that exist, not those that are visible: 3 for a new object, still 3
    // after setVisible(false) on one, and 2 once one is set to none.
    int getLegendsCount() const { return bool(color_) + bool(shape_) + bool(size_); }

protected:
    void describe(Fields& f) override;

private:
    // Read as a colour, the low 24 bits are 0xAFAFAD, a light grey.
    double borderColor_ = -5263443;
    // Test for -1 before drawing with this, as its low 24 bits would give white.
    double rtborderColor_ = -1;
    std::int32_t rtborder_ = -1;
    // Each role starts with an object of its own, so that a setting made for one doesn't show in
    // the others.
    Ref<LegendDescriptor> color_ = make<LegendDescriptor>();
    Ref<LegendDescriptor> shape_ = make<LegendDescriptor>();
    Ref<LegendDescriptor> size_ = make<LegendDescriptor>();
    std::int32_t option_ = RIGHT;
    std::optional<Dimension> preferredSize_;
    Ref<CompositeTextFormat> titles_ = make<CompositeTextFormat>(u"LegendTitle", ZandleFont::BOLD);
    std::int32_t border_ = ZandleConstants::THIN_LINE;
};

}  // namespace fl
