#include "engine/pictures/pictureFile.h"

// jpeglib.h needs these headers first.
#include <cstddef>
#include <cstdio>
// clang-format off
#include <jpeglib.h>
#include <jerror.h>
// clang-format on
#include <csetjmp>

namespace {

constexpr std::string_view kJpegBegins = "\xFF\xD8\xFF";
// Progressive pictures have about ten scans; thousands would only waste time.
constexpr int kMostScans = 100;
constexpr const char* kTooLarge = "it is too large";

// The state while a picture is read. The library's error callback must not return, so it jumps to
// `stopped`.
struct Reader {
  jpeg_decompress_struct info{};
  jpeg_error_mgr errors{};
  jpeg_progress_mgr progress{};
  std::jmp_buf stopped;
  std::uint64_t mostPixels = 0;
  const char* refusal = nullptr;  // why the client itself refuses the picture
  ~Reader() { jpeg_destroy_decompress(&info); }
};

[[noreturn]] void stop(j_common_ptr info) {
  std::longjmp(static_cast<Reader*>(info->client_data)->stopped, 1);
}

// Small flaws are ignored, but a file that ends too early is an error.
void note(j_common_ptr info, int level) {
  if (level < 0 && info->err->msg_code == JWRN_JPEG_EOF) stop(info);
}

void countScans(j_common_ptr info) {
  if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number <= kMostScans) return;
  static_cast<Reader*>(info->client_data)->refusal = "it builds up in too many steps";
  stop(info);
}

// Nothing in this function may need a destructor, since an error jumps out of it.
bool read(Reader& reader, std::string_view bytes, png::Picture& picture) {
  jpeg_decompress_struct& info = reader.info;
  if (setjmp(reader.stopped)) return false;
  jpeg_create_decompress(&info);
  info.progress = &reader.progress;
  jpeg_mem_src(&info, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  jpeg_read_header(&info, TRUE);
  if (std::uint64_t(info.image_width) * info.image_height > reader.mostPixels) {
    reader.refusal = kTooLarge;
    return false;
  }
  info.out_color_space = JCS_EXT_RGBA;
  jpeg_start_decompress(&info);
  picture.width = int(info.output_width);
  picture.height = int(info.output_height);
  const std::size_t row = std::size_t(picture.width) * 4;
  picture.pixels.resize(row * picture.height);
  while (info.output_scanline < info.output_height) {
    JSAMPROW next = picture.pixels.data() + row * info.output_scanline;
    jpeg_read_scanlines(&info, &next, 1);
  }
  jpeg_finish_decompress(&info);
  return true;
}

std::optional<png::Picture> readJpeg(std::string_view bytes, std::string* error,
                                     unsigned mostPixels) {
  Reader reader;
  reader.mostPixels = mostPixels;
  reader.info.err = jpeg_std_error(&reader.errors);
  reader.info.client_data = &reader;
  reader.errors.error_exit = stop;
  reader.errors.emit_message = note;
  reader.progress.progress_monitor = countScans;
  png::Picture picture;
  if (read(reader, bytes, picture)) return picture;
  if (error) {
    char message[JMSG_LENGTH_MAX];
    reader.errors.format_message(reinterpret_cast<j_common_ptr>(&reader.info), message);
    *error = reader.refusal ? reader.refusal : message;
  }
  return std::nullopt;
}

}  // namespace

std::optional<png::Picture> readPicture(std::string_view bytes, std::string* error,
                                        unsigned mostPixels) {
  if (bytes.starts_with(kJpegBegins)) return readJpeg(bytes, error, mostPixels);
  int width = 0, height = 0;
  if (png::readSize(bytes, &width, &height) &&
      std::uint64_t(width) * std::uint64_t(height) > mostPixels) {
    if (error) *error = kTooLarge;
    return {};
  }
  return png::read(bytes, error);
}
