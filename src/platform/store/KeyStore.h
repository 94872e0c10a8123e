#pragma once

#include "platform/base/Replaceable.h"
#include "platform/base/Text.h"

#include <QByteArray>

namespace platform {

// Where the system keeps secrets apart from the user's files. This base class stands for a system that has no
// such place.
class KeyStore : public Replaceable<KeyStore>
{
public:
    virtual ~KeyStore() = default;

    // "" both when there is no such secret and when the store is locked: not every system tells the two
    // apart.
    virtual QByteArray read(const Text& name) { return {}; }
    virtual bool write(const Text& name, const QByteArray& secret) { return false; }
};

// The system's own key store, in use while this object lives. It may ask the user to unlock it and waits for
// the answer, so it is meant for the start, before there is a window.
class SystemKeyStore : public KeyStore
{
public:
    SystemKeyStore() { replace(this); }
    ~SystemKeyStore() override { replace(nullptr); }

    QByteArray read(const Text& name) override;
    bool write(const Text& name, const QByteArray& secret) override;
};

}  // namespace platform
