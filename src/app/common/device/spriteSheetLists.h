// Sprite sheets that are loaded in bulk.
#pragma once

#include <span>
#include <string_view>

struct CommonSheet {
  std::string_view name;                 // path in the resources, without extension
  std::string_view format = {};          // image format; empty for the platform's own
  bool isLocal = false;                  // shipped with the app
  bool retain = false;                   // stays loaded
  std::string_view overridePrefix = {};  // frames with this prefix replace those named without it
};

// The common sheets of the second edition, and those that replace some of their frames in Arabic.
// Both lists are empty in the first edition.
std::span<const CommonSheet> commonArrayImagesPath();
std::span<const CommonSheet> arrayArOverride();
std::span<const CommonSheet> commonArrayImagesPath_download();
std::span<const CommonSheet> commonArrayImagesPath_download_en();
std::span<const CommonSheet> commonArrayImagesPath_ios_only();
// Sheets of single languages: none so far.
std::span<const CommonSheet> arrayImagesPath_fa();
std::span<const CommonSheet> arrayImagesPath_en();
