// Merges gems into a gem of the next level: either gems of the bag, or a gem in its hole together
// with gems of the bag.
#pragma once

#include <vector>

#include "app/common/nodes/freshOffer.h"
#include "app/common/panels/basePanel.h"
#include "app/game/items/warGem/gemHole.h"
#include "app/game/items/warGem/wargemCompositeListSingle.h"
#include "app/game/items/warGem/wargemCompositeSingle.h"
#include "engine/layout/timeline.h"
#include "engine/widgets/scrollView.h"

class wargemCompositeView : public basePanel {
 public:
  // `data`: the gem. If it is in a hole, also `true` and the hole's GemHoleRecord.
  void initData(const Args& data) override;
  void onMessageListener() override;
  void onEnterPanel() override;

 protected:
  void ctor(const Args& params) override;
  virtual void initPointAndSize();
  virtual void enterAction(double delay);
  virtual void onMsgRsp();  // called after a successful merge
  virtual void addMergeEffect();
  virtual int stripLength() const;
  virtual double stripY() const { return 0; }

  Ref<Timeline> playMerge();
  void turnIn(Node& part, double delay);
  void refreshMerged();

  std::vector<Handle<wargemCompositeSingle>> slots_;  // right, top, left, bottom
  bool canPlayMergeAni = true;

 private:
  struct Material {
    int id = 0, needed = 0;
    double owned = 0;
  };

  bool isWaiting() const;
  void initBtnStatus();
  void initScroll(int gemId);
  void setToMid(int gemId);
  void setMaterialItemInfo(const std::vector<Material>& materials);
  void setBaseItemInfo();
  void updateScroll();
  bool itemClickCallBack(int gemId, int level, wargemCompositeListSingle& cell);
  void btnClickCallBack(bool mergesAll);
  void answered(const Table& reply);
  void bagChanged();
  void showNow();  // shows the gem as it is now, or closes the screen if its hole is empty

  Child<ScrollView> strip_{this, "ScrollView_strip"};
  Child<Button> merge_{this, "Button_compound"};
  Child<Button> mergeAll_{this, "Button_compoundAll"};
  Child<Text> hint_{this, "Text_hint"};
  std::vector<Handle<wargemCompositeListSingle>> cells_;  // by level, from 1
  wargemCompositeListSingle* selected_ = nullptr;
  int curMid = 0, toMid = 0;
  bool inlay = false, enable = false;
  GemHoleRecord otherData;
  Request merging_;
  std::optional<Point> savedOffset_;
  FreshOffer nextLevel_;  // the offer for the next level of a gem in a hole
};
