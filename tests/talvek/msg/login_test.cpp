#include <gtest/gtest.h>

#include "stage/world.h"
#include "talvek/core/net/link_settings.h"
#include "talvek/msg/login.h"

namespace talvek {
namespace {

// Every digest here is that of "abc", so a wrong order or a missing part shows.
constexpr const char* digestOfAbc = "900150983cd24fb0d6963f7d28e17f72";

class LoginPassword : public testing::Test {
  protected:
    LoginPassword() { world.get<LinkSettings>().devicePasswordSuffix = "c"; }
    stage::World world;
};

TEST_F(LoginPassword, TypedOneLeavesAsADigestOfAccountAndPassword) {
    CMsgLogin login;
    login.encrypt();
    EXPECT_EQ(login.passwd, "");  // a digest of nothing would be a password that nobody typed

    login.account = "a";
    login.passwd = "bc";
    login.encrypt();
    EXPECT_EQ(login.passwd, digestOfAbc);

    login.clearAccountAndPassword();
    login.passwd = "abc";
    login.encrypt();
    EXPECT_EQ(login.passwd, digestOfAbc);
}

TEST_F(LoginPassword, DeviceHasOneOnlyWhileNoAccountIsSet) {
    CMsgLogin login;
    login.deviceId = "ab";
    login.encryptDevicePassword();
    EXPECT_EQ(login.passwd, digestOfAbc);

    login.account = "player@example.com";
    login.passwd = "typed";
    login.encryptDevicePassword();
    EXPECT_EQ(login.passwd, "typed");
}

}  // namespace
}  // namespace talvek
