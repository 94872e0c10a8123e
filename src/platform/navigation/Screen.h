#pragma once

#include "platform/display/Container.h"

namespace platform {

class Navigator;

// One screen of a navigator. It is made from its record, which is also its memory: a covered screen is
// discarded, and going back makes a new one from the same record.
class Screen : public Container
{
    CLASS_NAME(Screen, Container, "quorvane.Screen")
public:
    enum class Leaving { push, pop, replace };

    Navigator* navigator() const;
    // The record, never null. Whatever the screen writes into it is kept.
    const Ref<Record>& data() const { return record_; }

    // Whether the screen stays alive while others cover it.
    bool isKept() const { return kept_; }
    void setKept(bool kept) { kept_ = kept; }

    const Text& title() const { return title_; }
    // Also tells the navigator's action bar.
    void setTitle(const Text& title);
    bool showsActionBar() const { return showsActionBar_; }
    void setShowsActionBar(bool shows);

    // What the screen that was on top of this one left behind; none when it left nothing. 0 and "" count as
    // results.
    const Value& returned() const { return returned_; }
    // Called once the result has been read, when the first `populate` has ended.
    void forgetReturned() { returned_ = {}; }

protected:
    // Called while the screen is still on the stage, and for a kept screen that is dropped from the middle of
    // the stack.
    virtual void leaving(Leaving kind) {}
    // What the screen leaves behind when it is popped, for the one below.
    virtual Value result() const { return {}; }

private:
    friend class Navigator;

    Weak<Navigator> navigator_;
    Ref<Record> record_ = make<Record>();
    Text title_;
    Value returned_;
    bool kept_ = false;
    bool showsActionBar_ = true;
};

}  // namespace platform
