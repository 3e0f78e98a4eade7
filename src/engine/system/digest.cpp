/*
 * Computes digests as lowercase hex, converts Base64 and URL text, and supplies random numbers.
 * The digests of bytes go through digestOf in one call, while a file is read in parts so that its
 * size doesn't matter for memory. All random numbers come from one shared generator, so seeding it
 * makes the sequence that follows repeatable, provided the calls come in the same order.
 */
#include "engine/system/digest.h"

#include <curl/curl.h>
#include <openssl/evp.h>

#include <algorithm>
#include <cstdio>
#include <memory>
#include <random>

#include "engine/system/files.h"

namespace {

constexpr char kHex[] = "0123456789abcdef";

std::string hexOf(const unsigned char* bytes, std::size_t count) {
  std::string text;
  // The high four bits come first: 0xAF gives "af".
  for (std::size_t i = 0; i < count; ++i) text += {kHex[bytes[i] >> 4], kHex[bytes[i] & 15]};
  return text;
}

std::string digestOf(const EVP_MD* method, std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(bytes.data(), bytes.size(), digest, &length, method, nullptr);
  return hexOf(digest, length);
}

std::mt19937_64& generator() {
  static std::mt19937_64 shared(std::random_device{}());
  return shared;
}

}  // namespace

std::string md5(std::string_view bytes) { return digestOf(EVP_md5(), bytes); }
std::string sha256(std::string_view bytes) { return digestOf(EVP_sha256(), bytes); }

std::optional<std::string> md5OfFile(std::string_view name) {
  std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(
      std::fopen(files::fullPath(name).c_str(), "rb"), std::fclose);
  // On some systems fopen succeeds on a folder, hence the separate test.
  if (!file || files::isFolder(name)) return std::nullopt;
  std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> state(EVP_MD_CTX_new(), EVP_MD_CTX_free);
  EVP_DigestInit_ex(state.get(), EVP_md5(), nullptr);
  char part[65536];
  while (std::size_t count = std::fread(part, 1, sizeof part, file.get())) {
    EVP_DigestUpdate(state.get(), part, count);
  }
  // fread returns 0 at the end of the file as well as on an error; without this test, a partly
  // read file would get a digest.
  if (std::ferror(file.get())) return std::nullopt;
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_DigestFinal_ex(state.get(), digest, &length);
  return hexOf(digest, length);
}

std::string base64Encode(std::string_view bytes) {
  // With room for the zero byte that the library adds.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  int length =
      EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                      reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()));
  text.resize(std::size_t(length));
  return text;
}

std::optional<std::string> base64Decode(std::string_view text) {
  std::string packed;
  for (char c : text) {
    if (c != '\n' && c != '\r') packed += c;
  }
  // For "TQ==" the last other character is at 1, so the padding is 4 - 2 = 2. Text made of "="
  // alone counts as padding throughout, and is refused unless empty.
  std::size_t end = packed.find_last_not_of('=');
  std::size_t padding = packed.size() - (end == packed.npos ? 0 : end + 1);
  if (packed.size() % 4 || padding > 2) return std::nullopt;
  std::string bytes(packed.size() / 4 * 3, '\0');
  int length =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                      reinterpret_cast<const unsigned char*>(packed.data()), int(packed.size()));
  if (length < 0) return std::nullopt;
  // The library decodes padding as zero bytes and counts them: "TQ==" gives three bytes, of which
  // only the first is data.
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string urlEncode(std::string_view text) {
  if (text.empty()) return {};  // for curl, a length of 0 means "up to the zero byte"
  std::unique_ptr<char, void (*)(void*)> encoded(
      curl_easy_escape(nullptr, text.data(), int(text.size())), curl_free);
  return encoded ? encoded.get() : "";
}

std::string urlDecode(std::string_view text) {
  if (text.empty()) return {};
  std::string form(text);
  // Must come before the unescaping, or a plus sign written as "%2B" would become a space too.
  std::replace(form.begin(), form.end(), '+', ' ');
  int length = 0;
  std::unique_ptr<char, void (*)(void*)> decoded(
      curl_easy_unescape(nullptr, form.data(), int(form.size()), &length), curl_free);
  // The length keeps any zero bytes that were encoded as "%00".
  return decoded ? std::string(decoded.get(), std::size_t(length)) : "";
}

void Random::seed(std::uint64_t seed) { generator().seed(seed); }

long long Random::whole(long long first, long long last) {
  // The distribution requires first <= last, so an empty or reversed range gives its first number;
  // otherwise both ends can occur.
  if (last <= first) return first;
  return std::uniform_int_distribution<long long>(first, last)(generator());
}

// Keeps the top 64 - 11 = 53 bits, as many as a double holds exactly, so the result can be 0 but
// never rounds up to 1.
double Random::fraction() { return double(generator()() >> 11) * 0x1p-53; }
