#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class EVPane;
class FormatProvider;
class VSCompositeFormat;

// What the format tools of one viewsheet work on: the selected objects, titles and cells, each with its
// format. The views put them in and take them out.
class FormatProviders
{
public:
    // The pane owns it.
    explicit FormatProviders(EVPane& pane) : pane_(pane) {}

    const std::vector<Ref<FormatProvider>>& all() const { return providers_; }
    // All their formats as one; none when there is no provider.
    Ref<VSCompositeFormat> current() const;
    // Adds the provider, or replaces the one with the same id.
    void add(const Ref<FormatProvider>& provider);
    // Takes a provider, or a text: an id or the name of an object.
    void remove(const Value& provider);
    void clear();

private:
    EVPane& pane_;
    std::vector<Ref<FormatProvider>> providers_;
};

}  // namespace fl
