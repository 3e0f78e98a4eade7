// A wheel over a list view: the item in the middle is the chosen one, those beside it are smaller
// and fainter, and come to the middle when they are tapped.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/listView.h"

class commonListView : public View {
 public:
  // Hears which item was chosen; indices count from 0.
  using Handler = Fn<void(Node& item, bool isScrolling, int index)>;

  ListView& list() const { return static_cast<ListView&>(node()); }
  void pushBackCustomItem(const Ref<Node>& item);
  void removeAllChildren();
  const std::vector<Node*>& getItems() const { return list().items(); }
  Node* getChildByTag(int tag) const { return node().childByTag(tag); }

  void jumpToItem(int index, Point inView = {0.5, 0.5}, Point inItem = {0.5, 0.5});
  void scrollTo(int index);
  // Chooses and shows it at once.
  void setCurSelectedIndex(int index);
  int getCurSelectedIndex() const { return selected_; }

  void setHandle(Handler handler) { handler_ = std::move(handler); }
  // A scroll has come to rest.
  void setEndHandle(Handler handler) { ended_ = std::move(handler); }
  void setScrollingEndHandle(Handler handler) { setEndHandle(std::move(handler)); }
  // Chooses already while it moves, not only at rest.
  void setQuickRefresh(bool isQuick) { isQuick_ = isQuick; }
  // How much smaller an item is that stands half a view away.
  void setDistanceMultiple(double share);
  void changeDistanceMultiple() { setDistanceMultiple(0); }
  void setMinOpacity(double opacity);
  void setShowNodeGray(bool isShown);
  void setIsSoundInit(bool isOn) { isPlaySound = isOn; }
  void setIsVoiceType(bool isVoice = true) { isVoice_ = isVoice; }

  bool isPlaySound = true;  // a click for each item that comes to the middle

 protected:
  void ctor(const Args& params) override;

 private:
  void look();
  void choose(int index, bool isScrolling);

  Handler handler_, ended_;
  int selected_ = -1;
  double shrinking_ = 0.3;
  double minOpacity_ = 120;
  bool isQuick_ = false;
  bool isGray_ = false;
  bool isVoice_ = false;
};
