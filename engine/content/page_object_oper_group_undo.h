// The undo step of an edit of page content.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/page_object_oper.h"
#include "engine/document/undo_item.h"

namespace lumarch {

/// What an edit did, in its order. Pages are known by object number: those that the user has moved since are found, and
/// those that are gone are passed over.
class CPageOjbectOperGroupUndo : public IUndoItem {
 public:
  explicit CPageOjbectOperGroupUndo(QPD_Document* document) : document_(document) {}

  void AddOper(QPD_Page* page, std::unique_ptr<CPageOjbectOper> oper);

  void Undo() override;
  void Redo() override;
  void Release() override { delete this; }

 private:
  struct PageOper {
    uint32_t pageNumber;
    std::unique_ptr<CPageOjbectOper> oper;
  };
  template <typename Opers>
  void Replay(Opers& opers, void (CPageOjbectOper::*step)(PageObjectReplay&));

  QPD_Document* document_;
  std::vector<PageOper> opers_;
};

}  // namespace lumarch
