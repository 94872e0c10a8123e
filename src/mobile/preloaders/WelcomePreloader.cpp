#include "mobile/preloaders/WelcomePreloader.h"

#include "mobile/data/ServerManager.h"
#include "platform/base/Clock.h"
#include "platform/display/Picture.h"
#include "platform/display/Stage.h"

namespace mobile {

namespace {

// In milliseconds. A slow device wakes less often, but doesn't wait longer.
constexpr double kStep = 10;
constexpr double kFadeTime = 100;
constexpr double kLeastTime = 300;

}  // namespace

WelcomePreloader::WelcomePreloader()
    : servers_(ServerManager::getManager()),
      timer_(make<Timer>(kStep, 0, Callback<>(this, &WelcomePreloader::tick)))
{
    setPercentWidth(100);
    setPercentHeight(100);
}

WelcomePreloader::~WelcomePreloader() = default;

void WelcomePreloader::createChildren()
{
    Container::createChildren();
    // The application sends this whenever its first screen changes.
    stage()->listen(on::complete, Handler(this, u"ready", [this] { ready_ = true; }));

    splash_ = make<platform::Container>();
    splash_->setPercentWidth(100);
    splash_->setPercentHeight(100);
    splash_->setOpacity(0);
    const auto ground = make<platform::Picture>();
    ground->setSource(style(u"backGroundIcon"));
    ground->setKeepsRatio(false);
    ground->setPercentWidth(100);
    ground->setPercentHeight(100);
    const auto logo = make<platform::Picture>();
    logo->setExplicitSize(styleNumber(u"logoSize"), styleNumber(u"logoSize"));
    logo->setSource(style(u"logoIcon"));
    logo->setConstraints({.horizontalCenter = 0, .verticalCenter = 0});
    splash_->addElement(ground);
    splash_->addElement(logo);
    addElement(splash_);
    started_ = platform::Clock::now();
    timer_->start();
}

void WelcomePreloader::tick()
{
    const double passed = platform::Clock::now() - started_;
    splash_->setOpacity(std::min(1.0, passed / kFadeTime));
    if (ready_ && passed >= kLeastTime)
        closeScreen();
}

void WelcomePreloader::closeScreen()
{
    timer_->stop();
    setVisible(false);
    send(on::complete);
}

}  // namespace mobile
