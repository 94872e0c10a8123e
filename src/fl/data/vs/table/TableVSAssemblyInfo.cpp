/*
 * Lists the fields of a table assembly once for reading and writing alike, on top of those of its
 * base class. Form, insert, delete and edit each have a design value and a runtime value, stored
 * under separate attributes. The embedded table adds its submit flag and gives out sorting only
 * when it is a form.
 */
#include "fl/data/vs/table/TableVSAssemblyInfo.h"

#include "fl/data/ColumnSelection.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

TableVSAssemblyInfo::TableVSAssemblyInfo()
    : columns_(make<ColumnSelection>()), hidden_(make<ColumnSelection>())
{
    setSize({1, 6});
}

Text TableVSAssemblyInfo::toText() const
{
    return TableDataVSAssemblyInfo::toText() +
           Tool::bracketed({columns_, isSummary_, isEmbeddedTable_, isForm(), isInsert(), isDel(), isEdit()});
}

void TableVSAssemblyInfo::describe(Fields& f)
{
    TableDataVSAssemblyInfo::describe(f);

    f.attribute("summary", isSummary_);
    f.attribute("formValue", isForm_.design);
    f.attribute("form", isForm_.runtime);
    f.attribute("insert", inserts_.runtime);
    f.attribute("insertValue", inserts_.design);
    f.attribute("del", deletes_.runtime);
    f.attribute("delValue", deletes_.design);
    f.attribute("edit", edits_.runtime);
    f.attribute("editValue", edits_.design);
    f.attribute("embedded", isEmbeddedTable_);
    f.attribute("maxRow", maxRows_);
    // columns_ must stay in front of hidden_, as readColumns tells the two apart by position.
    f.sent().object("ColumnSelection", columns_);
    f.sent().object("ColumnSelection", hidden_);
    if (f.isReading())
        readColumns(f.xml());
}

// Both selections have one name: only their places tell them apart.
void TableVSAssemblyInfo::readColumns(const Xml& element)
{
    const std::vector<Xml> selections = element.childrenNamed("ColumnSelection");
    if (!selections.empty())
        (columns_ = make<ColumnSelection>())->parseXML(selections[0]);
    // Read only when there are exactly two selections; one alone is taken as columns_.
    if (selections.size() == 2)
        (hidden_ = make<ColumnSelection>())->parseXML(selections[1]);
}

Ref<SortInfo> EmbeddedTableVSAssemblyInfo::getSortInfo() const
{
    return isForm() ? TableVSAssemblyInfo::getSortInfo() : nullptr;
}

void EmbeddedTableVSAssemblyInfo::describe(Fields& f)
{
    TableVSAssemblyInfo::describe(f);

    f.attribute("submitOnChange", submits_);
}

}  // namespace fl
