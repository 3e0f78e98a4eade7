#include "app/facade/players/vipBadges.h"

#include <algorithm>

#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/player/vipLocalData.h"

namespace {

constexpr int kMostDigits = 2;
constexpr int kWordTag = 3;

int known(int lv) { return std::clamp(lv, VIP_MIN_LV, VIP_MAX_LV); }

}  // namespace

Ref<Image> VornDSetVipImage(int vipLv, Image* vipImage) {
  double scale = gzym() ? 0.6 : 0.4;
  std::string badge = vipLocalData::getVipSprite(known(vipLv));
  if (vipImage) {
    auto* level = dynamic_cast<Image*>(vipImage->child("img_vip_num_lv"));
    if (!level) return Ref<Image>(vipImage);
    level->setFrame(badge);
    vipImage->setSize({level->width() * scale, level->height() * scale});
    return Ref<Image>(vipImage);
  }
  auto made = make<Image>("common_transparent.png");
  auto level = make<Image>(badge);
  level->setName("img_vip_num_lv");
  level->setAnchor(0, 0);
  level->setScale(scale);
  level->setPosition(0, 4);
  made->setSize({level->width() * scale, level->height() * scale});
  made->addChild(level);
  return made;
}

Ref<Node> VornDSetVipNode(int vipLv, Node* vipNode) {
  Ref<Node> node(vipNode);
  auto add = [&](const std::string& frame, const std::string& name, int tag) {
    auto sprite = make<Sprite>(frame);
    sprite->setName(name);
    sprite->setTag(tag);
    sprite->setAnchor(0, 0);
    node->addChild(sprite);
  };
  if (!node) {
    node = make<Node>("vip_node");
    add("#zym_liangtian_ziti_vip.png", "vip_image", kWordTag);
  }
  std::vector<std::string> digits = vipLocalData::getVipSpriteZYM(known(vipLv));
  for (int i = 1; i <= kMostDigits; ++i) {
    Node* digit = node->childByTag(i);
    bool isNeeded = i <= int(digits.size());
    if (digit) digit->setVisible(isNeeded);
    if (!isNeeded) continue;
    const std::string& frame = digits[std::size_t(i) - 1];
    if (digit) {
      digit->showFrame(frame);
    } else {
      add(frame, "vip_num" + std::to_string(i), i);
    }
  }
  return node;
}
