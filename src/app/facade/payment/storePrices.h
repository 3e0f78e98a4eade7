// Prices as the store writes them, or the configured dollar prices until the store has answered.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager {

struct StorePrice {
  std::string text;
  bool isStorePrice = false;  // false: the dollar price, as long as the store hasn't answered
};
// The price to show for a pack; `price` is the configured dollar price. In the Vietnamese version,
// this is an amount in the regional currency, unless `alwaysGooglePrice` is set.
StorePrice judgePrice(PackId rid, const Value& price, bool alwaysGooglePrice = false);
StorePrice judgePrice_Normal(PackId rid, const Value& price);
StorePrice judgePrice_Vietnam(PackId rid, const Value& price);

double getStorePriceNum(PackId rid);  // 0 until the store has answered
struct RealPrice {
  Value amount;  // "" if no store sells the pack
  bool isStorePrice = false;
  std::string log;  // for the log: the price, and how it was found
};
RealPrice getRealPrice(PackId rid, const Value& price);

// Multiplies a price by a factor. Used for the full price that is struck through next to a gift's
// price.
std::string calculateDiscount(PackId rid, const Value& priceText, const Value& factor);
std::string calculateDiscount_Normal(PackId rid, const Value& priceText, const Value& factor);
std::string calculateDiscount_Vietnam(const Value& priceText, const Value& factor);

std::string extractTheCurrency(const std::string& priceText);
std::string getCurrencyByRID(PackId rid);  // "US $" if unknown

inline Value exchangeByChannel(const Value& price) { return price; }
inline std::string returnCurrencyByChannel() { return "$"; }

// The number in a price, in the notation of any country: 1,234.56, 1.234,56 or 4,9. `isThere` tells
// whether there are any digits at all.
struct PriceNumber {
  bool isThere = false;
  std::optional<double> number;
};
PriceNumber numberInPrice(const std::string& priceText);

}  // namespace paymentManager
