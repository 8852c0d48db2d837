// All contents of a document: where its pages and forms find their one live list.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/host/content/form.h"
#include "platform/host/content/page.h"
#include "platform/host/content/page_content.h"
#include "platform/host/pdf/document.h"

namespace host {

class PageContents final : public DocumentPart {
 public:
  explicit PageContents(QPD_Document* document) : document_(document) {}

  QPD_Page* Page(QPD_Dictionary* page);
  QPD_PageObjectHolder* Content(QPD_Dictionary* page);
  QPD_Form* Form(QPD_Stream* stream, QPD_Dictionary* resources);

  /// Keeps a new dictionary that page objects refer to, for as long as the document is open.
  void Keep(QPD_Dictionary* dictionary) { kept_.emplace_back(dictionary, Release); }

  /// True for a stream that is part of the "Contents" of several pages.
  bool IsShared(const QPD_Stream* stream) const;

  /// Writes every changed list.
  void BeforeSave() override;

 private:
  struct PageEntry {
    std::unique_ptr<QPD_Page> page;
    std::unique_ptr<PageContentList> content;
  };
  struct FormEntry {
    std::unique_ptr<QPD_Form> form;
    bool isBeingRead = true;
  };

  using Streams = std::unordered_set<const QPD_Stream*>;

  PageEntry& Entry(QPD_Dictionary* page);
  Streams FindShared() const;

  QPD_Document* document_;
  std::unordered_map<QPD_Dictionary*, PageEntry> pages_;
  std::unordered_map<QPD_Stream*, FormEntry> forms_;
  std::vector<std::unique_ptr<QPD_Dictionary, void (*)(QPD_Object*)>> kept_;
  /// How many forms are being read inside one another.
  int depth_ = 0;
  /// Known while all pages are written: that gives no page the stream of another.
  std::optional<Streams> shared_;
};

/// The editor's page of a page dictionary, the same for each call; null when the dictionary is null.
QPD_Page* PageOf(QPD_Document* document, QPD_Dictionary* page);
/// The live list of a page, parsed; null when the dictionary is null.
QPD_PageObjectHolder* PageContent(QPD_Document* document, QPD_Dictionary* page);
/// The live list of a form XObject, parsed. A form without resources takes those given. Null when the stream is null,
/// and while the form is being parsed: then it contains itself.
QPD_Form* FormContent(QPD_Document* document, QPD_Stream* form, QPD_Dictionary* resources = nullptr);

/// Calls back for a list, and then for those of all forms that it paints, at any depth. Each gets one call.
void ForAllLists(QPD_PageObjectHolder* content, const std::function<void(QPD_PageObjectHolder*)>& action);
/// Writes a changed page back into its content, with every changed form that it paints.
void WriteWithForms(QPD_PageObjectHolder* content);
/// Reads the content of a page again where somebody else has replaced it, and so for every form that it paints.
void ReadReplaced(QPD_PageObjectHolder* content);

}  // namespace host
