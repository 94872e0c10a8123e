#pragma once

#include "fl/control/Contexts.h"

namespace fl {

// Waits for the answer to a request. If there is none, it is told when the request has ended.
class AnswerObserver : public Object, public WSObserver
{
    CLASS_NAME(AnswerObserver, Object, "quorvane.fl.gui.vs.object.AnswerObserver")

public:
    // `name` is "data" or "level".
    AnswerObserver(const Text& name, Callback<const Value&> answered, Callback<> unanswered = {})
        : name_(name), answered_(std::move(answered)), unanswered_(std::move(unanswered))
    {}
    ~AnswerObserver() override;

    void notify(const Text& name, const Value& body) override;

private:
    Text name_;
    Callback<const Value&> answered_;
    Callback<> unanswered_;
};

}  // namespace fl
