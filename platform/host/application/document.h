// A document that is open in the editor: its file, its pages, the view of it, its undo steps and panels.
//
// After `Close` the handle answers neutrally, and so do its pages and views, until another document is opened: that one
// gets their addresses.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/host/application/page.h"
#include "platform/host/application/panels.h"
#include "platform/host/application/selection.h"
#include "platform/host/application/undo_stack.h"
#include "platform/host/application/view.h"
#include "platform/host/base/reused_memory.h"
#include "platform/host/pdf/document.h"

/// Stands for the helper object of a document.
struct QN_DocHelper {
  QN_Document* document;
};

struct QN_Document : std::enable_shared_from_this<QN_Document>, host::ReusedMemory<QN_Document> {
  QN_Document(std::unique_ptr<QPD_Document> pdf, QN_Window* mainFrame);
  ~QN_Document();

  bool IsOpen() const { return open_; }
  /// Null once the document is closed.
  QPD_Document* Pdf() const { return pdf_.get(); }
  /// The full real path; empty for a document without a file.
  std::string Path() const;
  QN_Window* Frame() const { return frame_; }

  /// The page of the index; null out of range.
  QN_Page* Page(int index);
  /// Null for a dictionary that is no page now.
  QN_Page* PageOf(QPD_Dictionary* dictionary);

  /// The editor's annotation for one that a page's list holds.
  QN_Annot* AnnotationOf(QN_Page& page, QPD_Annot* annotation);

  QN_DocView& View() { return *view_; }
  host::UndoStack& Undo() { return undo_; }
  QN_PanelManager& Panels() { return *panels_; }
  QN_TextSelection& TextSelection() { return textSelection_; }
  host::ObjectSelection& ObjectSelection() { return objectSelection_; }
  QN_DocHelper* Helper() { return open_ ? &helper_ : nullptr; }

  bool IsChanged() const { return open_ && pdf_->IsChanged(); }
  void SetChanged();

  /// Writes the document back to its file. Nothing is written, and that is a success, when nothing was changed.
  bool Save(std::string* message = nullptr);
  /// Writes the document to another file (a real path), which is its file from then on.
  bool SaveAs(const std::string& path, std::string* message = nullptr);
  /// Takes the document out of the editor without saving. Plug-ins hear of it while everything still answers.
  void Close();
  /// While somebody has the answer, `Close` only notes that it is wanted.
  std::shared_ptr<void> KeepOpen() { return keepers_; }
  bool WaitsToClose() const { return waitsToClose_; }

  /// Reads the content of a page again from the file's objects; -1: of all pages that were read.
  void Reload(int page);

  // What the user does to the pages. Indexes ascend.
  void InsertBlankPages(int index, int count);
  void DeletePages(const std::vector<int>& pages);
  /// Blank pages stand in their place.
  void ReplacePages(const std::vector<int>& pages);
  void ExchangePages(int first, int second);
  /// Each page of `first` changes places with the one of `second` that has the same place in the list.
  void ExchangePages(const std::vector<int>& first, const std::vector<int>& second);
  /// The pages stand together, in front of the page that has the destination index now.
  bool MovePages(int destination, const std::vector<int>& pages);

  /// Another tool gives the page new content, as text recognition does.
  void ReplaceContent(int page, std::string content);
  /// The owner takes the protection off. The file has it until the document is saved.
  void RemoveProtection();

  // What the user does to annotations.
  void AddAnnotation(QN_Page& page, QPD_Dictionary* annotation);
  void RemoveAnnotation(QN_Annot& annotation);
  void MoveAnnotation(QN_Annot& annotation, QN_Page& target);

  // What protects the document. A file that is opened has none of it but what its encryption and its author's signature
  // say.
  int restrictionState = 0;  // 1: the structure may not be read; 2: no editing
  int protectionKind = 0;
  bool editLocked = false;
  bool modifyLocked = false;
  bool exportAllowed = true;
  std::u16string securityHandler;

  /// True for the bits of "P" that are granted.
  bool HasPermission(uint32_t bits) const;

 private:
  void Exchange(int first, int second);
  bool Write(const std::string& path, std::string* message);
  /// Tells that a signature will break. Whoever would lose the only copy with it may keep that.
  bool GiveUpSignature(const std::string& path) const;

  std::unique_ptr<QPD_Document> pdf_;
  bool open_ = true;
  bool closing_ = false;
  /// Since it was opened, which breaks all signatures.
  bool isWritten_ = false;
  std::shared_ptr<void> keepers_ = std::make_shared<bool>();
  bool waitsToClose_ = false;
  QN_Window* frame_;
  std::map<QPD_Dictionary*, std::unique_ptr<QN_Page>> pages_;
  std::map<QPD_Dictionary*, std::unique_ptr<QN_Annot>> annotations_;
  std::unique_ptr<QN_DocView> view_;
  host::UndoStack undo_;
  std::unique_ptr<QN_PanelManager> panels_;
  QN_TextSelection textSelection_{.document = this, .ranges = {}, .wholePages = {}};
  host::ObjectSelection objectSelection_;
  QN_DocHelper helper_{this};
};
