#pragma once

#include "fl/widget/window/AlertManager.h"

#include <vector>

namespace fl {

// Stands for the dialogs of `AlertManager` while it lives, and keeps what they would have said.
class DialogRecorder : public MessageDialogs
{
public:
    DialogRecorder() : before_(get()) { install(this); }
    ~DialogRecorder() { install(&before_); }

    void alert(const Text& message, const Text&, const Text&, platform::DisplayObject*,
               const Callback<int>&) override
    {
        said.push_back(message);
    }
    void confirm(const Text& message, bool, const Callback<int>& answered, platform::DisplayObject*,
                 double) override
    {
        said.push_back(message);
        question = answered;
    }

    Text last() const { return said.empty() ? Text() : said.back(); }
    void answer(int code) { std::exchange(question, {})(code); }

    std::vector<Text> said;
    Callback<int> question;

private:
    MessageDialogs& before_;
};

}  // namespace fl
