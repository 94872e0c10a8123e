#pragma once

#include "fl/util/Comparable.h"
#include "mobile/Platform.h"
#include "platform/store/ObjectForm.h"

namespace mobile {

// A server that the user works with, as it is stored.
class Server : public Object, public platform::Storable, public platform::HasEquals
{
    CLASS_NAME(Server, Object, "quorvane.mobile.data.Server")
public:
    explicit Server(const Text& name = {}, const Text& url = {}) : name(name), url(url) {}

    Ref<Record> toRecord() const override;
    void readRecord(const Record& record) override;
    // Whether name, address and selection are the same.
    bool equals(const Value& other) const override;

    Text name;
    // The address of its requests. The entry that stands for a new server has none.
    Text url;
    bool selected = false;
};

}  // namespace mobile
