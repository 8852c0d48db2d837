// All contents of a document: where its pages and forms find their one live list.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "platform/host/content/form.h"
#include "platform/host/content/list_state.h"
#include "platform/host/content/page.h"
#include "platform/host/content/page_content.h"
#include "platform/host/pdf/budget.h"
#include "platform/host/pdf/change_log.h"
#include "platform/host/pdf/document.h"

namespace host {

class PageContents final : public DocumentPart {
 public:
  explicit PageContents(QPD_Document* document);

  QPD_Page* Page(QPD_Dictionary* page);
  QPD_PageObjectHolder* Content(QPD_Dictionary* page);
  /// The live list of the page if somebody has asked for it before; null otherwise.
  const QPD_PageObjectHolder* KnownContent(QPD_Dictionary* page) const;
  /// True for a list that this keeps, with its objects, until the document closes. False for null.
  bool IsLive(const QPD_PageObjectHolder* list) const;
  QPD_Form* Form(QPD_Stream* stream, QPD_Dictionary* resources);
  /// Makes a list for another place that paints the stream. `like` was read from the same stream.
  QPD_Form* PlaceForm(QPD_Stream* stream, const QPD_Form& like);
  /// Notes that the content of the form stands in another stream from now on.
  void MoveForm(QPD_Form* form, QPD_Stream* from, QPD_Stream* to);

  /// Limits how many objects the pages and forms may have, each known by its dictionary.
  Budget& Objects() { return objects_; }

  /// The list of a page that paints the form itself; null when no page that was read does.
  QPD_PageObjectHolder* FindPainting(const QPD_Form* form) const;

  /// True for a stream that is part of the "Contents" of several pages.
  bool IsShared(const QPD_Stream* stream);
  /// True for a form that the pages paint more than once.
  bool IsPaintedOften(const QPD_Stream* form);

  /// Writes a changed page or form back into its content, with every changed form that it paints. Inner ones come
  /// first: they may get a stream of their own.
  void Write(QPD_PageObjectHolder* content);
  /// Remembers how all lists are now, and those that are read from now on.
  void BeginRecording();
  /// Adds to the log how to take back all lists that have changed.
  void EndRecording(ChangeLog& log);

  /// Writes every changed list.
  void BeforeSave() override;

  /// While it lives, no page gets what another one paints. So it has to be found out only once what pages have in
  /// common, and the time for many pages grows with their number alone.
  class Run {
   public:
    explicit Run(QPD_Document* document);
    ~Run();
    Run(const Run&) = delete;
    Run& operator=(const Run&) = delete;

   private:
    PageContents& contents_;
  };

 private:
  struct PageEntry {
    std::unique_ptr<QPD_Page> page;
    std::unique_ptr<PageContentList> content;
  };
  struct FormEntry {
    QPD_Form* form = nullptr;
    bool isBeingRead = true;
    /// True once the list belongs to one of the places that paint the stream.
    bool isPlaced = false;
    /// The list of all places that came too late to get their own.
    QPD_Form* common = nullptr;
  };
  /// How often the pages paint each form.
  using Paintings = std::unordered_map<const QPD_Stream*, int>;

  using Streams = std::unordered_set<const QPD_Stream*>;

  /// The most objects that the document may have, at least `least`. A few kilobytes can unfold to endless content, so
  /// the limit grows with the size of the file: no sound one has as many objects as bytes.
  int64_t Limit(int64_t least) const;
  PageEntry& Entry(QPD_Dictionary* page);
  void Record(QPD_PageObjectHolder* list);
  Streams FindShared() const;
  Paintings CountPaintings();
  void CountPaintings(const QPD_PageObjectHolder& content, Paintings* paintings) const;
  /// The pages that name a form which others name too.
  std::vector<QPD_Dictionary*> PagesWithSharedForms() const;
  void Write(QPD_PageObjectHolder* content, QPD_Dictionary* page, std::unordered_set<QPD_PageObjectHolder*>* seen);

  QPD_Document* document_;
  std::unordered_map<QPD_Dictionary*, PageEntry> pages_;
  std::unordered_map<QPD_Stream*, FormEntry> forms_;
  std::vector<std::unique_ptr<QPD_Form>> formLists_;
  /// The number of forms that are being read inside one another.
  int depth_ = 0;
  Budget objects_;
  /// The objects in the lists that were made for further places of a form.
  int64_t copies_ = 0;

  /// The lists as they were when the recording began; no value while nobody records.
  std::optional<std::vector<ListState>> recorded_;
  int runs_ = 0;
  std::optional<Streams> shared_;
  std::optional<Paintings> paintings_;
};

class FormObject;
/// The object with which the list itself paints the form; null when it does not.
const FormObject* FindFormObject(const QPD_PageObjectHolder& list, const QPD_Form* form);

/// The editor's page of a page dictionary, the same for each call; null when the dictionary is null.
QPD_Page* PageOf(QPD_Document* document, QPD_Dictionary* page);
/// The live list of a page, parsed; null when the dictionary is null.
QPD_PageObjectHolder* PageContent(QPD_Document* document, QPD_Dictionary* page);

/// The content of a page for those who only look at it. It takes no memory for longer than that, unless others have
/// asked for the live list.
class SeenContent {
 public:
  SeenContent(QPD_Document* document, QPD_Dictionary* page);
  const QPD_PageObjectHolder& operator*() const { return *content_; }

 private:
  std::unique_ptr<PageContentList> own_;
  const QPD_PageObjectHolder* content_;
};

/// A live list of a form XObject, parsed: that of the place which paints it, where there is only one. A form without
/// resources takes those given. Null when the stream is null, and while the form is being parsed: then it contains
/// itself.
QPD_Form* FormContent(QPD_Document* document, QPD_Stream* form, QPD_Dictionary* resources = nullptr);

/// Calls back for a list, and then for those of all forms that it paints, at any depth, each once. Forms whose content
/// nobody has asked for are left out, since they are as their streams say.
void ForAllLists(QPD_PageObjectHolder* content, const std::function<void(QPD_PageObjectHolder*)>& action);
/// Writes a changed page back into its content, with every changed form that it paints.
void WriteWithForms(QPD_PageObjectHolder* content);
/// Reads the content of a page again if somebody else has replaced it, and that of every form that it paints.
void ReadReplaced(QPD_PageObjectHolder* content);

}  // namespace host
