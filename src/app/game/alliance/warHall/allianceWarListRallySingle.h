// A rally in the war hall: the side of the player's alliance above, the other side below, the
// target, and how long the present status lasts.
#pragma once

#include <string>

#include "app/game/alliance/warHall/allianceWarCitySingle.h"
#include "app/game/alliance/warHall/refreshThrottle.h"
#include "app/game/alliance/warHall/warListRow.h"
#include "app/game/alliance/warHall/warTargets.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/scrollView.h"

class allianceWarListRallySingle : public warListRow {
 public:
  // How a side that isn't a player's city is shown.
  struct Special {
    std::string name;
    std::string icon;
    double scale = 0;  // relative to the picture's own size; 0 fits it to the size of a head
    std::string frame;
    bool hasCount = false, hasHeads = false;
  };
  static std::optional<Special> specialOf(const Table& record);

  void initData(const Value& indexID, const List<MarchQueue>& queues, bool isFilter) override;
  void updateData(const Value& indexID, const List<MarchQueue>& queues, bool isFilter) override;
  void resetData() override;
  void onMessageListener() override;

 protected:
  // What a tap on the join button does: Open joins the rally, and First lets its leader invite
  // others. Full, Joined and Closed tell the player why they can't join.
  enum JoinState { None = 0, Open = 1, Full = 2, First = 3, Joined = 4, Closed = 5 };
  struct Side {
    Table record;
    Table members;     // the leader or the target's owner comes first
    int viewType = 0;  // gAWarViewMemberType
  };
  // The names of the nodes in one of the two halves.
  struct Half {
    const char *state, *name, *member, *head, *image, *frame;
  };

  void ctor(const Args& params) override;
  virtual void build();
  virtual void openTimeUp(double secondsPassed);
  virtual void btnClickCallBack();

  // Makes the rally's first march the one that the row shows. If there is none, stops the clock and
  // returns false.
  bool takeMain(const List<MarchQueue>& queues);
  void findTarget();
  void setTitle(const char* key, Color color);
  void showTop(const Side& side);
  void showBottom(const Side& side);
  void showQueue();
  void tick(const char* waitingKey, double xWithClose, double x);
  void setJoinBtnState();
  void showBlackWarnning(bool isShown);
  void showPictureBelow(const std::string& frame, const Ref<Node>& flag, double scale);
  void clearHeads();

  Value indexID;
  MarchQueue tableMainData;
  warTargets::Shown targetData;
  int attackType;  // the side that the player's alliance takes
  // ATTACKER for the leader while the rally isn't moving, DEFENDER for the player who is attacked,
  // and ALLY for others who can help the target. Otherwise NONE, even if the player has joined.
  int viewType;
  JoinState showPlus = Open;
  bool showClose = false, hasCapture = false, hasMyArmy = false, hideBtn = false;
  double massNum = 0, maxCount = 0;
  Child<Node> touch_{this, "Panel_touch"};
  Child<Text> state_{this, "Text_state"};
  Child<Node> close_{this, "Button_close"};

 private:
  bool showKingdomWarBuild(const Side& side, bool isTop);

  void initData(const Value& indexID);
  void buildDefence(const Table& attackers, const Table& defenders);
  void buildAttack(const Table& attackers, const Table& defenders, bool isHelp, Color color);
  void updateMassNum(const List<MarchQueue>& marches);
  void findSelf(const Table& members);
  void showHeads(const Table& members);
  void addHead(const Half& half, Node& holder, Point place, const Table& member);
  void addPicture(const Half& half, const Special& special, const Ref<Node>& flag);
  void tabCountDown();

  bool followsMap() const;
  void gotoTarget();
  void onJoinClick();
  void onPlusClick();
  void onAddArmy();

  Child<ScrollView> strip_{this, "ScrollView_head"};
  Child<Image> join_{this, "Image_join"};
  Handle<allianceWarCitySingle> target_;
  std::vector<Ref<Node>> heads_;
  RefreshThrottle throttle_;
  TimerId timer_ = 0, countDown_ = 0;
};
