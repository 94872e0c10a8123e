#include "mobile/preloaders/WelcomePreloader.h"

#include "mobile/data/ServerManager.h"
#include "platform/display/Picture.h"
#include "platform/display/Stage.h"

namespace mobile {

WelcomePreloader::WelcomePreloader()
    : servers_(ServerManager::getManager()),
      timer_(make<Timer>(1, 0, Callback<>(this, &WelcomePreloader::tick)))
{
    setPercentWidth(100);
    setPercentHeight(100);
}

WelcomePreloader::~WelcomePreloader() = default;

void WelcomePreloader::createChildren()
{
    Container::createChildren();
    // The application tells it at every change of its first screen.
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
    timer_->start();
}

void WelcomePreloader::tick()
{
    splash_->setOpacity(std::min(1.0, splash_->opacity() + 0.01));
    if (ready_ && timer_->tickCount() > timeAutoClose)
        closeScreen();
}

void WelcomePreloader::closeScreen()
{
    timer_->stop();
    setVisible(false);
    send(on::complete);
}

}  // namespace mobile
