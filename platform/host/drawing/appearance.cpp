/*
 * Finds the form that shows an annotation and computes the matrix that fits it into the
 * annotation's rectangle. Flags, subtype and layer are tested before the form is looked up. Each
 * early return gives an empty Appearance, whose null form means that there is nothing to draw.
 */
#include "platform/host/drawing/appearance.h"

#include "platform/host/annotations/annot_list.h"
#include "platform/host/base/boxes.h"
#include "platform/host/content/layers.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/read_matrix.h"

namespace host {
namespace {

constexpr int kHidden = 1 << 1;
constexpr int kNoView = 1 << 5;

/// The normal appearance for the state that the annotation has.
QPD_Stream* NormalAppearance(QPD_Dictionary* annotation) {
  QPD_Dictionary* appearances = annotation->GetDictionary("AP");
  if (!appearances) return nullptr;
  if (QPD_Stream* only = appearances->GetStream("N")) return only;
  QPD_Dictionary* states = appearances->GetDictionary("N");
  return states ? states->GetStream(annotation->GetBytes("AS")) : nullptr;
}

}  // namespace

Appearance AppearanceOf(QPD_Document* document, const QPD_Annot& annotation) {
  QPD_Dictionary* dictionary = annotation.Dict();
  if (dictionary->GetInteger("F") & (kHidden | kNoView) || annotation.Subtype() == "Popup") return {};
  if (!Layers(*document).IsShown(dictionary->GetDictionary("OC"))) return {};
  const QPD_Form* form = FormContent(document, NormalAppearance(dictionary));
  if (!form) return {};
  const Matrix matrix = ReadMatrix(*form->Dict(), "Matrix");
  // The form is scaled so that its box fills the annotation's rectangle.
  const FloatRect box = matrix.Box(form->Dict()->GetRect("BBox"));
  const FloatRect place = annotation.Rect();
  if (!HasArea(box)) return {};
  const double across = (place.right - place.left) / (box.right - box.left);
  const double up = (place.top - place.bottom) / (box.top - box.bottom);
  // Scaling comes first and the shift second, so the shift is taken from the scaled corner. A box
  // from 10 to 30 in a place from 100 to 140 gets scale 2 and shift 100 - 20 = 80, which leads 10
  // to 100 and 30 to 140.
  return {form, {across, 0, 0, up, place.left - box.left * across, place.bottom - box.bottom * up}};
}

}  // namespace host
