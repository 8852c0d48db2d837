/*
 * Lets inline images be read like image XObjects. Dict parses the entries between BI and ID once,
 * writes abbreviations out, looks up named colour spaces and keeps the result, from which Width
 * and Height read. InlineData works on the same bytes but cuts out the encoded samples behind ID.
 */
#include "platform/host/content/image.h"

#include "platform/host/content/content_lexer.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/pdf/object.h"

using namespace host;

namespace {

struct Abbreviation {
  std::string_view brief;
  std::string_view full;
};

constexpr Abbreviation kKeys[] = {{"BPC", "BitsPerComponent"},
                                  {"CS", "ColorSpace"},
                                  {"D", "Decode"},
                                  {"DP", "DecodeParms"},
                                  {"F", "Filter"},
                                  {"H", "Height"},
                                  {"IM", "ImageMask"},
                                  {"I", "Interpolate"},
                                  {"L", "Length"},
                                  {"W", "Width"}};
// Kept apart from the keys because "I" is "Indexed" here and "Interpolate" there.
constexpr Abbreviation kSpaces[] = {
    {"G", "DeviceGray"}, {"RGB", "DeviceRGB"}, {"CMYK", "DeviceCMYK"}, {"I", "Indexed"}};
constexpr Abbreviation kFilters[] = {{"AHx", "ASCIIHexDecode"}, {"A85", "ASCII85Decode"},  {"LZW", "LZWDecode"},
                                     {"Fl", "FlateDecode"},     {"RL", "RunLengthDecode"}, {"CCF", "CCITTFaxDecode"},
                                     {"DCT", "DCTDecode"}};

template <size_t Count>
std::string_view InFull(const Abbreviation (&table)[Count], std::string_view name) {
  for (const Abbreviation& entry : table)
    if (entry.brief == name) return entry.full;
  // Names that are already full or unknown pass unchanged. The result can point into `name`, so it
  // must not outlive those bytes.
  return name;
}

/// Writes abbreviated names out: the value itself, or the elements of an array.
template <size_t Count>
void WriteOut(const Abbreviation (&table)[Count], QPD_Object* value) {
  if (value->type == kPDFName) value->SetBytes(std::string(InFull(table, value->Bytes())));
  // A filter chain such as [/A85 /Fl] becomes [/ASCII85Decode /FlateDecode]. Arrays inside the
  // array are left as they are.
  if (value->type != kPDFArray) return;
  for (QPD_Object* element : static_cast<QPD_Array*>(value)->Elements())
    if (element->type == kPDFName) element->SetBytes(std::string(InFull(table, element->Bytes())));
}

/// Finds in the resources a colour space that is no device space.
QPD_Object* FindSpace(QPD_Dictionary* resources, QPD_Object* space) {
  QPD_Dictionary* spaces = resources ? resources->GetDictionary("ColorSpace") : nullptr;
  return spaces && space->type == kPDFName ? spaces->Value(space->Bytes()) : nullptr;
}

}  // namespace

QPD_Dictionary* QPD_Image::Dict() const {
  if (stream) return stream->Dict();
  if (inlineDictionary_) return inlineDictionary_.get();
  // Stored before it is filled, so when a value cannot be read the entries before it remain
  // available. The deleter calls Release, since the dictionary is not freed with delete.
  inlineDictionary_ = std::shared_ptr<QPD_Dictionary>(NewDictionary(), [](QPD_Dictionary* made) { Release(made); });
  ContentLexer lexer(inlineImage.View());
  // Skips BI. The loop then ends at the first token in key position that is not a name, which is
  // normally ID.
  lexer.NextToken();
  for (Token key = lexer.NextToken(); key.kind == Token::kName; key = lexer.NextToken()) {
    const std::string name(InFull(kKeys, lexer.NameOf(key)));
    QPD_Object* value = ReadObject(lexer, lexer.NextToken());
    if (!value) break;
    if (name == "Filter") WriteOut(kFilters, value);
    if (name == "ColorSpace") {
      WriteOut(kSpaces, value);
      if (QPD_Object* known = FindSpace(resources, value)) {
        Release(value);
        // A numbered object is used itself, while a direct one is cloned because it belongs to the
        // resources. The lookup needs the name in `value`, so that is released only afterwards.
        value = known->number ? known : known->Clone();
      }
    }
    inlineDictionary_->Set(name, value);
  }
  return inlineDictionary_.get();
}

int QPD_Image::Width() const { return Dict()->GetInteger("Width"); }
int QPD_Image::Height() const { return Dict()->GetInteger("Height"); }

std::string_view QPD_Image::InlineData() const {
  const std::string_view image = inlineImage.View();
  ContentLexer lexer(image);
  Token token = lexer.NextToken();
  while (token.kind != Token::kEnd && lexer.Text(token) != "ID") token = lexer.NextToken();
  // The samples begin behind the one blank that follows "ID", and end in front of another one before "EI".
  const size_t begin = token.end + 1;
  constexpr size_t kEnd = 3;
  // For "BI /W 1 ID abc EI", 17 bytes long, `begin` is 11 and the length 17 - 3 - 11 = 3, which
  // gives "abc". The test keeps the subtraction from wrapping when ID is missing or the image is
  // cut short, and the result is then empty.
  return begin + kEnd <= image.size() ? image.substr(begin, image.size() - kEnd - begin) : std::string_view();
}
