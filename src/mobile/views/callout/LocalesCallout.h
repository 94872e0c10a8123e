#pragma once

#include "mobile/components/GlassyCallout.h"

namespace platform {
class ListBox;
}

namespace mobile {

// The languages that a server offers, as records with a `label`. Choosing one closes the list and sends
// "spinnerChange".
class LocalesCallout : public GlassyCallout
{
    CLASS_NAME(LocalesCallout, GlassyCallout, "quorvane.mobile.views.callout.LocalesCallout")
public:
    explicit LocalesCallout(const Ref<ValueList>& locales = {});

    void setDataProvider(const Ref<ValueList>& locales);

protected:
    void createChildren() override;

private:
    void chosen();

    const Ref<platform::ListBox> list_;
};

}  // namespace mobile
