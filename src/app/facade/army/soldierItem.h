// The icon of a soldier or trap. The names of the nodes in its layout say which parts to show, and
// in which look: "Sprite_bg_3" is the background in its third look.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "app/state/city/armyCtrl.h"

class soldierItem : public baseView {
 public:
  // `specialInfo` is the result of armyCtrl::getArmySpecialInfo.
  void initData(ArmyId armyId, const std::optional<ArmySpecialInfo>& specialInfo = {});
  // The node that shows a part, by its plain name; null where the layout has none.
  Node* getMember(std::string_view name) const;
  void setMemberDoAction(std::string_view name, const Fn<void(Node& member)>& action);
  void setMemberVisible(std::string_view name, bool isVisible);
  // Does nothing if the layout has no "Button_click". Touches also reach the nodes below.
  void setClickEventListener(Fn<void()> handler);
  void setGray(bool isGray);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  struct Part;
  struct Member {
    const Part* part;
    Ref<Node> node;
    int look;  // 0 if the node's name has no number
  };
  static const Part kParts[];

  void fillPicture(Node& member, int look);
  void fillBackground(Node& member, int look);
  void fillFrame(Node& member, int look);
  void fillLevel(Node& member, int look);
  void fillName(Node& member, int look);
  void fillStar(Node& member, int look);

  std::vector<Member> members_;
  Value armyId_;
  std::optional<ArmySpecialInfo> specialInfo_;
  Color nameColor_;
  bool isGray_ = false;
};
