/*
 * Makes up chat records so that cells can be shown without real messages. Each kind of cell has a
 * function that sets the fields it needs, and `getGroupNodeData` picks among them by node type and
 * adds what a whole row has in common. The texts mix short and long lines, scripts that run left
 * to right and right to left, links, inline pictures and an animation. Sizes, levels and
 * decorations are partly random, so two runs seldom look alike. Records share their table when
 * copied, and `dressUp` relies on this to change the caller's record.
 */
#include "app/game/chat/chatRooms/chatTestSamples.h"

#include <algorithm>
#include <vector>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/game/chat/chatRooms/cells/chatMeasures.h"
#include "app/state/chat/chatSkinRead.h"
#include "engine/base/log.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

namespace chatTestSamples {
namespace {

constexpr const char* kTime = "2019-08-06 12:24:36";

// The name is given twice: as the link's name and as its `custom` value.
Table link(const char* color, const char* name) {
  return {{"color", color}, {"u", true}, {"c", true}, {"name", name}, {"custom", name}};
}

// The number gets a style of its own, and `__default` colours the rest of the sentence.
std::string richLine() {
  return i18n_html("item_des_300401", {{"num", 500}},
                   {{"num", Table{{"color", "#ffeebb"}, {"u", true}, {"i", true}}},
                    {"__default", Table{{"color", "#ffffff"}}}});
}

const std::vector<std::string>& initArrTexts() {
  // Built once, at the first call. The translated entries therefore keep the language that was set
  // at that time.
  static const std::vector<std::string> texts{
      "Hello",
      "Good morning \U0001F600",
      "The barracks trains infantry. Each of its levels opens stronger soldiers, and a larger "
      "barracks trains more of them at a time.",
      "Wall",
      "你好",
      "城墙保护着城市，升级城墙可以提高城防值。",
      "مرحبا",
      "تقوم الثكنات بتدريب المشاة. كل مستوى جديد يفتح جنودًا أقوى ويزيد عدد من يتم تدريبهم في كل "
      "مرة.",
      "Watchtower",
      "برج المراقبة",
      "The market sends resources to other members of the alliance. A higher level takes less of "
      "them on the way.",
      "Who comes along to the eastern bridge tonight? We march as soon as the last troops are "
      "back.",
      "مستشفى",
      i18n_html("item_des_600103", {{"num", 2}},
                {{"num", Table{{"color", "#ff0000"}, {"u", true}, {"i", true}}},
                 {"__default", Table{{"color", "#ffffff"}}}}),
      "获得了" + VornDWrapHtmlTagByStyle(100, Table{{"color", "#00ff00"}}) + "个金币",
      i18n_html("common_text_2138", {{"build", "(212,480)"}}, {{"build", link("#00ee00", "pos")}}),
      richLine(),
      richLine() + "مرحبا بكم" +
          VornDWrapReplaceTag({{"param", "#emoj_seal_1.png"},
                               {"custom", "Sprite"},
                               {"width", 26},
                               {"height", 42},
                               {"offsety", 20}}) +
          "abc" + VornDWrapHtmlTagByStyle("تحالف", link("#80ee80", "one")) + "0123456789" +
          VornDWrapHtmlTagByStyle("مملكة", link("#00eeee", "two")),
      "农民" +
          VornDWrapReplaceTag(
              {{"param", urlEncode(json::write(
                             Table{{"file", "nongmin_%02d.png"}, {"astart", 1}, {"aend", 8}}))},
               {"custom", "Animation"},
               {"width", 42},
               {"height", 40},
               {"offsety", 20},
               {"scale", 1},
               {"offsetcy", 15}}) +
          VornDWrapHtmlTagByStyle("正在工作", Table{{"color", "#858e52"}}),
      "The hospital heals the wounded."};
  return texts;
}

std::string textOf(int bubbleId) {
  const std::vector<std::string>& texts = initArrTexts();
  // Ids count from 1, so skin 3 always shows the third text, about the barracks. The list has 20
  // texts, and a higher id, such as 25, gets a random one each time.
  const int place = bubbleId <= int(texts.size()) ? bubbleId : int(Random::whole(1, texts.size()));
  return texts[place - 1];
}

ChatRecord withText(int bubbleId) {
  ChatRecord record;
  record.bubbleId(bubbleId);
  // Set for plain texts, too, since the list mixes them with texts that contain markup.
  record.table.set("isHtml", true);
  record.text(textOf(bubbleId));
  record.bottomText(kTime);
  // The tip belongs to the measures kept for the record and not to its table.
  ChatMeasures::of(record).bottomTextTip = "Tip";
  return record;
}

}  // namespace

// Gives true in half of the calls on average. Each call draws anew, so two calls in a row are
// independent.
bool evenOdds() { return Random::whole(0, 1) == 1; }

ChatRecord getBubbleData(int bubbleId) {
  auto size = [](int leastWidth, int mostWidth, int leastHeight, int mostHeight) {
    return Size{double(Random::whole(leastWidth, mostWidth)),
                double(Random::whole(leastHeight, mostHeight))};
  };
  ChatRecord record;
  record.bubbleId(bubbleId);
  // A reference to the record's own measures, so the sizes set below stay with the record that is
  // returned.
  ChatMeasures& measures = ChatMeasures::of(record);
  measures.contentSize = size(25, 300, 20, 100);
  if (evenOdds()) measures.bottomSize = size(100, 250, 20, 30);
  // A tip needs a bottom line beside it. Half of the bubbles have such a line and half of those a
  // tip, so about one in four shows both. The tip takes the line's height.
  if (measures.bottomSize.height > 0 && evenOdds()) {
    measures.bottomTipSize = {50, measures.bottomSize.height};
    measures.bottomSepw = 10;
  }
  // The size is drawn at random, so the log tells which one each bubble got.
  logNote("bubble " + std::to_string(bubbleId) + ": " +
          std::to_string(int(measures.contentSize->width)) + " x " +
          std::to_string(int(measures.contentSize->height)));
  return record;
}

ChatRecord getTextNodeData(int bubbleId) { return withText(bubbleId); }
ChatRecord getOneRedPacketData(int bubbleId) { return withText(bubbleId); }

ChatRecord getOneEmotionData(int bubbleId) {
  ChatRecord record;
  record.bubbleId(bubbleId);
  record.table.set("imgwidth", 118);
  record.table.set("imgheight", 118);
  record.packetId("chat_face");
  record.emoticonId("1");
  record.bottomText(kTime);
  return record;
}

ChatRecord getOneAudioData(int bubbleId) {
  ChatRecord record;
  record.bubbleId(bubbleId);
  record.audioId("xx");
  // A length from 1 to 60, so the cells show both short and long recordings.
  record.audioLen(double(Random::whole(1, 60)));
  record.bottomText(kTime);
  return record;
}

ChatRecord getHeadData() {
  ChatRecord record;
  record.headWearId(1);
  record.avatarFrameId(1);
  record.imageId(1402);
  record.imgPlayer("head_m_003.png");
  record.chatType(0);
  record.alv(3);
  return record;
}

ChatRecord getNameData() {
  ChatRecord record;
  record.name("(ABC)Player0123456789");
  record.kid(3);
  return record;
}

ChatRecord getDateData() {
  ChatRecord record;
  record.date(kTime);
  return record;
}

ChatRecord getSysTipData() {
  ChatRecord record;
  std::string tip;
  // Six times 30 characters make a tip of 180, long enough to try how the cell breaks its lines.
  for (int i = 0; i < 6; ++i) tip += "You are doing this too often. ";
  record.content(tip);
  return record;
}

ChatRecord getGroupNodeData(const ChatRecord& wanted) {
  using namespace gChatNodeType;
  ChatRecord record;
  switch (wanted.nodeType()) {
    case group_text:
    // System texts in a group use the same sample as ordinary ones. Only the node type set at the
    // end tells them apart.
    case group_sys_text:
      record = getTextNodeData(wanted.bubbleId());
      break;
    case group_emoticon:
      record = getOneEmotionData(wanted.bubbleId());
      break;
    case group_audio:
      record = getOneAudioData(wanted.bubbleId());
      break;
    case group_red_packet:
      record = getOneRedPacketData(wanted.bubbleId());
      break;
    case date:
      record = getDateData();
      break;
    case systip:
      record = getSysTipData();
      break;
    default:
      // An unknown type is only logged. The caller still gets a record, with a name, a kingdom
      // field and that type but no content.
      logNote("type error " + std::to_string(wanted.nodeType()));
  }
  // These fields are set after the switch, because each case replaces the whole record and would
  // drop them.
  record.name(getNameData().name());
  record.kid(3);
  record.nodeType(wanted.nodeType());
  return record;
}

// The record is passed by value, but the copy shares its table with the caller's, so the changes
// are seen there.
void dressUp(ChatRecord record) {
  record.isVip(evenOdds());
  // The level is set only along with the rank, so a record without the rank gets none from here.
  if (record.isVip()) record.vipLv(double(Random::whole(1, 25)));
  record.isGM(evenOdds());
  // In the other half of the cases, the record keeps the head wear it had, if it had one.
  if (evenOdds()) record.headWearId(int(Random::whole(1, 3)));
  const std::vector<int> frames = chatSkinRead::avatarframe_cfg();
  // The index runs from 0 to the size minus 1, so the configuration has to list at least one
  // frame.
  if (evenOdds()) record.avatarFrameId(frames[Random::whole(0, frames.size() - 1)]);
  record.alv(double(Random::whole(1, 5)));
}

}  // namespace chatTestSamples
