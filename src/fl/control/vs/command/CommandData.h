#pragma once

#include "fl/control/AssetCommand.h"

namespace fl {

// The two shapes in which a command hands on what it holds under several keys. A missing one stays a gap.

inline Ref<Record> recordOfKeys(const AssetCommand& command, std::initializer_list<Text> keys)
{
    const auto record = make<Record>();
    for (const Text& key : keys)
        record->put(key, command.getObject(key));
    return record;
}

inline Ref<ValueList> listOfKeys(const AssetCommand& command, std::initializer_list<Text> keys)
{
    const auto list = make<ValueList>();
    for (const Text& key : keys)
        list->add(command.getObject(key));
    return list;
}

}  // namespace fl
