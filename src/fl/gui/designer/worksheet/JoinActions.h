/*
 * Offers the ways to make one table out of several selected ones. The five merge actions differ
 * only in data, so they share the enabling test and the request of one base class, which tells
 * them apart by the operation code it was built with. The inner join stands beside them, derives
 * from the composer action directly and carries no such code. The menus for joining and
 * concatenating create them with the analyzer context.
 */
#pragma once

#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/ws/action/BoxActions.h"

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
    // One of the Operator constants, fixed at construction; for the union action it is
    // Operator::UNION.
    int operation_;
};

// The template arguments turn each combination into a class of its own with its own class name,
// while the behaviour stays in the base. A further operation therefore needs just another alias:
// MergeAction with Operator::MINUS passes that code, the label Minus and its description key up to
// MergeTablesAction.
template <int operation, Literal label, Literal description, Literal fullName>
class MergeAction : public MergeTablesAction
{
    CLASS_NAME(MergeAction, MergeTablesAction, fullName.text)
public:
    explicit MergeAction(AnalyzerContext* context)
        : MergeTablesAction(context, operation, label.text, description.text)
    {}
};

using MergeJoinAction = MergeAction<Operator::MERGE_JOIN, u"Merge Join", u"fl.action.mergeJoinDes",
                                    "quorvane.fl.gui.ws.action.MergeJoinAction">;
using CrossJoinAction = MergeAction<Operator::CROSS_JOIN, u"Cross Join", u"fl.action.crossJoinDes",
                                    "quorvane.fl.gui.ws.action.CrossJoinAction">;
using IntersectAction = MergeAction<Operator::INTERSECT, u"Intersect", u"fl.action.intersectDesc",
                                    "quorvane.fl.gui.ws.action.IntersectAction">;
using UnionAction = MergeAction<Operator::UNION, u"Union", u"fl.action.unionDescription",
                                "quorvane.fl.gui.ws.action.UnionAction">;
using MinusAction = MergeAction<Operator::MINUS, u"Minus", u"fl.action.minusDescription",
                                "quorvane.fl.gui.ws.action.MinusAction">;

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
