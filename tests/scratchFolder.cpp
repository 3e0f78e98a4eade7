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

// A process that a test has forked ends without removing it, and without losing sight of it.
ScratchFolder* folder = nullptr;

// No test writes into the user's own data, whether it asks for a folder or not.
class ScratchForAll : public testing::Environment {
 public:
  void SetUp() override { folder = new ScratchFolder; }
  void TearDown() override { delete folder; }
};
testing::Environment* const scratchForAll = testing::AddGlobalTestEnvironment(new ScratchForAll);

}  // namespace
