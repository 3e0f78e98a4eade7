#include "app/state/chat/propCtrl.h"

#include "app/state/base/configTable.h"

PLAYER_MODULE(propCtrl);

namespace {

const ConfigTable packets("redPacket");

Table phrasePacket() { return packets.rows()["secret"].table(); }

}  // namespace

Table propCtrl::getRechargeRedEnvelopesList() const {
  return packets.rows()["offers"].table().deepCopy();
}

Request propCtrl::checkRechargeGoldGift(int type, int shares, const std::string& text,
                                        const Value& rid) {
  return ask("propCtrl.checkRechargeGoldGift", {type, shares, text, rid});
}

Table propCtrl::getSecretGiftNum() const { return phrasePacket()["shares"].table().deepCopy(); }
double propCtrl::getSecretGoldNum() const { return phrasePacket()["gold"].num(); }
int propCtrl::getSecretLimit() const { return phrasePacket()["limit"].integer(); }
Table propCtrl::getSecretList() const { return phrasePacket()["phrases"].table().deepCopy(); }

Request propCtrl::vote(const Value& jokeID, const char* counted) {
  return ask("propCtrl.vote", {jokeID, counted});
}
