// JPEG files like those from cameras and phones, for tests.
#pragma once

#include <string>

struct JpegFile {
  int width = 1, height = 1;
  unsigned char r = 0, g = 0, b = 0;  // the colour of every pixel
  bool isProgressive = false;
  bool isGray = false;
  std::string bytes() const;
};
