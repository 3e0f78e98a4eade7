/*
 * Draws the chosen screens in rows of four, with one picture and one process for each row. The
 * parent splits the names into groups and starts a job for each. The job opens an offscreen
 * renderer and lets a `Sheet` open, advance and draw one screen after the other into a shared
 * target, which is written as a PNG at the end. Failures come back as the exit code, and as output
 * lines that begin with "error: ".
 */
#include "tour/contactSheet.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>
#include <string>
#include <vector>

#include "app/constdef/edition.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/base/log.h"
#include "engine/render/renderer.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"
#include "engine/text/text.h"
#include "tour/processes.h"
#include "tour/screenChoice.h"

namespace {

constexpr std::size_t kColumns = 4;
constexpr double kScale = 0.6;  // a column is 384 pixels wide
constexpr double kGap = 8, kCaption = 22;
constexpr unsigned kSecondsForSheet = 120;

// The name of a sheet's file. From the second sheet on, a number is added before the file's
// extension.
std::string fileOf(const std::string& first, std::size_t number) {
  if (number == 0) return first;
  const std::size_t end = first.rfind('.');
  const std::string ending = end == first.npos ? "" : first.substr(end);
  // For "sheet.png", number 1 gives "sheet-2.png". A name without a dot stays whole, since `end`
  // is then npos, and gets the number at its end.
  return first.substr(0, end) + "-" + std::to_string(number + 1) + ending;
}

class Sheet {
 public:
  Sheet(const ClientRun& run, double secondsToShot) : run_(run), secondsToShot_(secondsToShot) {}

  bool add(const std::string& name) {
    Seclusion seclusion;
    beginRun(run_);
    const Handle<View> view = openScreen(name);
    if (!view) logError(name + " doesn't open");
    seclusion.step(secondsToShot_);
    // A screen that didn't open still gets its column and caption, so the gap in the picture shows
    // which one it was.
    draw(name);
    endRun();
    return bool(view);
  }

  bool write(const std::string& file) {
    // Needs at least one `add` before it, because the first `draw` creates the target.
    png::Picture picture{target_->width(), target_->height(), target_->pixels()};
    if (files::write(file, png::write(std::move(picture)))) return true;
    logError("the picture " + file + " can't be written");
    return false;
  }

 private:
  void draw(const std::string& name) {
    const Display& display = Stage::get().display();
    const double width = display.width * kScale + kGap, height = display.height * kScale;
    if (!target_) {
      // The first screen's display fixes the size for the whole sheet. With 640 x 1136, a column
      // takes 640 * 0.6 + 8 = 392 pixels, so the target is 1568 wide and 704 high (681.6 + 22,
      // rounded up).
      target_ = std::make_unique<DrawTarget>(int(std::ceil(width * kColumns)),
                                             int(std::ceil(height + kCaption)));
      target_->clear({60, 60, 70, 255});
    }
    const double left = width * count_++;
    const Rect screen{0, 0, display.width, display.height};
    Renderer& renderer = *Renderer::get();
    if (Node* scene = Stage::get().scene())
      renderer.draw(*scene, *target_, {kScale, 0, 0, kScale, left, 0}, screen);
    Ref<Text> caption = make<Text>(name, 16);
    caption->setAnchor(0, 0);
    renderer.draw(*caption, *target_, {1, 0, 0, 1, left + 2, height});
  }

  ClientRun run_;
  double secondsToShot_;
  std::unique_ptr<DrawTarget> target_;
  std::size_t count_ = 0;
};

int drawSheet(const CommandLine& line, const std::vector<std::string>& names,
              const std::string& file) {
  if (!Renderer::openOffscreen()) return 1;
  Sheet sheet(line.run, line.secondsToShot);
  bool isFine = true;
  // `&=` doesn't short-circuit, so the screens after a failed one are still drawn.
  for (const std::string& name : names) isFine &= sheet.add(name);
  // `write` comes first in the condition, so that the picture is saved even if a screen failed.
  return sheet.write(file) && isFine ? 0 : 1;
}

}  // namespace

int drawContactSheets(const std::string& firstFile, const CommandLine& line) {
  const std::vector<std::string> names = screensOf(line.open);
  // Used only in the printed line. The job gets `line.run` as it is, even with an empty edition.
  const std::string edition = line.run.edition.empty() ? VornDProjType() : line.run.edition;
  // A choice that matches no screen counts as a failure.
  bool isFine = !names.empty();
  Processes sheets([&](const Processes::Ended& ended) {
    isFine &= ended.exitCode == 0;
    char said[4096];
    while (std::fgets(said, sizeof said, ended.output))
      if (std::string_view(said).starts_with("error: ")) std::fputs(said, stderr);
  });
  // Nine names give rounds at 0, 4 and 8, and thus files 0, 1 and 2, the last with a single
  // screen.
  for (std::size_t first = 0; first < names.size(); first += kColumns) {
    const std::size_t end = std::min(names.size(), first + kColumns);
    const std::vector<std::string> shown(names.begin() + first, names.begin() + end);
    const std::string file = fileOf(firstFile, first / kColumns);
    std::printf("%s (%s):", file.c_str(), edition.c_str());
    for (const std::string& name : shown) std::printf(" %s", name.c_str());
    std::printf("\n");
    sheets.start(file, kSecondsForSheet,
                 [&]() -> int { endWithoutLeakCheck(drawSheet(line, shown, file)); });
  }
  // Must come before `isFine` is read, since processes that end late can still change it.
  sheets.finish();
  return isFine ? 0 : 1;
}
