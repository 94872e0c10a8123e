#pragma once

#include "platform/base/Object.h"
#include "platform/base/Value.h"

namespace platform {

// A small file of named values. It saves itself a second after a change, when the application is hidden, and
// when it ends.
class SharedStore : public Object
{
    CLASS_NAME(SharedStore, Object, "quorvane.SharedStore")
public:
    // Gives the same store for the same name. Null when the store can't be opened; it isn't tried again then.
    static Ref<SharedStore> open(const Text& name);

    Value get(const Text& key) const;
    // None removes the key.
    void put(const Text& key, const Value& value);
    bool flush();

    ~SharedStore() override;

private:
    explicit SharedStore(const Text& name);
    template <class T, class... Args>
    friend Ref<T> make(Args&&... args);

    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace platform
