#pragma once

#include "platform/display/Container.h"

#include <functional>

namespace gallery {

using namespace platform;

// One sheet of samples: each base control in each of its states.
class Page : public Container
{
    CLASS_NAME(Page, Container, "quorvane.gallery.Page")
public:
    Page();

    // A control in a row of states; a button's label says which.
    void addStates(const Text& name, const std::function<Ref<Component>(const Text& label)>& make);
    void addRow(const Text& name, const std::vector<Ref<Component>>& samples);

private:
    Ref<Container> newRow(const Text& name);
};

struct Sheet
{
    Text name;
    std::function<Ref<Page>()> make;
};
const std::vector<Sheet>& sheets();

}  // namespace gallery
