// A page with given content, and how the tests of this folder look at it, from inside and from outside.
#pragma once

#include <memory>
#include <string>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/document.h"
#include "tests/support/files.h"

namespace test {

/// One page of 300 by 300 points. Its resources: fonts "F1", "F2" and "Vertical"; image "Im"; form "Fm", which writes
/// "inside" and fills a square, and form "Outer", which paints "Fm" at half its size; "Loop", a form that paints
/// itself; the state "Gs" (half transparent), the shading "Sh", the property list "MC0" (MCID 40) and the colour space
/// "Spot".
class PageFile {
 public:
  explicit PageFile(const std::string& content);
  /// The same resources with a "Contents" of several streams.
  explicit PageFile(const std::vector<std::string>& parts);

  QPD_Document* Document() const { return document_.get(); }
  QPD_PageObjectHolder* List() const { return host::PageContent(Document(), Document()->Page(0)); }
  QPD_PageObject* At(int index) const { return List()->At(index); }
  /// The stream of one of the forms.
  QPD_Stream* Form(const std::string& name) const;

  /// The objects of the list: "text(one) path image form", a sequence around them as "P:3[...]" with its MCID.
  std::string Outline() const { return Outline(*List()); }
  static std::string Outline(const QPD_PageObjectHolder& list);

  /// The content as it stands in the document, written or not.
  std::string Content() const;

  /// Saves and lets qpdf check the file.
  std::string Save();
  /// Saves and opens the file again. All handles are void then.
  void Reopen();
  /// What `pdftotext` and `pdftoppm` read after saving.
  std::string Text();
  std::string Picture();

 private:
  TemporaryFolder folder_;
  std::unique_ptr<QPD_Document> document_;
};

}  // namespace test
