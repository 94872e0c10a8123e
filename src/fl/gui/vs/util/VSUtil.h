#pragma once

// Includes all functions that panes and views of objects share. None of them stores anything.

#include "fl/gui/vs/util/Annotations.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/gui/vs/util/Moves.h"
#include "fl/gui/vs/util/Sources.h"
