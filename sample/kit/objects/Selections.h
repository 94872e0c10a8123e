#pragma once

#include "sample/kit/objects/Infos.h"
#include "sample/kit/sheet/Conditions.h"

namespace sample {

// A value of a list, a node of a tree, a tick of a range.
struct Choice
{
    enum State { Selected = 1, Included = 2, Excluded = 4 };

    // From the top of the tree down to this one.
    Point point;
    QString label;
    int state = 0;
    // As a share of the largest beside it: the length of its bar.
    double measure = 0;
    QString measureLabel = {};
    std::vector<Choice> children = {};
    // A node of a large tree: its children come when the user opens it.
    bool isClosed = false;

    QString value() const { return point.isEmpty() ? QString() : point.back().value; }
    bool isNode() const { return isClosed || !children.empty(); }
};

// One page of them.
struct Choices
{
    std::vector<Choice> values;
    qsizetype loaded = 0;
    qsizetype omitted = 0;

    Element toXml(double scale) const;
    void write(Bytes& bytes, double scale) const;
};

// What a list or a tree shows: the pages that have been fetched, or the one from `start` on.
Choices shownChoices(const Sheet& sheet, const Object& object, qsizetype start = 0);
// A node of a tree with its children, by its places from the top down: "0.2". Throws when there is none.
Element nodeAt(const Sheet& sheet, const Object& tree, const QString& path);
// What follows the info of a list or a tree in a binary answer.
void writeChoices(Bytes& bytes, const Sheet& sheet, const Object& object);

void describeList(Info& info);
void describeTree(Info& info);
void describeRange(Info& info);
void describeCalendar(Info& info);

// Takes the "SelectionList" that a client sends; a nameless one clears.
void applySelection(const Sheet& sheet, Object& object, const Element& list, bool reverses);
void applyCalendar(Object& calendar, const Element& info);
// By name up, by name down, by the measure down.
void sortNext(Object& object);
// What is selected, in a few words; empty for nothing.
QString summaryOf(const Object& object);

}  // namespace sample
