#include "app/common/widgets/allianceFlag.h"

#include "app/common/nodes/layoutTimelines.h"
#include "app/common/strings/utilText.h"
#include "engine/pictures/sprite.h"

Ref<Node> VornDGetAllianceFlagByFid(int fid, bool isGray) {
  Ref<Node> flag = VornDCreatAnimation("allianceFlagNode").node;
  Image* cloth = &flag->at<Image>("Image_flag");
  cloth->setFrame(string::format("alliance_flag_%02d.png", {fid}));
  if (!isGray) return flag;
  for (const Ref<Node>& child : flag->children()) child->setVisible(child == cloth);
  cloth->setGray(true);
  return flag;
}
