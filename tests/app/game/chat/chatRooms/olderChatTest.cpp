// The older chat's rows, which have a store of their own.
#include "app/facade/chat/chatTest.h"
#include "app/facade/chat/older/chatData.h"
#include "app/game/chat/chatRooms/older/chatItemView.h"
#include "app/state/player/settingCtrl.h"
#include "engine/scene/stage.h"

namespace {

// The row under test is kept in row_, so a test can go on tapping and asking it after show() has
// returned.
class OlderChatTest : public ChatTest {
 protected:
  // Keys in more replace the defaults, so a test names just what differs from a plain text line by
  // another player.
  ChatRecord line(const Table& more) {
    ChatRecord record = Table{{"chatType", gChatTypeUI::kingdom},
                              {"dataType", gChatDataType::dataType_text},
                              {"align", 0},
                              {"playerId", 1200142},
                              {"imageId", 12},
                              {"nickName", "Ragnhild"},
                              {"content", "Hello"},
                              {"time", "11-14 20:00"}};
    record.table.merge(more);
    return record;
  }
  // The record gets its row before initWithData() lays the row out, and the short step lets that
  // take effect before heights are read. row_ holds the latest row alone, while earlier ones stay
  // children of the scene until a test removes them.
  chatItemView& show(ChatRecord record) {
    row_ = createView<chatItemView>();
    Stage::get().scene()->addChild(row_.node(), 1000);
    row_->node().setPosition(20, 300);
    record.itemNode(row_.get());
    row_->initWithData(record);
    step(0.1);
    return *row_;
  }
  Handle<chatItemView> row_;
};

}  // namespace

TEST_F(OlderChatTest, ARowIsAsHighAsItsBoxAndItsCrown) {
  EXPECT_EQ(show(line({})).getItemHeight(), 105);
  // The 300 letters without a space must wrap inside a word. This height is the base for the
  // king's row below, whose text is the same, so the difference of 50 is the crown's alone.
  const double plain = show(line({{"content", std::string(300, 'a') + " b"}})).getItemHeight();
  EXPECT_GT(plain, 105);
  EXPECT_EQ(
      show(line({{"content", std::string(300, 'a') + " b"}, {"isKing", true}})).getItemHeight(),
      plain + 50);
  Table packet{{"dataType", gChatDataType::dataType_red_packet}, {"isKing", true}};
  EXPECT_EQ(show(line(packet)).getItemHeight(), 105) << "a king's packet has no crown";
  Table day{{"dataType", gChatDataType::dataType_date}, {"date", "2023-11-14"}};
  EXPECT_EQ(show(line(day)).getItemHeight(), 90);
  EXPECT_TRUE(reads("2023-11-14"));
}

TEST_F(OlderChatTest, AMessageThatFailedIsSentAgainInTheSameKindOfChat) {
  for (int dataType : {gChatDataType::dataType_text, gChatDataType::dataType_emotion}) {
    const std::string content = dataType == gChatDataType::dataType_text ? "Any news?" : "3";
    ChatRecord mail = line({{"chatType", gChatTypeUI::mail},
                            {"dataType", dataType},
                            {"content", content},
                            {"isSelf", true},
                            {"chatIndex", 4},
                            {"otherData", Table{{"target", 1200273}}}});
    // The status is set before the row is built, as the warning button tapped below belongs to a
    // line that failed.
    chatData::setStatus(mail, gChatNetStatus::warn_sending);
    show(mail);
    // Drops what was sent so far, so that the single message counted below comes from the tap.
    forget();
    tap(*row_->node().find("btnWarning"));
    step(0.5);
    tap("Confirm");
    step(0.5);
    auto got = sent("MESSAGE_CHAT_SERVER_NEW_MESSAGE");
    ASSERT_EQ(got.size(), 1u);
    Value data = got[0]["data"][1]["property"]["data"];
    EXPECT_EQ(data["content"].text(), content);
    EXPECT_EQ(data["chatIndex"].integer(), 4) << "by which the server's copy settles the line";
    step(6);
    // The text's row leaves the scene before the emotion's round begins.
    row_->node().removeFromParent();
  }
}

TEST_F(OlderChatTest, ATranslationComesAndGoes) {
  // Keyed by the language the player has set, so the row finds the text whatever that setting is.
  Table texts{{Key(module<settingCtrl>().getTranslateLanguage()), Table{{"text", "Hi"}}}};
  ChatRecord record =
      line({{"isShowTranslate", false}, {"translation", Table{{"sl", "de"}, {"tText", texts}}}});
  chatItemView& row = show(record);
  forget();
  row.toggleTranslate();
  // show() took the record by value, yet the row's change is seen in this one, because copies
  // share their table.
  EXPECT_TRUE(record.isShowTranslate().isTrue());
  EXPECT_TRUE(reads("Hi"));
  row.toggleTranslate(true);
  EXPECT_TRUE(reads("Hello"));
  // Of the two toggles just one asks the list to lay itself out anew.
  EXPECT_EQ(sent("MESSAGE_CHAT_UPDATE_SCROLLVIEW").size(), 1u);
}
