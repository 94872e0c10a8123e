#pragma once

#include "fl/data/ws/TableAssemblyInfo.h"

#include <set>

namespace fl {

class TableAssemblyOperator;

// The model of a table that is made of others.
class ComposedTableAssemblyInfo : public TableAssemblyInfo
{
    CLASS_NAME(ComposedTableAssemblyInfo, TableAssemblyInfo, "quorvane.fl.data.ws.ComposedTableAssemblyInfo",
               "quorvane.uql.asset.internal.ComposedTableAssemblyInfo")
public:
    virtual bool isComposed() const { return true; }
    // The models of the tables in it. A member of a class that nobody registered is none.
    const List<Ref<TableAssemblyInfo>>& getTableAssemblyInfos() const { return infos_; }
    void setTableAssemblyInfos(const List<Ref<TableAssemblyInfo>>& infos) { infos_ = infos; }
    // Whether it is drawn as the box of its tables.
    bool isHierarchical() const { return hierarchical_; }
    void setHierarchical(bool hierarchical) { hierarchical_ = hierarchical; }
    // Whether the box of that table is collapsed in it.
    bool isSubIconized(const Text& table) const { return iconized_.contains(table); }
    void setSubIconized(const Text& table, bool iconized);

protected:
    void describe(Fields& f) override;

private:
    void readTables(const Xml& element);
    void writeTables(Xml element) const;

    List<Ref<TableAssemblyInfo>> infos_;
    bool hierarchical_ = true;
    std::set<Text> iconized_;
};

class RotatedTableAssemblyInfo : public ComposedTableAssemblyInfo
{
    CLASS_NAME(RotatedTableAssemblyInfo, ComposedTableAssemblyInfo,
               "quorvane.fl.data.ws.RotatedTableAssemblyInfo",
               "quorvane.uql.asset.internal.RotatedTableAssemblyInfo")
public:
    bool isComposed() const override { return false; }
};

class UnpivotTableAssemblyInfo : public ComposedTableAssemblyInfo
{
    CLASS_NAME(UnpivotTableAssemblyInfo, ComposedTableAssemblyInfo,
               "quorvane.fl.data.ws.UnpivotTableAssemblyInfo",
               "quorvane.uql.asset.internal.UnpivotTableAssemblyInfo")
public:
    bool isComposed() const override { return false; }
};

// A join or a concatenation, with an operator between each two neighbours.
class CompositeTableAssemblyInfo : public ComposedTableAssemblyInfo
{
    CLASS_NAME(CompositeTableAssemblyInfo, ComposedTableAssemblyInfo,
               "quorvane.fl.data.ws.CompositeTableAssemblyInfo",
               "quorvane.uql.asset.internal.CompositeTableAssemblyInfo")
public:
    using Operators = Ref<TableAssemblyOperator>;

    int getOperatorCount() const { return int(operators_.size()); }
    // None when nothing links these two.
    Operators getOperator(const Text& left, const Text& right) const;
    // The first operator that links this table.
    Operators getOperator2(const Text& table) const;
    // None as the operators removes the link.
    void setOperator(const Text& left, const Text& right, const Operators& operators);
    // These are about the table at that index and the next one.
    Operators getOperatorByIndex(int index) const;
    void setOperatorByIndex(int index, const Operators& operators);

protected:
    void describe(Fields& f) override;

private:
    struct Link
    {
        Text left;
        Text right;
        Operators operators;
    };
    Text nameAt(int index) const;

    std::vector<Link> operators_;
};

}  // namespace fl
