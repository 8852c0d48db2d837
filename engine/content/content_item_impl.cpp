/*
 * Works out what an item of the content tree stands for by climbing its parents at the moment of
 * the call, since no item keeps a page or a page object. The climb yields the document and the
 * page index, which give the page, and the forms on the way give the list in which an object
 * position counts. Questions about marks climb from container to container and end at a form. All
 * this rests on right parent links and indices, which the methods that change `children_` keep up.
 */
#include "engine/content/content_item_impl.h"

#include "engine/content/content_label.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/geometry.h"
#include "platform/interface/image.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_form_field.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

std::u16string GetLabel(ContentLabel label) { return GetProvider().GetContentLabel(label); }

// The label is a format string that takes object number, width and height in this order, so its
// placeholders have to match.
std::u16string DescribeImage(QPD_PageObject* object) {
  QPD_Image* image = ImageObjectGetImage(object);
  const auto number = static_cast<int>(PDFObjectGetObjNum(AsObject(PDFImageGetStream(image))));
  return FormatWString(GetLabel(kImageLabel).c_str(), number, PDFImageGetWidth(image), PDFImageGetHeight(image));
}

std::u16string DescribeForm(QPD_PageObject* object) {
  QPD_Stream* stream = ObjectContainerGetFormStream(GetFormObjects(object));
  if (!stream) return GetLabel(kTextLabel);
  return FormatWString(GetLabel(kFormLabel).c_str(), static_cast<int>(PDFObjectGetObjNum(AsObject(stream))));
}

/// Returns the name of the field for a widget, and the kind of any other annotation.
std::u16string DescribeAnnotation(CPDF_ContentItem& item) {
  QPD_Dictionary* annotation = item.GetAnnotDict();
  const std::u16string subtype = HostText(PDFDictionaryGetUnicodeText, annotation, "Subtype");
  if (subtype != u"Widget") return subtype;
  QPD_InteractiveForm* form = GetProvider().GetInteractiveForm(item.GetDocument(), item.GetPageIndex());
  QPD_FormField* field = PDFFormControlGetField(PDFInteractiveFormGetControl(form, annotation));
  // A widget without a field is still shown, under its subtype.
  return field ? HostText(PDFFormFieldGetFullName, field) : subtype;
}

}  // namespace

std::shared_ptr<IPDFTreeNode> CPDF_ContentItem::GetNextSibling() {
  // Behind the last child the index falls out of the range that `GetChild` accepts, and null ends
  // the walk.
  const auto parent = parent_.lock();
  return parent ? parent->GetChild(index_ + 1) : nullptr;
}

// The question climbs to the page item, whose override answers with its own index. A chain that
// ends without a page gives -1.
int CPDF_ContentItem::GetPageIndex() {
  const auto parent = parent_.lock();
  return parent ? parent->GetPageIndex() : -1;
}

std::shared_ptr<IPDF_ContentItem> CPDF_ContentItem::GetChild(int index) {
  return index >= 0 && index < static_cast<int>(children_.size()) ? children_[index] : nullptr;
}

std::u16string CPDF_ContentItem::GetDisplayText() {
  if (isRemoved_) return {};
  switch (type_) {
    case kContentTextGroup:
      return GetLabel(kTextLabel);
    case kContentText:
      return GetTextObjectText(GetPageObject());
    case kContentPath:
      return GetLabel(kPathLabel);
    case kContentShading:
      return GetLabel(kShadingLabel);
    case kContentImage:
      return DescribeImage(GetPageObject());
    case kContentGroup:
      return GetLabel(kAnnotationsLabel);
    case kContentAnnotation:
      return DescribeAnnotation(*this);
    case kContentContainer:
      return FormatWString(GetLabel(kContainerLabel).c_str(), GetProperty(kContentTag).c_str());
    case kContentForm:
      return DescribeForm(GetPageObject());
    case kContentDocument:
    case kContentPage:
    case kContentMarkedObject:
      break;
  }
  return {};
}

// The item must already be owned by a `shared_ptr`, or the children get an empty parent. Former
// children that are not in the new list are not marked as removed here.
void CPDF_ContentItem::SetChildren(ContentItems children) {
  children_ = std::move(children);
  for (const ContentItem& child : children_) child->parent_ = weak_from_this();
  Renumber(0);
}

// The index may run from 0 to the number of children. Siblings before it keep their places: with
// three children, an insertion at 1 renumbers 1 to 3.
void CPDF_ContentItem::InsertChild(ContentItem child, int index) {
  child->parent_ = weak_from_this();
  children_.insert(children_.begin() + index, std::move(child));
  Renumber(index);
}

void CPDF_ContentItem::TakeOutChild(int index) {
  children_.erase(children_.begin() + index);
  Renumber(index);
}

void CPDF_ContentItem::Renumber(int firstChild) {
  for (int i = firstChild; i < std::ssize(children_); ++i) children_[i]->index_ = i;
}

void CPDF_ContentItem::Remove() {
  isRemoved_ = true;
  parent_.reset();
  // Children that have found another parent stay.
  for (const auto& child : std::exchange(children_, {}))
    if (child->GetParentItem().get() == this) child->Remove();
}

QPD_Document* CPDF_ContentItem::GetDocument() const {
  std::shared_ptr<const CPDF_ContentItem> item = shared_from_this();
  while (const auto parent = item->GetParentItem()) item = parent;
  // The topmost item is the document only in a complete tree. The type check comes first because
  // the cast is valid for that class alone.
  return item->type_ == kContentDocument ? static_cast<const CPDF_DocContentItem&>(*item).Document() : nullptr;
}

CQPD_PageProxy CPDF_ContentItem::GetPage() {
  QPD_Document* document = GetDocument();
  const int index = GetPageIndex();
  return document && index >= 0 ? GetProviderProxy()->GetPageProxy(document, index) : CQPD_PageProxy();
}

ContentItem CPDF_ContentItem::GetEnclosingForm() const {
  auto item = GetParentItem();
  while (item && item->type_ != kContentForm) item = item->GetParentItem();
  return item;
}

// This recurses outward, because the location of a form needs the list that the form itself lies
// in. For a text in form B in form A, A is looked up in the page's list, B among A's objects, and
// the text's position counts among B's objects.
QPD_PageObjectHolder* CPDF_ContentItem::GetList(QPD_Page* page) const {
  const auto form = GetEnclosingForm();
  return form ? GetFormObjects(GetObjectAtLocation(form->GetLocation(page))) : PDFPageGetObjectHolder(page);
}

FloatMatrix CPDF_ContentItem::GetMatrixToPage(QPD_Page* page) const {
  FloatMatrix matrix;
  // Goes from the inside out. In form B in form A, B's matrix is joined first and A's second; the
  // order matters once one of them scales or rotates. An item on the page itself gets the matrix
  // unchanged from its default.
  for (auto form = GetEnclosingForm(); form; form = form->GetEnclosingForm()) {
    matrix = MatrixConcat(matrix, FormObjectGetMatrix(GetObjectAtLocation(form->GetLocation(page))));
  }
  return matrix;
}

QPD_Form* CPDF_ContentItem::GetFormContent() {
  const auto form = GetEnclosingForm();
  return form ? FormObjectGetForm(form->GetPageObject()) : nullptr;
}

void CPDF_ContentItem::CollectBBoxes(std::vector<FloatRect>& boxes) {
  const FloatRect box = GetBBox();
  if (HasExtent(box)) boxes.push_back(box);
  if (type_ == kContentForm) return;
  for (const auto& child : children_) child->CollectBBoxes(boxes);
}

// Takes turns with `GetOuterContainer`: each step either stops at a container or asks the next
// parent. A removed container has lost its parent and so finds nothing.
std::shared_ptr<CPDF_ContainerContentItem> CPDF_ContentItem::GetContainer() {
  const bool isContainer = type_ == kContentContainer && !isRemoved_;
  return isContainer ? std::static_pointer_cast<CPDF_ContainerContentItem>(shared_from_this()) : GetOuterContainer();
}

std::shared_ptr<CPDF_ContainerContentItem> CPDF_ContentItem::GetOuterContainer() const {
  const ContentItem parent = GetParentItem();
  // A form as parent ends the search. For a form in a sequence P, the form item finds P, but a
  // text in the form finds null.
  return parent && parent->type_ != kContentForm ? parent->GetContainer() : nullptr;
}

MarkItems CPDF_ContentItem::GetInnerMarks() {
  MarkItems marks;
  // Content of a form doesn't lie in the sequences around the form.
  if (type_ == kContentForm) return marks;
  // Containers come innermost first, so each goes to the front: for a text in P in Sect the result
  // is Sect, P. A container counts itself.
  for (auto container = GetContainer(); container; container = container->GetOuterContainer())
    marks.insert(marks.begin(), container->GetSequence());
  return marks;
}

int CPDF_ContentItem::GetMCID(QPD_Form** form) {
  if (form) *form = nullptr;
  auto container = GetContainer();
  while (container && container->GetOwnMCID() < 0) container = container->GetOuterContainer();
  if (!container) return -1;
  if (form) *form = container->GetFormContent();
  return container->GetOwnMCID();
}

void CPDF_ContentItem::CollectMCIDs(MCIDsByForm& mcids) {
  const bool isObject = GetObjectPosition() != 0;
  const auto self = type_ == kContentContainer ? GetContainer() : nullptr;
  // A container counts only with an MCID of its own, while an object also takes that of a sequence
  // around it. Several objects in one sequence add the same number, which the set keeps once.
  // Returning here leaves out the content of a tagged form.
  if (isObject || (self && self->GetOwnMCID() >= 0)) {
    QPD_Form* form = nullptr;
    const int mcid = GetMCID(&form);
    if (mcid >= 0) {
      mcids[form].insert(mcid);
      return;
    }
  }
  for (const auto& child : children_) child->CollectMCIDs(mcids);
}

bool CPDF_ContentItem::IsInArtifact() {
  // Unlike the search for containers, this goes on through forms, so the content of a form inside
  // an artifact counts as well.
  for (auto item = GetParentItem(); item; item = item->GetParentItem()) {
    if (item->IsArtifact()) return true;
  }
  return false;
}

QPD_StructNode* CPDF_ContentItem::GetStructNode() {
  const auto tree = GetExistingTagTree(GetDocument());
  if (!tree) return nullptr;
  const CQPD_PageProxy page = GetPage();
  QPD_Dictionary* pageDict = PDFPageGetDict(page.GetPage());
  // Annotations are found by their dictionary, not by an MCID.
  if (QPD_Dictionary* annotation = GetAnnotDict()) {
    return StructNodeFromObjectRef(StructTreeGetAnnotRef(tree->GetStructTreeHandle(), pageDict, annotation, 0));
  }
  const int mcid = GetMCID(nullptr);
  if (mcid < 0) return nullptr;
  // MCIDs are unique only within one content stream, so the list has to go along with the number.
  return StructNodeFromMCR(FindReferenceTo(tree->GetStructTreeHandle(), pageDict, GetList(page.GetPage()), mcid));
}

std::u16string CPDF_ContentItem::GetTagType() {
  QPD_StructNode* node = GetStructNode();
  return node ? GetStructTypeName(node) : std::u16string();
}

// Tag and MCID are copies and may lag behind the sequence until `Refresh`. They are read from the
// member, as the parameter has been moved from by then.
CPDF_ContainerContentItem::CPDF_ContainerContentItem(MarkItem sequence)
    : CPDF_ContentItem(kContentContainer),
      sequence_(std::move(sequence)),
      tag_(sequence_.GetTag()),
      mcid_(sequence_.GetMCID()) {}

bool CPDF_ContainerContentItem::Refresh() {
  // Both copies are renewed before the comparison, so a changed tag can't leave an old MCID
  // behind.
  const std::string tag = std::exchange(tag_, sequence_.GetTag());
  const int mcid = std::exchange(mcid_, sequence_.GetMCID());
  return tag != tag_ || mcid != mcid_;
}

QPD_PageObject* CPDF_ObjContentItem::GetPageObject() {
  const CQPD_PageProxy page = GetPage();
  return page.GetPage() ? GetObjectAtLocation(GetLocation(page.GetPage())) : nullptr;
}

FloatRect CPDF_ObjContentItem::GetBBox() {
  const CQPD_PageProxy page = GetPage();
  if (!page.GetPage()) return {};
  const FloatRect box = PageObjectGetBBox(GetObjectAtLocation(GetLocation(page.GetPage())));
  // The object's box is in the space of its list and is carried through the forms to the page. A
  // box without extent becomes all zero instead of being moved.
  return HasExtent(box) ? MatrixTransformRect(GetMatrixToPage(page.GetPage()), box) : FloatRect();
}

// An annotation's Rect is already in page space, so no matrix is applied.
FloatRect CPDF_AnnotContentItem::GetBBox() { return PDFDictionaryGetRect(GetAnnotDict(), "Rect"); }

}  // namespace lumarch
