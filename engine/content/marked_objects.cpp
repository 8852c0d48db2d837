/*
 * Turns a reference from the structure tree into page objects or rectangles. FindStream first
 * settles whether the MCID counts in the page or in a form on it, and FindListed then takes the
 * objects with that MCID from the index of that stream. Find opens the forms among them, while
 * FindRects joins their boxes. The forms of the page are gathered once, on first need, and kept
 * with matrices that lead all the way to the page. FindReferenceTo goes the other way, from a list
 * and an MCID to the reference, and asks FindStream whether a reference that names just the page
 * means this list.
 */
#include "engine/content/marked_objects.h"

#include <algorithm>
#include <cmath>

#include "engine/content/content_marks.h"
#include "engine/content/list_index.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

bool IsReferredTo(QPD_StructTree* tree, QPD_Page* page, QPD_PageObjectHolder* list, int mcid) {
  return mcid >= 0 && StructTreeGetMCR(tree, PDFPageGetDict(page), list, mcid, 0);
}

QPD_StructTree* GetTree(QPD_MarkedContentRef* reference) { return StructNodeGetTree(StructNodeFromMCR(reference)); }

/// Collects objects. Where one is a form, all that it paints is added in its place.
class FormOpener {
 public:
  FormOpener(QPD_Page* page, QPD_StructTree* tree) : page_(page), tree_(tree) {}

  void Add(const PlacedObject& placed) {
    // Little files can have endless pages, made of forms that repeat forms.
    constexpr int kMostObjects = 1'000'000;
    // Forms count as well as what they paint, so forms that hold nothing but forms reach the limit
    // too. What comes after it is left out silently.
    if (++visited_ > kMostObjects) return;
    QPD_PageObjectHolder* form = GetFormObjects(placed.object);
    if (!form) return objects_.push_back(placed);
    // The form's own matrix applies first, then that of its surroundings, so the matrix of a
    // nested object leads straight to the page.
    const FloatMatrix matrix = MatrixConcat(FormObjectGetMatrix(placed.object), placed.matrix);
    // An object whose MCID the structure refers to in this very form belongs to that other
    // reference, and is left out with all that it holds. Objects without an MCID come along.
    for (const ListedObject& listed : ListObjects(form))
      if (!IsReferredTo(tree_, page_, form, GetObjectMCID(listed.object)))
        Add({listed.object, matrix, {page_, form, listed.position}});
  }

  std::vector<PlacedObject> Take() { return std::move(objects_); }

 private:
  QPD_Page* page_;
  QPD_StructTree* tree_;
  std::vector<PlacedObject> objects_;
  int visited_ = 0;
};

/// Whether the boxes lie on one line with a small gap, or over each other.
bool AreNear(const FloatRect& previous, const FloatRect& next) {
  constexpr float kGap = 20;
  const bool isBeside = (next.left >= previous.left && next.left <= previous.right + kGap) ||
                        (next.right <= previous.right && next.right >= previous.left - kGap);
  // The gap counts upwards and downwards too: after a box from 700 to 712, one from 684 to 696 is
  // level, as 696 is not below 680. The last case is a box that reaches past the previous one at
  // both ends, such as 698 to 715, which the first two miss.
  const bool isLevel = (next.bottom >= previous.bottom && next.bottom <= previous.top + kGap) ||
                       (next.top <= previous.top && next.top >= previous.bottom - kGap) ||
                       (next.bottom <= previous.bottom && next.top >= previous.top);
  return isBeside && isLevel;
}

/// Returns the box, with some thickness for a line that could not be seen.
FloatRect Widened(FloatRect rect) {
  // A vertical line with left and right at 50 becomes a box from 50 to 52. Growth goes only right
  // and up, so the lower left corner stays.
  constexpr float kThin = 0.1F;
  constexpr float kVisible = 2;
  if (std::abs(rect.left - rect.right) <= kThin) rect.right += kVisible;
  if (std::abs(rect.bottom - rect.top) <= kThin) rect.top += kVisible;
  return rect;
}

}  // namespace

QPD_Dictionary* MarkedObjects::FindStream(QPD_MarkedContentRef* reference) const {
  QPD_Dictionary* named = MarkedContentRefGetStream(reference);
  const int mcid = MarkedContentRefGetMCID(reference);
  // A reference that names another stream than this page's is taken at its word. Only one that
  // names the page may leave out a form.
  if (!page_ || named != PDFPageGetDict(page_)) return named;
  PDFPageParseContent(page_, nullptr);
  // The page's own content goes before that of the forms, which also spares gathering the forms.
  if (ListIndex::Of(PDFPageGetObjectHolder(page_)).objectsByMCID.contains(mcid)) return named;
  // A form within marked content is passed over, as its content already belongs to the sequence
  // around it. So is one for which the structure has a reference of its own with this MCID.
  const auto isMeant = [&](const Form& form) {
    return !form.isMarked && ListIndex::Of(form.list).objectsByMCID.contains(mcid) &&
           !IsReferredTo(GetTree(reference), page_, form.list, mcid);
  };
  const auto form = std::ranges::find_if(GetForms(), isMeant);
  // Without a fitting form the page stays the answer, which is how a sequence without objects
  // still gets a stream.
  return form == GetForms().end() ? named : form->stream;
}

std::vector<PlacedObject> MarkedObjects::FindListed(QPD_MarkedContentRef* reference) const {
  std::vector<PlacedObject> found;
  const int mcid = MarkedContentRefGetMCID(reference);
  if (!page_ || mcid < 0) return found;
  const auto collect = [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    const auto& objects = ListIndex::Of(list).objectsByMCID;
    if (const auto tagged = objects.find(mcid); tagged != objects.end())
      for (const auto& [position, object] : tagged->second) found.push_back({object, matrix, {page_, list, position}});
  };
  QPD_Dictionary* stream = FindStream(reference);
  if (stream == PDFPageGetDict(page_)) {
    collect(PDFPageGetObjectHolder(page_), FloatMatrix());
    return found;
  }
  // A form painted twice has two entries with the same stream, so three tagged objects in it give
  // six results, each with the matrix of its painting.
  for (const Form& form : GetForms())
    if (form.stream == stream) collect(form.list, form.matrix);
  return found;
}

std::vector<PlacedObject> MarkedObjects::Find(QPD_MarkedContentRef* reference) const {
  FormOpener opener(page_, GetTree(reference));
  // One opener serves the whole reference, so the limit on visited objects holds for all its forms
  // together.
  for (const PlacedObject& placed : FindListed(reference)) opener.Add(placed);
  return opener.Take();
}

std::vector<FloatRect> MarkedObjects::FindRects(QPD_MarkedContentRef* reference) const {
  std::vector<FloatRect> rects;
  FloatRect previous;
  for (const PlacedObject& placed : FindListed(reference)) {
    const FloatRect box = MatrixTransformRect(placed.matrix, PageObjectGetBBox(placed.object));
    // Skipped boxes leave `previous` alone, so they do not part the neighbours on either side of
    // them.
    if (!HasExtent(box)) continue;
    if (!rects.empty() && AreNear(previous, box)) {
      rects.back() = Unite({rects.back(), box});
    } else {
      if (!rects.empty()) rects.back() = Widened(rects.back());
      rects.push_back(box);
    }
    // The next box is compared with the joined rectangle, not with the last object. Boxes from 100
    // to 150 and from 160 to 200 become 100 to 200, and one that starts at 215 still joins.
    previous = rects.back();
  }
  return rects;
}

// Needs a page: the callers return early without one.
const std::vector<MarkedObjects::Form>& MarkedObjects::GetForms() const {
  if (forms_) return *forms_;
  forms_.emplace();
  PDFPageParseContent(page_, nullptr);
  AddFormsIn(PDFPageGetObjectHolder(page_), FloatMatrix(), false);
  return *forms_;
}

void MarkedObjects::AddFormsIn(QPD_PageObjectHolder* list, const FloatMatrix& matrix, bool isMarked) const {
  // Little files can have endless pages, made of forms that repeat forms.
  constexpr size_t kMostForms = 100'000;
  for (QPD_PageObject* object : ListIndex::Of(list).forms) {
    QPD_PageObjectHolder* inside = GetFormObjects(object);
    if (!inside || forms_->size() >= kMostForms) continue;
    // The mark is inherited: once a form is within marked content, so are all forms inside it,
    // whatever their own MCIDs.
    const Form form = {inside, MatrixConcat(FormObjectGetMatrix(object), matrix), ObjectContainerGetDictionary(inside),
                       isMarked || GetObjectMCID(object) >= 0};
    // The recursion adds to the same vector, which may move its elements. It therefore reads from
    // the local `form`, not from the entry just added. Outer forms come before those inside them.
    forms_->push_back(form);
    AddFormsIn(form.list, form.matrix, form.isMarked);
  }
}

QPD_MarkedContentRef* FindReferenceTo(QPD_StructTree* tree, QPD_Dictionary* page, QPD_PageObjectHolder* list,
                                      int mcid) {
  if (mcid < 0) return nullptr;
  QPD_MarkedContentRef* own = StructTreeGetMCR(tree, page, list, mcid, 0);
  // For the page's own list this is final, since there is no form that a reference could have left
  // out.
  if (own || !PageObjectHolderGetForm(list)) return own;
  QPD_MarkedContentRef* ofPage = StructTreeGetMCR(tree, page, nullptr, mcid, 0);
  if (!ofPage) return nullptr;
  QPD_Document* document = StructTreeGetDocument(tree);
  const CQPD_PageProxy opened = GetProviderProxy()->GetPageProxy(document, GetIndexOfPage(document, page));
  // A reference to the page may mean the page itself or another form. If forms A and B both have
  // MCID 3 and FindStream settles on A, the reference is returned for A, and null for B.
  return MarkedObjects(opened.GetPage()).FindStream(ofPage) == ObjectContainerGetDictionary(list) ? ofPage : nullptr;
}

}  // namespace lumarch
