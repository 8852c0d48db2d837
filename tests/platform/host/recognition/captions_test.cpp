// What a picture or a table is called, in languages with and without blanks or capital letters.
#include "platform/host/recognition/lines/captions.h"

#include <gtest/gtest.h>

namespace {

TEST(Captions, AreToldFromSentencesThatNameAPicture) {
  const struct {
    const char* what;
    std::u16string_view text;
    bool isCaption;
    bool isOfTable;
  } cases[] = {
      {"with words in brackets", u"Figure 3 (until 2 July)", true, false},
      {"with brackets in a sentence", u"Figure 3 (left) shows (right)", false, false},
      {"with another name", u"Step 2: Paint the fence", true, false},
      {"Swedish", u"Bild 3. Huset vid sjön", true, false},
      {"with a date", u"Bis 31. Mai bitten wir um Zahlung", false, false},
      {"a month", u"April 2026", false, false},
      {"with an initial", u"Helen M. Brown joined us", false, false},
      {"Russian", u"Рис. 1. Роль DNS", true, false},
      {"Russian, of a table", u"Таблица 2 Примеры", true, true},
      {"Russian, in a sentence", u"Рис. 1 показывает", false, false},
      {"Polish", u"Rys. 3. Plan domu", true, false},
      {"Czech, of a table", u"Tabulka 3: Ceny", true, true},
      {"of a table and without a blank", u"Table4-1 Prices of trees", true, true},
      {"with a full stop and without a blank", u"Fig.2 Plan of the house", true, false},
      {"Chinese", u"图 2.1 示例图片", true, false},
      {"Chinese, of a table and without blanks", u"表2-1", true, true},
      {"Japanese", u"図3 ルビの組み方", true, false},
      {"Japanese, in a sentence", u"図 1.2 は，入力ファイル", false, false},
  };
  for (const auto& [what, text, isCaption, isOfTable] : cases) {
    EXPECT_EQ(host::IsCaption(text), isCaption) << what;
    EXPECT_EQ(host::NamesTable(text), isOfTable) << what;
  }
  EXPECT_FALSE(host::NamesObject(u"表 2.10参照")) << "a part of a sentence";
}

}  // namespace
