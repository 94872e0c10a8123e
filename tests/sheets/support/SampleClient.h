#pragma once

#include "tests/mobile/Client.h"

namespace mobile {

// The whole program beside the sample server, which it knows and has chosen.
class SampleClient : public Client
{
public:
    explicit SampleClient(double width = 1024, double height = 768, int density = 160);

    sample::SampleServer server;
    // What the server was asked for, and what was sent to its log.
    QStringList asked;
};

}  // namespace mobile
