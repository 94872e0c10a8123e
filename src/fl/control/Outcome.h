#pragma once

#include "fl/control/Contexts.h"

namespace fl {

// An observer for who must know whether an event got through. It tells that once: when the answer has been
// carried out, or when none can come any more. What else it hears goes on to another observer.
class Outcome : public Object, public WSObserver
{
    CLASS_NAME(Outcome, Object, "quorvane.fl.control.Outcome")
public:
    explicit Outcome(Callback<bool> ended, const Observer& next = {}) : ended_(std::move(ended)), next_(next)
    {}
    ~Outcome() override { Outcome::end(false); }

    virtual void end(bool isSuccessful) { std::exchange(ended_, {})(isSuccessful); }

    void notify(const Text& name, const Value& body) override
    {
        if (next_)
            next_->notify(name, body);
    }

private:
    Callback<bool> ended_;
    Observer next_;
};

}  // namespace fl
