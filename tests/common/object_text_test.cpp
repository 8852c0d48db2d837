// PDF objects as lines of text, and numbers that people type for them.
#include <gtest/gtest.h>

#include "common/dialogs/number_input.h"
#include "common/pdf_object_text.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using namespace accessibility_plugin;
using namespace accessibility_plugin::CGeneralUtils;

TEST(ObjectText, ShowsEveryKindOfObject) {
  test::TemporaryFolder folder;
  test::Editor editor;
  const std::string file = test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /All << /Null null /Yes true /Int -7 /Real 3.0 /Small -0.5 /Hundred 100.0 "
       "/Text <FEFF00E4> /Name /A#C3#A4 /List [1 [] 4 0 R] /None [] /Dict << /K 1 >> /Stream 3 0 R /Gone 9 0 R "
       "/a#20#20#20#20b 1 /#C3#A4 2 /B 1 >> >>",
       "<< /Type /Pages /Kids [] /Count 0 >>", test::Stream("data"), "<< >>"});
  QPD_Dictionary* catalog = PDFDocumentGetRoot(editor.Open(folder.Write("objects.pdf", file))->Pdf());
  QPD_Dictionary* all = PDFDictionaryGetDict(catalog, "All");

  std::string lines;
  for (const PdfEntry& entry : GetDictionaryEntries(all)) {
    const std::u16string line = FormatPdfObjectText(entry, true);
    lines += text::ToUtf8(line) + (HasPdfObjectChildren(entry.value) ? " ...\n" : "\n");
    if (!line.empty()) {
      EXPECT_EQ(GetKeyFromItemText(line, entry.key.size()), entry.key);
    }
  }
  EXPECT_EQ(lines,
            "/B    1\n"
            "/Dict    <<Dictionary>> ...\n"
            "\n"  // leads nowhere
            "/Hundred    100\n"
            "/Int    -7\n"
            "/List    [Array] ...\n"
            "/Name    /A\xC3\xA4\n"
            "/None    [Array]\n"
            "/Null    \n"
            "/Real    3\n"
            "/Small    -0.5\n"
            "/Stream    <<Stream>> ...\n"
            "/Text    (\xC3\xA4)\n"
            "/Yes    True\n"
            "/a    b    1\n"
            "/\xC3\xA4    2\n");

  const std::vector<PdfEntry> elements = GetArrayEntries(PDFDictionaryGetArray(all, "List"));
  ASSERT_EQ(elements.size(), 3u);
  EXPECT_EQ(FormatPdfObjectText(elements[2], false), u"[2]    <<Dictionary>>");
  EXPECT_EQ(GetKeyFromItemText(u"[2]    <<Dictionary>>", 3), u"[2]");
  EXPECT_EQ(GetKeyFromItemText(u"Class    /Value", 0), u"Class");
  EXPECT_TRUE(GetDictionaryEntries(nullptr).empty());
  EXPECT_TRUE(GetArrayEntries(nullptr).empty());
}

TEST(NumberInput, TellsWhatIsWrongWithANumber) {
  test::Editor editor;
  constexpr const char16_t* kNoNumber = u"IDS_STR_INVALID_NUM_VALUE";
  constexpr const char16_t* kTooLong = u"IDS_STR_INT_RANGE";
  constexpr const char16_t* kTooLarge = u"IDS_STR_FLOAT_RANGE";
  const struct {
    const char16_t* typed;
    const char16_t* problemOfInteger;
    const char16_t* problemOfReal;
  } cases[] = {
      {u"12", u"", u""},
      {u"+5.", u"", u""},
      {u"-3.5", u"", u""},
      {u".5", u"", u""},
      {u"32767", u"", u""},
      {u"32768", kTooLong, u""},
      {u"-12345", kTooLong, u""},
      {u"2147483648", kTooLong, u""},
      {u"2147483649", kTooLong, kTooLarge},
      {u"12345678901.5", kTooLong, kTooLarge},
      {u"-", kNoNumber, kNoNumber},
      {u"+.", kNoNumber, kNoNumber},
      {u"1.2.3", kNoNumber, kNoNumber},
      {u"1e5", kNoNumber, kNoNumber},
      {u"--1", kNoNumber, kNoNumber},
  };
  const auto problem = [](const NumberCheck& check) {
    EXPECT_NE(check.isValid, check.messageKey != nullptr);
    return std::u16string(check.messageKey ? check.messageKey : u"");
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(text::ToUtf8(one.typed));
    EXPECT_EQ(problem(ValidateNumberInput(one.typed, false)), one.problemOfInteger);
    EXPECT_EQ(problem(ValidateNumberInput(one.typed, true)), one.problemOfReal);
  }
  const NumberCheck nothing = ValidateNumberInput(u"", true);
  EXPECT_FALSE(nothing.isValid);
  EXPECT_FALSE(nothing.messageKey) << "an empty field is refused without a message";
}

}  // namespace
