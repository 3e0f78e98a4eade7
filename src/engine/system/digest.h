// Digests, encodings and random numbers.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Digests in lower-case hex.
std::string md5(std::string_view bytes);
std::string sha256(std::string_view bytes);
// The MD5 of a file's content, or nothing when the file can't be read.
std::optional<std::string> md5OfFile(std::string_view name);

std::string base64Encode(std::string_view bytes);
// Line breaks are skipped; a text that isn't Base64 gives nothing.
std::optional<std::string> base64Decode(std::string_view text);

// For addresses and forms: all but letters, digits and "-_.~" become %XX.
std::string urlEncode(std::string_view text);
// Reads "+" as a space and keeps a "%" that no hex digits follow.
std::string urlDecode(std::string_view text);

// One generator for the whole client.
class Random {
 public:
  static void seed(std::uint64_t seed);
  // From first to last, both included.
  static long long whole(long long first, long long last);
  // At least 0, below 1.
  static double fraction();
};
