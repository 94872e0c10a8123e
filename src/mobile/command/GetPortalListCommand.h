#pragma once

#include "fl/control/AssetCommand.h"
#include "mobile/Platform.h"

namespace mobile {

// Brings a folder and its entries, in the order in which they are listed.
class GetPortalListCommand : public fl::AssetCommand, public fl::DataCommand
{
    CLASS_NAME(GetPortalListCommand, fl::AssetCommand, "quorvane.mobile.command.GetPortalListCommand",
               "quorvane.analytic.composition.command.mobile.GetPortalListCommand")
public:
    Value getData() const override { return listOf<Value>({getObject(u"entry"), getObject(u"entries")}); }
};

}  // namespace mobile
