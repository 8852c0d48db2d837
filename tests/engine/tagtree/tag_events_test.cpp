// Who hears of changes of a structure tree, and when.
#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "engine/tagtree/tag_event_handler_mgr.h"

namespace lumarch {
namespace {

/// Writes its name down when it hears of a rebuilt tree, then does what the test wants.
struct RebuildListener : ITagEventHandler {
  RebuildListener(std::string& heard, char name) : heard(heard), name(name) {}

  void OnTagTreeRebuilt(QPD_Document*) override {
    heard += name;
    if (then) std::exchange(then, nullptr)();
  }
  void OnBeforeDeleteNode(QPD_Document*, const Node&) override {}
  void OnAfterDeleteNode(QPD_Document*, const Node&) override {}
  void OnBeforeMoveNode(QPD_Document*, const Node&, const Node&) override {}
  void OnAfterMoveNode(QPD_Document*, const Node&, const Node&) override {}
  void OnBeforeModifyNode(QPD_Document*, const Node&, uint32_t) override {}
  void OnAfterModifyNode(QPD_Document*, const Node&, uint32_t) override {}
  void OnBeforeInsertNode(QPD_Document*, const Node&) override {}
  void OnAfterInsertNode(QPD_Document*, const Node&) override {}
  void OnNodeContentChanged(QPD_Document*, const Node&, uint32_t) override {}
  void BeginBatchUpdate() override {}
  void EndBatchUpdate(QPD_Document*) override {}

  std::string& heard;
  char name;
  std::function<void()> then;
};

class TagEvents : public ::testing::Test {
 protected:
  std::string Fire() {
    heard_.clear();
    manager_.Fire(&ITagEventHandler::OnTagTreeRebuilt, nullptr);
    return heard_;
  }

  std::string heard_;
  CTagEventHandlerMgr manager_;
  std::shared_ptr<RebuildListener> a_ = std::make_shared<RebuildListener>(heard_, 'a');
  std::shared_ptr<RebuildListener> b_ = std::make_shared<RebuildListener>(heard_, 'b');
  std::shared_ptr<RebuildListener> c_ = std::make_shared<RebuildListener>(heard_, 'c');
};

TEST_F(TagEvents, ReachHandlersInTheirOrder) {
  manager_.AddHandler(a_);
  manager_.AddHandler(b_);
  manager_.AddHandlerFirst(c_);
  manager_.AddHandler(a_);
  EXPECT_EQ(Fire(), "caba");
  manager_.RemoveHandler(a_);
  EXPECT_EQ(Fire(), "cba");
}

TEST_F(TagEvents, ChangesDuringADeliveryWaitForItsEnd) {
  manager_.AddHandler(a_);
  manager_.AddHandler(b_);
  a_->then = [&] {
    manager_.AddHandler(c_);
    manager_.RemoveHandler(b_);
    manager_.Fire(&ITagEventHandler::OnTagTreeRebuilt, nullptr);  // to the same handlers, but for the removed one
  };
  EXPECT_EQ(Fire(), "aa");
  EXPECT_EQ(Fire(), "ac");
}

}  // namespace
}  // namespace lumarch
