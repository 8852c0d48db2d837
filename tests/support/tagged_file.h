// A small tagged document, and how the tests of this folder look at a structure tree.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/structure/struct_tree.h"
#include "tests/support/files.h"

namespace test {

/// Two pages, a form XObject on the first and a link on it. Objects 1 to 9 are these, `structure` follows from 10 on:
/// 10 is the root. Page 1 (object 3) shows "One" (MCID 0), "Two" (1) and the form (7) with "Inside" (0); page 2 (object
/// 4) shows "Three" (0) and "Four" (1). The link is object 8.
std::string TaggedFile(const std::vector<std::string>& structure);

/// The structure objects of a usual document: Document(H1(One) P(Two Inside link) Sect(P(Three) P(Four))).
std::vector<std::string> UsualStructure();

/// A file opened for as long as the object lives.
class OpenFile {
 public:
  explicit OpenFile(const std::string& content);

  QPD_Document* operator->() const { return document_.get(); }
  QPD_Document* Document() const { return document_.get(); }
  QPD_StructTree& Tree() const { return *QPD_StructTree::Of(document_.get()); }
  /// The element of an object number.
  QPD_StructElement* Element(int number) const { return Tree().FindElement(document_->Object(number)->Dictionary()); }

  /// Saves, checks the file from outside and opens it again. Other handles are void then, and objects have other
  /// numbers.
  void Reopen();
  /// What another program reads from the file that was saved last: type and text of each element.
  std::string SeenFromOutside() const;

 private:
  TemporaryFolder folder_;
  std::string path_;
  std::unique_ptr<QPD_Document> document_;
};

/// "Document(H1(0) P(1@2 form:0 Link))": types of elements, MCIDs, subtypes of referenced objects. A page is named when
/// it is not the first one.
std::string Outline(QPD_Document* document);
inline std::string Outline(const OpenFile& file) { return Outline(file.Document()); }

/// Follows every reference back through the numbers of its content and the parent tree. Answers those that do not lead
/// to the element they came from; empty when all do.
std::string LostWaysBack(QPD_Document* document);
inline std::string LostWaysBack(const OpenFile& file) { return LostWaysBack(file.Document()); }

}  // namespace test
