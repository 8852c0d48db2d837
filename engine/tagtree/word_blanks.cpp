#include "engine/tagtree/word_blanks.h"

#include <algorithm>
#include <map>
#include <set>
#include <unordered_map>
#include <unordered_set>
#include <utility>

#include "engine/content/content_limits.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/arrays.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/tagged_conversion.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Whether the element is read without a break as a part of what is around it.
bool IsPartOfText(const Node& element) { return IsInline(element) || IsOfType(element, {u"NonStruct"}); }

bool IsReference(const Node& node) { return node->GetKind() != kStructElement; }

/// Whether the node is a piece of a text. Browsers write "NonStruct" for that, but also for boxes that hold only
/// elements.
bool IsPiece(const Node& node) {
  if (IsReference(node)) return false;
  const Node first = node->GetChild(0);
  return IsInline(node) || (IsPartOfText(node) && first && IsReference(first));
}

/// References to content of one page that is read without a break.
struct Passage {
  Nodes references;
  /// Whether the text is continued on another page.
  bool goesOn = false;
};

class PassageFinder {
 public:
  void AddBlockOf(const Node& element) {
    Node block = element;
    while (IsPartOfText(block) && !IsGrouping(block->GetParentNode())) block = block->GetParentNode();
    if (blocks_.contains(block)) return;
    // The pieces of a text may stand side by side in a group.
    for (Node piece = block; piece && IsPiece(piece); piece = piece->GetPrevSibling()) block = piece;
    do {
      blocks_.insert(block);
      AddKids(block);
      block = IsPiece(block) ? GetNextSibling(block) : nullptr;
    } while (block && IsPiece(block));
    EndPassage();
  }

  /// Returns the passages by page index.
  const std::map<int, std::vector<Passage>>& GetPassages() const { return passages_; }

 private:
  void AddKids(const Node& element) {
    for (int i = 0; const Node kid = element->GetChild(i); ++i) {
      if (kid->GetKind() == kStructObjectReference) continue;
      if (kid->GetKind() == kStructMarkedContent) {
        AddReference(kid);
      } else if (IsPartOfText(kid)) {
        blocks_.insert(kid);
        AddKids(kid);
      } else {
        EndPassage();
      }
    }
  }

  void AddReference(const Node& reference) {
    const int page = reference->GetPageIndex();
    if (page < 0) return;
    if (page != page_) {
      if (page_ >= 0) passages_[page_].back().goesOn = true;
      passages_[page].emplace_back();
      page_ = page;
    }
    passages_[page].back().references.push_back(reference);
  }

  void EndPassage() { page_ = -1; }

  /// All elements that were served, with those that were read as a part of them. A text that is served twice would get
  /// two blanks.
  std::unordered_set<Node> blocks_;
  std::map<int, std::vector<Passage>> passages_;
  /// The page of the passage that is being found; -1 between two passages.
  int page_ = -1;
};

/// Puts blanks into the passages of one page.
class PageWords {
 public:
  PageWords(CTagTree& tree, QPD_Page* page) : page_(page), edit_(tree.GetDocument()) {
    ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
      for (const auto& [position, object] : ListObjects(list))
        if (const Node reference = tree.FindObjectContentRefRaw(PDFPageGetDict(page), list, object))
          AddTexts({object, matrix, {page, list, position}}, texts_[reference]);
    });
  }

  void Separate(const Passage& passage) {
    std::vector<PlacedObject> texts;
    for (const Node& reference : passage.references) std::ranges::copy(texts_[reference], std::back_inserter(texts));
    std::vector<Parts> replacements = MakeReplacements(texts, passage.goesOn);
    for (size_t i = 0; i < texts.size(); ++i)
      if (CanReplace(texts[i], replacements[i])) Replace(texts[i], replacements[i]);
  }

 private:
  using Parts = std::vector<HostHolder<PageObjectDestroy>>;

  /// Collects the texts of the object. A form that is tagged as a whole says all that is in it.
  void AddTexts(const PlacedObject& placed, std::vector<PlacedObject>& texts) const {
    if (PageObjectGetType(placed.object) == kPageObjectText) return texts.push_back(placed);
    QPD_PageObjectHolder* form = GetFormObjects(placed.object);
    for (const auto& [position, object] : ListObjects(form))
      AddTexts({object, MatrixConcat(FormObjectGetMatrix(placed.object), placed.matrix), {page_, form, position}},
               texts);
  }

  static std::vector<Parts> MakeReplacements(const std::vector<PlacedObject>& texts, bool goesOn) {
    std::vector<ReadText> read;
    for (const PlacedObject& text : texts) read.push_back({text.object, text.matrix});
    const HostHolder<PtrArrayDestroy> made(PtrArrayNew());
    TaggedPDFSeparateWords(read.data(), static_cast<int>(read.size()), goesOn, made);
    std::vector<Parts> replacements(texts.size());
    int next = 0;
    for (Parts& parts : replacements)
      while (void* part = PtrArrayGetAt(made, next++)) parts.emplace_back(static_cast<QPD_PageObject*>(part));
    return replacements;
  }

  bool CanReplace(const PlacedObject& text, const Parts& parts) {
    // The blank behind a replacement text stands outside of its sequence, which may be the tagged one.
    if (parts.empty() || GetObjectMCID(parts.back()) != GetObjectMCID(text.object)) return false;
    const auto [known, isNew] = editable_.try_emplace(text.location.list);
    if (isNew) known->second = CanEditList(page_, text.location.list);
    return known->second;
  }

  /// Puts the parts in place of the text. The object itself becomes the first part, so that its content item stays the
  /// same.
  void Replace(const PlacedObject& text, Parts& parts) {
    edit_.ChangeLook(text.location, [&](QPD_PageObject* object) { PageObjectCopyFrom(object, parts.front()); });
    PageObjectLocation last = text.location;
    for (size_t i = 1; i < parts.size(); ++i) {
      const MarkItems marks = GetMarkItems(parts[i]);
      last.position = edit_.Insert(last, parts[i].Detach(), marks);
    }
  }

  QPD_Page* page_;
  PageContentEdit edit_;
  /// The texts of each reference, in content order.
  std::unordered_map<Node, std::vector<PlacedObject>> texts_;
  std::map<QPD_PageObjectHolder*, bool> editable_;
};

/// What the running edit has changed.
struct ChangedTexts {
  std::unordered_set<Node> known;
  Nodes elements;
  /// The pages with changes. Long texts get blanks only there, or each further page would take longer to tag.
  std::set<int> pages;
};

/// Returns the first or the last page that the node has content on.
int FindPage(Node node, bool isFirst) {
  while (node && node->GetKind() == kStructElement) node = isFirst ? node->GetChild(0) : node->GetLastChild();
  return node ? node->GetPageIndex() : -1;
}

void SeparateChangedWords(QPD_Document* document) {
  const ChangedTexts changed = std::exchange(DocumentRecord::Of(document).Part<ChangedTexts>(), {});
  const auto tree = FindTagTree(document);
  if (!tree) return;
  PassageFinder finder;
  for (const Node& element : changed.elements)
    if (tree->ContainsNode(element)) finder.AddBlockOf(element);

  const EditScope edit(document);
  for (const auto& [pageIndex, passages] : finder.GetPassages()) {
    if (!changed.pages.contains(pageIndex)) continue;
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, pageIndex);
    PageWords words(*tree, page.GetPage());
    for (const Passage& passage : passages) words.Separate(passage);
  }
  // Forgets the changes that the blanks have made: these texts lack none now.
  DocumentRecord::Of(document).Part<ChangedTexts>() = {};
}

}  // namespace

void SeparateWordsAround(CTagTree& tree, const Node& node) {
  const Node parent = node ? node->GetParentNode() : nullptr;
  const bool isText = parent && (node->GetKind() != kStructElement || IsPartOfText(node) || TakesNoBlocks(parent));
  if (!isText || parent->IsRoot()) return;
  QPD_Document* document = tree.GetDocument();
  ChangedTexts& changed = DocumentRecord::Of(document).Part<ChangedTexts>();
  if (changed.known.insert(parent).second) changed.elements.push_back(parent);
  for (const int page : {FindPage(node->GetPrevSibling(), false), FindPage(node, true), FindPage(node, false),
                         FindPage(GetNextSibling(node), true)})
    changed.pages.insert(page);
  RunAtEndOfEdit(document, &changed, [document] { SeparateChangedWords(document); });
}

}  // namespace lumarch
