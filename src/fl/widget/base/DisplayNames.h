#pragma once

#include "fl/Platform.h"

// The platform's names for all that is drawn: its classes, so that headers can speak of them, and the most
// used ones without their namespace.

namespace platform {

class Accordion;
class Bitmap;
class BusySpinner;
class Button;
class Callout;
class Component;
class Container;
class Cursors;
class DisplayObject;
class DividedBox;
class DragEvent;
class DragManager;
class EditEvent;
class FocusEvent;
class FocusManager;
class Icon;
class InPlaceEditor;
class KeyEvent;
class Label;
class ListBox;
class ListRow;
class NumericStepper;
class PageStack;
class Picture;
class PictureLoad;
class PointerEvent;
class RadioGroup;
class ScrollBar;
class Scroller;
class Surface;
class TextArea;
class TextControl;
class TextField;
class TextInput;
class TextInputEvent;
class ToggleButton;
class TreeEvent;
struct Point;
struct Rect;
struct TextFormat;

namespace key {}
namespace on {}

}  // namespace platform

namespace fl {

namespace key = platform::key;
namespace on = platform::on;
using platform::Cursors;
using platform::DragManager;
using platform::Point;
using platform::PointerEvent;
using platform::Rect;

}  // namespace fl
