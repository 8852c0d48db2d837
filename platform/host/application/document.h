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

/// The helper object of a document, which leads to its interactive form.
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
  /// The editor's page; null for a dictionary that is no page now.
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
  /// Keeps the document open while somebody has the answer. `Close` then only notes that it is wanted.
  std::shared_ptr<void> KeepOpen() { return keepers_; }
  bool WaitsToClose() const { return waitsToClose_; }

  /// Reads the content of a page again from the file's objects; with -1, that of all pages that were read.
  void Reload(int page);

  // These do what the user does to the pages. Indexes ascend.
  void InsertBlankPages(int index, int count);
  void DeletePages(const std::vector<int>& pages);
  /// Puts blank pages in the place of these.
  void ReplacePages(const std::vector<int>& pages);
  void ExchangePages(int first, int second);
  /// Exchanges pages: each one of `first` with the one at the same index of `second`.
  void ExchangePages(const std::vector<int>& first, const std::vector<int>& second);
  /// Moves the pages to stand together, in front of the page that has the destination index now.
  bool MovePages(int destination, const std::vector<int>& pages);

  /// Gives the page new content, as another tool does, such as text recognition.
  void ReplaceContent(int page, std::string content);
  /// Takes the protection off, as the owner can. The file has it until the document is saved.
  void RemoveProtection();

  // These do what the user does to annotations.
  void AddAnnotation(QN_Page& page, QPD_Dictionary* annotation);
  void RemoveAnnotation(QN_Annot& annotation);
  void MoveAnnotation(QN_Annot& annotation, QN_Page& target);

  // What protects the document. For a file that is opened, only its encryption and its author's signature are known.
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
  /// Tells the user that a signature will break. False when he wants to keep it: the signed file may be the only copy.
  bool GiveUpSignature(const std::string& path) const;

  std::unique_ptr<QPD_Document> pdf_;
  bool open_ = true;
  bool closing_ = false;
  /// True when the file was written since it was opened. This breaks all signatures.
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
