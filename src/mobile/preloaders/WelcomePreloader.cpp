#include "mobile/preloaders/WelcomePreloader.h"

#include "mobile/data/ServerManager.h"
#include "platform/control/Icon.h"
#include "platform/control/Label.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace mobile {

using platform::LinearLayout;

namespace on = platform::on;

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
    const auto column = make<LinearLayout>(LinearLayout::Direction::vertical);
    column->gap = styleNumber(u"gap", 0);
    column->horizontalAlign = column->verticalAlign = platform::Align::middle;
    splash_->setLayout(column);
    const auto logo = make<platform::Picture>();
    logo->setExplicitSize(styleNumber(u"logoSize"), styleNumber(u"logoSize"));
    logo->setSource(style(u"logoIcon"));
    splash_->addElement(logo);
    addElement(splash_);
    timer_->start();
}

void WelcomePreloader::updateDisplayList(double width, double height)
{
    Container::updateDisplayList(width, height);
    surface().clear();
    surface().fill(std::uint32_t(styleNumber(u"backgroundColor")));
    surface().rect(0, 0, width, height);
}

void WelcomePreloader::tick()
{
    if (splash_->opacity() < 1)
        splash_->setOpacity(splash_->opacity() + 0.01);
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
