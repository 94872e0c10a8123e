#pragma once

#include <QCoreApplication>

namespace platform {

// The one store of this type. It is emptied when the application ends, since no font may exist after that.
template <class Store>
Store& keptWithApplication()
{
    static Store store = [] {
        qAddPostRoutine([] { keptWithApplication<Store>() = Store(); });
        return Store();
    }();
    return store;
}

}  // namespace platform
