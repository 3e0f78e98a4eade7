/*
 * Compresses an image of a single colour into a JPEG file in memory with libjpeg.
 */
#include "jpegFile.h"

#include <cstddef>
#include <cstdio>
#include <cstdlib>
// clang-format off
#include <jpeglib.h>
// clang-format on
#include <vector>

std::string JpegFile::bytes() const {
  jpeg_compress_struct info{};
  jpeg_error_mgr errors;
  // Must come before jpeg_create_compress, which already reports its errors through this.
  info.err = jpeg_std_error(&errors);
  jpeg_create_compress(&info);
  unsigned char* buffer = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&info, &buffer, &size);
  info.image_width = JDIMENSION(width);
  info.image_height = JDIMENSION(height);
  info.input_components = isGray ? 1 : 3;
  info.in_color_space = isGray ? JCS_GRAYSCALE : JCS_RGB;
  // The defaults depend on the colour space, so that is set first.
  jpeg_set_defaults(&info);
  jpeg_set_quality(&info, 95, TRUE);
  if (isProgressive) jpeg_simple_progression(&info);
  jpeg_start_compress(&info, TRUE);
  std::vector<unsigned char> row;
  // All rows are equal, so one serves for every scanline.
  for (int x = 0; x < width; ++x) {
    row.push_back(r);
    if (!isGray) row.insert(row.end(), {g, b});
  }
  for (int y = 0; y < height; ++y) {
    JSAMPROW next = row.data();
    jpeg_write_scanlines(&info, &next, 1);
  }
  jpeg_finish_compress(&info);
  std::string file(reinterpret_cast<char*>(buffer), size);
  jpeg_destroy_compress(&info);
  // The library allocated the buffer but leaves it to the caller to free.
  std::free(buffer);
  return file;
}
