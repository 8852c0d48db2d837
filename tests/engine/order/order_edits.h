// Edits by reading order. What was written is read again by other programs, and the pages must look as before.
#pragma once

#include <cmath>
#include <regex>
#include <set>

#include "engine/content/object_container.h"
#include "engine/order/order.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/string_helpers.h"
#include "tests/engine/content/content_test.h"
#include "tests/platform/host/drawing/pictures.h"
#include "tests/random/random_tag_edits.h"
#include "tests/support/outlined_pdf.h"

namespace lumarch {

constexpr FloatRect kPage = {0, 0, 200, 200};

class OrderEdits : public ContentTest {
 protected:
  void Open(const std::string& pdf) {
    document_ = editor_.Open(folder_.Write(std::to_string(++opened_) + ".pdf", pdf));
    content_ = GetContentMgr().GetDocContent(document_->Pdf(), true);
    before_.clear();
    for (int i = 0; i < document_->Pdf()->PageCount(); ++i)
      before_.push_back(test::DrawPage(document_->Pdf(), i, 400, 400));
  }
  void TearDown() override {
    for (int i = 0; i < static_cast<int>(before_.size()); ++i) {
      EXPECT_LT(test::LargestDifference(before_[i], test::DrawPage(document_->Pdf(), i, 400, 400)), 40) << "page " << i;
    }
    EXPECT_EQ(test::RandomTagEdits(*document_, 0).FindFaults(), "");
  }

  IPDF_Order& Order() { return *content_->GetOrder(); }
  /// The words with their boxes, each in whole points.
  std::multiset<std::string> Words() {
    std::multiset<std::string> words;
    const std::regex word("xMin=\"(.*?)\" yMin=\"(.*?)\" .*>(.*)</word>");
    const std::string text = Saved("pdftotext -bbox", "-");
    for (std::sregex_iterator match(text.begin(), text.end(), word), end; match != end; ++match)
      words.insert(std::to_string(std::lround(std::stod((*match)[1]))) + " " +
                   std::to_string(std::lround(std::stod((*match)[2]))) + " " + (*match)[3].str());
    return words;
  }

  /// Tags what lies in the rectangle.
  bool Tag(uint32_t type, const FloatRect& rect, int page = 0) {
    return Order().TagSelectionAs(type, Order().GetPageIterator(page)->GetItemsInRect(rect, false, false));
  }

  void SetGrouping(bool isOn) { Order().SetDisplayOptions({.groupLikeItems = isOn}); }
  std::string Outline() { return test::ToOutline(StructText()); }
  /// All characters of the structure, as they follow each other.
  std::string Heard() {
    std::string text;
    std::istringstream lines(StructText());
    for (std::string line; std::getline(lines, line);)
      if (const size_t quote = line.find('"'); quote != std::string::npos)
        text += line.substr(quote + 1, line.size() - quote - 2);
    return text;
  }
  /// The first item whose text begins so; the top of the page for an empty text.
  int FindItem(const std::string& text, int page = 0) {
    const auto items = Order().GetPageIterator(page);
    for (int i = 0; !text.empty() && i < items->GetCount(); ++i)
      if (WideToUtf8(items->GetItemText(i)).find("] " + text) != std::string::npos) return i;
    EXPECT_EQ(text, "");
    return IPDF_Order::kTopOfPage;
  }

  int opened_ = 0;
  std::vector<QS_Bitmap> before_;
};

inline std::string Untagged(const std::string& content, const std::string& formContent = "") {
  return TaggedPdf({{content, {}}}, formContent);
}

/// Gives MCID 0 of the form that the page paints first a heading.
inline void TagFormOfFirstPage(QN_Document& document) {
  const auto tree = FindTagTree(document.Pdf());
  QPD_Page* page = document.Page(0)->Content();
  const auto heading = tree->CreateNode({{tree->GetRoot()->GetChild(0), nullptr, PDFPageGetDict(page)}, u"", u"H1"});
  tree->CreateMarkedContentNode({heading, nullptr, PDFPageGetDict(page)},
                                GetFormObjects(ListObjects(PDFPageGetObjectHolder(page))[0].object), 0);
}

}  // namespace lumarch
