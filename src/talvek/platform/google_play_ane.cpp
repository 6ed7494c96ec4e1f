/*
 * Passes billing orders to the native extension and turns its purchase events into one callback.
 * The first init looks the extension up, and the other orders do nothing until that has succeeded.
 */
#include "talvek/platform/google_play_ane.h"

#include "stage/extension.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {

GooglePlayAne& GooglePlayAne::instance() {
    return stage::World::current().get<GooglePlayAne>();
}

void GooglePlayAne::init(const std::string& key, const std::vector<std::string>& productIdList) {
    // After a failed lookup the next init tries again. Once found, the extension is kept, and a
    // later init just hands it the key and products.
    if (!context_) {
        context_ = stage::World::current().get<stage::Extensions>().find(EXTENSION_ID);
        if (!context_) return;
        context_->onStatus = {this, &GooglePlayAne::onStatus};
    }
    context_->call("init", {key, productIdList});
}

void GooglePlayAne::pay(const std::string& productId, const std::string& productDesc) {
    if (context_) context_->call("pay", {productId, productDesc});
}

void GooglePlayAne::consume(const std::string& orderId) {
    if (context_) context_->call("consume", {orderId});
}

void GooglePlayAne::backGame() {
    if (context_) context_->call("backGame", {});
}

// The level of a purchase is as good as money: it is never logged.
void GooglePlayAne::onStatus(const std::string& code, const std::string& level) {
    Utility::debug(*this, "Billing says " + code);
    if (code == "purchaseSuccess") onUncompletePurchase(level);
}

}  // namespace talvek
