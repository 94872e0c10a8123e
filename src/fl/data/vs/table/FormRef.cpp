#include "fl/data/vs/table/FormRef.h"

#include "fl/data/vs/input/ColumnOption.h"
#include "fl/util/Fields.h"

namespace fl {

FormRef::FormRef() : option_(make<TextColumnOption>()) {}

Ref<FormRef> FormRef::toFormRef(const Ref<ColumnRef>& ref)
{
    if (auto* formRef = as<FormRef>(ref))
        return formRef;

    const auto copy = make<FormRef>();
    copy->parseXML(ref->writeXML(Xml("copy")));
    copy->option_->setForm(true);
    return copy;
}

bool FormRef::parseXML(const Xml& element)
{
    ColumnRef::parseXML(element);
    return true;
}

void FormRef::describe(Fields& f)
{
    ColumnRef::describe(f);

    // The column keeps an editor also when its option is of a class that this client doesn't know.
    Ref<ColumnOption> option = option_;
    f.byClass().object("ColumnOption", option);
    if (f.isReading() && option)
        option_ = option;
}

bool CellRef::equals(const Value& other) const
{
    const auto ref = other.object<CellRef>();
    return ref && col_ == ref->col_ && row_ == ref->row_;
}

void CellRef::describe(Fields& f)
{
    f.plainElement("cellRef");
    f.attribute("row", row_);
    f.text(col_);
}

}  // namespace fl
