/*
 * Formats numbers for display and reads them back. The language's signs come from the global
 * numberSigns at each call, so texts made earlier don't follow a change of language. signLength
 * and endOfDigits locate the whole part of a plain number, on which withPoint and thousandsText
 * build. The point is replaced while the text is still plain, before percent signs or unit letters
 * are added.
 */
#include "app/common/strings/numberText.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "app/common/strings/ascii.h"
#include "app/common/strings/numberSigns.h"
#include "engine/base/log.h"

namespace {

std::size_t signLength(std::string_view number) {
  return number.starts_with('-') || number.starts_with('+') ? 1 : 0;
}

std::size_t endOfDigits(std::string_view text, std::size_t from) {
  while (from < text.size() && ascii::isDigit(text[from])) ++from;
  return from;
}

}  // namespace

std::string withPoint(std::string number) {
  const std::size_t begin = signLength(number), point = endOfDigits(number, begin);
  // At least one digit must precede the point and nothing but digits may follow it, so "1.2.3" or
  // "1.5K" stays as it is.
  if (point > begin && point < number.size() && number[point] == '.' &&
      endOfDigits(number, point + 1) == number.size())
    number.replace(point, 1, numberSigns.point);
  return number;
}

std::string withPercent(std::string shown) {
  shown.insert(signLength(shown), numberSigns.beforePercent);
  return shown.append(numberSigns.afterPercent);
}

std::string withoutSigns(std::string number) {
  // Separators go before the point is converted. Where they are "." and ",", "1.234,5" becomes
  // "1234,5" and then "1234.5"; the other order would delete the new point too. The separator must
  // not be empty, since an empty text is found everywhere.
  for (std::size_t at = 0; (at = number.find(numberSigns.thousands, at)) != number.npos;)
    number.erase(at, numberSigns.thousands.size());
  std::erase(number, ' ');  // players type a blank where the language has a special space
  const std::size_t point = number.find(numberSigns.point);
  if (point != number.npos) number.replace(point, numberSigns.point.size(), ".");
  return number;
}

std::string thousandsText(const Value& number) {
  const std::string plain = number.text();
  const std::size_t begin = signLength(plain), end = endOfDigits(plain, begin);
  if (end < plain.size() && plain[end] != '.') return plain;
  std::string text = withPoint(plain);
  if (int(end - begin) < numberSigns.shortest) return text;
  // Inserting from the right keeps the positions further left valid: 1234567 gets separators at 4
  // and then at 1. Counting from begin keeps "-123456" from getting one right after its sign.
  for (std::size_t at = end; at > begin + 3;) text.insert(at -= 3, numberSigns.thousands);
  return text;
}

namespace {

// A number this little below a whole one only differs from it by a floating-point error.
constexpr double kGrain = 1e-9;

int digitsAfterPoint(const std::string& number) {
  std::size_t point = number.find('.');
  return point == number.npos ? 0 : int(number.size() - point - 1);
}

double rounded(double number, int pos) {
  double scale = std::pow(10, pos);
  // Works on the absolute value and restores the sign, so -2.5 becomes -3. For 1.005 and two
  // places the product is slightly below 100.5, and kGrain lifts it over the half, giving 1.01.
  return std::copysign(std::floor(std::fabs(number) * scale + 0.5 + kGrain) / scale, number);
}

}  // namespace

Value VornDConvertNumberWithUnit(const Value& num, bool isCeil, int decimal) {
  if (num.isNothing() || std::fabs(num.num()) < 1000) return num;
  constexpr struct {
    double size;
    char letter;
  } units[] = {{1e9, 'B'}, {1e6, 'M'}, {1e3, 'K'}};
  // The loop stops at the latest at 'K', because numbers below 1000 have already returned.
  auto* unit = std::begin(units);
  while (std::fabs(num.num()) < unit->size) ++unit;
  double quotient = num.num() / unit->size;
  std::string text = numberText(quotient);
  // A quotient with at most one decimal is shown as it is, so 12000 gives "12K" and not "12.0K".
  // 1250 gives 1.25, which is cut to "1.2K" or, with isCeil, rounded to "1.3K".
  if (digitsAfterPoint(text) > 1) {
    double scale = std::pow(10, decimal);
    quotient = isCeil ? rounded(quotient, decimal) : std::floor(quotient * scale + kGrain) / scale;
    char digits[48];
    std::snprintf(digits, sizeof digits, "%.*f", decimal, quotient);
    text = digits;
  }
  return withPoint(text) + unit->letter;
}

Value VornDRounding(const Value& num, const Value& pos) {
  // The order matters: pos is compared with 0 only once it is known to be a number. With a fault,
  // num is returned unchanged.
  const char* fault = !num.isNumber()   ? "VornDRounding: num is not a number!"
                      : !pos.isNumber() ? "VornDRounding: pos is not a number!"
                      : pos.num() < 0   ? "VornDRounding: pos is lowwer than 0!"
                                        : nullptr;
  if (fault) {
    logNote(fault);
    return num;
  }
  return rounded(num.num(), pos.integer());
}

std::string VornDSwitchRomanMumerals(int number) {
  struct Symbol {
    int value;
    const char* text;
  };
  // Must run from large to small, with pairs such as IX before V: 49 takes XL, then IX.
  static constexpr Symbol kSymbols[] = {
      {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
      {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
  std::string numeral;
  for (const Symbol& symbol : kSymbols)
    for (; number >= symbol.value; number -= symbol.value) numeral += symbol.text;
  return numeral;
}

std::string VornDAddPercentSign(const Value& value) { return withPercent(withPoint(value.text())); }
