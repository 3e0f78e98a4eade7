/*
 * Builds a flag node from an animation layout, picks the emblem's picture by number and can tint
 * the cloth or leave only a gray emblem.
 */
#include "app/common/widgets/allianceFlag.h"

#include "app/common/nodes/layoutTimelines.h"
#include "app/common/strings/utilText.h"
#include "engine/pictures/sprite.h"

Ref<Node> VornDGetAllianceFlagByFid(int fid, bool isGray, std::optional<Color> colour) {
  Ref<Node> flag = VornDCreatAnimation("allianceFlagNode").node;
  Image* emblem = &flag->at<Image>("Image_flag");
  // A `fid` of 7 gives "alliance_flag_07.png".
  emblem->setFrame(string::format("alliance_flag_%02d.png", {fid}));
  if (colour) flag->at("Image_cloth").setColor(*colour);
  if (!isGray) return flag;
  for (const Ref<Node>& child : flag->children()) child->setVisible(child == emblem);
  emblem->setGray(true);
  return flag;
}
