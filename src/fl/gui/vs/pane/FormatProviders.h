#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

class EVPane;
class FormatProvider;
class VSCompositeFormat;

// The parts of a viewsheet that the format tools work on: selected objects, titles and cells, each with its
// format. They are added and removed by the views.
class FormatProviders
{
public:
    // The pane owns it.
    explicit FormatProviders(EVPane& pane) : pane_(pane) {}

    const std::vector<Ref<FormatProvider>>& all() const { return providers_; }
    // All formats combined; null when there is no provider.
    Ref<VSCompositeFormat> current() const;
    // Adds the provider, or replaces the one with the same id.
    void add(const Ref<FormatProvider>& provider);
    // The value is a provider, the id of one, or the name of an object.
    void remove(const Value& provider);
    void clear();

private:
    EVPane& pane_;
    std::vector<Ref<FormatProvider>> providers_;
};

}  // namespace fl
