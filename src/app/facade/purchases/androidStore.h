// The stores of Android builds: Google Play, Aptoide, Huawei, Amazon and Samsung. On the desktop
// the same bridge leads to a stand-in, localStore.h.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager::android {

void init();  // connects to the store; later logins only ask for the prices again
void loadProducts();
void purchase(PackId rid, const std::string& orderID);
// Asks the server to verify a sale. `report` is the store's record of it, or that record as a text.
void post2GameServer(const Value& report);
// Lets the store release a sale after its goods have arrived.
void consumeFinished(const Value& report, PackId rid, const std::string& orderID);
void checkAppCoinWalletInstall();

}  // namespace paymentManager::android
