// The material workshop: what it refines now, what waits for its turn, and what is done.
#pragma once

#include <optional>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

inline constexpr int MATERIAL_FACTORY_SCROLL_TYPE_OPEN = 0, MATERIAL_FACTORY_SCROLL_TYPE_LOCK = 1,
                     MATERIAL_FACTORY_SCROLL_TYPE_GRAY = 2;

// A place in the workshop's queue. The material at the first place is being made.
struct FactoryPosition : Record {
  RECORD(FactoryPosition)
  FIELD(int, type)                    // MATERIAL_FACTORY_SCROLL_TYPE_…
  FIELD(std::optional<int>, mid)      // the material at this place
  FIELD(std::optional<double>, gold)  // the price of opening the place
  FIELD(std::optional<int>, vip)      // VIP level needed to open the place
};

class stuffWorkshopCtrl : public PlayerModule {
 public:
  // By what share the workshop's level and the smithy's speed up the making of materials.
  double getHaste() const;
  // The time that a material takes is multiplied by this factor.
  double getDiscount() const;

  // ---- requests
  // Each request ends with MESSAGE_SERVER_MATERIAL_FACTORY_UPDATE {list, haveNew, count}, which
  // also comes without a request: the places in order, whether something waits to be collected, and
  // how often the work may still be sped up today.
  static constexpr Question<void()> sendRefresh{"stuffWorkshopCtrl.sendRefresh"};
  // `place` tells apart two requests for the same material that are under way at the same time.
  static constexpr Order<void(int mid, int place)> sendRefinery{"stuffWorkshopCtrl.sendRefinery"};
  static constexpr Order<void(int position)> sendOpenPos{"stuffWorkshopCtrl.sendOpenPos"};
  // Collects the finished materials. MESSAGE_MAINCITYVIEW_SHOW_COLLECTITEMS {items} then shows
  // them.
  static constexpr Question<void()> sendGetStuff{"stuffWorkshopCtrl.sendGetStuff"};
  // `mid` is the material that the player sees at that position. It may have moved up by the time
  // the request arrives.
  static constexpr Order<void(int position, int mid)> sendCancelRefinery{
      "stuffWorkshopCtrl.sendCancelRefinery"};
};
