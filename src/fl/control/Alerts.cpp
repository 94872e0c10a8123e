#include "fl/control/Alerts.h"

namespace fl {

namespace {

class Silent final : public Alerts
{};

Silent silent;
Alerts* installed = &silent;

}  // namespace

Alerts& Alerts::get()
{
    return *installed;
}

void Alerts::install(Alerts* alerts)
{
    installed = alerts ? alerts : &silent;
}

}  // namespace fl
