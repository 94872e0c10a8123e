#pragma once

#include "mobile/QuorvaneMobile.h"
#include "mobile/preloaders/WelcomePreloader.h"
#include "platform/navigation/Navigator.h"
#include "sample/kit/SampleServer.h"
#include "tests/mobile/Device.h"
#include "tests/support/RunUntil.h"

#include <gtest/gtest.h>

namespace mobile {

// The whole program on a device, with real requests. Time passes only while a test waits for something.
class Client
{
public:
    explicit Client(double width = 360, double height = 640, int density = 160)
        : harness(width, height, density)
    {
        platform::TransitionCover::duration = 0;
    }
    ~Client()
    {
        stop();
        platform::TransitionCover::duration = 150;
    }

    // Starts the program as a user does, maybe by a link: the splash covers the application until that is
    // ready.
    void start(const Text& link = {})
    {
        platform::Stage& stage = harness.stage();
        stage.application().setVisible(false);
        splash_ = make<WelcomePreloader>();
        splash_->listen(on::complete, Handler(&stage, u"splash", [this] {
                            harness.stage().splash().removeChild(splash_.get());
                            harness.stage().application().setVisible(true);
                        }));
        stage.splash().addChild(splash_);
        app_ = make<QuorvaneMobile>();
        app_->setPercentWidth(100);
        app_->setPercentHeight(100);
        stage.application().addElement(app_);
        if (link)
            invoke(link);
        // The splash stays that long.
        harness.step(300);
    }
    void stop()
    {
        if (!app_)
            return;
        harness.stage().application().removeElement(app_.get());
        app_.reset();
        splash_.reset();
    }
    // What is stored is read again, and nothing else is left.
    void restart(const Text& link = {})
    {
        stop();
        device.reopenStores();
        start(link);
    }
    void invoke(const Text& link)
    {
        const auto event = make<Event>(on::invoked);
        event->data = link;
        platform::Application::current().send(event);
    }

    bool waitFor(const std::function<bool()>& condition)
    {
        return test::runUntil([&] {
            harness.step(16);
            return condition();
        });
    }
    // Whether the text shows, now or once the server has answered.
    bool shows(const QString& text)
    {
        const bool isShown = waitFor([&] { return !splash_->isOnStage() && harness.find(text) != nullptr; });
        harness.settle();
        return isShown;
    }
    void tap(const QString& text)
    {
        ASSERT_TRUE(shows(text)) << "nothing shows " << qPrintable(text) << "\n"
                                 << qPrintable(harness.dump());
        harness.tapText(text);
    }
    // Replaces the text of a field.
    void enter(const QString& shown, const QString& text)
    {
        tap(shown);
        replaceText(text);
    }
    void replaceText(const QString& text)
    {
        harness.key('A', {.ctrl = true});
        harness.type(text);
    }

    platform::Harness harness;
    Device device;
    platform::BrowserRecorder browser;
    platform::ExitRecorder exits;

private:
    Ref<WelcomePreloader> splash_;
    Ref<QuorvaneMobile> app_;
};

}  // namespace mobile
