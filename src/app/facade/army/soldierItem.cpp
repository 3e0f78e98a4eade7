/*
 * Draws the icon of a soldier or trap with whichever parts the layout has. ctor looks for each
 * entry of kParts and keeps the nodes it finds, with their looks, in members_. initData stores the
 * unit and runs the fill method of each member; getMember and setGray go through the same list, so
 * a part that the layout lacks is skipped there too.
 */
#include "app/facade/army/soldierItem.h"

#include <string>

#include "app/common/effects/grayNodes.h"
#include "app/common/language/mirroring.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "engine/layout/layout.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"

VIEW_CLASS(soldierItem);
VIEW_OPERATION(soldierItem, initData);
VIEW_SAMPLE(soldierItem, [] { return Args{405}; });

// A part of the icon, and how many numbered looks it has besides the plain one.
struct soldierItem::Part {
  std::string_view name;
  int looks;
  void (soldierItem::*fill)(Node& member, int look);
};
const soldierItem::Part soldierItem::kParts[] = {
    {"Sprite_icon", 2, &soldierItem::fillPicture}, {"Sprite_bg", 5, &soldierItem::fillBackground},
    {"Sprite_frame", 3, &soldierItem::fillFrame},  {"Sprite_lv", 2, &soldierItem::fillLevel},
    {"Text_name", 0, &soldierItem::fillName},      {"Sprite_star", 0, &soldierItem::fillStar},
};

namespace {

// The background for a level, or the one for level 1 if that level has none.
template <class Backgrounds>
std::string_view ofLevel(const Backgrounds& backgrounds, int level) {
  // The fallback is entry 1, so each table passed in needs one.
  const std::string_view* own = backgrounds.find(level);
  return own ? *own : backgrounds[1];
}

}  // namespace

Ref<Node> soldierItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("soldierItem1");
}

void soldierItem::ctor(const Args& params) {
  for (const Part& part : kParts) {
    const std::string name(part.name);
    // The plain name is tried first, then _1, _2 and so on up to the first hit: with only
    // "Sprite_bg_3" in the layout, look ends at 3. If a layout has two looks of one part, just the
    // lower one is filled.
    Node* found = node().find(name);
    int look = 0;
    while (!found && look < part.looks) found = node().find(name + "_" + std::to_string(++look));
    if (found) members_.push_back({&part, Ref<Node>(found), look});
  }
  // Read before any greying, as setGray(false) puts this colour back. The cast gives null if the
  // layout has no name.
  if (auto* name = dynamic_cast<Text*>(getMember("Text_name"))) nameColor_ = name->textColor();
  if (params[0].isNumber()) initData(params[0]);
}

void soldierItem::initData(ArmyId armyId, const std::optional<ArmySpecialInfo>& specialInfo) {
  armyId_ = armyId;
  specialInfo_ = specialInfo;
  for (const Member& member : members_) (this->*member.part->fill)(*member.node, member.look);
}

Node* soldierItem::getMember(std::string_view name) const {
  for (const Member& member : members_)
    if (member.part->name == name) return member.node.get();
  return nullptr;
}

void soldierItem::setMemberDoAction(std::string_view name, const Fn<void(Node&)>& action) {
  if (Node* member = getMember(name)) action(*member);
}

void soldierItem::setMemberVisible(std::string_view name, bool isVisible) {
  if (Node* member = getMember(name)) member->setVisible(isVisible);
}

void soldierItem::setClickEventListener(Fn<void()> handler) {
  Node* area = node().find("Button_click");
  if (!area) return;
  area->setTouchEnabled(true);
  area->setSwallowsTouches(false);
  area->onClick(std::move(handler));
}

// ---- parts of the cell

void soldierItem::fillPicture(Node& member, int look) {
  member.showFrame(look == 2 ? armyDesRead::getIcon(armyId_) : armyDesRead::getAvatarPic(armyId_));
}

void soldierItem::fillBackground(Node& member, int look) {
  const int level = armyLogic::getArmyOrTrapLv(armyId_);
  // Looks 0, 1 and 4 have one fixed picture each; 2, 3 and 5 depend on the level.
  switch (look) {
    case 2:
      return void(member.showFrame(ofLevel(gArmySpeicalBg2, level)));
    case 3:
      return void(member.showFrame(ofLevel(gArmySpeicalBg3, level)));
    case 4:
      return void(member.showFrame("soldier_item_bg_4.png"));
    case 5:
      // Grey asks for level 0, which gives that entry or, if there is none, the one for level 1.
      return void(member.showFrame(ofLevel(gArmySpeicalBg5, isGray_ ? 0 : level)));
    default:
      member.showFrame("soldier_item_bg_1.png");
  }
}

void soldierItem::fillFrame(Node& member, int look) {
  // Looks 0 and 1 show a frame for every unit; 2 and 3 appear only with special info. A special
  // unit in look 3 takes soldier_item_frame_special_3.png.
  const bool isPlain = look < 2;
  member.setVisible(isPlain || specialInfo_);
  member.showFrame(specialInfo_ ? "soldier_item_frame_special_" + std::to_string(look) + ".png"
                                : "soldier_item_frame_1.png");
}

void soldierItem::fillLevel(Node& member, int look) {
  if (look == 2) return void(member.showFrame(armyDesRead::getLvImg(armyId_)));
  const std::string level = std::to_string(armyLogic::getArmyOrTrapLv(armyId_));
  // Level 4 gives soldier_level_4.png, or soldier_level_a4.png when VornDFIsRA() is true.
  member.showFrame((VornDFIsRA() ? "soldier_level_a" : "soldier_level_") + level + ".png");
}

void soldierItem::fillName(Node& member, int) {
  static_cast<Text&>(member).setText(armyDesRead::getName(armyId_, specialInfo_.has_value()));
}

void soldierItem::fillStar(Node& member, int) {
  member.setVisible(specialInfo_.has_value());
  if (specialInfo_)
    member.showFrame("soldier_star_" + std::to_string(specialInfo_->getStar()) + ".png");
}

void soldierItem::setGray(bool isGray) {
  isGray_ = isGray;
  for (const Member& member : members_) {
    // This background turns grey by a change of picture instead of the grey effect. Filling it
    // reads armyId_, so initData has to run first.
    if (member.part->name == "Sprite_bg" && member.look == 5) {
      fillBackground(*member.node, member.look);
    } else if (member.part->name == "Text_name" && !isGray) {
      // The effect comes off first and the colour kept by ctor is set last, so that colour is what
      // remains.
      VornDSetNodeGray(member.node.get(), false);
      static_cast<Text&>(*member.node).setTextColor(nameColor_);
    } else {
      VornDSetNodeGray(member.node.get(), isGray);
    }
  }
}
