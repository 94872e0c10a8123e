/*
 * Compares the latest version, a constant here, with that of the running program, each as one
 * number: "1.0.0" loses its first dot and becomes 10. Equal numbers give false.
 */
#include "mobile/util/VersionCheck.h"

#include "mobile/Platform.h"
#include "platform/app/Application.h"

namespace mobile::MobileTool {

namespace {

constexpr char16_t kLatest[] = u"1.0.0";

// Turns "12.1.0" into 121.
double numberOf(const Text& version)
{
    QString text = version.string();
    return platform::readReal(Text(text.remove(text.indexOf(u'.'), 1)));
}

}  // namespace

bool hasNewVersion()
{
    return numberOf(kLatest) > numberOf(platform::Application::current().readings().version);
}

}  // namespace mobile::MobileTool
