#pragma once

#include "fl/Platform.h"

namespace fl {

class VSObject;

namespace VSUtil {

// Asks the server whether an action of this view would discard edits in a form table. If so, the user is
// asked whether to continue. Without a form table, `proceed` is called at once. `declined` is also called
// when the user couldn't be asked. `keys` are added to the question.
void checkFormData(VSObject& view, const Callback<>& proceed, const Callback<>& declined = {},
                   const Ref<Record>& keys = {});
// The same for changes that come in quick series: all changes within 100 ms lead to one question.
void checkFormDataSoon(VSObject& view, const Callback<>& proceed, const Callback<>& declined);
// Asks at once whatever waits for that, since something else is to follow it.
void askWaitingChecks();
// The same for an action that is named in the question.
void checkFormDataFor(VSObject& view, const Text& action, const Callback<>& proceed,
                      const Callback<>& declined = {});

}  // namespace VSUtil

}  // namespace fl
