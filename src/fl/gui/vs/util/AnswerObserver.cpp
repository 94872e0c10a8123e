/*
 * Hands each matching answer on; if none came before destruction, the unanswered callback goes to
 * the next frame.
 */
#include "fl/gui/vs/util/AnswerObserver.h"

#include "platform/display/Frames.h"

namespace fl {

AnswerObserver::~AnswerObserver()
{
    if (unanswered_)
        platform::nextFrame(unanswered_);
}

void AnswerObserver::notify(const Text& name, const Value& body)
{
    if (name != name_)
        return;
    unanswered_ = {};
    answered_(body);
}

}  // namespace fl
