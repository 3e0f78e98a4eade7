// Links that strangers make up.
#include <cstdint>

#include "app/facade/native/deepLinkingModule.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  const std::string_view text(reinterpret_cast<const char*>(data), size);
  const deepLinking::Link link = deepLinking::takeApart(text);
  deepLinking::splitTheArgList(link.argList);
  // The splitter also gets the raw input, so what it sees doesn't depend on how takeApart cuts the
  // text.
  deepLinking::splitTheArgList(text);
  deepLinking::handlURL(text);
  return 0;
}
