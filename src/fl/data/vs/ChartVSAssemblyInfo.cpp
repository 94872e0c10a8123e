/*
 * Maps a chart's settings, binding and selections to XML, and tells whether it is brushed or
 * zoomed. The flags of the reply and the stored selections count equally, so clearing one alone
 * may not end the state.
 */
#include "fl/data/vs/ChartVSAssemblyInfo.h"

#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/graph/VSSelection.h"
#include "fl/data/vs/table/VSCube.h"
#include "fl/util/Fields.h"

namespace fl {

namespace {

bool hasPoints(const Ref<VSSelection>& selection)
{
    return selection && !selection->isEmpty();
}

}  // namespace

ChartVSAssemblyInfo::ChartVSAssemblyInfo() : descriptor_(make<ChartDescriptor>()) {}

bool ChartVSAssemblyInfo::hasBrush() const
{
    return brushed_ || hasPoints(brush_);
}

bool ChartVSAssemblyInfo::hasZoom() const
{
    // Excluded points count as a zoom too.
    return zoomed_ || hasPoints(zoom_) || hasPoints(exclude_);
}

void ChartVSAssemblyInfo::describe(Fields& f)
{
    DataVSAssemblyInfo::describe(f);
    describePixels(f);
    describeTip(f);
    f.attribute("cubeType", cubeType_);

    f.kept().object("chartDescriptor", descriptor_);
    f.kept().object("VSCube", cube_);
    describeBinding(f);
    f.wrapped("zoomSelection", zoom_);
    f.wrapped("excludeSelection", exclude_);
    f.wrapped("brushSelection", brush_);
    describeFlyovers(f);
}

void ChartVSAssemblyInfo::describeBinding(Fields& f)
{
    f.kept().byClass().object("VSChartInfo", binding_);
    // A binding that the client knows wins over a kept foreign element, which is then not written.
    if (binding_)
        return;
    if (const Xml element = f.xml().child("VSChartInfo"); f.isReading() && element)
        foreignBinding_ = element.clone();
    else if (f.isWriting() && foreignBinding_)
        Xml(f.xml()).append(foreignBinding_.clone());
}

}  // namespace fl
