#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class AnalyzerContext;
class WSPane;

// Which of the selected tables a join or a concatenation takes. Each gives their names in the order in which
// they were selected, and no name when the selection doesn't fit.
namespace CompositionUtil {

// Two tables; with `many` two or more.
std::vector<Text> getJoinTables(const WSPane& pane, bool many = false);
std::vector<Text> getInnerJoinTables(const WSPane& pane, bool many = false);
// The same, and each has as many public columns as the others.
std::vector<Text> getConcatenateTables(const WSPane& pane, bool many = false);

// Asks for the composition of the selected tables of the worksheet in front. Throws for an operation that is
// no concatenation, merge join or cross join.
void mergeTables(AnalyzerContext& context, int operation);

}  // namespace CompositionUtil

}  // namespace fl
