#pragma once

#include "fl/ZandleConstants.h"

namespace fl {

// Constants of assets and of the panes that show them.
struct AssetConstants
{
    static constexpr char16_t NAME_EVENT[] = u"__NAME";
    static constexpr char16_t EXPRESSION_EVENT[] = u"__EXPRESSION";

    // Scopes of the asset repository.
    static constexpr int QUERY_SCOPE = 0;
    static constexpr int GLOBAL_SCOPE = 1;
    static constexpr int REPORT_SCOPE = 2;
    static constexpr int USER_SCOPE = 4;
    static constexpr int TEMPORARY_SCOPE = 8;

    // What the ids of sheets opened as a preview begin with.
    static constexpr char16_t PREVIEW_WORKSHEET[] = u"__PREVIEW_WORKSHEET__";
    static constexpr char16_t PREVIEW_VIEWSHEET[] = u"__PREVIEW_VIEWSHEET__";

    static constexpr const auto& LEVEL_MESSAGE = ZandleConstants::LEVEL_MESSAGE;
    static constexpr const auto& DATA_MESSAGE = ZandleConstants::DATA_MESSAGE;

    // Modes of a worksheet pane.
    static constexpr int DESIGN_MODE = 1;
    static constexpr int LIVE_MODE = 2;
    static constexpr int RUNTIME_MODE = 4;
    static constexpr int EMBEDDED_MODE = 8;

    // Kinds of worksheet assemblies.
    static constexpr int CONDITION_ASSET = 1;
    static constexpr int NAMED_GROUP_ASSET = 2;
    static constexpr int VARIABLE_ASSET = 3;
    static constexpr int TABLE_ASSET = 4;
    static constexpr int DATE_RANGE_ASSET = 5;
};

}  // namespace fl
