/*
 * Moves a page and remembers its neighbour rather than its index, so that Undo and Redo look the
 * place up anew.
 */
#include "engine/content/page_move_undo.h"

#include "engine/content/provider_proxy.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

bool CPageMoveUndo::Move(int destination) {
  // Read before the move and again after it: with pages A, B, C and A moved in front of C, undo
  // puts A back in front of B, and redo in front of C.
  oldFollower_ = GetFollower();
  const int pageIndex = PDFDocumentGetPageIndex(document_, page_);
  if (!GetProvider().MovePage(document_, destination, static_cast<uint16_t>(pageIndex))) return false;
  newFollower_ = GetFollower();
  return true;
}

uint32_t CPageMoveUndo::GetFollower() const {
  const int pageIndex = PDFDocumentGetPageIndex(document_, page_);
  return PDFObjectGetObjNum(AsObject(PDFDocumentGetPage(document_, pageIndex + 1)));
}

void CPageMoveUndo::PutInFrontOf(uint32_t follower) const {
  const int pageIndex = PDFDocumentGetPageIndex(document_, page_);
  const int place = follower ? PDFDocumentGetPageIndex(document_, follower) : PDFDocumentGetPageCount(document_);
  // The page, or the one that it stood in front of, was deleted.
  if (pageIndex < 0 || place < 0) return;
  GetProvider().MovePage(document_, place, static_cast<uint16_t>(pageIndex));
}

}  // namespace lumarch
