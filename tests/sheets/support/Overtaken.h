#pragma once

#include "tests/sheets/support/ScriptedSheet.h"

namespace mobile {

// A sheet or a host whose server answers one request so late that the answers to others overtake it.
template <class Base>
class Overtaken : public Base
{
public:
    using Base::Base;

    // Holds the answer to the next event of that name back, if it contains the text.
    void delay(const QByteArray& event, const QByteArray& text = {})
    {
        const auto serve = Base::server.otherwise;
        Base::server.otherwise = [=, this](const test::ReceivedRequest& request) {
            test::Answer answer = serve(request);
            const QByteArray sent = request.document();
            if (request_ < 0 && !hasArrived_ && sent.contains(event) && sent.contains(text)) {
                answer.isHeld = true;
                request_ = Base::server.count();
            }
            return answer;
        };
    }
    // Lets it come at last.
    void arrive()
    {
        ASSERT_GE(request_, 0);
        hasArrived_ = true;
        Base::server.release(std::exchange(request_, -1));
        Base::settle();
    }

protected:
    int heldAnswers() const override { return Base::heldAnswers() + (request_ >= 0); }

private:
    int request_ = -1;
    bool hasArrived_ = false;
};

}  // namespace mobile
