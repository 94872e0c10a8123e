#pragma once

#include "fl/XMLCloneable.h"

#include <vector>

namespace fl {

// What the server makes of the summarised values of a measure: percentages, changes, running totals ...
class AbstractCalc : public XMLCloneable, public AssetObject, public platform::HasEquals
{
    CLASS_NAME(AbstractCalc, XMLCloneable, "quorvane.fl.data.graph.AbstractCalc",
               "quorvane.uql.viewsheet.graph.AbstractCalc")
public:
    // Types.
    static constexpr int PERCENT = 1;
    static constexpr int CHANGE = 2;
    static constexpr int RUNNING_TOTAL = 3;
    static constexpr int MOVING = 4;

    struct Choice
    {
        Text label;
        // None for no calculation.
        Ref<AbstractCalc> calculator;
    };

    // The calculations that the server offers. The last one is the change, which takes the name of a column.
    static List<Ref<AbstractCalc>> getBuildInCalcs();
    static void setBuildInCalcs(const List<Ref<AbstractCalc>>& calculators);
    // What a menu offers: no calculation, those of the server, and at the end the custom one. Without a
    // column the change is left out. Empty when the server offers nothing.
    static std::vector<Choice> getDefaultCalcs(const Text& columnName = {});
    // Stands in menus for a calculation that the user makes. It has no type.
    static const Ref<AbstractCalc>& custom();

    virtual int getType() const { return -1; }
    // Replaces the name and the view, even when it is empty.
    const Text& getAlias() const { return alias_; }
    void setAlias(const Text& alias) { alias_ = alias; }
    const Text& getPrefix() const { return prefix_; }
    // "Percent(Total)"
    Text getName() const { return alias_ ? alias_ : getName0(); }
    // The same as the user reads it.
    Text toView() const { return alias_ ? alias_ : toView0(); }

    // Compares what is calculated, whatever it is called.
    bool equals(const Value& other) const override;

protected:
    virtual Text getName0() const { return {}; }
    virtual Text toView0() const { return {}; }
    void describe(Fields& f) override;
    // Describes a number that is always written: as `unset` when it has no value.
    static void describeNumber(Fields& f, const char* name, double& number, double unset);

private:
    Text alias_;
    Text prefix_;
};

class PercentCalc : public AbstractCalc
{
    CLASS_NAME(PercentCalc, AbstractCalc, "quorvane.fl.data.graph.PercentCalc",
               "quorvane.report.composition.graph.calc.PercentCalc")
public:
    // Levels.
    static constexpr int GRAND_TOTAL = 1;
    static constexpr int SUB_TOTAL = 2;

    int getType() const override { return PERCENT; }
    double getLevel() const { return level_; }
    void setLevel(double level) { level_ = level; }
    // The column of which the percentage is taken, if there is one.
    const Text& getColumnName() const { return columnName_; }
    void setColumnName(const Text& name) { columnName_ = name; }

    bool equals(const Value& other) const override;

protected:
    Text getName0() const override;
    Text toView0() const override;
    void describe(Fields& f) override;

private:
    // What it is a percentage of.
    Text whole() const;

    double level_ = GRAND_TOTAL;
    Text columnName_;
};

class ChangeCalc : public AbstractCalc
{
    CLASS_NAME(ChangeCalc, AbstractCalc, "quorvane.fl.data.graph.ChangeCalc",
               "quorvane.report.composition.graph.calc.ChangeCalc")
public:
    // The value from which the change is counted.
    static constexpr int FIRST = 0;
    static constexpr int PREVIOUS = 1;
    static constexpr int NEXT = 2;
    static constexpr int LAST = 3;

    int getType() const override { return CHANGE; }
    const Text& getColumnName() const { return columnName_; }
    void setColumnName(const Text& name) { columnName_ = name; }
    bool isAsPercent() const { return asPercent_; }
    void setAsPercent(bool asPercent) { asPercent_ = asPercent; }
    double getFrom() const { return from_; }
    void setFrom(double from) { from_ = from; }

    bool equals(const Value& other) const override;

protected:
    Text getName0() const override;
    Text toView0() const override;
    void describe(Fields& f) override;

private:
    Text fromWord() const;
    // The text in the parentheses of the name: "% previous Sales".
    Text described(const Text& from) const;

    Text columnName_;
    bool asPercent_ = false;
    double from_ = FIRST;
};

class RunningTotalCalc : public AbstractCalc
{
    CLASS_NAME(RunningTotalCalc, AbstractCalc, "quorvane.fl.data.graph.RunningTotalCalc",
               "quorvane.report.composition.graph.calc.RunningTotalCalc")
public:
    // The date level at which the total starts again.
    static constexpr int NONE = -1;
    static constexpr int YEAR = 0;
    static constexpr int QUARTER = 1;
    static constexpr int MONTH = 2;
    static constexpr int WEEK = 3;
    static constexpr int DAY = 4;
    static constexpr int HOUR = 5;
    static constexpr int MINUTE = 6;
    static constexpr int SECOND = 7;

    // Longer spans come first: 8 for no level, 7 for a year, down to 0 for a second.
    static int getDatePriority(double level);

    int getType() const override { return RUNNING_TOTAL; }
    // The name of the formula that accumulates.
    const Text& getAggregate() const { return aggregate_; }
    void setAggregate(const Text& formula) { aggregate_ = formula; }
    double getResetlvl() const { return resetlvl_; }
    void setResetlvl(double level) { resetlvl_ = level; }

    bool equals(const Value& other) const override;

protected:
    Text getName0() const override;
    Text toView0() const override;
    void describe(Fields& f) override;

private:
    Text aggregate_ = u"Sum";
    double resetlvl_ = NONE;
};

// A formula over the values around each value.
class MovingCalc : public AbstractCalc
{
    CLASS_NAME(MovingCalc, AbstractCalc, "quorvane.fl.data.graph.MovingCalc",
               "quorvane.report.composition.graph.calc.MovingCalc")
public:
    int getType() const override { return MOVING; }
    const Text& getAggregate() const { return aggregate_; }
    void setAggregate(const Text& formula) { aggregate_ = formula; }
    // How many values before and after.
    double getPrevious() const { return previous_; }
    void setPrevious(double count) { previous_ = count; }
    double getNext() const { return next_; }
    void setNext(double count) { next_ = count; }
    bool isIncludeCurrentValue() const { return includeCurrentValue_; }
    void setIncludeCurrentValue(bool include) { includeCurrentValue_ = include; }
    // Whether there is no result where fewer values are around.
    bool isNullIfNoEnoughValue() const { return nullIfNoEnoughValue_; }
    void setNullIfNoEnoughValue(bool flag) { nullIfNoEnoughValue_ = flag; }

    bool equals(const Value& other) const override;

protected:
    Text getName0() const override;
    Text toView0() const override;
    void describe(Fields& f) override;

private:
    Text aggregate_ = u"Average";
    double previous_ = 2;
    double next_ = 2;
    bool includeCurrentValue_ = true;
    bool nullIfNoEnoughValue_ = false;
};

}  // namespace fl
