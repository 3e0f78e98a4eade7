/*
 * Decodes and encodes PNG data in memory with libpng's simplified interface. The decoders keep a
 * fixed order: `begin` reads the header, the caller checks the size and chooses an output format,
 * `pixelsOf` allocates by that format, and libpng fills the buffer. Failures on that path end in
 * `failed`, which passes on the reason and frees libpng's state.
 */
#include "engine/pictures/png.h"

#include <png.h>
#include <sys/mman.h>

#include <algorithm>
#include <cstring>
#include <memory>

namespace png {
namespace {

std::optional<Picture> failed(png_image& image, std::string* error) {
  // libpng leaves no message when the size limit refuses a picture, so a fixed text stands in.
  if (error) *error = image.message[0] ? image.message : "no picture in it";
  png_image_free(&image);
  return std::nullopt;
}

// Reads the picture's size and format.
bool begin(png_image& image, std::string_view bytes) {
  image.version = PNG_IMAGE_VERSION;
  if (!bytes.empty()) return png_image_begin_read_from_memory(&image, bytes.data(), bytes.size());
  std::strcpy(image.message, "the file is missing or empty");
  return false;
}

// Allocates room for a picture's pixels. Each page of new memory costs a page fault, so large
// pictures use large pages.
std::vector<std::uint8_t> pixelsOf(const png_image& image) {
  constexpr std::uintptr_t kLargePage = 2 * 1024 * 1024;
  std::vector<std::uint8_t> pixels;
  pixels.reserve(PNG_IMAGE_SIZE(image));
  const auto begin = reinterpret_cast<std::uintptr_t>(pixels.data());
  // Only whole large pages can be advised, so the start is rounded up and the end down: 4 MiB that
  // begin 1 MiB after a boundary give one page. The advice has to precede `resize`, whose zeros
  // are the first to touch the memory.
  const std::uintptr_t from = (begin + kLargePage - 1) / kLargePage * kLargePage;
  const std::uintptr_t to = (begin + pixels.capacity()) / kLargePage * kLargePage;
  if (from < to) madvise(reinterpret_cast<void*>(from), to - from, MADV_HUGEPAGE);
  pixels.resize(PNG_IMAGE_SIZE(image));
  return pixels;
}

}  // namespace

std::optional<Picture> read(std::string_view bytes, std::string* error) {
  png_image image{};
  if (!begin(image, bytes)) return failed(image, error);
  // Widened first, since 65536 x 65536 would wrap to 0 in 32 bits.
  if (std::uint64_t(image.width) * image.height > kMostPixels) return failed(image, error);
  image.format = PNG_FORMAT_RGBA;
  Picture picture{int(image.width), int(image.height), pixelsOf(image)};
  if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr))
    return failed(image, error);
  return picture;
}

std::optional<Picture> readOpacity(std::string_view bytes, std::string* error) {
  png_image image{};
  if (!begin(image, bytes)) return failed(image, error);
  if (std::uint64_t(image.width) * image.height > kMostPixels) return failed(image, error);
  // While it is read, a picture with a palette needs one byte per pixel; others need four.
  const bool hasPalette = image.format & PNG_FORMAT_FLAG_COLORMAP;
  image.format = hasPalette ? PNG_FORMAT_RGBA_COLORMAP : PNG_FORMAT_RGBA;
  Picture picture{int(image.width), int(image.height), pixelsOf(image)};
  std::uint8_t palette[256 * 4] = {};
  if (!png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, palette))
    return failed(image, error);
  const std::size_t count = std::size_t(picture.width) * picture.height;
  // This works in place because the index read, `i` or `i * 4 + 3`, is never behind the index
  // written.
  for (std::size_t i = 0; i < count; ++i)
    picture.pixels[i] = hasPalette ? palette[picture.pixels[i] * 4 + 3] : picture.pixels[i * 4 + 3];
  picture.pixels.resize(count);
  picture.pixels.shrink_to_fit();
  return picture;
}

bool readSize(std::string_view bytes, int* width, int* height) {
  png_image image{};
  const bool isRead = begin(image, bytes);
  *width = int(image.width);
  *height = int(image.height);
  // `begin` leaves libpng's state allocated, and no finished read releases it here.
  png_image_free(&image);
  return isRead;
}

std::string write(Picture picture) {
  // Packs the pixels in place, from four bytes each to three.
  std::vector<std::uint8_t>& pixels = picture.pixels;
  // The first pixel already lies right. Each target starts before its source, so the forward copy
  // may overlap.
  for (std::size_t from = 4, to = 3; from + 3 < pixels.size(); from += 4, to += 3)
    std::copy_n(&pixels[from], 3, &pixels[to]);
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(picture.width);
  image.height = png_uint_32(picture.height);
  image.format = PNG_FORMAT_RGB;
  image.flags = PNG_IMAGE_FLAG_FAST;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  const auto bytes = std::make_unique_for_overwrite<char[]>(size);
  if (!png_image_write_to_memory(&image, bytes.get(), &size, 0, pixels.data(), 0, nullptr))
    return {};
  return {bytes.get(), size};
}

}  // namespace png
