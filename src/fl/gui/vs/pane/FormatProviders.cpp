/*
 * Keeps one entry for each provider id and combines the entries into a new FormatContainer on each
 * request. After every change of the list, the pane resets its actions and refreshes its status.
 */
#include "fl/gui/vs/pane/FormatProviders.h"

#include "fl/data/vs/format/FormatContainer.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"

namespace fl {

Ref<VSCompositeFormat> FormatProviders::current() const
{
    return providers_.empty() ? nullptr : make<FormatContainer>(providers_);
}

void FormatProviders::add(const Ref<FormatProvider>& provider)
{
    // Entries whose object has left the pane go first, whatever their id. The new provider itself
    // isn't checked.
    std::erase_if(providers_, [&](const auto& known) { return !pane_.getObject(known->objName); });
    const auto same = std::ranges::find(providers_, provider->id, &FormatProvider::id);
    if (same == providers_.end())
        providers_.push_back(provider);
    else
        *same = provider;
    pane_.resetActions();
    pane_.refreshStatus();
    SheetDialogs::update(u"FormatDialog");
}

void FormatProviders::remove(const Value& provider)
{
    const auto given = provider.object<FormatProvider>();
    const Text text = provider.text();
    std::erase_if(providers_, [&](const Ref<FormatProvider>& known) {
        // A provider is matched by its id alone. Text may be an id or an object's name, and a name
        // removes all entries of that object. Null text matches nothing.
        return given ? known->id == given->id : text && (known->id == text || known->objName == text);
    });
    pane_.resetActions();
    pane_.refreshStatus();
}

void FormatProviders::clear()
{
    providers_.clear();
    for (const Ref<VSObject>& view : pane_.getObjects()) {
        view->setFormatTarget(false);
        // The parent of a crosstab is reset too, while other parents are left alone.
        if (auto* outer = as<VSObject>(view->parent()); outer && as<VSCrosstab>(view))
            outer->setFormatTarget(false);
    }
    pane_.resetActions();
    pane_.refreshStatus();
}

}  // namespace fl
