/*
 * Looks up makers by name in one table for the whole program; adding a name again replaces its
 * maker.
 */
#include "fl/gui/action/ActionCatalog.h"

#include "fl/gui/action/AnalyzerAction.h"

#include <unordered_map>

namespace fl {

namespace {

std::unordered_map<Text, ActionCatalog::Maker>& makers()
{
    // Created at the first call, so it can be used while other statics are still being set up.
    static std::unordered_map<Text, ActionCatalog::Maker> all;
    return all;
}

}  // namespace

void ActionCatalog::add(const Text& name, Maker maker)
{
    if (maker)
        makers()[name] = std::move(maker);
    else
        makers().erase(name);
}

Ref<AnalyzerAction> ActionCatalog::make(const Text& name, Object* subject, const Arguments& arguments)
{
    const auto found = makers().find(name);
    return found == makers().end() ? Ref<AnalyzerAction>() : found->second(subject, arguments);
}

}  // namespace fl
