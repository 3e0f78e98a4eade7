/*
 * Shows one still picture in place of an animated figure and keeps only the names of the
 * animations on numbered tracks. Setting an animation starts a timer without delay that passes the
 * name to the complete handler. Attachments are further child sprites, found again by their slot's
 * name.
 */
#include "engine/effects/skeleton.h"

#include "engine/layout/layoutKind.h"

namespace {

const char* const kPicture = "picture";

// "spine/guide/shouzhi/shouzhi.skel" gives "shouzhi". The name ends at its first dot, so
// "a/b.c.skel" gives "b".
std::string_view baseName(std::string_view file) {
  file.remove_prefix(file.find_last_of('/') + 1);  // removes nothing when there is no slash
  return file.substr(0, file.find('.'));
}

}  // namespace

Skeleton::Skeleton(std::string_view file, double scale) {
  setScale(scale);
  add(make<Sprite>(std::string(baseName(file)) + ".png"))->setName(kPicture);
}

void Skeleton::setAnimation(int track, std::string_view name, bool isLooped) {
  if (track < 0) return;
  // Setting track 2 first makes three tracks, and the two before it have empty names.
  if (std::size_t(track) >= tracks_.size()) tracks_.resize(std::size_t(track) + 1);
  // Otherwise the replaced animation would still report its end.
  cancel(tracks_[track].end);
  TimerId end = after(0, [this, name = std::string(name)] { completeHandler_(name); });
  tracks_[track] = {std::string(name), end};
}

std::string Skeleton::animation(int track) const {
  bool isKnown = track >= 0 && std::size_t(track) < tracks_.size();
  return isKnown ? tracks_[track].animation : std::string();
}

void Skeleton::setAttachment(std::string_view slot, std::string_view frame) {
  // Slots share their names with the main picture: the slot "picture" replaces that one.
  auto* shown = dynamic_cast<Sprite*>(child(slot));
  if (!shown) {
    shown = add(make<Sprite>());
    shown->setName(slot);
  }
  shown->setFrame(frame);
}

// Null when the skeleton was made without a file, so callers must check.
Sprite* Skeleton::picture() const { return dynamic_cast<Sprite*>(child(kPicture)); }

void Skeleton::setFlipped(bool x, bool y) {
  if (Sprite* shown = picture()) shown->setFlipped(x, y);
}

void Skeleton::setBlend(Blend blend) {
  if (Sprite* shown = picture()) shown->setBlend(blend);
}

LAYOUT_KIND(Skeleton, "skeleton spine", [](LayoutLine& line) {
  Ref<Skeleton> skeleton = make<Skeleton>(line.word("file"));
  if (line.has("animation")) skeleton->setAnimation(0, line.word("animation"), true);
  return skeleton;
});
