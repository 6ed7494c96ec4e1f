#include "talvek/msg/login.h"

#include <gtest/gtest.h>

#include "stage/world.h"
#include "talvek/core/data/amf_writer.h"
#include "talvek/core/net/link_settings.h"

namespace talvek {
namespace {

// Every digest here is that of "abc", so a wrong order or a missing part shows.
constexpr const char* digestOfAbc = "900150983cd24fb0d6963f7d28e17f72";

class Login : public testing::Test {
  protected:
    Login() { world.get<LinkSettings>().devicePasswordSuffix = "c"; }
    stage::World world;
};

TEST_F(Login, TypedPasswordLeavesAsADigestOfAccountAndPassword) {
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

TEST_F(Login, DeviceHasAPasswordOnlyWhileNoAccountIsSet) {
    CMsgLogin login;
    login.deviceId = "ab";
    login.encryptDevicePassword();
    EXPECT_EQ(login.passwd, digestOfAbc);

    login.account = "player@example.com";
    login.passwd = "typed";
    login.encryptDevicePassword();
    EXPECT_EQ(login.passwd, "typed");
}

// Our own server would forgive a mistake that the real one doesn't, so these bytes are worked out by hand.
TEST_F(Login, UntouchedRequestHasTheBytesThatTheServerExpects) {
    using namespace std::string_literals;
    std::string expected =
        "\x0A\x82\x43"  // an object with 20 members
        "\x0F"
        "1001001";
    for (const std::string name :
         {"msgNum",     "id",           "account",        "passwd",     "deviceId",
          "verifyCode", "platformType", "platformValue",  "platformId", "token",
          "fps",        "os",           "runtimeVersion", "dpi",        "resolution",
          "serverId",   "macAddress",   "advertisingId",  "cdnUrl",     "platformValueList"}) {
        expected += static_cast<char>(name.size() * 2 + 1) + name;
    }
    expected += "\x04\xBD\x8C\x29"s;     // the number
    expected += "\x06\x00"s;             // the id is the same text as the alias
    expected += std::string(8, '\x01');  // no texts
    expected += "\x04\x00\x01\x01"s;     // fps
    expected += "\x04\x00"s;             // dpi
    expected += std::string(5, '\x01');
    expected += "\x09\x01\x01"s;  // an empty list

    const ByteArray written = AmfWriter::write(CMsgLogin());
    EXPECT_EQ(std::string(written.begin(), written.end()), expected);
}

}  // namespace
}  // namespace talvek
