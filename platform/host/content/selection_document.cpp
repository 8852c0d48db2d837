#include "platform/host/content/selection_document.h"

#include <utility>

#include "platform/host/content/content_syntax.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/object_import.h"
#include "platform/host/content/page_contents.h"

using namespace host;

namespace {

/// The box of a form as a path of form space, since it clips the form.
ContentBytes BoxPath(const FloatRect& box) {
  std::string path;
  AppendNumbers(&path, {box.left, box.bottom, static_cast<double>(box.right) - box.left,
                        static_cast<double>(box.top) - box.bottom});
  AppendWord(&path, "re");
  const auto size = static_cast<uint32_t>(path.size());
  return {std::make_shared<const std::string>(std::move(path)), 0, size};
}

/// The frame around the content of a form where the form is painted.
FramePtr FrameInside(const FormObject& form) {
  auto placed = std::make_shared<Frame>(Frame::kMatrix, form.state->frame, form.Look());
  placed->step = form.OwnMatrix();
  placed->matrix = form.PreciseMatrix();
  auto clipped = std::make_shared<Frame>(Frame::kClipPath, std::move(placed), form.Look());
  const FloatRect box = form.Stream()->Dict()->GetRect("BBox");
  clipped->path = BoxPath(box);
  clipped->AddClip(clipped->matrix.Box(box));
  return clipped;
}

/// The state of an object inside a form, seen from the list that paints the form.
StatePtr StateOutside(const FormObject& form, const StatePtr& inner) {
  auto state = std::make_shared<GraphicsState>(*inner);
  state->frame = Nested(FrameInside(form), inner->frame);
  state->InheritFrom(*form.state);
  return state;
}

/// Puts the layers among the sequences in front of those that are there.
void AddLayers(const MarkList& marks, MarkItems* layers) {
  MarkItems outer;
  for (const MarkItem& item : marks ? *marks : MarkItems())
    if (item->tag == "OC") outer.push_back(item);
  layers->insert(layers->begin(), outer.begin(), outer.end());
}

/// The forms around an object of a selection that began on that page, the innermost first.
std::vector<const FormObject*> FindPaintings(QPD_Page& page, const std::vector<QPD_Form*>& forms) {
  std::vector<const FormObject*> paintings;
  for (size_t i = forms.size(); i-- > 0;) {
    const QPD_PageObjectHolder* around = i > 0 ? forms[i - 1] : page.Content();
    const FormObject* placed = FindFormObject(*around, forms[i]);
    // The outermost form may be on another page, since selections can reach over several.
    if (!placed && i == 0) around = page.Document()->Part<PageContents>().FindPainting(forms[i]);
    if (!placed && around) placed = FindFormObject(*around, forms[i]);
    if (placed) paintings.push_back(placed);
  }
  return paintings;
}

/// Copies the resources that say what plain grey, RGB and CMYK mean on the page.
void CopyDefaultColors(QPD_Page* source, ObjectImport& import, QPD_Dictionary* resources) {
  QPD_Object* own = source->Document()->PageEntry(source->Dict(), "Resources");
  const QPD_Dictionary* spaces = own && own->Dictionary() ? own->Dictionary()->GetDictionary("ColorSpace") : nullptr;
  if (!spaces) return;
  QPD_Dictionary* copies = NewDictionary();
  resources->Set("ColorSpace", copies);
  for (const char* key : {"DefaultGray", "DefaultRGB", "DefaultCMYK"})
    if (QPD_Object* space = spaces->Value(key)) copies->Set(key, import.Copy(space));
}

}  // namespace

QPD_SelectionDocBuilder::QPD_SelectionDocBuilder() : document_(QPD_Document::Create()) {}

QPD_Page* QPD_SelectionDocBuilder::AddPage(QPD_Page* source) {
  if (!source || !source->Dict()) return nullptr;
  page_ = source;
  QPD_Dictionary* page = NewDictionary();
  page->Set("Type", NewName("Page"));
  page->Set("Resources", NewDictionary());
  for (const char* key : {"MediaBox", "CropBox", "Rotate", "UserUnit"}) {
    QPD_Object* value = source->Document()->PageEntry(source->Dict(), key);
    QPD_Array* numbers = value ? value->Array() : nullptr;
    if (numbers) {
      QPD_Array* copy = NewArray();
      for (int i = 0; i < numbers->Count(); ++i)
        copy->Add(NewNumber(numbers->Value(i) ? numbers->Value(i)->Number() : 0));
      page->Set(key, copy);
    } else if (value) {
      page->Set(key, NewNumber(value->Number()));
    }
  }
  CopyDefaultColors(source, document_->Part<ObjectImport>(), page->GetDictionary("Resources"));
  // The new document shows the same layers.
  if (QPD_Dictionary* layers = source->Document()->Catalog()->GetDictionary("OCProperties"))
    document_->Catalog()->Set("OCProperties", document_->Part<ObjectImport>().Copy(layers));
  document_->InsertPage(document_->PageCount(), page);
  return PageOf(document_.get(), document_->Page(document_->PageCount() - 1));
}

void QPD_SelectionDocBuilder::Add(QPD_PageObjectHolder* target, const std::vector<QPD_Form*>& forms,
                                  const QPD_PageObject& object) {
  if (!page_) return;
  std::unique_ptr<QPD_PageObject> copy = object.Clone();
  // Of the marks only layers are kept: the new document has no structure that others could belong to.
  MarkItems layers;
  AddLayers(object.marks, &layers);
  for (const FormObject* form : FindPaintings(*page_, forms)) {
    copy->SetState(StateOutside(*form, copy->state));
    if (QPD_Dictionary* layer = form->Stream()->Dict()->GetDictionary("OC"))
      layers.insert(layers.begin(), std::make_shared<QPD_ContentMarkItem>("OC", "Layer", layer));
    AddLayers(form->marks, &layers);
  }
  copy->marks = std::make_shared<const MarkItems>(std::move(layers));
  if (const auto* form = AsForm(&object)) LendResources(*form);
  if (target->Insert(target->LastPosition(), copy.get())) copy.release();
}

void QPD_SelectionDocBuilder::LendResources(const FormObject& form) {
  QPD_Dictionary* resources = form.holder ? form.holder->Resources() : nullptr;
  if (!resources || !form.Stream() || form.Stream()->Dict()->GetDictionary("Resources")) return;
  auto& import = document_->Part<ObjectImport>();
  if (QPD_Object* copy = import.Copy(form.Stream())) copy->Dictionary()->Set("Resources", import.Copy(resources));
}
