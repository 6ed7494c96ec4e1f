#include "talvek/friend/friends_module.h"

#include <boost/algorithm/string/case_conv.hpp>

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(FriendsModule)

std::string FriendsModule::getGamerTagFromUri(const std::string& uri) {
    const std::string link = boost::to_upper_copy(uri), keyword = boost::to_upper_copy(URL_TAG_KEYWORD);
    const auto found = link.find(keyword);
    if (found == std::string::npos) return {};
    const auto begin = found + keyword.size();
    return link.substr(begin, link.find('&', begin) - begin);
}

void FriendsModule::addUriFriend(const std::string& gamerTag) {
    if (!gamerTag.empty()) uriGamerTag = gamerTag;
}

void FriendsModule::show() {
    notBuilt("FriendsModule.show");
}

void FriendsModule::showCurrentPanel() {
    notBuilt("FriendsModule.showCurrentPanel");
}

void FriendsModule::addFriendRequest(const std::string&, stage::Callback<void()> done) {
    notBuilt("FriendsModule.addFriendRequest");
    done();  // until there is a dialog to close
}

}  // namespace talvek
