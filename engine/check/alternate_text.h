// The alternate texts of figures: what a person goes through one by one to describe each, or to declare it decoration.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/check/finding_places.h"

namespace lumarch {

class ITagTreeNode;

/// Writes a text of an element, in one undo step. When the text is heard in place of the content of a picture or
/// formula, captions are moved out of it so that they are still heard. `kind` is that of `ITagTreeNode::SetText`.
void GiveText(QPD_Document* document, const std::shared_ptr<ITagTreeNode>& element, uint32_t kind,
              const std::u16string& text);

/// A figure, and what is to become of it.
struct FigureRecord {
  std::shared_ptr<ITagTreeNode> node;
  FindingPlace place;
  std::u16string currentText;
  std::u16string pendingText;
  bool decorative = false;
  /// The figure shows a comment, a stamp or the like. Annotations are always read aloud, so it cannot be decoration.
  bool isAnnotation = false;
};

/// The figures of one document, listed for one run of a dialog or command. Nothing is written before `CommitChanges`.
class CAlternateText {
 public:
  explicit CAlternateText(QPD_Document* document) : document_(document), places_(document) {}

  // A figure without a text is not listed when it lies within another figure, whose text serves for both, or when it is
  // only a frame around other figures. A text of blanks counts as none.
  /// Lists the elements that are written as "Figure". False when there are none.
  bool Load(bool onlyWithoutText);
  /// Adds a figure that the check has found, unless it has left the structure since.
  void AddFailedFigure(QPD_StructElement* element);

  int GetCount() const { return static_cast<int>(figures_.size()); }
  /// -1 before the first `Next`.
  int GetCurrentIndex() const { return current_; }
  /// Makes the next call of `Next` return the figure at that index.
  void SetCurrentIndex(int index) { current_ = index - 1; }
  // Both step to another figure and return it. At the end, and before the first, they return null and stay where they
  // are.
  const FigureRecord* Next();
  const FigureRecord* Previous();

  /// Notes what `CommitChanges` is to write for the current figure.
  void SetAltText(bool decorative, const std::u16string& text);
  /// Writes what was chosen. A decoration leaves the structure and its content becomes an artifact, so that nobody
  /// reads it. Captions are read in any case. One undo step. False when nothing changed.
  bool CommitChanges();
  /// Pages with decorations that could not be changed.
  const std::set<int>& GetRefusedPages() const { return refusedPages_; }
  /// Gives the text to all listed figures without one. False when none is listed.
  bool ApplyAltTexts(const std::u16string& text);

 private:
  void CollectFigures(const std::shared_ptr<ITagTreeNode>& parent);
  void Add(const std::shared_ptr<ITagTreeNode>& node);

  QPD_Document* document_;
  FindingPlaces places_;
  std::vector<std::unique_ptr<FigureRecord>> figures_;
  int current_ = -1;
  std::set<int> refusedPages_;
};

}  // namespace lumarch
