#pragma once

#include <QtGlobal>

namespace test {

// SOAK_SEED and SOAK_STEPS make other runs of the soak tests, and longer ones.
inline int soakSetting(const char* name, int otherwise)
{
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariableIntValue(name) : otherwise;
}

}  // namespace test
