#include "scratchFolder.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include "engine/system/files.h"

ScratchFolder::ScratchFolder() : before_(files::writableFolder()) {
  path_ = testing::TempDir() + "client-test-XXXXXX";
  if (!mkdtemp(path_.data())) ADD_FAILURE() << "no folder at " << path_;
  files::setWritableFolder(path_);
}

ScratchFolder::~ScratchFolder() {
  files::setWritableFolder(before_);
  files::remove(path_);
}

namespace {

// A pointer, because a process forked by a test must end without removing the folder. It stays
// reachable, so that it isn't reported as a leak.
ScratchFolder* folder = nullptr;

// No test writes into the user's own data, whether or not it asks for a folder.
class ScratchForAll : public testing::Environment {
 public:
  void SetUp() override { folder = new ScratchFolder; }
  void TearDown() override { delete folder; }
};
testing::Environment* const scratchForAll = testing::AddGlobalTestEnvironment(new ScratchForAll);

}  // namespace
