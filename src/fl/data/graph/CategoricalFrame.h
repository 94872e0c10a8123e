#pragma once

#include "fl/data/graph/VisualFrame.h"

#include <vector>

namespace fl {

namespace detail {

// Describes a list such as <colors><color index="0" value="8235732"/></colors>, or with the value first. A
// member that is unset has no value.
enum class FirstAttribute { index, value };
void describeCategories(Fields& f, const char* list, const char* item, std::vector<double>& values,
                        FirstAttribute first = FirstAttribute::index);
void describeCategories(Fields& f, const char* list, const char* item, std::vector<Text>& values,
                        FirstAttribute first = FirstAttribute::index);

}  // namespace detail

// A frame of a kind (`ColorFrame`, `ShapeFrame` ...) that gives each category of a dimension a value of its
// own.
template <class Kind, class V>
class CategoricalFrame : public Kind
{
public:
    void clear() override
    {
        Kind::clear();
        this->setGlobal(true);
        values_ = defaults();
    }

protected:
    virtual const std::vector<V>& defaults() const = 0;

    bool hasCategory(int index) const { return index >= 0 && index < int(values_.size()); }
    // An empty value beyond the last category.
    V valueAt(int index) const { return hasCategory(index) ? values_[std::size_t(index)] : V(); }
    // Does nothing beyond the last category.
    void setValueAt(int index, const V& value)
    {
        if (hasCategory(index))
            this->change(values_[std::size_t(index)], value);
    }
    bool hasDefaults() const { return values_ == defaults(); }

    std::vector<V> values_;
};

}  // namespace fl
