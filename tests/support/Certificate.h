#pragma once

namespace test {

// A self-signed certificate for "localhost", and its key. They were made for tests and protect nothing.
inline constexpr char kCertificate[] = R"(-----BEGIN CERTIFICATE-----
MIIBfzCCASWgAwIBAgIUeQ4vH7/GhF5j2uaV4GOxj39yP9gwCgYIKoZIzj0EAwIw
FDESMBAGA1UEAwwJbG9jYWxob3N0MCAXDTI2MTIyNjA0MzIwM1oYDzIxMjYxMjAy
MDQzMjAzWjAUMRIwEAYDVQQDDAlsb2NhbGhvc3QwWTATBgcqhkjOPQIBBggqhkjO
PQMBBwNCAATisBHhMUrixGgpO/8K0cp303jBqWiFe/eynjBuiqJgMFxeywa0E6eY
ARbJDNSA+y8VG3sZqwrtXsTLvjWWQ6Aho1MwUTAdBgNVHQ4EFgQUFD/9q3FFzkbc
cnFQx1fC28pcH8YwHwYDVR0jBBgwFoAUFD/9q3FFzkbccnFQx1fC28pcH8YwDwYD
VR0TAQH/BAUwAwEB/zAKBggqhkjOPQQDAgNIADBFAiEA/WJ+K3t8IR208uaKlCdm
GsBZCEjud0uEZv7n/4r2mq0CIF/vwwpZQmE9mP8ctIGyz1tk1SlblEyCpcM8qoQ7
R4cr
-----END CERTIFICATE-----
)";
inline constexpr char kCertificateKey[] = R"(-----BEGIN PRIVATE KEY-----
MIGHAgEAMBMGByqGSM49AgEGCCqGSM49AwEHBG0wawIBAQQgttRiyAuZG/XwLcyN
uDaogT3VX1Y/+bCKTPTSeDVsbcKhRANCAATisBHhMUrixGgpO/8K0cp303jBqWiF
e/eynjBuiqJgMFxeywa0E6eYARbJDNSA+y8VG3sZqwrtXsTLvjWWQ6Ah
-----END PRIVATE KEY-----
)";

}  // namespace test
