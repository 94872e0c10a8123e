#pragma once

#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/designer/file/FileActions.h"

// What makes one table of those that are selected.
namespace fl {

// Asks the server for a composition that needs no more than its operation.
class MergeTablesAction : public ComposerAction
{
    CLASS_NAME(MergeTablesAction, ComposerAction, "quorvane.fl.gui.ws.action.MergeTablesAction")
public:
    MergeTablesAction(AnalyzerContext* context, int operation, const Text& label, const Text& description)
        : ComposerAction(context, label, {}, description), operation_(operation)
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    int operation_;
};

class MergeJoinAction : public MergeTablesAction
{
    CLASS_NAME(MergeJoinAction, MergeTablesAction, "quorvane.fl.gui.ws.action.MergeJoinAction")
public:
    explicit MergeJoinAction(AnalyzerContext* context)
        : MergeTablesAction(context, Operator::MERGE_JOIN, u"Merge Join", u"fl.action.mergeJoinDes")
    {}
};

class CrossJoinAction : public MergeTablesAction
{
    CLASS_NAME(CrossJoinAction, MergeTablesAction, "quorvane.fl.gui.ws.action.CrossJoinAction")
public:
    explicit CrossJoinAction(AnalyzerContext* context)
        : MergeTablesAction(context, Operator::CROSS_JOIN, u"Cross Join", u"fl.action.crossJoinDes")
    {}
};

class IntersectAction : public MergeTablesAction
{
    CLASS_NAME(IntersectAction, MergeTablesAction, "quorvane.fl.gui.ws.action.IntersectAction")
public:
    explicit IntersectAction(AnalyzerContext* context)
        : MergeTablesAction(context, Operator::INTERSECT, u"Intersect", u"fl.action.intersectDesc")
    {}
};

class UnionAction : public MergeTablesAction
{
    CLASS_NAME(UnionAction, MergeTablesAction, "quorvane.fl.gui.ws.action.UnionAction")
public:
    explicit UnionAction(AnalyzerContext* context)
        : MergeTablesAction(context, Operator::UNION, u"Union", u"fl.action.unionDescription")
    {}
};

class MinusAction : public MergeTablesAction
{
    CLASS_NAME(MinusAction, MergeTablesAction, "quorvane.fl.gui.ws.action.MinusAction")
public:
    explicit MinusAction(AnalyzerContext* context)
        : MergeTablesAction(context, Operator::MINUS, u"Minus", u"fl.action.minusDescription")
    {}
};

class InnerJoinAction : public ComposerAction
{
    CLASS_NAME(InnerJoinAction, ComposerAction, "quorvane.fl.gui.ws.action.InnerJoinAction")
public:
    explicit InnerJoinAction(AnalyzerContext* context)
        : ComposerAction(context, u"Inner Join", {}, u"fl.action.innerJoinDes")
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
