/*
 * Describes and reads two kinds of selection: a flat list with the values of one column, and a
 * tree with values in levels. Both let the base handle its fields first, add their own, and keep
 * the values in one object that they hold. In the bytes the values follow the base part, so the
 * calls have to keep that order.
 */
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"

#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

SelectionListVSAssemblyInfo::SelectionListVSAssemblyInfo() : values_(make<SelectionList>()) {}

List<Ref<DataRef>> SelectionListVSAssemblyInfo::getDataRefs() const
{
    // Without a column the base gives an empty list, so callers can go through the result either
    // way.
    return column_ ? listOf({column_}) : SelectionBaseVSAssemblyInfo::getDataRefs();
}

void SelectionListVSAssemblyInfo::describe(Fields& f)
{
    SelectionBaseVSAssemblyInfo::describe(f);
    f.attribute("ncolumn", columnCount_);
    f.attribute("adhocFilter", isAdhocFilter_);
    f.child("dependence", dependence_);
    f.object("dataRef", column_);
    f.kept().object("SelectionList", values_);
}

Text SelectionListVSAssemblyInfo::toText() const
{
    return SelectionBaseVSAssemblyInfo::toText() +
           Tool::bracketed({dependence_, columnCount_, isAdhocFilter_});
}

bool SelectionListVSAssemblyInfo::parseData(ByteReader& bytes)
{
    SelectionBaseVSAssemblyInfo::parseData(bytes);
    // Reads into a new list, so that one shared with others keeps its values.
    values_ = make<SelectionList>();
    return values_->parseData(bytes);
}

SelectionTreeVSAssemblyInfo::SelectionTreeVSAssemblyInfo() : root_(make<CompositeSelectionValue>()) {}

void SelectionTreeVSAssemblyInfo::describe(Fields& f)
{
    SelectionBaseVSAssemblyInfo::describe(f);
    f.attribute("mode", mode_);
    f.child("selectChildren", selectsChildren_);
    f.child("expandAll", isExpanded_);
    f.list("dataRefs", "dataRef", columns_);
    f.kept().object("VSValue", root_);
    f.child("parentValue", parentIDValue_);
    f.child("childValue", idValue_);
    f.child("label", label_);

    f.received().child("parentID", parentID_);
    f.received().child("id", id_);
}

Text SelectionTreeVSAssemblyInfo::toText() const
{
    return SelectionBaseVSAssemblyInfo::toText() +
           Tool::bracketed({mode_, selectsChildren_, isExpanded_, parentID_, id_, label_.runtime});
}

bool SelectionTreeVSAssemblyInfo::parseData(ByteReader& bytes)
{
    SelectionBaseVSAssemblyInfo::parseData(bytes);
    // The new root starts with an empty list, which stays when the bytes bring no children.
    root_ = make<CompositeSelectionValue>();
    return root_->parseData(bytes);
}

}  // namespace fl
