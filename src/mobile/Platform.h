#pragma once

// The platform's most used names, without their namespace for the touch client.

#include "fl/Platform.h"

namespace platform::on {}

namespace mobile {

using platform::as;
using platform::Callback;
using platform::Event;
using platform::Handler;
using platform::IRef;
using platform::kNaN;
using platform::List;
using platform::listOf;
using platform::make;
using platform::Name;
using platform::Object;
using platform::Record;
using platform::recordOf;
using platform::Ref;
using platform::Text;
using platform::textOf;
using platform::Timer;
using platform::Value;
using platform::ValueList;
using platform::Weak;

namespace on = platform::on;

}  // namespace mobile
