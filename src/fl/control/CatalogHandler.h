#pragma once

#include "fl/control/XMLWebHandler.h"

#include <vector>

namespace fl {

// Asks the server for the localised texts of catalogue keys and puts them into the catalogue. With nothing to
// ask, or nobody, it succeeds at once.
class CatalogHandler : public XMLWebHandler
{
    CLASS_NAME(CatalogHandler, XMLWebHandler, "quorvane.fl.control.CatalogHandler")
public:
    // Keys that were asked for before are left out.
    void put(const Text& key);
    void putAll(const List<Text>& keys);
    // Screens that run before a login name the action "initMobile".
    void setAction(const Text& action) { action_ = action; }

protected:
    void executeCommunication0() override;
    void processOver() override;

private:
    std::vector<Text> ids_;
    Text action_;
};

}  // namespace fl
