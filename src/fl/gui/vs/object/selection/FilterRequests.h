#pragma once

#include "fl/control/Contexts.h"

namespace fl {

class AssetEvent;
class VSObject;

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

// Sends what changes the selections of a sheet. Each answer shows the sheet as it was then, so when an older
// one has come last, the sheet is asked for again.
void sendSelection(VSObject& view, const Ref<AssetEvent>& event);
// How many of these that a view has sent are not answered yet.
int selectionsUnderWay(const VSObject& view);

// Runs `proceed` unless it would lose edits of a form table that the user wants to keep; at once where the
// sheet has none. `declined` also follows a question that never reached the user.
void checkFormData(VSObject& view, const Text& action, Callback<> proceed, Callback<> declined = {});

}  // namespace fl
