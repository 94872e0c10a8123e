#pragma once

// The platform's most used names, without their namespace for the floors above.

#include "platform/base/Callback.h"
#include "platform/base/Clock.h"
#include "platform/base/Event.h"
#include "platform/base/Guard.h"
#include "platform/base/Object.h"
#include "platform/base/Text.h"
#include "platform/base/Value.h"
#include "platform/data/ByteReader.h"
#include "platform/data/Numbers.h"
#include "platform/data/Xml.h"

namespace fl {

using platform::as;
using platform::ByteReader;
using platform::Callback;
using platform::elements;
using platform::Event;
using platform::Handler;
using platform::IRef;
using platform::kNaN;
using platform::List;
using platform::ListObject;
using platform::listOf;
using platform::looseEquals;
using platform::make;
using platform::Map;
using platform::MapObject;
using platform::Missing;
using platform::Name;
using platform::named;
using platform::Object;
using platform::ReadError;
using platform::Record;
using platform::recordOf;
using platform::Ref;
using platform::Text;
using platform::textOf;
using platform::Timer;
using platform::trace;
using platform::Value;
using platform::ValueList;
using platform::Weak;
using platform::Xml;

}  // namespace fl
