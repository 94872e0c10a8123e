#pragma once

#include "tests/sheets/support/ScriptedSheet.h"

// Infos of filters for a scripted sheet, and ways to read what they show and send.
namespace mobile::script {

// A value whose label is its value too; a node is one that has children, or may have.
Element value(const Word& label, int state = 0, int level = 0);
Element node(const Word& label, const std::vector<Element>& children = {}, int state = 0, int level = 0);
// "A B+ C-": B is selected, C excluded. `count` makes "v0", "v1" ...
std::vector<Element> values(const QString& words);
std::vector<Element> values(int count, int first = 0);
Element selectionList(const std::vector<Element>& values, int omitted = 0);

// A filter with its name as its title. It submits on change.
Element filter(const Word& kind, const Word& name, const platform::Rect& cells);
Element list(const Word& name, const std::vector<Element>& values, const platform::Rect& cells = {0, 0, 2, 6},
             int omitted = 0);
Element tree(const Word& name, const std::vector<Element>& values,
             const platform::Rect& cells = {0, 0, 2, 10});
// A slider over the years from 2001 on; the run is selected unless its position is negative.
Element slider(const Word& name, int count, int position, int length,
               const platform::Rect& cells = {1, 2, 4, 3});
Element calendar(const Word& name, const QStringList& dates = {},
                 const platform::Rect& cells = {0, 0, 4, 10});

// The labels of an event's "sList", children in brackets: "A(A1 A2) B".
QString selectedIn(const Sent& event);
// The rows of a list in sight, with "+" behind the selected ones.
QString rowsOf(const fl::VSObject& list);
// The labels on the toolbar.
QString actionsOf(const fl::EVPane& pane);
// The front-most thing inside the view that shows the text; throws when there is none.
platform::DisplayObject& partOf(platform::Harness& harness, const platform::DisplayObject& view,
                                const QString& text);

// Adds a form with unsaved edits to the sheet.
void addChangedForm(ScriptedSheet& sheet);

}  // namespace mobile::script
