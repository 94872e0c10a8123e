/*
 * Shows a splash filled with one colour and leaves as soon as the root component is asked for, so
 * that a run lasts from the start to the first picture.
 */
#include "platform/app/Application.h"
#include "platform/display/Component.h"
#include "platform/display/Surface.h"

using namespace platform;

namespace {

class Splash : public Component
{
    CLASS_NAME(Splash, Component, "quorvane.bench.Splash")
protected:
    void updateDisplayList(double width, double height) override
    {
        surface().fill(0x2A5DB0);
        surface().rect(0, 0, width, height);
    }
};

// Passed to run() as a plain function, so the splash is made when that function is called.
template <class T>
Ref<Component> fullSize()
{
    const Ref<T> component = make<T>();
    component->setPercentWidth(100);
    component->setPercentHeight(100);
    return component;
}

// Made once the first picture is on the screen.
Ref<Component> end()
{
    Application::current().exit();
    return make<Component>();
}

}  // namespace

int main(int argc, char** argv)
{
    return Application::current().run(
        argc, argv, {.name = u"Start bench", .version = u"1", .splash = fullSize<Splash>, .root = end});
}
