/*
 * Turns a pattern and a range of numbers into picture names, checks each of them, and only then
 * replaces the sprite's actions.
 */
#include "app/game/chat/chatRooms/cells/frameLoop.h"

#include "app/common/strings/utilText.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/action.h"

namespace {

constexpr double kFrameSeconds = 1.0 / 6;
constexpr int kMostFrames = 100;

}  // namespace

bool runFrames(Sprite& sprite, const FrameLoop& frames) {
  FrameAnimation animation{{}, kFrameSeconds};
  // Both ends count, so 1 to 3 gives three pictures; a longer range stops after 100.
  for (int i = frames.first; i <= frames.last && i - frames.first < kMostFrames; ++i) {
    animation.frames.push_back(string::format(frames.pattern, {i}));
    if (!hasSpriteFrame(animation.frames.back())) return false;
  }
  if (animation.frames.empty()) return false;
  sprite.stopActions();
  sprite.setFrame(animation.frames[0]);
  sprite.run(repeatForever(animate(animation)));
  return true;
}
