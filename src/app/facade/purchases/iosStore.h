// The bridge to the App Store.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager::ios {

void init();  // hands the store its callbacks
void loadProducts();
void purchase(PackId rid, const std::string& orderID);
void postTransaction(const Value& transaction);  // asks the server to verify a sale
void finishTransaction(const Value& transaction, PackId rid, const std::string& orderID);
void restore();  // asks the store for what the player bought earlier
bool canMakePurchases();

}  // namespace paymentManager::ios
