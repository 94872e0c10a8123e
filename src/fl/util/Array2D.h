#pragma once

#include "fl/Platform.h"

namespace fl {

// A table of values in rows (first coordinate) and columns. Callers keep their coordinates inside it.
class Array2D : public Object, public platform::HasText
{
    CLASS_NAME(Array2D, Object, "quorvane.fl.util.Array2D")
public:
    Array2D(int x, int y) : xLength_(x), yLength_(y), values_(std::size_t(x) * std::size_t(y)) {}
    // Makes a table from a flat list, row by row. Where the list is too short, values are none.
    static Ref<Array2D> toArray2D(const Ref<ValueList>& list, int x, int y);

    int getXlength() const { return xLength_; }
    int getYlength() const { return yLength_; }
    int size() const { return xLength_ * yLength_; }
    const Value& getValue(int x, int y) const { return values_.at(place(x, y)); }
    void setValue(int x, int y, const Value& value) { values_.at(place(x, y)) = value; }
    void clear();
    // The copy shares the values that are objects.
    Ref<Array2D> clone() const;

    Text toText() const override;

private:
    std::size_t place(int x, int y) const { return std::size_t(yLength_) * std::size_t(x) + std::size_t(y); }

    int xLength_;
    int yLength_;
    std::vector<Value> values_;
};

}  // namespace fl
