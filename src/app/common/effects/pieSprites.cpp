/*
 * Builds a circular progress bar from a sprite's frame, and a sprite whose program is told for
 * each quarter whether it is listed.
 */
#include "app/common/effects/pieSprites.h"

#include <algorithm>

#include "app/common/effects/programParams.h"
#include "app/common/language/mirroring.h"

namespace {

constexpr char kNormal[] = "shaders/normal.vsh";

}  // namespace

Ref<ProgressTimer> gCreateCircleProgressBar(const Sprite& sprite, bool reverse) {
  auto timer = make<ProgressTimer>();
  timer->setFrame(sprite.frame());
  timer->setReversed(reverse);
  return timer;
}

Ref<Sprite> VornDCreatePieChartGraySprite(const SpriteOrName& source, const std::vector<int>& list,
                                          bool ignoreRA) {
  ShaderSprite sprite(source, "vornd_gray_pie_chart", kNormal, "shaders/gray_pie_chart.fsh");
  // Without a frame or a program the sprite is returned as it was.
  if (!sprite) return source.sprite();
  bool isMirrored = VornDFIsRA() && !ignoreRA;
  std::vector<ProgramParam> params{{.name = "uR", .value = {0.2989}},
                                   {.name = "uG", .value = {0.587}},
                                   {.name = "uB", .value = {0.114}}};
  // ProgramParam keeps just a pointer to the name, so the names have to outlive the list; literals
  // do.
  constexpr const char* kParts[] = {"uPart1", "uPart2", "uPart3", "uPart4"};
  for (int part = 1; part <= 4; ++part) {
    // Mirroring swaps 1 with 4 and 2 with 3: for the list {1}, part 4 looks for 5 - 4 = 1, so
    // uPart4 becomes 1.
    int wanted = isMirrored ? 5 - part : part;
    bool isListed = std::ranges::find(list, wanted) != list.end();
    params.push_back({.name = kParts[part - 1], .value = {isListed ? 1.0 : 0.0}});
  }
  VornDSetProgramStateParam(*sprite->program(), params);
  return sprite;
}
