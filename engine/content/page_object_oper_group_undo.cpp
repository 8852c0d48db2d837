/*
 * Replays an edit's recorded steps on their pages, backwards for undo, because a path holds only
 * for the page as it stood at that step. A page's proxy and replay are made at its first step and
 * kept for the later ones. All steps share one ContentChanges, which is published once at the end.
 */
#include "engine/content/page_object_oper_group_undo.h"

#include <map>
#include <ranges>

#include "engine/content/page_object_replay.h"
#include "engine/content/provider_proxy.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

namespace {

struct ReplayedPage {
  ReplayedPage(QPD_Document* document, uint32_t number, ContentChanges& changes)
      : page(GetProviderProxy()->GetPageProxy(document, PDFDocumentGetPageIndex(document, number))),
        replay(page.GetPage(), changes) {
    // The replay finds objects by their index, so the content must be parsed before the first
    // step.
    PDFPageParseContent(page.GetPage(), nullptr);
  }

  // Must come before `replay`, which is initialised from it.
  CQPD_PageProxy page;
  PageObjectReplay replay;
};

}  // namespace

void CPageOjbectOperGroupUndo::AddOper(QPD_Page* page, std::unique_ptr<CPageOjbectOper> oper) {
  opers_.push_back({PDFObjectGetObjNum(AsObject(PDFPageGetDict(page))), std::move(oper)});
}

void CPageOjbectOperGroupUndo::Undo() {
  auto backwards = opers_ | std::views::reverse;
  Replay(backwards, &CPageOjbectOper::Undo);
}

void CPageOjbectOperGroupUndo::Redo() { Replay(opers_, &CPageOjbectOper::Redo); }

template <typename Opers>
void CPageOjbectOperGroupUndo::Replay(Opers& opers, void (CPageOjbectOper::*step)(PageObjectReplay&)) {
  ContentChanges changes(document_);
  std::map<uint32_t, ReplayedPage> pages;
  for (const PageOper& one : opers) {
    ReplayedPage& page = pages.try_emplace(one.pageNumber, document_, one.pageNumber, changes).first->second;
    if (page.page.GetPage()) (one.oper.get()->*step)(page.replay);
  }
  changes.Publish(ContentChanges::Cause::kReplay);
}

}  // namespace lumarch
