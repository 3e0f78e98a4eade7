/*
 * Decodes avatars outside the frame loop and hands them over within it. `read` and `take` put a
 * `Reading` in a queue; `step`, which the stage runs, begins the first few and finishes them from
 * the front, so handlers are called in the order of the queue. A finished frame goes to
 * `SpriteFrames`, and a weak reference to it is left for `find`. The queue and the map have no
 * lock, so they may be used only from the stage's thread; `readMiddle` works on its own copies for
 * that reason.
 */
#include "app/common/device/headPictures.h"

#include <algorithm>
#include <chrono>
#include <deque>
#include <future>
#include <unordered_map>

#include "engine/base/error.h"
#include "engine/gpu/deviceTexture.h"
#include "engine/gpu/glContext.h"
#include "engine/pictures/pictureFile.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"

namespace {

constexpr std::size_t kMostAtOnce = 4;  // pictures read at once; each may take some megabytes

using Middle = std::optional<png::Picture>;

struct Reading {
  std::string file;
  int side;
  std::string come;  // the downloaded bytes until they are saved; empty if the file is to be read
  std::vector<headPictures::Ended> ended;
  std::future<Middle> middle;
};

// Never destroyed, because the future of a running `std::async` task would wait in its destructor
// and hold up the exit.
std::deque<Reading>& readings() {
  static auto* all = new std::deque<Reading>;
  return *all;
}

// The references are weak, so an entry doesn't keep its picture in memory. It stays in the map
// after the frame is gone, and `find` then returns null.
std::unordered_map<std::string, Weak<SpriteFrame>>& known() {
  static auto* frames = new std::unordered_map<std::string, Weak<SpriteFrame>>;
  return *frames;
}

// Cuts out the centre without scaling; a side that is already shorter stays as it is. From 300 by
// 200 pixels with a `side` of 128, `left` is 86 and `top` 36, so the first row starts at pixel 36
// * 300 + 86 = 10886.
png::Picture middleOf(const png::Picture& whole, int side) {
  constexpr std::size_t kBytes = 4;  // per pixel
  png::Picture middle{std::min(side, whole.width), std::min(side, whole.height), {}};
  const std::size_t left = (whole.width - middle.width) / 2;
  const std::size_t top = (whole.height - middle.height) / 2;
  for (int row = 0; row < middle.height; ++row) {
    auto first = whole.pixels.begin() + long(((top + row) * whole.width + left) * kBytes);
    middle.pixels.insert(middle.pixels.end(), first, first + long(middle.width * kBytes));
  }
  return middle;
}

// Reads a picture and returns its middle. Runs in other threads.
Middle readMiddle(const std::string& bytes, int side) {
  Middle picture = readPicture(bytes, nullptr, headPictures::kMostPixels);
  if (!picture) return {};
  png::Picture middle = middleOf(*picture, side);
  DeviceTexture::premultiply(middle.pixels);
  return middle;
}

Ref<SpriteFrame> keep(const std::string& file, png::Picture middle) {
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->name = file;
  frame->size = {double(middle.width), double(middle.height)};
  frame->area = {0, 0, frame->size.width, frame->size.height};
  frame->texture = DeviceTexture::takePixels(middle.width, middle.height, std::move(middle.pixels));
  known()[file] = frame;
  SpriteFrames::get().add(file, frame);
  return frame;
}

void begin(Reading& reading) {
  // `step` passes the same entries again in each frame until they are finished; a valid future
  // marks one that has begun.
  if (reading.middle.valid()) return;
  std::string bytes = reading.come.empty() ? files::read(reading.file).value_or("") : reading.come;
  // Without an open context no thread is started: the work is deferred and runs inside `get` in
  // `finish`.
  const auto when = GlContext::isOpen() ? std::launch::async : std::launch::deferred;
  reading.middle = std::async(
      when, [bytes = std::move(bytes), side = reading.side] { return readMiddle(bytes, side); });
}

void finish(Reading reading) {
  Middle middle = reading.middle.get();
  // Downloaded bytes are written only after they could be decoded, so a broken download doesn't
  // replace the file. If writing fails, the handlers get null although the picture was readable.
  const bool isKept = middle && (reading.come.empty() || files::write(reading.file, reading.come));
  const Ref<SpriteFrame> frame = isKept ? keep(reading.file, std::move(*middle)) : nullptr;
  for (const headPictures::Ended& ended : reading.ended) guarded([&] { ended(frame); });
}

void step() {
  std::deque<Reading>& all = readings();
  for (std::size_t i = 0; i < std::min(all.size(), kMostAtOnce); ++i) begin(all[i]);
  // Only the front is tested, so a later picture that is ready waits for the earlier ones. A
  // deferred future reports `deferred` rather than `timeout` and so counts as ready.
  while (!all.empty() && all.front().middle.valid() &&
         all.front().middle.wait_for(std::chrono::seconds(0)) != std::future_status::timeout) {
    // The entry leaves the queue before its handlers run, since a handler may call `read` or
    // `take` and change the queue.
    Reading ended = std::move(all.front());
    all.pop_front();
    finish(std::move(ended));
  }
}

void add(Reading reading) {
  // The initializer of a local static runs once, so the step is registered with the first picture
  // and not again.
  static const bool isStepping = [] {
    return Stage::get().addStep([](double) { step(); }), true;
  }();
  (void)isStepping;
  readings().push_back(std::move(reading));
}

}  // namespace

Ref<SpriteFrame> headPictures::find(const std::string& file) {
  auto at = known().find(file);
  return at == known().end() ? nullptr : at->second.lock();
}

void headPictures::read(const std::string& file, int side, const Ended& ended) {
  // A second request for a queued file only adds its handler. The `side` of the first one applies
  // to both.
  for (Reading& under : readings())
    if (under.file == file) return under.ended.push_back(ended);
  add({file, side, {}, {ended}, {}});
}

// Always queues a new entry, even if the file is being read already, because these bytes are newer
// than the file.
void headPictures::take(const std::string& file, std::string bytes, int side, const Ended& ended) {
  add({file, side, std::move(bytes), {ended}, {}});
}
