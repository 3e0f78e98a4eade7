#include "app/common/strings/numberText.h"

#include "app/common/strings/ascii.h"

std::string thousandsText(const Value& number) {
  std::string text = number.text();
  std::size_t begin = text.starts_with('-') || text.starts_with('+') ? 1 : 0, end = begin;
  while (end < text.size() && ascii::isDigit(text[end])) ++end;
  if (end < text.size() && text[end] != '.') return text;
  for (std::size_t at = end; at > begin + 3;) text.insert(at -= 3, 1, ',');
  return text;
}
