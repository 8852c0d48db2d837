// Changes become undo steps: one for each user action, however many operations take part in it.
#include <gtest/gtest.h>

#include "engine/document/edit_scope.h"
#include "engine/document/undo_manager.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace lumarch {
namespace {

/// Writes down what happens to it.
struct Change : IUndoItem {
  Change(std::string& log, char name) : log(log), name(name) {}
  ~Change() override { log += std::string("~") + name; }
  void Undo() override { log += std::string("-") + name; }
  void Redo() override { log += std::string("+") + name; }
  // Releasing deletes the item, so it has to come from the heap; the "~" in the log marks that
  // moment.
  void Release() override { delete this; }

  std::string& log;
  char name;
};

class Undo : public ::testing::Test {
 protected:
  void Add(char name) { undo_.AddUndoItem(document_->Pdf(), std::make_unique<Change>(log_, name)); }
  std::string TakeLog() { return std::exchange(log_, {}); }

  // Declared before editor_ and so destroyed after it: a Change holds a reference to this string
  // and writes to it even from its destructor.
  std::string log_;
  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = editor_.Open(folder_.Write(
      "empty.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>"})));
  CUndoManager& undo_ = GetUndoManager();
};

TEST_F(Undo, NestedEditsMakeOneStep) {
  {
    EditScope edit(document_->Pdf());
    Add('a');
    {
      EditScope inner(document_->Pdf());
      inner.Record(std::make_unique<Change>(log_, 'b'));
    }
    // The inner scope has ended, but the outer one is still open, so a and b are not yet a step.
    EXPECT_EQ(document_->Undo().CountUndo(), 0);
    Add('c');
  }
  document_->Undo().Undo();
  // One Undo takes back the three changes, last first; one Redo repeats them in the order they
  // were made.
  EXPECT_EQ(TakeLog(), "-c-b-a");
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
  document_->Undo().Redo();
  EXPECT_EQ(TakeLog(), "+a+b+c");
  document_->Close();
  EXPECT_EQ(TakeLog(), "~a~b~c");
}

TEST_F(Undo, OutsideOfAnEditNothingIsKept) {
  Add('a');
  // With no scope open the item is destroyed at once instead of being kept.
  EXPECT_EQ(TakeLog(), "~a");
  { EditScope empty(document_->Pdf()); }
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
}

TEST_F(Undo, AStepGoesWithItsDocument) {
  EditScope edit(document_->Pdf());
  Add('a');
  document_->Close();
  EXPECT_EQ(TakeLog(), "~a");
  // The scope outlives its document here, so its destructor runs without one.
  EXPECT_FALSE(edit.GetDocument());
}

}  // namespace
}  // namespace lumarch
