#include "platform/app/Surroundings.h"

namespace platform {

namespace {

// The installed instance, or the default.
template <class T>
T*& replaced()
{
    static T* instance = nullptr;
    return instance;
}

template <class T>
T& currentOf()
{
    static T& unavailable = *new T();
    return replaced<T>() ? *replaced<T>() : unavailable;
}

}  // namespace

HostPage& HostPage::current()
{
    return currentOf<HostPage>();
}
void HostPage::set(HostPage* page)
{
    replaced<HostPage>() = page;
}

DesktopShell& DesktopShell::current()
{
    return currentOf<DesktopShell>();
}
void DesktopShell::set(DesktopShell* shell)
{
    replaced<DesktopShell>() = shell;
}

WebPage& WebPage::current()
{
    return currentOf<WebPage>();
}
void WebPage::set(WebPage* page)
{
    replaced<WebPage>() = page;
}

}  // namespace platform
