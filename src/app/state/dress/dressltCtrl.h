// The rules of dresses.
//
// A skin is a look, and its dresses differ in how long they last. A dress's id is its skin's id
// with one more digit, which is 0 for the dress that lasts for ever: 80510210 belongs to skin
// 8051021. For the chat, a skin and its dress are the same.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// The default castle, which isn't counted among the player's dresses.
inline constexpr int DEFAULT_CASTLE = 80510000;

namespace dressltCtrl {

// The skin of a dress; a skin's own id stays as it is.
int skinOf(DressId id);
std::string getDressType(DressId dressId);  // gDressType, or ""
int getSubType(DressId dressId);            // gDressSubType: what a march looks like
int getObtainType(DressId dressId);         // gDressObtainType
bool isClassic(DressId dressId);            // the default dress, worn when no other is
// The id of the classic dress of a gDressType; nothing for a type without one.
Value classicDress(std::string_view type);

// ---- how long a dress lasts, in seconds; 0 is for ever
std::optional<double> getDressLifetime(DressId dressId);
bool isForever(DressId dressId);
// The skin's dress that lasts for `lifetime`, or nothing.
Value getDreesIdByTimeAndId(DressId skinId, const Value& lifetime);
// The gold that a dress item gives when the player already owns its skin for ever.
double getDressGold(const Value& type, const Value& lifetime);

// ---- what a dress does: lists of bonuses, [attribute, 1, value]. The 1 has no meaning.
Table getUseBuff(DressId dressId);  // while the dress is worn
Table getOwnBuff(DressId dressId);  // while the dress is owned
// What a worn dress adds to morale: [{desc, value}], where `desc` is the text to show. Nothing for
// most dresses.
Value getMoraleEffect(DressId dressId);
double getMorale(DressId dressId, std::string_view effect);  // `effect` is a text key

// ---- collecting
int getPoints(DressId dressId);
Table getHonourBuff();      // [{score, buffID}]: the bonus for each score, lowest first
Table getHaveCastleBuff();  // [{num, rewards}]: rewards for `num` castles owned for ever

// ---- lists of dresses: [{dressID}] by skin
Table getDressByType(const Value& type);
Table getAllCastleDress();
Table getAllCastleEffectDress();
Table getSameDressList(DressId dressId);  // the ids of all dresses of the same skin

}  // namespace dressltCtrl
