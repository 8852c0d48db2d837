#include "platform/host/text_page/placed_texts.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/pdf/object.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

/// Returns a number that is the same for texts with the same characters. A character whose advance the kerning behind
/// it takes back does not count: tagging gives such blanks to only one of two copies.
uint64_t HashOf(const TextObject& object) {
  constexpr double kNoMove = 1e-3;
  const std::vector<TextEntry>& entries = object.Entries();
  uint64_t hash = 0;
  for (int i = 0, count = static_cast<int>(entries.size()); i < count; ++i) {
    if (entries[i].IsKerning()) continue;
    const bool isTakenBack =
        i + 1 < count && entries[i + 1].IsKerning() && entries[i + 1].position > 0 &&
        std::abs(object.Advance(i) + KerningShift(object.State(), entries[i + 1].position)) < kNoMove;
    if (!isTakenBack) hash = (hash ^ entries[i].code) * 0x100000001B3 + 1;
  }
  return hash;
}

/// True when a text is drawn twice, a hair apart, to look bold or to throw a shadow.
bool IsCopy(const PlacedText& text, const PlacedText& other) {
  const double hair = std::min(0.2 * text.fontSize, 0.5 * std::min(text.end - text.start, other.end - other.start));
  return text.IsParallelTo(other) && std::abs(text.start - other.start) < hair &&
         std::abs(text.baseline - other.baseline) < hair && text.object->holder == other.object->holder;
}

}  // namespace

PlacedTexts::PlacedTexts(const QPD_PageObjectHolder& content, Use use) : use_(use) {
  Add(content, Matrix(), nullptr);
  MeasureWordGaps(texts_);
}

void PlacedTexts::Add(const QPD_PageObjectHolder& content, const Matrix& placement, const MarkItem& replacement) {
  constexpr int kMost = 1'000'000;  // forms that repeat forms make endless pages out of little files
  for (const QPD_PageObject* object : content.Objects()) {
    if (++visited_ > kMost) return;
    const MarkItem around = replacement ? replacement : ReplacementOf(object->marks);
    if (object->Type() == kPageObjectText) Add(static_cast<const TextObject&>(*object), placement, around);
    if (object->Type() != kPageObjectForm) continue;
    // What was said last is forgotten, since the same form may be painted again. Only a replacement text around the
    // form goes on.
    if (!around) said_ = nullptr;
    const auto& form = static_cast<const FormObject&>(*object);
    if (const QPD_Form* inner = use_ == Use::kLook ? form.Seen() : form.Form())
      Add(*inner, Matrix::From(form.Matrix()) * placement, around);
  }
}

void PlacedTexts::Add(const TextObject& object, const Matrix& placement, const MarkItem& replacement) {
  if (object.Entries().empty()) return;
  PlacedText text(&object, placement);
  if (replacement) {
    const std::u16string said = replacement->Properties()->GetText("ActualText");
    // A replacement text does not spell a text that begins with a blank, whose letters have to speak for themselves.
    // The same holds for a hyphen at the end of a line.
    if (replacement != said_)
      isSpelled_ = HasLetterOrDigit(said) && std::ranges::none_of(said, IsSpace) && text.LeavesMark(0);
    text.isSpelled = isSpelled_;
    text.replacement = replacement == said_ ? u"" : said;
  }
  if (!texts_.empty()) text.GoAcrossBehind(&texts_.back());
  if (texts_.size() > 1 && !texts_.back().isParted)
    texts_.back().isParted = texts_.back().IsPartedBetween(texts_[texts_.size() - 2], text);
  int& latest = latest_.try_emplace(HashOf(object), -1).first->second;
  if (PlacedText* copied = FindCopied(text, latest)) {
    // The copy that the structure knows, or that is no artifact, stands for both. Two copies that it knows are two
    // texts.
    const int known = McidOf(copied->object->marks);
    const int mcid = McidOf(object.marks);
    const bool isBetter = mcid >= 0 || (HasTag(copied->object->marks, "Artifact") && !HasTag(object.marks, "Artifact"));
    if (known < 0 && isBetter) return copies_.push_back(std::exchange(*copied, text).object);
    if (mcid < 0 || known == mcid) return copies_.push_back(&object);
  }
  texts_.push_back(text);
  before_.push_back(std::exchange(latest, static_cast<int>(before_.size())));
  said_ = replacement;
}

PlacedText* PlacedTexts::FindCopied(const PlacedText& text, int latest) {
  constexpr int kMost = 50;  // letters that are painted one by one return within their line
  for (int i = latest, seen = 0; i >= 0 && seen < kMost; i = before_[i], ++seen)
    if (IsCopy(text, texts_[i])) return &texts_[i];
  return nullptr;
}

}  // namespace host
