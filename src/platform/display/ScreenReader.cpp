#include "platform/display/ScreenReader.h"

namespace platform {

namespace {

ScreenReader* screenReader = nullptr;

Text changed(const Text& text, Text& last)
{
    last = text && text == last ? text + u" " : text;
    return last;
}

}  // namespace

void ScreenReader::set(ScreenReader* reader)
{
    screenReader = reader;
}

bool ScreenReader::isOn()
{
    return screenReader && screenReader->isActive();
}

void announce(const Text& name, const Text& description)
{
    static Text& lastName = *new Text();
    static Text& lastDescription = *new Text();
    if (ScreenReader::isOn())
        screenReader->read(changed(name, lastName), changed(description, lastDescription));
}

}  // namespace platform
