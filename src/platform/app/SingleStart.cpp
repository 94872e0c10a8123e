#include "platform/app/SingleStart.h"

#include "platform/base/Guard.h"

#include <QLocalServer>
#include <QLocalSocket>
#include <QLockFile>
#include <QStandardPaths>

namespace platform {

namespace {

// In milliseconds. The other program only has to be alive.
constexpr int kPatience = 2000;
constexpr qsizetype kLongestAddress = 64 * 1024;
// Stands for the user's click on an icon or a link. Wayland brings a window to the front for nothing less.
constexpr const char* kToken = "XDG_ACTIVATION_TOKEN";

}  // namespace

SingleStart::SingleStart(const Text& programName)
{
    // The system's folder for one user's sockets. It is empty when others could enter the folder.
    const QString folder = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
    if (!folder.isEmpty())
        path_ = folder + u'/' + programName.string().toLower().remove(u' ');
}

SingleStart::~SingleStart() = default;

bool SingleStart::handOver(const Text& address)
{
    if (path_.isEmpty())
        return false;
    turn_ = std::make_unique<QLockFile>(path_ + QStringLiteral(".lock"));
    turn_->tryLock(5 * kPatience);
    QLocalSocket socket;
    socket.connectToServer(path_);
    if (!socket.waitForConnected(kPatience))
        return false;
    turn_.reset();
    socket.write(address.string().toUtf8());
    if (const QByteArray token = qgetenv(kToken); !token.isEmpty())
        socket.write('\0' + token);
    while (socket.bytesToWrite() > 0 && socket.waitForBytesWritten(kPatience)) {
    }
    socket.disconnectFromServer();
    return true;
}

void SingleStart::listen(std::function<void(const Text&)> receive)
{
    if (path_.isEmpty())
        return;
    receive_ = std::move(receive);
    server_ = std::make_unique<QLocalServer>();
    server_->setSocketOptions(QLocalServer::UserAccessOption);
    // A program that crashed may have left it behind.
    QLocalServer::removeServer(path_);
    if (!server_->listen(path_))
        trace(u"Other starts can't reach this one: " + Text(server_->errorString()));
    turn_.reset();
    QObject::connect(server_.get(), &QLocalServer::newConnection, server_.get(), [this] {
        while (QLocalSocket* socket = server_->nextPendingConnection())
            accept(*socket);
    });
}

void SingleStart::accept(QLocalSocket& socket)
{
    socket.setReadBufferSize(kLongestAddress + 1);
    QObject::connect(&socket, &QLocalSocket::disconnected, server_.get(), [this, &socket] {
        const QByteArrayList received = socket.readAll().split('\0');
        const QByteArray& address = received.front();
        socket.deleteLater();
        qputenv(kToken, received.value(1));
        if (address.size() <= kLongestAddress)
            guarded([&] { receive_(Text::fromUtf8({address.data(), std::size_t(address.size())})); });
    });
}

}  // namespace platform
