/*
 * Picks the price text to show for a pack and does arithmetic on price strings in several national
 * notations. The store's product record comes first; where it has no price text, the configured
 * amount is written after "US $". numberInPrice is the shared parser: the discounts, getRealPrice
 * and getStorePriceNum go through it, and tidied prepares the text for it and for
 * extractTheCurrency. judgePrice and calculateDiscount only choose between the Vietnamese rule and
 * the normal one. Nothing is cached here, so a result can change once the store has answered.
 */
#include "app/facade/payment/storePrices.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "app/common/strings/ascii.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/facade/payment/catalogue.h"
#include "app/state/shop/rechargeRead.h"

namespace {

using paymentManager::PriceNumber;
using paymentManager::StorePrice;

constexpr const char* kDollar = "US $";
constexpr const char* kDigits = "0123456789";
constexpr const char* kNumber = "0123456789.,";
// Replaces a number that was found but couldn't be parsed, so a discount with a factor of 2 then
// works from 100 and gives 200.
constexpr double kWhenUnreadable = 100;
constexpr std::string_view kHardBlanks[] = {"\u00a0", "\u202f"};  // non-breaking spaces

std::string withDecimals(double amount, int decimals) {
  char text[64];
  std::snprintf(text, sizeof text, "%.*f", decimals, amount);
  return text;
}

// Replaces non-breaking spaces with plain ones, and removes spaces that separate thousands, as in
// "1 234,56 €".
std::string tidied(std::string price) {
  // This must run before the loop below, which looks only for plain spaces. The blanks take
  // several bytes in UTF-8, hence the replacement of hard.size() bytes.
  for (std::string_view hard : kHardBlanks)
    for (std::size_t at; (at = price.find(hard)) != price.npos;)
      price.replace(at, hard.size(), " ");
  // After an erasure, the search goes on from the same place, so "1 234 567" becomes "1234 567"
  // and then "1234567". A kept space is stepped over, or the loop would find it forever.
  for (std::size_t at = price.find(' '); at != price.npos; at = price.find(' ', at)) {
    // If the digits run to the end of the text, the search returns npos, which min turns into the
    // text's length.
    const std::size_t end = std::min(price.find_first_not_of(kDigits, at + 1), price.size());
    const bool isWithin = at > 0 && ascii::isDigit(price[at - 1]) && end - at - 1 == 3;
    isWithin ? void(price.erase(at, 1)) : void(++at);
  }
  return price;
}

}  // namespace

PriceNumber paymentManager::numberInPrice(const std::string& written) {
  const std::string priceText = tidied(written);
  // Start at the first digit: dots that belong to the currency, as in "د.إ. 18.99" and "S/.19.90",
  // aren't part of the number.
  std::size_t from = priceText.find_first_of(kDigits);
  if (from == priceText.npos) from = priceText.find_first_of(kNumber);
  // The empty result has isThere false, which lets callers tell a text without a number from a
  // number that couldn't be parsed.
  if (from == priceText.npos) return {};
  std::string run = priceText.substr(from, priceText.find_first_not_of(kNumber, from) - from);
  // One or two digits after the last comma are decimals.
  const std::size_t comma = run.rfind(',');
  const std::size_t behind = comma == run.npos ? 0 : run.size() - comma - 1;
  // In "1.234,56", two characters follow the comma and none is a dot, so it is a decimal comma. In
  // "1,234" three follow, and in "1,234.56" six, so those commas separate thousands.
  const bool isDecimal = (behind == 1 || behind == 2) && run.find('.', comma) == run.npos;
  if (isDecimal) {
    // The '#' keeps the decimal comma's place while the other separators go: "1.234,56" becomes
    // "1.234#56", "1234#56" and finally "1234.56".
    run[comma] = '#';
    std::erase_if(run, [](char c) { return c == '.' || c == ','; });
    std::ranges::replace(run, '#', '.');
  } else {
    std::erase(run, ',');
  }
  return {true, parseNumber(run)};
}

StorePrice paymentManager::judgePrice(PackId rid, const Value& price, bool alwaysGooglePrice) {
  return alwaysGooglePrice || !userSDKManager::isVietnamVersion() ? judgePrice_Normal(rid, price)
                                                                  : judgePrice_Vietnam(rid, price);
}

StorePrice paymentManager::judgePrice_Normal(PackId rid, const Value& price) {
  const std::string told = productOf(rid)["price"].text();
  return told.empty() ? StorePrice{kDollar + price.text()} : StorePrice{told, true};
}

// The amount is derived from the pack's pid and not from the store's record, so it counts as a
// store price without an answer from the store. It carries no currency sign.
StorePrice paymentManager::judgePrice_Vietnam(PackId rid, const Value& price) {
  const Value pid = getPaymentBullets(rid)["pid"];
  if (pid.isNothing()) return {kDollar + price.text()};
  return {numberText(rechargeRead::convertPidToThirdCash(pid)), true};
}

double paymentManager::getStorePriceNum(PackId rid) {
  return numberInPrice(productOf(rid)["price"].text()).number.value_or(0);
}

paymentManager::RealPrice paymentManager::getRealPrice(PackId rid, const Value& price) {
  const Value product = productOf(rid);
  RealPrice real{"", false, {}};
  std::string shown = kDollar + price.text(), told = "???";
  if (!product.isNothing()) {
    told = product["price"].text();
    if (!told.empty()) shown = told;
    const Value amount = product["price_amount"];
    real.isStorePrice = !told.empty() || !amount.isNothing();
    // Without a numeric amount, the number is parsed from the shown text. That is the dollar price
    // if the store's text is empty, and isStorePrice is then false.
    real.amount = amount.isNothing() ? Value(numberInPrice(shown).number.value_or(0)) : amount;
  }
  real.log = real.amount.text() + "-" + (real.isStorePrice ? "true" : "false") + "-" +
             getPaymentBullets(rid)["pid"].text() + "-" + shown + "-" + told;
  return real;
}

std::string paymentManager::calculateDiscount(PackId rid, const Value& priceText,
                                              const Value& factor) {
  return userSDKManager::isVietnamVersion() ? calculateDiscount_Vietnam(priceText, factor)
                                            : calculateDiscount_Normal(rid, priceText, factor);
}

std::string paymentManager::calculateDiscount_Normal(PackId rid, const Value& priceText,
                                                     const Value& factor) {
  if (priceText.isNothing()) return "US $99.99";
  const Value product = productOf(rid), amount = product["price_amount"];
  std::string unit = product["currency"].text();
  if (unit.empty()) unit = kDollar;
  // Some stores also send the price as a number, which needn't be parsed.
  const bool isTold = !amount.isNothing() && priceText == product["price"];
  const PriceNumber found =
      isTold ? PriceNumber{true, amount.num()} : numberInPrice(priceText.text());
  if (!found.isThere) return unit;
  if (factor.isNothing()) return "US $99.99";
  // The unit comes from the product and not from priceText. Without a product currency, "US $4.99"
  // with a factor of 2 gives "US $9.98".
  return unit + withDecimals(found.number.value_or(kWhenUnreadable) * factor.num(), 2);
}

std::string paymentManager::calculateDiscount_Vietnam(const Value& priceText, const Value& factor) {
  if (priceText.isNothing()) return "ERROR";
  const PriceNumber found = numberInPrice(priceText.text());
  if (!found.isThere) return {};
  if (factor.isNothing()) return "ERROR";
  // Rounds up before multiplying: 4.2 with a factor of 3 gives 5 * 3 = "15", not "13".
  return withDecimals(std::ceil(found.number.value_or(kWhenUnreadable)) * factor.num(), 0);
}

std::string paymentManager::extractTheCurrency(const std::string& written) {
  const std::string priceText = tidied(written);
  const std::string none = std::string(kNumber) + "()";
  // Takes the first run of characters that are neither digits, separators nor brackets. "1 234,56
  // €" is tidied to "1234,56 €", the run is " €", and trimming leaves "€".
  const std::size_t from = priceText.find_first_not_of(none);
  if (from == priceText.npos) return {};
  return std::string(
      ascii::trimmed(priceText.substr(from, priceText.find_first_of(none, from) - from)));
}

std::string paymentManager::getCurrencyByRID(PackId rid) {
  const Value product = productOf(rid);
  if (std::string currency = product["currency"].text(); !currency.empty()) return currency;
  const std::string price = product["price"].text();
  return price.empty() ? kDollar : extractTheCurrency(price);
}
