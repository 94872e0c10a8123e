#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// An action that the author added to the sheet's toolbar. The server runs its script.
class UserAction : public XMLCloneable
{
    CLASS_NAME(UserAction, XMLCloneable, "quorvane.fl.data.vs.UserAction")
public:
    // The name of an image on the server.
    const Text& getIcon() const { return icon_; }
    const Text& getLabel() const { return label_; }
    const Text& getScript() const { return script_; }

protected:
    void describe(Fields& f) override;

private:
    Text icon_;
    Text label_;
    Text script_;
};

}  // namespace fl
