/*
 * Fills the caller's array with a record for each listed comment of a page, followed, except in
 * the mode `kTextEdits`, by its replies. `CommentsInfo` takes the rectangles from `Comment`, lets
 * `CommentedText` find the text under them and `TextBlocks` the place of that text. The array
 * holds only pointers: the records belong to the file-wide list `records` and last until
 * `ExtReleaseCommentsInfo`.
 */
#include "extension/comments_info.h"

#include <list>

#include "common/document_access.h"
#include "engine/document/page_index.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "extension/comment.h"
#include "extension/commented_text.h"
#include "extension/text_blocks.h"
#include "platform/interface/arrays.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

/// A record with the strings that it points to.
struct OwnedRecord {
  // The holder in `strings` owns the new string, so the pointer in the record is good as long as
  // the record is.
  QS_WideString* Keep(const std::u16string& text) {
    return strings.emplace_back(WideStringNewFromText(text.data(), static_cast<int>(text.size())));
  }
  QS_WideString* KeepUnlessEmpty(const std::u16string& text) { return text.empty() ? nullptr : Keep(text); }

  CommentRecord record;
  std::vector<WideStringHolder> strings;
};

/// All records that were handed out since the last release.
std::list<OwnedRecord> records;

/// Makes the records of one page.
class CommentsInfo {
 public:
  CommentsInfo(QPD_Document* document, QPD_Page* page, uint32_t mode, QS_PtrArray* out)
      : pageIndex_(lumarch::GetIndexOfPage(document, PDFPageGetDict(page))),
        mode_(mode),
        out_(out),
        text_(page),
        blocks_(document) {}

  void Collect(QPD_AnnotList* annotations) {
    // Empties the array only. Records from earlier calls live on in `records`.
    PtrArrayRemoveAll(out_);
    for (int i = 0, count = PDFAnnotListCount(annotations); i < count; ++i) {
      const Comment comment(PDFAnnotListGetAt(annotations, i));
      if (comment.IsListed(mode_)) AddComment(comment);
    }
  }

 private:
  void AddComment(const Comment& comment) {
    // A list does not move its elements when it grows, so neither this reference nor the addresses
    // already handed out are lost when replies or later pages add more.
    OwnedRecord& owned = records.emplace_back();
    owned.record.kind = comment.GetKind();
    owned.record.pageIndex = pageIndex_;
    // Set even when the author is empty, while an empty subject stays null.
    owned.record.author = owned.Keep(comment.GetText("T"));
    owned.record.subject = owned.KeepUnlessEmpty(comment.GetText("Subj"));
    ReadMarkup(comment, owned);
    PtrArrayAdd(out_, &owned.record);
    if (mode_ == kTextEdits) return;
    // The replies include review states and grouped annotations, which are passed over. Answers to
    // answers follow directly behind their own parent.
    for (const Comment& reply : comment.GetReplies())
      if (reply.IsReply()) AddComment(reply);
  }

  void ReadMarkup(const Comment& comment, OwnedRecord& owned) {
    const std::vector<FloatRect> rects = comment.CollectMarkupRects();
    // The record is still handed out, but without contents, covered text or place.
    if (rects.empty()) return;
    CommentRecord& record = owned.record;
    const std::u16string contents = comment.GetText("Contents");
    // A strike-out passes on no contents. A replacement gets a string even when it is empty; for
    // other kinds an empty one stays null.
    if (record.kind != kStrikeOutComment)
      record.contents = record.kind == kReplacementComment ? owned.Keep(contents) : owned.KeepUnlessEmpty(contents);
    const CoveredText covered = text_.FindCoveredText(rects, record.kind);
    record.coveredText = owned.Keep(covered.text);
    const std::optional<PlaceInBlocks> place = covered.run ? blocks_.FindPlace(*covered.run) : std::nullopt;
    if (place) record.blockOrdinal = place->ordinal;
    // Counts from the start of the block: 4 characters into a run whose place has the offset 20
    // gives 24. Without a place, the count starts at the run.
    if (covered.offset) record.characterOffset = *covered.offset + (place ? place->offset : 0);
  }

  const int pageIndex_;
  const uint32_t mode_;
  QS_PtrArray* out_;
  CommentedText text_;
  TextBlocks blocks_;
};

}  // namespace

bool ExtGetCommentsInfo(QPD_Document* document, QPD_Page* page, QPD_AnnotList* annotations, uint32_t mode,
                        QS_PtrArray** out) {
  // The caller must bring the array; none is made here.
  if (!FindShownDocument(document) || !page || !annotations || !out || !*out) return false;
  CommentsInfo(document, page, mode, *out).Collect(annotations);
  lumarch::GetTagTreeManager().Refresh(document);
  return true;
}

void ExtReleaseCommentsInfo() {
  // Ends the life of every record and string handed out, so arrays filled earlier must no longer
  // be read.
  records.clear();
  TextBlocks::ForgetOrdinals();
}

}  // namespace accessibility_plugin
