#pragma once

// The small helpers that everything here is written with, by subject. What the platform has already is used
// directly and stands in no `Tool`:
//   children, attributes and text of an element, its copy     Xml
//   reading and writing numbers, loose equality               platform/data/Numbers.h
//   "null" for none, lists joined by ","                      textOf
//   registering listeners, guarding them                      Object::listen, guarded
//   the log                                                   trace

#include "fl/util/Codings.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/Elements.h"
#include "fl/util/Names.h"
#include "fl/util/Texts.h"
