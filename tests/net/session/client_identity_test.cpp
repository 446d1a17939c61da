#include "net/session/client_identity.h"

#include <gmock/gmock.h>

namespace net {
namespace {

TEST(ClientIdentityTest, ADeviceKeepsItsMadeUpAddress) {
  for (const char* device : {"", "a", "b", "c", "d"}) {
    auto mac = MakeDeviceMac(device);
    EXPECT_EQ(mac, MakeDeviceMac(device));
    EXPECT_EQ(std::to_integer<int>(mac[0]) & 3, 2);
  }
  EXPECT_NE(MakeDeviceMac("a"), MakeDeviceMac("b"));
}

TEST(ClientIdentityTest, TheWantedVersionGoesBeforeTheInstalledOne) {
  EXPECT_EQ(ChooseClientVersion(" +240 ", 236), 240u);
  EXPECT_EQ(ChooseClientVersion("0", 236), 236u);
  EXPECT_EQ(ChooseClientVersion("new", 236), 236u);
  EXPECT_EQ(ChooseClientVersion("-5", {}), 235u);
}

}  // namespace
}  // namespace net
