// Battle records: the input is JSON in place of what the game server sends. Every record that is
// accepted must be playable.
#include <cstdint>
#include <cstdlib>

#include "app/state/battles/battleScript.h"
#include "engine/system/json.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  const Value record = json::parse({reinterpret_cast<const char*>(data), size});
  if (auto script = BattleScript::read(record))
    for (bool isAtk : {false, true})
      for (double hp : script->hpAfter(isAtk, int(script->rounds.size())))
        if (!(hp >= 0)) std::abort();
  freeRetired();
  return 0;
}
