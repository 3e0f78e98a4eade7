// A list of the languages that an alliance can speak, to choose one from.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/eventTable.h"
#include "engine/widgets/scrollView.h"

struct LanguageChoice : Record {
  RECORD(LanguageChoice)
  FIELD(int, curLanguage)  // gLanguage
  FIELD(Function, selectHandle)
};

class allianceSeleteLanguageNode : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& choice) override;

 private:
  Table getLanguageList() const;
  void initScroll();
  void refreshSingle(Node& cell, int language);

  Child<ScrollView> scroll_{this, "Top_Size_ScrollView"};
  Child<Node> template_{this, "Node_clone"};

  Ref<eventTable> languages_;
  int curLanguage_ = 0;
  Function selectHandle_;
};
