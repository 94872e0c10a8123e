#pragma once

#include "platform/display/Container.h"

#include <functional>

namespace gallery {

using namespace platform;

// One sheet of samples: each control in each of its states.
class Page : public Container
{
    CLASS_NAME(Page, Container, "quorvane.gallery.Page")
public:
    // Controls that stand on sheets know pixels only: their page is zoomed as a whole.
    enum class Zoom { byControls, byPage };
    explicit Page(Zoom zoom = Zoom::byControls);

    // A control in a row of states; a button's label says which.
    void addStates(const Text& name, const std::function<Ref<Component>(const Text& label)>& make);
    void addRow(const Text& name, const std::vector<Ref<Component>>& samples);

private:
    Ref<Container> newRow(const Text& name);

    // Pixels of the page for one of the lowest density.
    const double unit_;
};

struct Sheet
{
    Text name;
    std::function<Ref<Page>()> make;
};
const std::vector<Sheet>& sheets();
// Sheets of the controls with which the user enters values.
std::vector<Sheet> inputSheets();
// Sheets of line styles, windows and what else lies over others.
std::vector<Sheet> windowSheets();
// Sheets of images, in their own size and scaled.
std::vector<Sheet> imageSheets();
// Sheets of controls that show many things side by side: lists, trees, tables, tabs and toolbars.
std::vector<Sheet> listSheets();
// Sheets of the touch client's forms, dialogs, callouts and wheels.
std::vector<Sheet> touchSheets();

// What fills a whole screen, or lies above one. Only written as pictures, each in the sizes of several
// devices.
struct Scene
{
    Text name;
    std::function<void()> show;
};
std::vector<Scene> scenes();

}  // namespace gallery
