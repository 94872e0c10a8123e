#pragma once

#include "platform/display/Container.h"

namespace platform {
class Scroller;
class TabBar;
}  // namespace platform

namespace gallery {

using namespace platform;

// The window: one sheet at a time, at either density.
class Viewer : public Container
{
    CLASS_NAME(Viewer, Container, "quorvane.gallery.Viewer")
public:
    Viewer();

protected:
    void createChildren() override;

private:
    void showSheet();
    void changeDensity();

    Ref<TabBar> sheets_;
    Ref<TabBar> densities_;
    Ref<Scroller> scroller_;
};

}  // namespace gallery
