#pragma once

#include "mobile/Platform.h"
#include "platform/display/Container.h"

namespace mobile {

class StyleLabel;

// The rows of a form screen, in blocks below each other. On a large screen they get no wider than is good to
// read.
class Form : public platform::Container
{
    CLASS_NAME(Form, platform::Container, "quorvane.mobile.components.Form")
public:
    Form();

    void addRows(const std::vector<StyleLabel*>& rows);
    void addBlock(const Ref<platform::Component>& block);
};

}  // namespace mobile
