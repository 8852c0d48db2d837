// The marked content of a page: which objects the references of the structure tree stand for.
#pragma once

#include <optional>
#include <vector>

#include "engine/content/marked_content.h"

namespace lumarch {

/// All who ask for marked content get their answer here: labels, boxes, exports and edits. A reference may leave out
/// that its content is in a form. It then means the first form on the page with such content, unless the structure also
/// refers to that form itself.
///
/// This knows the page as it is now, so none outlives an edit. It looks through the forms only when a reference leads
/// there.
class MarkedObjects {
 public:
  explicit MarkedObjects(QPD_Page* page) : page_(page) {}

  /// Returns the objects in the order of painting; empty for content that is not on the page. A form that is painted
  /// within marked content belongs to it with all that it holds, unless the structure refers to the marks in the form.
  std::vector<PlacedObject> Find(QPD_MarkedContentRef* reference) const;
  /// Returns the objects as they stand in their lists: a form is one object.
  std::vector<PlacedObject> FindListed(QPD_MarkedContentRef* reference) const;
  /// Returns where the content lies on the page: a rectangle for each line or piece, with neighbours on one line
  /// joined. Content that paints nothing has none.
  std::vector<FloatRect> FindRects(QPD_MarkedContentRef* reference) const;

  /// Returns the dictionary of the page or form that has the content, also for a sequence without objects.
  QPD_Dictionary* FindStream(QPD_MarkedContentRef* reference) const;

 private:
  struct Form {
    QPD_PageObjectHolder* list;
    FloatMatrix matrix;
    QPD_Dictionary* stream;
    /// Whether the form is painted within marked content of the page, or of another form.
    bool isMarked;
  };

  const std::vector<Form>& GetForms() const;
  void AddFormsIn(QPD_PageObjectHolder* list, const FloatMatrix& matrix, bool isMarked) const;

  QPD_Page* page_;
  /// The forms in the order of painting. One that is painted several times is in it as often.
  mutable std::optional<std::vector<Form>> forms_;
};

/// Returns the reference to the marked content of the list, which the page paints. Null when there is none.
QPD_MarkedContentRef* FindReferenceTo(QPD_StructTree* tree, QPD_Dictionary* page, QPD_PageObjectHolder* list, int mcid);

}  // namespace lumarch
