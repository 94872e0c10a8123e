#pragma once

#include "mobile/Platform.h"

namespace mobile {

// Joins the catalogue keys of a class with those of its base.
inline List<Text> keys(std::initializer_list<Text> own, const List<Text>& base)
{
    const List<Text> all = listOf<Text>(own);
    for (const Text& key : *base)
        all->add(key);
    return all;
}

}  // namespace mobile
