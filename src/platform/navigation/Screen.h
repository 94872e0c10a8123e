#pragma once

#include "platform/display/Container.h"

namespace platform {

class Navigator;

// One screen of a navigator. It is made with its record, which is its memory: a covered screen is discarded,
// and going back makes a new one from the same record.
class Screen : public Container
{
    CLASS_NAME(Screen, Container, "quorvane.Screen")
public:
    enum class Leaving { push, pop, replace };

    Navigator* navigator() const;
    // Held by reference; never empty.
    const Ref<Record>& data() const { return record_; }

    // Stays as it is while others cover it.
    bool isKept() const { return kept_; }
    void setKept(bool kept) { kept_ = kept; }

    const Text& title() const { return title_; }
    // Tells the navigator's action bar.
    void setTitle(const Text& title);
    bool showsActionBar() const { return showsActionBar_; }
    void setShowsActionBar(bool shows);

    // What the screen that was on top of this one left behind; none when it left nothing. 0 and "" are
    // results.
    const Value& returned() const { return returned_; }
    // The first `populate` has ended: the result was read.
    void forgetReturned() { returned_ = {}; }

protected:
    // While it still is on the stage; a kept screen that is dropped from the middle hears it too.
    virtual void leaving(Leaving kind) {}
    // What it leaves behind when it is popped.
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
