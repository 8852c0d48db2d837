// What the editor tells its plug-ins: events of the application, of documents, of pages and of page views.
//
// "Before" and "after" are meant strictly: in an event "after", every operation already answers the new state. An event
// tells what the user or another tool did. What the plug-in does through an operation is announced only where the
// operation says so.
#pragma once

#include <cstddef>

#include "platform/interface/idle_procedure.h"
#include "platform/interface/types.h"

/// Events of the application. `AppRegisterAppEventCallbacks`.
struct _qn_app_event_callbacks_ {
  uint64_t size = sizeof(_qn_app_event_callbacks_);
  void* clientData = nullptr;
  void* reserved16[5] = {};
  /// After the theme was changed; `ThemeManagerGetCurrent` answers the new one.
  void (*themeChanged)(void* clientData) = nullptr;
  void* reserved64[7] = {};
  /// The editor hides its floating windows, to show documents full-screen.
  void (*floatingWindowsHidden)(void* clientData) = nullptr;
  void* reserved128 = nullptr;
  void (*reserved136)(void* clientData) = kIdle;
  void* reserved144 = nullptr;
  void (*reserved152)(void* clientData) = kIdle;
  void* reserved160 = nullptr;
  void (*reserved168)(void* clientData) = kIdle;
  void* reserved176[5] = {};
  /// After the export entries of the ribbon were made or changed.
  void (*exportTypesChanged)(void* clientData) = nullptr;
  void* reserved224[23] = {};
  /// A frame window is going away; its handle still answers during the call.
  void (*windowDestroyed)(void* clientData, QN_Window* window) = nullptr;
  void* reserved416[5] = {};
};
static_assert(sizeof(_qn_app_event_callbacks_) == 456);
static_assert(offsetof(_qn_app_event_callbacks_, themeChanged) == 56);
static_assert(offsetof(_qn_app_event_callbacks_, floatingWindowsHidden) == 120);
static_assert(offsetof(_qn_app_event_callbacks_, reserved168) == 168);
static_assert(offsetof(_qn_app_event_callbacks_, exportTypesChanged) == 216);
static_assert(offsetof(_qn_app_event_callbacks_, windowDestroyed) == 408);

/// The kind that annotation events carry for an annotation that was edited on a page.
constexpr int kAnnotationOnPage = 2;

/// Events of documents and their views. `AppRegisterDocEventCallbacks`: the record stays the plug-in's, which may free
/// it in its unload procedure.
struct _qn_doc_event_callbacks_ {
  uint64_t size = sizeof(_qn_doc_event_callbacks_);
  void* clientData = nullptr;
  void* reserved16 = nullptr;
  void (*reserved24)(void* clientData) = kIdle;
  void* reserved32[2] = {};
  /// Before the document is saved, and before anything else reads its content from the file's objects: write back
  /// what is still pending.
  void (*beforeSave)(void* clientData, QN_Document* document) = nullptr;
  void (*reserved56)(void* clientData) = kIdle;
  void (*reserved64)(void* clientData) = kIdle;
  /// The document closes. All its handles still answer; after the call none does.
  void (*closing)(void* clientData, QN_Document* document) = nullptr;
  void* reserved80 = nullptr;
  void (*reserved88)(void* clientData) = kIdle;
  void* reserved96 = nullptr;
  /// After the document's structure or content was loaded anew.
  void (*reloaded)(void* clientData, QN_Document* document) = nullptr;
  /// After the document's security settings were changed.
  void (*securityChanged)(void* clientData, QN_Document* document) = nullptr;
  void* reserved120 = nullptr;
  /// At the end of each painting of the view: draw overlays into the device context.
  void (*viewPainted)(void* clientData, QN_DocView* view, HDC deviceContext) = nullptr;
  void* reserved136[10] = {};
  /// After the pages were renumbered: places remembered by page index are wrong now.
  void (*pagesRenumbered)(void* clientData) = nullptr;
  void* reserved224[14] = {};
  /// The editor has lost the front to another application.
  void (*suspended)(void* clientData) = nullptr;
  /// The editor is in front again.
  void (*resumed)(void* clientData) = nullptr;
  void* reserved352[5] = {};
  /// The user turned to another page view, which is the current one now.
  int (*pageViewChanged)(void* clientData, QN_PageView* pageView) = nullptr;
  int (*reserved400)(void* clientData) = kIdle;
  /// After page content was read again from the file's objects: places remembered on the page may be wrong now.
  int (*contentReplaced)(void* clientData) = nullptr;
  int (*reserved416)(void* clientData) = kIdle;
  int (*reserved424)(void* clientData) = kIdle;
  int (*reserved432)(void* clientData) = kIdle;
  void* reserved440[16] = {};
  /// After the document became the active one.
  void (*activated)(void* clientData, QN_Document* document) = nullptr;
  /// Another document will be active, or none: this one still is.
  void (*deactivated)(void* clientData, QN_Document* document) = nullptr;
  void* reserved584[2] = {};
  /// After an annotation was removed from its page; it still answers, its page too.
  void (*annotationRemoved)(void* clientData, QN_Document* document, QN_Annot* annotation, int kind) = nullptr;
  void* reserved608[3] = {};
  /// After an annotation was added.
  void (*annotationAdded)(void* clientData, QN_Document* document, QN_Annot* annotation, int kind) = nullptr;
  void* reserved640[3] = {};
  /// After an annotation was moved to another page: `AnnotGetPage` answers the new one.
  void (*annotationMoved)(void* clientData, QN_Document* document, QN_Annot* annotation, QN_Page* formerPage) = nullptr;
  void* reserved672[14] = {};
};
static_assert(sizeof(_qn_doc_event_callbacks_) == 784);
static_assert(offsetof(_qn_doc_event_callbacks_, reserved24) == 24);
static_assert(offsetof(_qn_doc_event_callbacks_, beforeSave) == 48);
static_assert(offsetof(_qn_doc_event_callbacks_, closing) == 72);
static_assert(offsetof(_qn_doc_event_callbacks_, reserved88) == 88);
static_assert(offsetof(_qn_doc_event_callbacks_, reloaded) == 104);
static_assert(offsetof(_qn_doc_event_callbacks_, securityChanged) == 112);
static_assert(offsetof(_qn_doc_event_callbacks_, viewPainted) == 128);
static_assert(offsetof(_qn_doc_event_callbacks_, pagesRenumbered) == 216);
static_assert(offsetof(_qn_doc_event_callbacks_, suspended) == 336);
static_assert(offsetof(_qn_doc_event_callbacks_, resumed) == 344);
static_assert(offsetof(_qn_doc_event_callbacks_, pageViewChanged) == 392);
static_assert(offsetof(_qn_doc_event_callbacks_, contentReplaced) == 408);
static_assert(offsetof(_qn_doc_event_callbacks_, reserved432) == 432);
static_assert(offsetof(_qn_doc_event_callbacks_, activated) == 568);
static_assert(offsetof(_qn_doc_event_callbacks_, deactivated) == 576);
static_assert(offsetof(_qn_doc_event_callbacks_, annotationRemoved) == 600);
static_assert(offsetof(_qn_doc_event_callbacks_, annotationAdded) == 632);
static_assert(offsetof(_qn_doc_event_callbacks_, annotationMoved) == 664);

/// Events of a document's pages, `AppRegisterPageEventCallbacks`. Each user action gives one pair of events: the one
/// "before" while the pages are still as they were, the other when all is done. Page indexes count from 0.
struct _qn_page_event_callbacks_ {
  uint64_t size = sizeof(_qn_page_event_callbacks_);
  void* clientData = nullptr;
  void (*beforeInsert)(void* clientData, QN_Document* document) = nullptr;
  void* reserved24 = nullptr;
  /// `count` pages were inserted, the first of them at index `first`.
  void (*inserted)(void* clientData, QN_Document* document, uint32_t first, int count) = nullptr;
  void (*beforeDelete)(void* clientData, QN_Document* document) = nullptr;
  /// The pages that had these indexes were deleted; ascending.
  void (*deleted)(void* clientData, QN_Document* document, QS_WordArray* indexes) = nullptr;
  void (*beforeReplace)(void* clientData, QN_Document* document) = nullptr;
  /// The pages of these indexes were replaced by others; `first` is the lowest.
  void (*replaced)(void* clientData, QN_Document* document, uint32_t first, void* reserved,
                   QS_WordArray* indexes) = nullptr;
  void (*beforeExchange)(void* clientData, QN_Document* document) = nullptr;
  /// Two pages changed places. A page that moves past several others is told by `moved`.
  void (*exchanged)(void* clientData, QN_Document* document, uint32_t from, uint32_t to) = nullptr;
  void (*beforeReload)(void* clientData, QN_Document* document) = nullptr;
  /// The page's content was read again from the file's objects.
  void (*reloaded)(void* clientData, QN_Document* document, uint32_t index) = nullptr;
  void (*beforeLoad)(void* clientData, QN_Document* document) = nullptr;
  /// The page's content was read for the first time, because the user turned to the page.
  void (*loaded)(void* clientData, QN_Document* document, uint32_t index) = nullptr;
  void (*reserved120)(void* clientData, QN_Document* document) = kIdle;
  void (*reserved128)(void* clientData) = kIdle;
  void (*reserved136)(void* clientData, QN_Document* document) = kIdle;
  void (*reserved144)(void* clientData, QN_Document* document) = kIdle;
  void (*beforeMove)(void* clientData, QN_Document* document) = nullptr;
  /// The pages that had these indexes stand together now. The destination is counted before the move: the page that
  /// had this index follows them. Also called for `DocumentMovePages`.
  void (*moved)(void* clientData, QN_Document* document, uint32_t destination, QS_WordArray* indexes) = nullptr;
  void* reserved168 = nullptr;
  void (*reserved176)(void* clientData) = kIdle;
  /// Pages changed places in pairs: `from[i]` with `to[i]`.
  void (*exchangedPairs)(void* clientData, QN_Document* document, QS_DWordArray* from, QS_DWordArray* to) = nullptr;
  void* reserved192[3] = {};
};
static_assert(sizeof(_qn_page_event_callbacks_) == 216);
static_assert(offsetof(_qn_page_event_callbacks_, inserted) == 32);
static_assert(offsetof(_qn_page_event_callbacks_, deleted) == 48);
static_assert(offsetof(_qn_page_event_callbacks_, replaced) == 64);
static_assert(offsetof(_qn_page_event_callbacks_, exchanged) == 80);
static_assert(offsetof(_qn_page_event_callbacks_, reloaded) == 96);
static_assert(offsetof(_qn_page_event_callbacks_, loaded) == 112);
static_assert(offsetof(_qn_page_event_callbacks_, reserved128) == 128);
static_assert(offsetof(_qn_page_event_callbacks_, beforeMove) == 152);
static_assert(offsetof(_qn_page_event_callbacks_, moved) == 160);
static_assert(offsetof(_qn_page_event_callbacks_, exchangedPairs) == 184);

enum PageObjectChangeKind : int {
  kPageObjectsAdded = 1,
  kPageObjectsRemoved = 2,
  kPageObjectsChanged = 3,
};

/// Changes of the objects on a page that is shown. `AppRegisterNotifyCallbacks`.
struct _qn_pageview_event_callbacks_ {
  uint64_t size = sizeof(_qn_pageview_event_callbacks_);
  void* clientData = nullptr;
  void (*reserved16)(void* clientData) = kIdle;
  void (*reserved24)(void* clientData) = kIdle;
  void (*reserved32)(void* clientData) = kIdle;
  void (*reserved40)(void* clientData) = kIdle;
  void* reserved48[3] = {};
  /// After page objects were added, removed or changed. The array holds a `QN_PageObjectChange` for each, valid during
  /// the call; without one (kind 3) the whole page must be looked at again: that comes from `PageViewRedraw`.
  void (*contentChanged)(void* clientData, QN_PageView* pageView, QS_PtrArray* changes, int kind) = nullptr;
  void* reserved80[3] = {};
};
static_assert(sizeof(_qn_pageview_event_callbacks_) == 104);
static_assert(offsetof(_qn_pageview_event_callbacks_, reserved40) == 40);
static_assert(offsetof(_qn_pageview_event_callbacks_, contentChanged) == 72);

/// The callback object of `CallbackObjectNew`, registered with `DocumentRegisterCallbackObject`.
struct _qn_hostobj_callbacks_ {
  uint64_t size = sizeof(_qn_hostobj_callbacks_);
  void* clientData = nullptr;
  void* reserved16[4] = {};
  /// After a form field was added to a page.
  void (*formFieldAdded)(void* clientData, QN_Annot* annotation) = nullptr;
};
static_assert(sizeof(_qn_hostobj_callbacks_) == 56);
static_assert(offsetof(_qn_hostobj_callbacks_, formFieldAdded) == 48);

/// A first look at each window message. `AppRegisterWinMsgCallbacks`.
struct _qn_winmsg_callbacks_ {
  uint64_t size = sizeof(_qn_winmsg_callbacks_);
  void* clientData = nullptr;
  /// Before the editor handles a message; non-zero: the plug-in has handled it.
  int (*handle)(void* clientData, MSG* message) = nullptr;
  int (*reserved)(void* clientData) = kIdle;
};
static_assert(sizeof(_qn_winmsg_callbacks_) == 32);
static_assert(offsetof(_qn_winmsg_callbacks_, handle) == 16);
