/*
 * Checks digests against known values, encodings by decoding them again, and random numbers by
 * repeating a seed.
 */
#include <gtest/gtest.h>

#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "scratchFolder.h"

namespace {

TEST(Digest, OfTextsAndFiles) {
  ScratchFolder folder;
  files::write(folder.path("f"), "abc");
  EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(md5OfFile(folder.path("f")), md5("abc"));
  EXPECT_FALSE(md5OfFile(folder.path("none")));
  // A folder can't be digested and gives no value, like a missing file.
  EXPECT_FALSE(md5OfFile(folder.path()));
  EXPECT_EQ(sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(Digest, EncodingsComeBack) {
  std::string all;
  for (int i = 0; i < 256; ++i) all += char(i);
  // The lengths leave every remainder by 3, and so every kind of base64 padding. 256 covers each
  // byte value, zero included.
  for (std::size_t length : {0, 1, 2, 3, 4, 5, 256}) {
    std::string bytes = all.substr(256 - length);
    EXPECT_EQ(base64Decode(base64Encode(bytes)), bytes) << length;
    EXPECT_EQ(urlDecode(urlEncode(bytes)), bytes) << length;
  }
  EXPECT_EQ(base64Encode("light w"), "bGlnaHQgdw==");
  // Line breaks and spaces are refused, as are a length that isn't a multiple of 4 and too much
  // padding.
  EXPECT_EQ(base64Decode("bGln\nHQgd w="), std::nullopt);
  EXPECT_EQ(base64Decode("abc"), std::nullopt);
  EXPECT_EQ(base64Decode("a==="), std::nullopt);
  EXPECT_EQ(urlEncode("a b&c=é/~"), "a%20b%26c%3D%C3%A9%2F~");
  // A plus sign becomes a space, while a broken or cut off escape stays as it is.
  EXPECT_EQ(urlDecode("a+b%2B%zz%4"), "a b+%zz%4");
}

TEST(Random, ASeedGivesTheSameNumbersWithinBothEnds) {
  Random::seed(7);
  bool isFirst = false, isLast = false;
  long long sum = 0;
  for (int i = 0; i < 100; ++i) {
    long long n = Random::whole(-1, 2);
    ASSERT_TRUE(n >= -1 && n <= 2);
    isFirst |= n == -1;
    isLast |= n == 2;
    // Weighing each number by its turn makes the order count too, not just the total.
    sum += n * i;
    double f = Random::fraction();
    ASSERT_TRUE(f >= 0 && f < 1);
  }
  EXPECT_TRUE(isFirst && isLast);
  Random::seed(7);
  for (int i = 0; i < 100; ++i) {
    sum -= Random::whole(-1, 2) * i;
    // The fractions are drawn again as well, so that the calls after the seed are the same as in
    // the first round.
    Random::fraction();
  }
  EXPECT_EQ(sum, 0);
  EXPECT_EQ(Random::whole(3, 3), 3);
  // With the ends the wrong way round the first one is returned.
  EXPECT_EQ(Random::whole(3, 1), 3);
}

}  // namespace
