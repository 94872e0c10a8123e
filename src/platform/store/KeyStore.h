#pragma once

#include "platform/base/Replaceable.h"
#include "platform/base/Text.h"

#include <QByteArray>

namespace platform {

// Where the system keeps secrets apart from the user's files. By itself it is that of a system without one.
class KeyStore : public Replaceable<KeyStore>
{
public:
    virtual ~KeyStore() = default;

    // "" for what isn't there and for what is locked away alike: not every system tells them apart.
    virtual QByteArray read(const Text& name) { return {}; }
    virtual bool write(const Text& name, const QByteArray& secret) { return false; }
};

// The system's own, which serves while it lives. It may ask the user to unlock it, and waits for that: it is
// for the start, before there is a window.
class SystemKeyStore : public KeyStore
{
public:
    SystemKeyStore() { replace(this); }
    ~SystemKeyStore() override { replace(nullptr); }

    QByteArray read(const Text& name) override;
    bool write(const Text& name, const QByteArray& secret) override;
};

}  // namespace platform
