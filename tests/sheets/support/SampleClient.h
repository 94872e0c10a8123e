#pragma once

#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "tests/mobile/Client.h"

namespace mobile {

// The whole program beside the sample server, which it knows and has chosen.
class SampleClient : public Client
{
public:
    explicit SampleClient(double width = 1024, double height = 768, int density = 160);

    // Shows the dashboard of that path, by a link, and comes to rest: "Tamsin Energy/Grid Load".
    void open(const QString& path);
    // Requests are answered and frames run until nothing waits, timers of up to 300 ms included.
    void settle();

    // These are about the dashboard in front, and throw when there is none.
    fl::EVPane& pane() const;
    template <class View = fl::VSObject>
    View& view(const QString& name) const
    {
        return dynamic_cast<View&>(*pane().getObject(Text(name)));
    }

    sample::SampleServer server;
    // What the server was asked for, and what was sent to its log.
    QStringList asked;
};

}  // namespace mobile
