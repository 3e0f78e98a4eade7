// Announces members' deeds in the alliance's chat. Waits a moment, so that lines written during the
// player's absence come first.

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/realm/alliance/tellAllies.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/chat/speaking.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/base/records.h"

namespace {

constexpr double kNews = 3600;  // seconds; older deeds no longer concern a player who returns

const FeatureEntry<AlliesAreTold> crier({[](long long uid, const Table& card) {
  if (ItIsStill::ago() > kNews) return;
  Table content{{"textType", gChatTextType::text_custom}};
  content.merge(card);
  const double now = serviceFunctions::systemTime() + ItIsStill::ago();
  Table chat = records("chat");
  if (!chat["deeds"].isTable()) chat.set("deeds", Table());
  chat["deeds"].table().push(Table{{"uid", uid}, {"time", now}, {"content", content}});
}});

const FeatureEntry<Clockwork> telling({[](double before, double now) {
  Table deeds = records("chat")["deeds"].table();
  while (deeds.size() > 0 && deeds[1]["time"].num() <= before) {
    const Table deed = deeds[1].table();
    deeds.remove(1);
    if (now - deed["time"].num() > kNews) continue;
    speak(gChatChannel::ALLIANCE, deed["uid"], gChatTypeDef::chat_content_text, deed["content"],
          {{"sysType", 1}});
  }
}});

// The deeds of former allies aren't announced in the player's next alliance.
const FeatureEntry<AllianceChange> change({.left = [] { records("chat").set("deeds", {}); }});

}  // namespace
