/*
 * Finds or removes a mail by its id; null entries are skipped and the first match counts.
 */
#include "talvek/msg/mail.h"

#include <algorithm>

namespace talvek {

namespace {

// The predicate holds id by reference, so it must not outlive the caller's string.
auto withId(const std::string& id) {
    return [&id](const std::shared_ptr<SMailInfo>& mail) { return mail && mail->id == id; };
}

}  // namespace

std::shared_ptr<SMailInfo> SMailNew::readInfoById(const std::string& id) const {
    auto found = std::ranges::find_if(mailList, withId(id));
    return found == mailList.end() ? nullptr : *found;
}

void SMailNew::removeInfo(const std::string& id) {
    auto found = std::ranges::find_if(mailList, withId(id));
    if (found != mailList.end()) mailList.erase(found);
}

}  // namespace talvek
