/*
 * Exchanges the properties that selections have in common: the table and the single selection, and
 * for lists and trees also the title, sorting and measure. Each describe runs that of its base
 * first and then names its own fields, for reading and writing alike.
 */
#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"

#include "fl/data/ConditionList.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

SelectionVSAssemblyInfo::SelectionVSAssemblyInfo() : conditions_(make<ConditionList>()) {}

void SelectionVSAssemblyInfo::setSingleSelectionValue(bool flag)
{
    // Has to compare before the next line overwrites the old value. Once set, the mark stays:
    // going from false to true and back still leaves it true.
    isSingleChanged_ |= flag != isSingle_.design;
    isSingle_.design = flag;
}

void SelectionVSAssemblyInfo::describe(Fields& f)
{
    VSAssemblyInfo::describe(f);
    describePixels(f);
    f.attribute("hitsMV", hitsMV_);
    if (f.isReading() || !isSingleChanged_)
        f.attribute("singleSelection", isSingle_.runtime);
    f.attribute("singleSelectionValue", isSingle_.design);
    f.attribute("sourceType", sourceType_);
    f.child("table", table_);
}

Text SelectionVSAssemblyInfo::toText() const
{
    // getDataRefs is virtual, so the columns of the subclass show here.
    return VSAssemblyInfo::toText() + Tool::bracketed({table_, getDataRefs()});
}

void SelectionBaseVSAssemblyInfo::describe(Fields& f)
{
    SelectionVSAssemblyInfo::describe(f);
    f.attribute("showType", showType_);
    f.attribute("listHeight", listHeight_);
    f.attribute("barSize", barSize_);
    f.attribute("textSize", textSize_);
    f.attribute("sortType", sortType_);
    f.attribute("submitOnChange", submits_);
    f.attribute("showText", showsText_);
    f.attribute("showBar", showsBar_);
    f.attribute("suppressBlankValue", suppressesBlank_);
    describeTitle(f);
    f.child("measure", measure_);
    f.child("formulaValue", formula_);
    f.received().child("search2", search_);
}

Text SelectionBaseVSAssemblyInfo::toText() const
{
    return SelectionVSAssemblyInfo::toText() +
           Tool::bracketed({getTitleValue(), getShowType(), getSortType(), getMeasure()});
}

}  // namespace fl
