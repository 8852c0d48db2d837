#include "platform/host/recognition/forms/field_labels.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// A field as it is read, and its annotation.
using PlacedField = std::pair<FloatRect, int>;

/// Sorts the fields row by row from above, and those of one row from the left.
void SortByRows(std::vector<PlacedField>* fields) {
  const auto middle = [](const PlacedField& field) { return (field.first.bottom + field.first.top) / 2; };
  std::ranges::stable_sort(*fields, std::greater(), middle);
  for (auto row = fields->begin(); row != fields->end();) {
    const float bottom = row->first.bottom;
    const auto end = std::find_if(row, fields->end(), [&](const auto& field) { return middle(field) < bottom; });
    const auto next = std::max(end, std::next(row));
    std::stable_sort(row, next, [](const auto& a, const auto& b) { return a.first.left < b.first.left; });
    row = next;
  }
}

/// Returns the last text of the label when that goes on in lower lines, so that all its lines are read before the
/// field.
int EndOfLines(const FormLayout& form, int text, const FloatRect& field) {
  const std::vector<TextPiece>& texts = form.Texts();
  const int last = LabelLines(form).InFront(text, field).back();
  return texts[last].baseline < texts[text].baseline - texts[text].size / 2 ? last : text;
}

}  // namespace

bool IsFilledIn(const PageText& page) {
  constexpr size_t kMostFields = 2000;
  const size_t fields = page.pieces.Fields().size();
  return fields > 0 && fields <= kMostFields;
}

FieldsOfLabels FindFieldLabels(const PageText& page) {
  return IsFilledIn(page) ? FindFieldLabels(page, FormLayout(page)) : FieldsOfLabels();
}

FieldsOfLabels FindFieldLabels(const PageText& page, const FormLayout& form) {
  const std::vector<AnnotationPiece>& annotations = page.pieces.annotations;
  std::vector<PlacedField> fields;
  for (int i = 0; i < std::ssize(annotations); ++i)
    if (annotations[i].kind == AnnotationPiece::kField && !IsEmpty(annotations[i].box))
      fields.emplace_back(form.AsRead(annotations[i].box), i);
  SortByRows(&fields);
  const LabelFinder finder(page, form);
  FieldsOfLabels labels;
  for (const auto& [box, index] : fields) {
    const std::optional<FieldPlace> label = finder.PlaceOf(annotations[index]);
    if (!label) continue;
    FieldPlace place = *label;
    if (place.isBehind && form.IsBeside(box, place.text)) place.text = EndOfLines(form, place.text, box);
    // A box that is printed in a cell of its own stays there, though its answer has another one.
    if (!place.isBehind && form.IsInTable(place.text) && form.TextsAround(annotations[index].box).empty())
      place = finder.BehindSigns(box).value_or(place);
    labels.emplace(place, LabelledField{index, *label});
  }
  return labels;
}

}  // namespace host
