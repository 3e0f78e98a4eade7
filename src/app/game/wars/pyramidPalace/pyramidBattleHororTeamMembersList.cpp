// All members of an alliance's team in a past season.
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/game/wars/pyramidPalace/palaceParts.h"

// Clones its rows from one hidden template and lets the list reuse them. initData serves for
// opening and for refreshing: the detail panel calls it again when the members arrive.
class pyramidBattleHororTeamMembersList : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Hall_of_Fame_text_08"));
    template_->setVisible(false);
  }

  void initData(const Args& data) override {
    const Table members = data[0].table();
    node().at("Text_No_Data_Tip").setVisible(members.isEmpty());
    // The list is built once. Later calls only swap its members and keep the callback and row size
    // from the first.
    if (list_) return list_->setList(members);
    Node& scroll = node().at("ScrollView_Members");
    list_ = createView<dynamicScroll>(&scroll);
    list_->init(members,
                [this](int index, const Value& member, Node* reused) {
                  return createSingle(index, member, reused);
                },
                {scroll.width(), template_->height()});
  }

 private:
  Ref<Node> createSingle(int index, const PalacePlayer& member, Node* reused) {
    // A null `reused` asks for a new row. A reused one still shows another member, so everything
    // that differs between rows is set below in both cases.
    Ref<Node> row(reused);
    if (!row) row = template_->clone();
    row->setVisible(true);
    showPlayer(*row, member);
    setChildText(*row, "Text_Combat", thousandsText(member.combat()));
    // Even rows show the background and odd ones hide it. Both are set because a reused row can
    // change from one to the other.
    row->at("Panel_Bg").setVisible(index % 2 == 0);
    return row;
  }

  Handle<dynamicScroll> list_;
  Child<Node> template_{this, "Panel_Template"};
};

VIEW_CLASS(pyramidBattleHororTeamMembersList);
VIEW_SAMPLE(pyramidBattleHororTeamMembersList, [] {
  Table members;
  for (int i = 1; i <= 12; ++i)
    members.push(Table{{"uid", 1200000 + i},
                       {"nickName", "Walker of the Dunes " + std::to_string(i)},
                       {"imageId", i},
                       {"combat", 41250300 - 1820400 * i}});
  return Args{members, 3};
});
VIEW_PHASE(pyramidBattleHororTeamMembersList, empty, [] { return Args{Table(), 3}; });
