#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// A saved state of a viewsheet, as the server lists it.
class VSBookmarkInfo : public XMLCloneable, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(VSBookmarkInfo, XMLCloneable, "quorvane.fl.data.vs.VSBookmarkInfo",
               "quorvane.uql.viewsheet.VSBookmarkInfo")
public:
    // The types say who sees a bookmark: its owner, all users, or those of the owner's groups.
    static constexpr int PRIVATE = 0;
    static constexpr int ALLSHARE = 1;
    static constexpr int GROUPSHARE = 2;

    // The name of the home bookmark, and the key of what the user reads for it.
    static constexpr char16_t HOME[] = u"(Home)";

    explicit VSBookmarkInfo(const Text& name = {}, double type = -1, bool readOnly = true,
                            const Text& owner = {})
        : name(name), type(type), readOnly(readOnly), owner(owner)
    {}

    Text name;
    double type;
    // Whether only its owner may save over it.
    bool readOnly;
    Text owner;

    // Compares name, type and owner. An unset type equals nothing.
    bool equals(const Value& other) const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
