// The marked content of a page: which objects the references of the structure tree stand for.
#pragma once

#include <optional>
#include <vector>

#include "engine/content/marked_content.h"

namespace lumarch {

/// The one answer for all who ask: labels, boxes, exports and edits. A reference may leave out that its content is in a
/// form. It then means the first form on the page with such content, unless the structure refers to that by itself.
///
/// Knows the page as it is now, so none outlives an edit. Looks through the forms only when a reference leads there.
class MarkedObjects {
 public:
  explicit MarkedObjects(QPD_Page* page) : page_(page) {}

  /// In the order of painting; empty for content that is not on the page. A form that is painted within marked content
  /// belongs to it with all that it holds, unless the structure refers to the marks in the form.
  std::vector<PlacedObject> Find(QPD_MarkedContentRef* reference) const;
  /// The same as the objects stand in their lists: a form is one object.
  std::vector<PlacedObject> FindListed(QPD_MarkedContentRef* reference) const;
  /// Where those lie on the page: a rectangle for each line or piece, neighbours on one line joined. What paints
  /// nothing lies nowhere.
  std::vector<FloatRect> FindRects(QPD_MarkedContentRef* reference) const;

  /// The dictionary of the page or form that has the content, also for a sequence without objects.
  QPD_Dictionary* FindStream(QPD_MarkedContentRef* reference) const;

 private:
  struct Form {
    QPD_PageObjectHolder* list;
    FloatMatrix matrix;
    QPD_Dictionary* stream;
    /// Painted within marked content of the page, or of another form.
    bool isMarked;
  };

  const std::vector<Form>& GetForms() const;
  void AddFormsIn(QPD_PageObjectHolder* list, const FloatMatrix& matrix, bool isMarked) const;

  QPD_Page* page_;
  /// In the order of painting, once for each time that it is painted.
  mutable std::optional<std::vector<Form>> forms_;
};

/// The way back: the reference that means the marked content of the list, which the page paints. Null when there is
/// none.
QPD_MarkedContentRef* FindReferenceTo(QPD_StructTree* tree, QPD_Dictionary* page, QPD_PageObjectHolder* list, int mcid);

}  // namespace lumarch
