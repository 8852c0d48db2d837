// The alternate texts of figures: what a person goes through one by one to describe each, or to declare it decoration.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/check/finding_places.h"

namespace lumarch {

class ITagTreeNode;

/// Writes a text of an element, in one undo step. Captions leave a picture or a formula that is heard by this text from
/// now on and not by its content. `kind` is that of `ITagTreeNode::SetText`.
void GiveText(QPD_Document* document, const std::shared_ptr<ITagTreeNode>& element, uint32_t kind,
              const std::u16string& text);

/// A figure, and what is to become of it.
struct FigureRecord {
  std::shared_ptr<ITagTreeNode> node;
  FindingPlace place;
  std::u16string currentText;
  std::u16string pendingText;
  bool decorative = false;
  /// It shows a comment, a stamp or the like. Those are always read aloud, so that it cannot be decoration.
  bool isAnnotation = false;
};

/// The figures of one document, listed for one run of a dialog or command. Nothing is written before `CommitChanges`.
class CAlternateText {
 public:
  explicit CAlternateText(QPD_Document* document) : document_(document), places_(document) {}

  // A figure within another one is listed only when it has a text, which the outer one hides: it needs none. A blank is
  // no text. An outer one that is no more than the frame around pictures is not listed, but what is in it.
  /// Lists the elements that are written as "Figure". False when there are none.
  bool Load(bool onlyWithoutText);
  /// Adds one that the check has found, unless it has left the structure.
  void AddFailedFigure(QPD_StructElement* element);

  int GetCount() const { return static_cast<int>(figures_.size()); }
  /// -1 before the first `Next`.
  int GetCurrentIndex() const { return current_; }
  /// The next call of `Next` answers the figure at that place.
  void SetCurrentIndex(int index) { current_ = index - 1; }
  // Null, and nothing changed, behind the last figure and before the first. Records stay where they are.
  const FigureRecord* Next();
  const FigureRecord* Previous();

  /// What the current figure is to get.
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
