#pragma once

#include "sample/kit/objects/Infos.h"
#include "sample/kit/sheet/Conditions.h"

namespace sample {

// A value in a list, a node in a tree, or a tick of a range.
struct Choice
{
    enum State { Selected = 1, Included = 2, Excluded = 4 };

    // The values from the top of the tree down to this one.
    Point point;
    QString label;
    int state = 0;
    // The length of its bar, as a share of the longest one.
    double measure = 0;
    QString measureLabel = {};
    std::vector<Choice> children = {};
    // Whether the children are only sent when the user opens the node, as in a large tree.
    bool isClosed = false;

    QString value() const { return point.isEmpty() ? QString() : point.back().value; }
    bool isNode() const { return isClosed || !children.empty(); }
};

// How the values of an object look on each level.
struct ValueLooks
{
    QList<Look> levels;
    double scale;
};
ValueLooks looksOf(const Sheet& sheet, const Object& object);

// One page of choices.
struct Choices
{
    std::vector<Choice> values;
    qsizetype loaded = 0;
    qsizetype omitted = 0;

    Element toXml(const ValueLooks& looks) const;
    void write(Bytes& bytes, const ValueLooks& looks) const;
};

// The choices that a list or tree shows: the pages that were already sent, or the page that begins at
// `start`.
Choices shownChoices(const Sheet& sheet, const Object& object, qsizetype start = 0);
// A node of a tree with its children. The path consists of its positions on all levels, as in "0.2". Throws
// when there is no such node.
Element nodeAt(const Sheet& sheet, const Object& tree, const QString& path);
// Writes what follows the info of a list or tree in a binary answer.
void writeChoices(Bytes& bytes, const Sheet& sheet, const Object& object);

void describeList(Info& info);
void describeTree(Info& info);
void describeRange(Info& info);
void describeCalendar(Info& info);

// Applies the "SelectionList" of a client. An element without a name clears the selection.
void applySelection(const Sheet& sheet, Object& object, const Element& list, bool reverses);
void applyCalendar(Object& calendar, const Element& info);
// Switches the order: by name upwards, by name downwards, by the measure downwards.
void sortNext(Object& object);
// A short description of what is selected; empty when nothing is.
QString summaryOf(const Object& object);

}  // namespace sample
