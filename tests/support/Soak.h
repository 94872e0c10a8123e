#pragma once

#include <QtGlobal>

namespace test {

// Reads SOAK_SEED and SOAK_STEPS, which give other and longer runs of the soak tests.
inline int soakSetting(const char* name, int otherwise)
{
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariableIntValue(name) : otherwise;
}

}  // namespace test
