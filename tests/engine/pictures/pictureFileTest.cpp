/*
 * Feeds readPicture with files made on the spot and checks the size and pixels it returns, or the
 * error text when it refuses. JpegFile and png::write supply whole files, which the later tests
 * cut short, change in their size fields or damage at random. A refusal comes back as an empty
 * optional, and a picture holds four bytes for each pixel.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/pictures/pictureFile.h"
#include "jpegFile.h"

namespace {

// Looks at the first and the last pixel alone. JPEG is lossy, hence the tolerance of 3.
void expectColor(const png::Picture& picture, int r, int g, int b) {
  const int wanted[] = {r, g, b, 255};
  for (std::size_t at : {std::size_t(0), picture.pixels.size() - 4})
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(picture.pixels[at + i], wanted[i], 3) << at << " " << i;
}

}  // namespace

TEST(PictureFile, ReadsWhatPhonesAndPaintersMake) {
  for (bool isProgressive : {false, true}) {
    const JpegFile photo{40, 25, 200, 90, 10, isProgressive};
    std::optional<png::Picture> picture = readPicture(photo.bytes());
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, 40);
    EXPECT_EQ(picture->height, 25);
    expectColor(*picture, 200, 90, 10);
  }
  const JpegFile gray{.width = 9, .height = 9, .r = 77, .isGray = true};
  expectColor(*readPicture(gray.bytes()), 77, 77, 77);
  EXPECT_EQ(readPicture(png::write({3, 2, std::vector<std::uint8_t>(24, 255)}))->width, 3);
}

TEST(PictureFile, RefusesWhatIsCutOffOrHoldsNone) {
  std::string error;
  for (std::string_view none : {"", "<html>", "\xFF\xD8\xFF", "\xFF\xD8\xFF\xE0 and no more"}) {
    EXPECT_FALSE(readPicture(none, &error)) << none;
    EXPECT_NE(error, "");
    // Emptied so that the next input has to set an error of its own.
    error.clear();
  }
  for (bool isProgressive : {false, true}) {
    const std::string file = JpegFile{64, 64, 1, 2, 3, isProgressive}.bytes();
    // At least three bytes are missing each time, so the two bytes of the end marker are never all
    // that is lacking.
    for (std::size_t size = 0; size + 2 < file.size(); size += 7)
      EXPECT_FALSE(readPicture(file.substr(0, size))) << size;
  }
}

TEST(PictureFile, RefusesSizesThatNoPictureHas) {
  std::string file = JpegFile{64, 64}.bytes(), error;
  const std::size_t frame = file.find("\xFF\xC0") + 5;  // height and width, two bytes each
  // The count of 4 is needed because the text would otherwise end at its first zero byte. Both
  // sides become 0xFF00 = 65280.
  file.replace(frame, 4, "\xFF\x00\xFF\x00", 4);
  EXPECT_FALSE(readPicture(file, &error));
  EXPECT_EQ(error, "it is too large");
}

TEST(PictureFile, SurvivesDamage) {
  std::srand(7);
  for (bool isProgressive : {false, true}) {
    const std::string whole = JpegFile{48, 48, 250, 120, 60, isProgressive}.bytes();
    for (int i = 0; i < 400; ++i) {
      std::string file = whole;
      // The first three bytes stay, so the file still begins like a JPEG.
      for (int j = 0; j < 3; ++j) file[3 + std::rand() % (file.size() - 3)] = char(std::rand());
      std::optional<png::Picture> picture = readPicture(file);
      if (picture)
        EXPECT_EQ(picture->pixels.size(), std::size_t(picture->width) * picture->height * 4);
    }
  }
}

// A file of a few bytes may claim a size that would fill the memory.
TEST(PictureFile, RefusesTooManyPixels) {
  std::string photo = JpegFile{64, 64}.bytes(), error;
  EXPECT_TRUE(readPicture(photo, &error, 64 * 64));
  // The limit itself is allowed: 4096 pixels pass at 4096 and fail at 4095.
  EXPECT_FALSE(readPicture(photo, &error, 64 * 64 - 1));
  // Height and width, two bytes each: 4096 × 4097.
  photo.replace(photo.find("\xFF\xC0") + 5, 4, std::string("\x10\0\x10\x01", 4));
  EXPECT_FALSE(readPicture(photo, &error));
  EXPECT_EQ(error, "it is too large");

  std::string painting = png::write({3, 2, std::vector<std::uint8_t>(24, 255)});
  // In a PNG the width is at byte 16, after 8 bytes of signature and 8 of chunk header. The
  // checksum follows the 13 bytes of header data, at 29.
  painting.replace(16, 8, std::string("\0\0\x10\x03\0\0\x10\x02", 8));  // 4099 × 4098
  painting.replace(29, 4, "\xDB\x3E\xA9\x48");  // the checksum that belongs to this size
  error.clear();
  EXPECT_FALSE(readPicture(painting, &error));
  EXPECT_EQ(error, "it is too large");
}
