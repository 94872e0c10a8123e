/*
 * Maps the look of a chart and its titles to XML and back, and manages the list of targets. The
 * constructors build a complete default look, and describe then works on those same objects.
 * Targets differ from the other parts: they form a list that is edited by index.
 */
#include "fl/data/graph/ChartDescriptor.h"

#include "fl/data/graph/ChartFields.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/graph/PlotDescriptor.h"
#include "fl/data/graph/target/GraphTarget.h"

namespace fl {

TitleDescriptor::TitleDescriptor() : format_(CompositeTextFormat::unrotated(u"ChartAxisTitle"))
{
    format_->getDefaultFormat()->setFont(ZandleFont(u"SansSerif", 12, ZandleFont::BOLD));
}

void TitleDescriptor::describe(Fields& f)
{
    f.plainElement("titleDescriptor");
    f.kept().attribute("visible", visible_);
    f.kept().object("compositeTextFormat", format_);
    f.child("title", titleValue_);
    f.received().child("titleRValue", title_);
}

TitlesDescriptor::TitlesDescriptor()
{
    // The member initialisers have made all four titles before this body runs, so their formats
    // can be reached. Only the vertical axes are turned; x_ and x2_ keep the unrotated format.
    for (const Ref<TitleDescriptor>& upright : {y_, y2_})
        upright->getTextFormat()->getDefaultFormat()->setRotation(90);
}

Ref<TitleDescriptor> TitlesDescriptor::getTitleDescriptor(const Text& axisType) const
{
    if (axisType == u"x")
        return x_;
    if (axisType == u"x2")
        return x2_;
    if (axisType == u"y")
        return y_;
    return axisType == u"y2" ? y2_ : nullptr;
}

void TitlesDescriptor::describe(Fields& f)
{
    f.plainElement("titlesDescriptor");
    f.kept().wrapped("XTitleDescriptor", x_);
    f.kept().wrapped("X2TitleDescriptor", x2_);
    f.kept().wrapped("YTitleDescriptor", y_);
    f.kept().wrapped("Y2TitleDescriptor", y2_);
}

ChartDescriptor::ChartDescriptor()
    : legends_(make<LegendsDescriptor>()),
      plot_(make<PlotDescriptor>()),
      targets_(make<ListObject<Ref<GraphTarget>>>())
{}

int ChartDescriptor::getTargetCount() const
{
    return targets_->size();
}

Ref<GraphTarget> ChartDescriptor::getTarget(int index) const
{
    return index >= 0 && index < targets_->size() ? targets_->at(index) : nullptr;
}

void ChartDescriptor::addTarget(const Ref<GraphTarget>& target)
{
    targets_->add(target);
}

void ChartDescriptor::removeTargets(const List<int>& indexes)
{
    // Runs from the back so that a removal doesn't shift the indexes still to be checked. With
    // indexes 0 and 2 of three targets, 2 goes first and 0 is still 0; from the front, the third
    // target would have moved to 1 and been missed. Repeated indexes do no harm, as each position
    // is tested once.
    for (int i = targets_->size() - 1; i >= 0; --i) {
        if (!indexes || indexes->contains(i))
            targets_->removeAt(i);
    }
}

void ChartDescriptor::describe(Fields& f)
{
    f.element("chartDescriptor");
    f.kept().attribute("applyEffect", effect_);
    f.kept().attribute("sparkline", sparkline_);
    f.real().pair("preferredWidth", "preferredHeight", preferredSize_);
    // Reading fills the existing parts, so a ref that a caller took earlier still points to the
    // current part.
    describeInPlace(f, "legendsDescriptor", legends_);
    describeInPlace(f, "plotDescriptor", plot_);
    describeInPlace(f, "titlesDescriptor", titles_);
    f.within("targets", [&] { describeAppended(f, "graphTarget", targets_); });
}

}  // namespace fl
