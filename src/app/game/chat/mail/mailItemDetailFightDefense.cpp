// The server's record of the course of a battle, for testers.
#include "app/common/dialogs/commonPromptBox.h"
#include "app/common/language/mirroring.h"

// Turns the prompt box into a plain text page: both initData and the view operation pass the
// fightDetail text on as the box's message.
class mailItemDetailFightDefense : public commonPromptBox {
 public:
  void initData(const Args& data) override { initWithFightDetail(data[0].table()); }

  // {fightDetail}
  void initWithFightDetail(const Table& record) {
    // The class name is needed here: a plain initData would mean the override above, which leads
    // straight back into this method.
    commonPromptBox::initData(
        MsgBoxContent{.msg = record["fightDetail"].text(), .align = Align(VornDFLabelR())});
  }
};

VIEW_CLASS(mailItemDetailFightDefense, .layout = "commonPromptBox");
VIEW_OPERATION(mailItemDetailFightDefense, initWithFightDetail);
VIEW_SAMPLE(mailItemDetailFightDefense, [] {
  return Args{Table{{"fightDetail", "Round 1: 120 against 95\nRound 2: 104 against 61"}}};
});
