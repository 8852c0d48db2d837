// One record holds what is known of a document, and nothing of it outlives the document.
#include "engine/document/document_record.h"

#include <gtest/gtest.h>

#include <string>

namespace lumarch {
namespace {

std::string log;

struct Tree {
  ~Tree() { log += "tree "; }
};

/// Stands on the tree, and looks for it once more when it goes.
struct View {
  explicit View(QPD_Document* document) : document(document) { DocumentRecord::Of(document).Part<Tree>(); }
  ~View() {
    log += "view ";
    DocumentRecord::Of(document).Part<Tree>();
  }
  QPD_Document* document;
};

TEST(DocumentRecord, GoesWithItsDocument) {
  int address = 0;
  const auto document = reinterpret_cast<QPD_Document*>(&address);
  EXPECT_FALSE(FindDocumentPart<Tree>(document));
  const View& view = DocumentRecord::Of(document).Part<View>();
  EXPECT_EQ(&view, FindDocumentPart<View>(document));

  const DocumentReference reference(document);
  EXPECT_EQ(reference.Get(), document);
  log.clear();
  DocumentRecord::Drop(document);
  EXPECT_EQ(log, "view tree tree ");
  EXPECT_FALSE(DocumentRecord::Find(document));

  const DocumentReference next(document);
  EXPECT_FALSE(reference) << "another document at the same address";
  EXPECT_TRUE(next);
  DocumentRecord::DropAll();
  EXPECT_FALSE(next);
}

}  // namespace
}  // namespace lumarch
