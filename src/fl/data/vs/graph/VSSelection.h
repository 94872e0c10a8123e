#pragma once

#include "fl/XMLCloneable.h"

// What brushing, zooming and excluding leave behind on the server. The client only asks whether there is
// anything, and sends it back.

namespace fl {

class VSValue;

class VSFieldValue : public XMLCloneable, public platform::HasEquals
{
    CLASS_NAME(VSFieldValue, XMLCloneable, "quorvane.fl.data.vs.graph.VSFieldValue",
               "quorvane.uql.viewsheet.graph.VSFieldValue")
public:
    const Text& getFieldName() const { return name_; }
    void setFieldName(const Text& name) { name_ = name; }
    const Ref<VSValue>& getFieldValue() const { return value_; }
    void setFieldValue(const Ref<VSValue>& value) { value_ = value; }

    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    Text name_;
    Ref<VSValue> value_;
};

// A point of a chart, by the values of its fields.
class VSPoint : public XMLCloneable, public platform::HasEquals
{
    CLASS_NAME(VSPoint, XMLCloneable, "quorvane.fl.data.vs.graph.VSPoint",
               "quorvane.uql.viewsheet.graph.VSPoint")
public:
    const List<Ref<VSFieldValue>>& getValues() const { return values_; }
    void setValues(const List<Ref<VSFieldValue>>& values) { values_ = values; }
    void addValue(const Ref<VSFieldValue>& value) { values_->add(value); }
    // Removes that very value, and not one that equals it.
    void removeValue(const Ref<VSFieldValue>& value);
    void clearValues() { values_ = make<ListObject<Ref<VSFieldValue>>>(); }

    // True for equal values in the same order.
    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    List<Ref<VSFieldValue>> values_ = make<ListObject<Ref<VSFieldValue>>>();
};

class VSSelection : public XMLCloneable, public platform::HasEquals
{
    CLASS_NAME(VSSelection, XMLCloneable, "quorvane.fl.data.vs.graph.VSSelection",
               "quorvane.uql.viewsheet.graph.VSSelection")
public:
    // Whether the points were picked as a range, and as which.
    static constexpr int NONE_RANGE = 0;
    static constexpr int PHYSICAL_RANGE = 1;
    static constexpr int LOGICAL_RANGE = 2;

    bool isEmpty() const { return !points_ || points_->isEmpty(); }
    const List<Ref<VSPoint>>& getPoints() const { return points_; }
    void setPoints(const List<Ref<VSPoint>>& points) { points_ = points; }
    void addPoint(const Ref<VSPoint>& point) { points_->add(point); }
    // Removes the first point that equals this one.
    void removePoint(const Ref<VSPoint>& point);
    void clearPoints() { points_ = make<ListObject<Ref<VSPoint>>>(); }

    // True for equal points in the same order, however they were picked.
    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    List<Ref<VSPoint>> points_ = make<ListObject<Ref<VSPoint>>>();
    double range_ = kNaN;
};

}  // namespace fl
