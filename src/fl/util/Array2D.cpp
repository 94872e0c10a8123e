#include "fl/util/Array2D.h"

namespace fl {

Ref<Array2D> Array2D::toArray2D(const Ref<ValueList>& list, int x, int y)
{
    const Ref<Array2D> table = make<Array2D>(x, y);
    const std::size_t count = std::min(table->values_.size(), std::size_t(list->size()));
    std::copy_n(list->begin(), count, table->values_.begin());
    return table;
}

void Array2D::clear()
{
    xLength_ = yLength_ = 0;
    values_.clear();
}

Ref<Array2D> Array2D::clone() const
{
    const Ref<Array2D> copy = make<Array2D>(xLength_, yLength_);
    copy->values_ = values_;
    return copy;
}

Text Array2D::toText() const
{
    return u"Array2D[" + textOf(xLength_) + u"," + textOf(yLength_) + u"]";
}

}  // namespace fl
