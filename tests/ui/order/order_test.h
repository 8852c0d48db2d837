// A person who touches up the reading order of small documents, with the settings that everybody starts with.
#pragma once

#include <algorithm>
#include <regex>

#include "core/application.h"
#include "platform/host/application/page.h"
#include "platform/interface/application.h"
#include "platform/text/text.h"
#include "tests/engine/content/content_test.h"
#include "tests/support/expect_text.h"
#include "tests/support/page_pictures.h"
#include "tests/support/panel_user.h"
#include "ui/order/item_boxes.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

using lumarch::Marked;
using lumarch::TaggedPdf;
using lumarch::Text;

inline constexpr char16_t kDialog[] = u"dlg_readingorder";
inline constexpr FloatRect kWholePage = {0, 0, 200, 200};

/// A paragraph for each word, 40 points apart from 170 downwards.
inline lumarch::TaggedPage Paragraphs(const std::vector<std::string>& words) {
  lumarch::TaggedPage page;
  for (int i = 0; const std::string& word : words) {
    page.content += Marked("P", i, Text(word, 170 - 40 * i));
    page.types.emplace_back("P");
    ++i;
  }
  return page;
}

/// The pages must look at the end as they did when the document was opened.
class OrderTest : public lumarch::ContentTest {
 protected:
  void Open(const std::string& pdf) {
    document_ = editor_.Open(folder_.Write(std::to_string(++opened_) + ".pdf", pdf));
    pictures_.clear();
    for (int i = 0; i < document_->Pdf()->PageCount(); ++i) {
      pictures_[document_->Pdf()->Page(i)] = test::DrawSmall(document_->Pdf(), i);
    }
  }
  /// With the dialog and its tool.
  void Start(const std::string& pdf) {
    Open(pdf);
    editor_.Press("Accessibility_Setup_ReadOrder");
  }
  void TearDown() override {
    for (int i = 0; document_ && document_->IsOpen() && i < document_->Pdf()->PageCount(); ++i) {
      const auto before = pictures_.find(document_->Pdf()->Page(i));
      if (before == pictures_.end()) continue;
      EXPECT_EQ(test::CountDifferences(before->second, test::DrawSmall(document_->Pdf(), i)), 0) << "page " << i;
    }
  }

  static CReadingOrderToolHandler& Tool() { return *theApp.GetReadingOrderTool(); }
  std::string CurrentTool() { return editor_.Application().tools.Active()->name; }
  /// Scrolled to when it cannot be seen.
  QN_PageView& Page(int index) {
    QN_PageView& page = *document_->View().PageView(index);
    if (page.Rect().top < 0 || page.Rect().bottom > 600) document_->View().TurnTo(index);
    editor_.Paint();
    return page;
  }

  void Frame(const FloatRect& rect, int page = 0, uint32_t modifiers = 0) {
    const host::HeldKeys held(modifiers);
    editor_.Drag(Page(page), {rect.left, rect.top}, {rect.right, rect.bottom});
  }
  void ClickBox(int item, int page = 0, uint32_t modifiers = 0) {
    QN_PageView& view = Page(page);
    const IntRect box = PageBoxes::Of(&view).labels.at(item);
    const FloatPoint middle = view.ToPage((box.left + box.right) / 2, (box.top + box.bottom) / 2);
    const host::HeldKeys held(modifiers);
    editor_.Click(view, middle.x, middle.y);
  }
  void Push(const std::u16string& button) { editor_.At(kDialog).Click(button); }
  bool IsEnabled(const std::u16string& control) {
    return editor_.At(kDialog).GetDialog().GetElementByName(control)->IsEnabled();
  }
  void Choose(const std::u16string& entry, FloatPoint point = {190, 10}, int page = 0) {
    editor_.Script().Choose(entry);
    editor_.RightClick(Page(page), point.x, point.y);
  }
  /// The entries of the page's menu, each with '|' behind it and '*' in front when it is ticked.
  std::string Menu(FloatPoint point = {190, 10}, int page = 0) {
    editor_.RightClick(Page(page), point.x, point.y);
    std::string entries;
    for (const Kivra::MenuItem& item : editor_.Script().GetLastMenu()) {
      if (!item.isSeparator && item.isEnabled) entries += (item.isChecked ? "*" : "") + text::ToUtf8(item.text) + '|';
    }
    return entries;
  }

  /// What another program reads, in one line: "P 'one' H1 'two'".
  std::string Reads() {
    std::string text =
        std::regex_replace(StructText(), std::regex(R"(Document\n| \((block|inline)\)| <Note\d>|:(?=\n)| +/.*\n)"), "");
    std::ranges::replace(text, '"', '\'');
    text = std::regex_replace(text, std::regex(R"(\s*\n\s*)"), " ");
    return std::regex_replace(text, std::regex("^ +| +$"), "");
  }

  int opened_ = 0;
  std::map<QPD_Dictionary*, std::vector<uint32_t>> pictures_;
};

}  // namespace accessibility_plugin
