#pragma once

#include "platform/display/Picture.h"

namespace platform {

// A picture beside or in place of a text. A drawing has the style `iconSize` and takes the colour of the
// text; any other picture stays as it is.
class Icon : public Picture
{
    CLASS_NAME(Icon, Picture, "quorvane.Icon")
public:
    explicit Icon(const Value& source = {});

protected:
    void measure() override;
    void updateDisplayList(double width, double height) override;
};

}  // namespace platform
