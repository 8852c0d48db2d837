/*
 * Opens name trees and number trees that hang from a dictionary and looks values up in them. A
 * name tree belongs to the caller, who destroys it, while a number tree is kept by the document
 * and handed out again. Lookup and removal by name first go through KeyOf, which finds the
 * spelling that the tree uses.
 */
#include <map>
#include <memory>
#include <optional>

#include "platform/host/base/pdf_text.h"
#include "platform/host/base/strings.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/key_tree.h"
#include "platform/host/pdf/provide_parts.h"
#include "platform/interface/pdf_trees.h"
#include "platform/text/text.h"

struct QPD_NameTree {
  host::NameTree tree;
};

struct QPD_NumberTree {
  host::NumberTree tree;
};

namespace host {
namespace {

/// Number trees that were asked for. Nothing releases them, so they live with their document.
class OpenNumberTrees : public DocumentPart {
 public:
  explicit OpenNumberTrees(QPD_Document*) {}

  QPD_NumberTree* Open(QPD_Dictionary* owner, std::string_view key) {
    // Makes an empty slot on the first request. Later requests for the same dictionary and key get
    // the same tree.
    std::unique_ptr<QPD_NumberTree>& tree = trees_[{owner, std::string(key)}];
    if (!tree) tree.reset(new QPD_NumberTree{NumberTree(owner, std::string(key))});
    return tree.get();
  }

 private:
  std::map<std::pair<QPD_Dictionary*, std::string>, std::unique_ptr<QPD_NumberTree>> trees_;
};

/// The key that stands for the name, however the program that wrote it has encoded the text.
std::optional<std::string> KeyOf(const NameTree& tree, std::u16string_view name) {
  const std::string usual = EncodePdfText(name);
  // Tried first, since it spares decoding the keys one by one.
  if (tree.Find(usual)) return usual;
  const std::string utf8 = text::ToUtf8(name);
  // Gives the key as it is stored, because the lookup that follows needs that spelling. An é
  // stored in UTF-8 as C3 A9 matches the first comparison.
  for (const auto& [key, value] : tree.Entries())
    if (key == utf8 || DecodePdfText(key) == name) return std::string(key);
  return std::nullopt;
}

}  // namespace

void ProvideTrees(FunctionTables& tables) {
  tables.Provide(NameTreeOpen, [](QPD_Dictionary* owner, const char* key) -> QPD_NameTree* {
    // No tree is made for a key without a dictionary behind it.
    if (!owner->GetDictionary(View(key))) return nullptr;
    return new QPD_NameTree{NameTree(owner, std::string(View(key)))};
  });
  tables.Provide(NameTreeDestroy, [](QPD_NameTree* tree) { delete tree; });
  tables.Provide(NameTreeLookup, [](QPD_NameTree* tree, const char16_t* name) -> QPD_Object* {
    const auto key = KeyOf(tree->tree, View(name));
    return key ? tree->tree.Find(*key) : nullptr;
  });
  tables.Provide(NameTreeRemove, [](QPD_NameTree* tree, int, const char16_t* name) -> int {
    const auto key = KeyOf(tree->tree, View(name));
    return key && tree->tree.Remove(*key);
  });

  tables.Provide(NumberTreeOpen, [](QPD_Dictionary* owner, const char* key) -> QPD_NumberTree* {
    // A dictionary outside a document gets no number tree, since there would be nothing to keep
    // it.
    if (!owner->Document() || !owner->GetDictionary(View(key))) return nullptr;
    return owner->Document()->Part<OpenNumberTrees>().Open(owner, View(key));
  });
  tables.Provide(NumberTreeLookup, [](QPD_NumberTree* tree, int number) { return tree->tree.Find(number); });
}

}  // namespace host
