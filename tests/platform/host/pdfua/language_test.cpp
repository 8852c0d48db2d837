// Which language a conversion gives to a document that names none.
#include <gtest/gtest.h>

#include "platform/host/pdf/document.h"
#include "platform/host/pdfua/text_language.h"
#include "tests/platform/host/pdfua/conversion.h"
#include "tests/platform/host/validation/sample.h"

namespace test {
namespace {

// Pins down the language that a conversion settles on, at two levels. Plain strings go straight to
// host::LanguageOfText, and both the name it finds and its isClear flag are compared, first over
// many scripts and then for a sentence swamped by another word. The last test goes the whole way:
// it writes a sample PDF whose tags name a language for a part or all of it, converts it in place
// and reads Lang from the catalog of the saved file. The tests share no state.
TEST(PdfUaLanguage, IsToldByTheScriptFirstAndSaidToBeAGuess) {
  const struct {
    const char16_t* text;
    const char* language;
    // A row that leaves this out expects a clear result, so only the guesses spell out false. The
    // rows with an empty language, where no name is to be found, are marked false as well.
    bool isClear = true;
  } cases[] = {{u"the river and the bridge of the town", "en"},
               {u"Это была река, the end", "ru", false},
               {u"Это была река, и мы не были на ней", "ru"},
               {u"Її річка", "uk", false},
               {u"这是一条河 of it", "zh"},
               {u"これは大きな河川", "ja"},
               {u"あいう 日本語", "ja"},
               // Both write these characters.
               {u"東京都 人口 面積", "zh", false},
               {u"Floden är lång och går till havet", "sv"},
               {u"Floden er lang, og den går af sted efter regn, hvis du er ude", "da"},
               {u"Elva er lang, og hvis du går ut etter regn, må du ikke gå av veien", "nb"},
               {u"El riu és llarg i no és fondo, però amb aquest pont", "ca"},
               {u"Vrijeme je lijepo, ali gdje je rijeka i tko će biti na njoj prije noći, nije poznato", "hr"},
               {u"Vreme je lepo, ali gde je reka i ko će biti na njoj pre noći, nije poznato", "sr"},
               {u"Ime i prezime nije na popisu, ako ne može biti", "hr", false},
               {u"Rzeka jest długa i nie można się przez nią dostać", "pl"},
               {u"이것은 강입니다", "ko"},
               {u"هذا نهر", "ar", false},
               {u"זה נהר", "he"},
               {u"ένα ποτάμι", "el"},
               {u"მდინარე", "ka"},
               {u"ይህ ወንዝ ነው", "", false},
               {u"angle α", "", false},
               // Letters alone are words of Czech, but here initials and parts of words.
               {u"K. V. Miller, S. A. Jones, R e p u b l i c  o f  K o r e a, Z. O. Brown", "", false},
               // Danish has most of these words, too.
               {u"Open for all at 9", "en", false},
               // One word is no proof, however often it stands there.
               {u"Name der Schule, Name der Mutter, Name der Klasse", "", false},
               {u"Vaccinated? Yes/No. Chipped? Yes/No. Trained? Yes/No. Special diet? Yes/No.", "", false},
               {u"Adults 7 am, 9 am, 10 am, 11 am. Please bring a towel and a cap. We start on 4 March.", "en"},
               // As much speaks for Spanish.
               {u"Erreur de type : la valeur a changé, en suivant une autre", "", false},
               {u"Germany DE, Spain ES, Norway NO, Sweden SE, Laos LA", "", false},
               {u"THE RIVER AND THE BRIDGE OF THE TOWN", "en"},
               // Numbers don't count.
               {u"Bahnhof 6 7 8 9 und Rathaus 6 7 8 9 nicht am Markt 6 7 8 9 auch mit dem Bus 6 7 8 9", "de"}};
  for (const auto& [text, language, isClear] : cases) {
    const host::TextLanguage found = host::LanguageOfText(text);
    EXPECT_EQ(found.name, language);
    EXPECT_EQ(found.isClear, isClear) << language;
  }
}

TEST(PdfUaLanguage, IsAGuessWhereCodeAndNamesAreMost) {
  std::u16string text = u"the river and the bridge of the town";
  // The sentence has to be clear by itself, or the false below would not show that the added words
  // made the difference.
  EXPECT_TRUE(host::LanguageOfText(text).isClear);
  // The sentence has 8 words, so 60 more make 68 and leave it less than an eighth of the text.
  for (int i = 0; i < 60; ++i) text += u" begin";
  EXPECT_EQ(host::LanguageOfText(text).name, "en");
  EXPECT_FALSE(host::LanguageOfText(text).isClear);
}

TEST(PdfUaLanguage, IsWhatTheTagsSayOfMostOfTheText) {
  // The content below marks only 60, so the 1 in each structure has no text on the page. In the
  // first row fr covers just that 1, and the English words decide. In the second, cy sits on the
  // Document above both and wins over the English words. In the third, en-GB is expected rather
  // than plain en.
  const std::pair<const char*, const char16_t*> cases[] = {{"P(60 Span{/Lang (fr)}(1))", u"en"},
                                                           {"Document{/Lang (cy)}(P(60) P(1))", u"cy"},
                                                           {"P{/Lang (en-GB)}(1) P(60)", u"en-GB"}};
  const TemporaryFolder folder;
  for (const auto& [structure, language] : cases) {
    const std::string path = folder.Write(
        "sample.pdf", Sample{.structure = structure,
                             .content = "/P <</MCID 60>> BDC BT /F1 12 Tf 72 500 Td (This is the end of the road, and "
                                        "you are not from it.) Tj ET EMC",
                             .catalog = "/ViewerPreferences << /DisplayDocTitle true >>"}
                          .File());
    EXPECT_TRUE(ConvertToPdfUa(path, {host::Condition::kFontNotEmbedded})) << structure;
    // Opens the file anew, so the value compared is the one that was saved.
    EXPECT_EQ(QPD_Document::Open(path, "")->Catalog()->GetText("Lang"), language) << structure;
  }
}

}  // namespace
}  // namespace test
