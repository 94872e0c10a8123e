#pragma once

#include "fl/Platform.h"

namespace fl {

class VSObject;

namespace VSUtil {

// Asks the server whether what a view is about to do loses edits of a form table, and if so the user. The
// question carries these keys besides. Without a form table it goes on at once. `declined` also follows a
// question that never reached the user.
void checkFormData(VSObject& view, const Callback<>& proceed, const Callback<>& declined = {},
                   const Ref<Record>& keys = {});
// The same for changes that come in bursts: those of 100 ms lead to one question.
void checkFormDataSoon(VSObject& view, const Callback<>& proceed, const Callback<>& declined);
// The same for an action that the question names.
void checkFormDataFor(VSObject& view, const Text& action, const Callback<>& proceed,
                      const Callback<>& declined = {});

}  // namespace VSUtil

}  // namespace fl
