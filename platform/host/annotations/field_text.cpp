#include "platform/host/annotations/field_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <sstream>

namespace host {
namespace {

constexpr int kMultiline = 1 << 12;
constexpr int kPassword = 1 << 13;
constexpr int kComb = 1 << 24;

// The values of "Q".
constexpr int kCentred = 1;
constexpr int kRight = 2;

constexpr float kLineHeight = 1.15f;
constexpr float kLargestAutomaticSize = 12;
constexpr float kSmallestAutomaticSize = 4;
constexpr const char* kSelectedColor = "0.6 0.757 0.855 rg ";

std::string Numbers(std::initializer_list<float> values) {
  std::string written;
  for (const float value : values) {
    char text[64];
    written.append(text, std::to_chars(text, text + sizeof text, value, std::chars_format::fixed, 3).ptr) += ' ';
  }
  return written;
}

}  // namespace

DefaultAppearance::DefaultAppearance(std::string_view written) {
  std::istringstream stream{std::string(written)};
  std::vector<std::string> words;
  for (std::string word; stream >> word;) {
    if (word != "Tf" || words.size() < 2) {
      words.push_back(word);
      continue;
    }
    const std::string& number = words.back();
    std::from_chars(number.data(), number.data() + number.size(), size);
    if (const std::string& name = words[words.size() - 2]; name.size() > 1) font = name.substr(1);
    words.resize(words.size() - 2);
  }
  for (const std::string& word : words) others += word + ' ';
}

FieldText::FieldText(const QPD_FormField& field, const QPD_Dictionary& widget, DefaultAppearance look,
                     const QPD_Font* font, FloatRect box)
    : field_(field), look_(std::move(look)), font_(font), encoder_(font), box_(box) {
  const QPD_Dictionary* border = widget.GetDictionary("BS");
  margin_ = 2 * std::clamp(border ? static_cast<float>(border->GetNumber("W", 1)) : 1, 1.0f, 5.0f);
  QPD_Object* alignment = field.Inherited("Q");
  alignment_ = alignment ? alignment->Integer() : 0;
}

std::string FieldText::Draw() {
  const std::u16string text = field_.Value();
  const int flags = field_.Flags();
  QPD_Object* length = field_.Inherited("MaxLen");
  std::string shown;
  if (field_.Type() == kFieldListBox) {
    shown = Options();
  } else if (field_.Type() == kFieldComboBox) {
    const std::vector<int> selected = field_.SelectedOptions();
    shown = Line(selected.empty() ? text : field_.OptionLabel(selected.front()));
  } else if (flags & kMultiline) {
    shown = Paragraphs(text);
  } else if (flags & kComb && length && length->Integer() > 0) {
    shown = Cells(text, length->Integer());
  } else {
    shown = Line(flags & kPassword ? std::u16string(text.size(), u'*') : text);
  }
  const float edge = margin_ / 2;
  return "q\n" + Numbers({box_.left + edge, box_.bottom + edge, Width() + margin_, Height() + margin_}) + "re W n\n" +
         shown + "Q\n";
}

float FieldText::Width() const { return std::max(box_.right - box_.left - 2 * margin_, 1.0f); }
float FieldText::Height() const { return std::max(box_.top - box_.bottom - 2 * margin_, 1.0f); }
float FieldText::Descent(float size) const { return -std::abs(font_->Descent()) * size / 1000; }

float FieldText::SizeFor(float width) const {
  if (look_.size > 0) return look_.size;
  const float height = std::max(Ascent(1) - Descent(1), 0.5f);
  const float fitting = std::min(Height() / height, Width() * 1000 / std::max(width, 1.0f));
  return std::clamp(fitting, kSmallestAutomaticSize, kLargestAutomaticSize);
}

std::string FieldText::Begin(float size) const {
  return "BT\n" + look_.others + '/' + look_.font + ' ' + Numbers({size}) + "Tf\n";
}

std::string FieldText::Place(const EncodedText& line, float size, float left, float right, float y,
                             int alignment) const {
  const float space = right - left - line.width * size / 1000;
  const float x = left + (alignment == kCentred ? space / 2 : alignment == kRight ? space : 0);
  return Numbers({1, 0, 0, 1, x, y}) + "Tm " + encoder_.Written(line.codes) + " Tj\n";
}

std::string FieldText::Line(std::u16string_view text) {
  const EncodedText line = encoder_.Encode(text);
  const float size = SizeFor(line.width);
  return Begin(size) + Place(line, size, Middle(size)) + "ET\n";
}

std::string FieldText::Cells(std::u16string_view text, int count) {
  const float size = SizeFor(0);
  const float cell = (box_.right - box_.left) / static_cast<float>(count);
  std::string shown = Begin(size);
  float left = box_.left;
  for (const uint32_t code : encoder_.Encode(text).codes) {
    shown += Place({{code}, font_->Width(code)}, size, left, left + cell, Middle(size), kCentred);
    left += cell;
  }
  return shown + "ET\n";
}

/// Breaks the text into lines that are no wider than the box, behind a space if there is one.
std::vector<EncodedText> FieldText::Wrap(std::u16string_view text, float size) {
  std::vector<EncodedText> lines;
  const float width = Width() * 1000 / size;
  while (true) {
    const size_t end = std::min(text.find_first_of(u"\r\n"), text.size());
    std::u16string_view paragraph = text.substr(0, end);
    do {
      float used = 0;
      size_t fitting = 0;
      size_t space = 0;
      for (; fitting < paragraph.size(); ++fitting) {
        used += encoder_.Encode(paragraph.substr(fitting, 1)).width;
        if (used > width && fitting > 0) break;
        if (paragraph[fitting] == u' ') space = fitting + 1;
      }
      if (fitting < paragraph.size() && space > 0) fitting = space;
      lines.push_back(encoder_.Encode(paragraph.substr(0, fitting)));
      paragraph.remove_prefix(fitting);
    } while (!paragraph.empty());
    if (end == text.size()) return lines;
    text.remove_prefix(text.substr(end, 2) == u"\r\n" ? end + 2 : end + 1);
  }
}

std::string FieldText::Paragraphs(std::u16string_view text) {
  float size = look_.size > 0 ? look_.size : kLargestAutomaticSize;
  std::vector<EncodedText> lines = Wrap(text, size);
  const auto isTooHigh = [&] { return static_cast<float>(lines.size()) * size * kLineHeight > Height(); };
  while (look_.size <= 0 && size > kSmallestAutomaticSize && isTooHigh()) lines = Wrap(text, --size);

  std::string shown = Begin(size);
  float y = box_.top - margin_ - Ascent(size);
  for (const EncodedText& line : lines) {
    shown += Place(line, size, y);
    y -= size * kLineHeight;
  }
  return shown + "ET\n";
}

std::string FieldText::Options() {
  const float size = look_.size > 0 ? look_.size : kLargestAutomaticSize;
  const float height = size * kLineHeight;
  const std::vector<int> selected = field_.SelectedOptions();
  const int count = field_.CountOptions();
  std::string grounds;
  std::string shown = Begin(size);
  float top = box_.top - margin_;
  for (int i = field_.TopIndex(); i < count && top > box_.bottom; ++i, top -= height) {
    if (std::ranges::count(selected, i))
      grounds +=
          kSelectedColor + Numbers({box_.left + margin_ / 2, top - height, Width() + margin_, height}) + "re f\n";
    shown += Place(encoder_.Encode(field_.OptionLabel(i)), size, top - (height + Ascent(size) + Descent(size)) / 2);
  }
  return grounds + shown + "ET\n";
}

}  // namespace host
