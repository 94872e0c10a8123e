#pragma once

#include "fl/Platform.h"

#include <vector>

namespace fl {

// Hears the changes of a data model.
class ChangeListener
{
public:
    virtual void change(const Text& name, const Value& info) = 0;

protected:
    ~ChangeListener() = default;
};

// The list of listeners of a data model, which derives from it. It keeps no listener alive.
class EventDispatcher
{
public:
    // Calls every listener in order; one that fails is traced and the next one runs.
    void fireEvent(const Text& name = {}, const Value& info = {});

    // False for null, and for a listener that is already in the list.
    bool addListener(const IRef<ChangeListener>& listener);
    bool removeListener(const IRef<ChangeListener>& listener);
    void removeListeners() { listeners_.clear(); }

    int indexOf(const IRef<ChangeListener>& listener) const;
    bool containsListener(const IRef<ChangeListener>& listener) const { return indexOf(listener) >= 0; }
    int getListenerCount() const;
    IRef<ChangeListener> getListener(int index) const;

protected:
    ~EventDispatcher() = default;

private:
    std::vector<IRef<ChangeListener>> living() const;

    std::vector<Weak<Object>> listeners_;
};

}  // namespace fl
