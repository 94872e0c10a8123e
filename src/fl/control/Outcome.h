#pragma once

#include "fl/control/Contexts.h"

namespace fl {

// An observer for whoever must know whether an event got through. It tells that once: when the answer has
// been carried out and nothing that it began goes on, or when no answer can come any more. The request holds
// it, and so does a question that the server asks first; the last of them to let go ends it.
//
// An event has got through when it was answered, and not with an error. What else it hears goes on to another
// observer.
class Outcome : public Object, public WSObserver
{
    CLASS_NAME(Outcome, Object, "quorvane.fl.control.Outcome")
public:
    explicit Outcome(Callback<bool> ended = {}, const Observer& next = {})
        : ended_(std::move(ended)), next_(next)
    {}
    ~Outcome() override;

    const Observer& next() const { return next_; }
    // `over` is told the same, after `ended` was.
    void whenOver(Callback<bool> over) { over_ = std::move(over); }

    // An attempt has ended. The last one counts: a change that the server asks about is sent again.
    void setAnswered(bool isAnswered);
    // It is over for everybody, although somebody still holds it: the server goes on in the background.
    void end(bool gotThrough);
    void notify(const Text& name, const Value& body) override;

private:
    Callback<bool> ended_;
    Callback<bool> over_;
    Observer next_;
    bool isAnswered_ = false;
    bool isRefused_ = false;
};

}  // namespace fl
