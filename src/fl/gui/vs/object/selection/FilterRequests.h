#pragma once

#include "fl/gui/vs/util/AnswerObserver.h"

namespace fl {

class AssetEvent;
class VSObject;

// Sends what changes the selections of a sheet. Each answer shows the sheet as it was then, so when an older
// one has come last, the sheet is asked for again.
void sendSelection(VSObject& view, const Ref<AssetEvent>& event);
// How many of these that a view has sent are not answered yet.
int selectionsUnderWay(const VSObject& view);

// `VSUtil::checkFormData` for a named action.
void checkFormData(VSObject& view, const Text& action, Callback<> proceed, Callback<> declined = {});

}  // namespace fl
