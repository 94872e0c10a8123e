#include "fl/widget/keys/DialogKeys.h"

#include "fl/Platform.h"
#include "platform/display/Component.h"

namespace fl {

void DialogKeys::listenForDialogKeys(platform::Component& window)
{
    window.listen(platform::on::keyUp, Handler(&window, u"dialogKeys", [this](Event& event) {
                      auto& key = dynamic_cast<platform::KeyEvent&>(event);
                      if (key.code != platform::key::escape && key.code != platform::key::enter)
                          return;
                      key.stopNow();
                      if (key.code == platform::key::escape)
                          escaped(key);
                      else
                          entered(key);
                  }));
}

}  // namespace fl
