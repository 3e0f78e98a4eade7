// Pictures in PNG files.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace png {

// More pixels than any device shows in one picture. A file that claims to have more is broken.
inline constexpr unsigned kMostPixels = 64 * 1024 * 1024;

// RGBA, 8 bits each, not premultiplied, the first row on top.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;
};

// Returns the picture in a file's bytes. Returns nothing and sets `error` when they hold none. May
// run on any thread.
std::optional<Picture> read(std::string_view bytes, std::string* error = nullptr);
// Reads the opacity alone, one byte for each pixel.
std::optional<Picture> readOpacity(std::string_view bytes, std::string* error = nullptr);
// Width and height, without reading the rest.
bool readSize(std::string_view bytes, int* width, int* height);
// Returns the bytes of a PNG file with the picture, without its opacity.
std::string write(Picture picture);

}  // namespace png
