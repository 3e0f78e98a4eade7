// Reports how players come to a purchase and how it ends. Each step names the entrance where the
// purchase began.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace paymentManager {

inline constexpr int kRechargeLog = 401;  // the first digits of these events' numbers

// Reports one step. `action` is a gRechargeActionEnumV3, `entrance` a gRechargeEntranceEnumV3. A
// requested purchase is remembered, so that later steps can find its entrance by the pack.
void recordRechargeActionV3(const Value& logId, const Value& action, const Value& entrance,
                            const Value& label, const Table& extraData = {});
void TalvoCancelBuy(PackId rid);
void TalvoBuySuccessReturn(PackId rid);
void TalvoPost2ServerSuccess(PackId rid);
void TalvoRechargeSuccess(const Value& dollars);

// The number of a store screen's event; 0 for an unknown entrance or page.
double getTDonEventId(const Value& baseEventID, const Value& entranceId,
                      const Value& tapPageId = {});
// Where a gift was shown, in words.
std::string getLogDesc(const Value& fromCenter, const Value& tapType, PackId giftId,
                       const Value& category);

// These functions do nothing: their events are no longer reported.
template <class... A>
void TalvoReadyBuy(const A&...) {}
template <class... A>
void TalvoRecordRechargeTapSwitch(const A&...) {}
template <class... A>
void TalvoRecordRechargeDetailGiftSwitch(const A&...) {}
template <class... A>
void TalvoReceiveLuckyNotify(const A&...) {}
template <class... A>
void TalvoRecordLuckyGiftListed(const A&...) {}

}  // namespace paymentManager
