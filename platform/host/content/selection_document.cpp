#include "platform/host/content/selection_document.h"

#include <utility>

#include "platform/host/content/content_syntax.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"

using namespace host;

namespace {

/// The clip that the box of a form is, as a path of form space.
ContentBytes BoxPath(const FloatRect& box) {
  std::string path;
  AppendNumbers(&path, {box.left, box.bottom, static_cast<double>(box.right) - box.left,
                        static_cast<double>(box.top) - box.bottom});
  AppendWord(&path, "re");
  const auto size = static_cast<uint32_t>(path.size());
  return {std::make_shared<const std::string>(std::move(path)), 0, size};
}

/// The surroundings of a form's content where the form is painted.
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
  document_->InsertPage(document_->PageCount(), page);
  return PageOf(document_.get(), document_->Page(document_->PageCount() - 1));
}

void QPD_SelectionDocBuilder::Add(QPD_PageObjectHolder* target, const std::vector<QPD_Form*>& forms,
                                  const QPD_PageObject& object) {
  std::unique_ptr<QPD_PageObject> copy = object.Clone();
  // The new document has no structure that the marks could belong to.
  copy->marks = nullptr;
  for (size_t i = forms.size(); page_ && i-- > 0;) {
    const QPD_PageObjectHolder* around = i > 0 ? forms[i - 1] : page_->Content();
    const FormObject* placed = FindFormObject(*around, forms[i]);
    // Selections can reach over several pages.
    if (!placed && i == 0) around = page_->Document()->Part<PageContents>().FindPainting(forms[i]);
    if (!placed && around) placed = FindFormObject(*around, forms[i]);
    if (placed) copy->SetState(StateOutside(*placed, copy->state));
  }
  if (target->Insert(target->LastPosition(), copy.get())) copy.release();
}
