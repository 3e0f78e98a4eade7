/*
 * Turns an image id into the file name of a head, bust or whole portrait, and tells the game's own
 * avatars from others. The file names come from one formatter, which relies on one range check, so
 * an id is accepted or replaced by the default in the same way for each kind of picture.
 */
#include "app/state/player/lordLocalData.h"

#include <algorithm>
#include <cstdio>

#include "engine/pictures/sprite.h"

namespace {

constexpr int kPortraits = 12;
// The addresses of the game's own avatars contain this.
constexpr std::string_view kSystemAvatars = "/system/";

int portraitOf(const Value& imageId) {
  // Numbers and text are both read as a number. A value of another type counts as 0, which lies
  // outside the range.
  int id = imageId.isNumber() || imageId.isText() ? int(imageId.num()) : 0;
  return id >= 1 && id <= kPortraits ? id : 0;
}

std::string picture(const char* format, const Value& imageId) {
  char name[40];
  // 0 stands for "no such portrait" and is raised to 1 here, so ids 0 and 13 both give
  // "head_m_001.png", while 7 gives "head_m_007.png".
  std::snprintf(name, sizeof name, format, std::max(1, portraitOf(imageId)));
  return name;
}

}  // namespace

std::string lordLocalData::getHead(const Value& imageId) {
  return picture("head_m_%03d.png", imageId);
}
std::string lordLocalData::getHeadByIndex(const Value& index) { return getHead(index); }
std::string lordLocalData::getBust(const Value& imageId) {
  return picture("bust_m_%03d.png", imageId);
}
std::string lordLocalData::getPortrait(const Value& imageId) {
  return picture("portrait_m_%03d.png", imageId);
}

Ref<Node> lordLocalData::getSpineAnimationNode(const Value& imageId, const Ref<Node>& parent) {
  auto figure = make<Sprite>(getPortrait(imageId));
  figure->setName("lordFigure");
  if (parent) parent->addChild(figure);
  return figure;
}

// Tests the 0 before it is raised to the default, so an unknown id isn't taken for portrait 1.
bool lordLocalData::getIsSystemAvatar(const Value& avatar) { return portraitOf(avatar) != 0; }
bool lordLocalData::getIsSystemAvatar2(std::string_view url) {
  return url.find(kSystemAvatars) != url.npos;
}
