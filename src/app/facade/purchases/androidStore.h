// The stores of Android builds: Google Play, Aptoide, Huawei, Amazon and Samsung. On the desktop
// the same bridge leads to a stand-in, localStore.h.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager::android {

void init();  // connects to the store; later logins only ask for the prices again
void loadProducts();
void purchase(PackId rid, const std::string& orderID);
// Asks the server to verify what the store reports as sold, a record or its text.
void post2GameServer(const Value& report);
// Lets the store release a sale whose goods have come.
void consumeFinished(const Value& report, PackId rid, const std::string& orderID);
void checkAppCoinWalletInstall();

}  // namespace paymentManager::android
