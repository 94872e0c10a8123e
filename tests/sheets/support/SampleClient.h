#pragma once

#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "tests/mobile/Client.h"

#include <QTemporaryDir>

namespace mobile {

// A folder for the sample server with dashboards and data of a test's own, beside the server's settings.
class OwnFolder
{
public:
    OwnFolder();
    QString path() const { return folder_.path(); }
    // "data/sales.sql", "dashboards/Sales/dashboard.txt"
    void write(const QString& file, const QString& content) const;

private:
    QTemporaryDir folder_;
};

// The whole program beside the sample server, which it knows and has chosen.
class SampleClient : public Client
{
public:
    // Without a folder, the server has its own one.
    explicit SampleClient(double width = 1024, double height = 768, int density = 160,
                          const QString& folder = {});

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
