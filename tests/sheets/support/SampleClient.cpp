#include "tests/sheets/support/SampleClient.h"

#include "mobile/data/ServerManager.h"
#include "tests/support/Places.h"

namespace mobile {

SampleClient::SampleClient(double width, double height, int density)
    : Client(width, height, density), server(test::sampleFolder())
{
    server.log = [this](const QString& line) { asked << line; };
    EXPECT_TRUE(server.listen());
    ServerManager::getManager()->addServer(u"Sample", Text(server.address()));
}

}  // namespace mobile
