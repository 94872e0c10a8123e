#pragma once

#include "fl/control/Contexts.h"

namespace fl {

// Hears the answer to one request, and that no more will come: the request lets go of it then.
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
