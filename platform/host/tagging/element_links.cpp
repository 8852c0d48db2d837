/*
 * Collects the dictionaries of a document that lead to structure elements. One Finder serves one
 * search: it walks the bookmarks and their actions, then the actions of the catalog, the pages and
 * their annotations, and last the named destinations. Every candidate ends in Add, which alone
 * decides whether there is a link. The results are plain pointers into the document, so they are
 * of use only while its objects live.
 */
#include "platform/host/tagging/element_links.h"

#include <string_view>

#include "platform/host/annotations/action_chain.h"
#include "platform/host/annotations/bookmarks.h"
#include "platform/host/pdf/key_tree.h"

namespace host {

namespace {

constexpr char kOfBookmark[] = "SE";
constexpr char kOfAction[] = "SD";

class Finder {
 public:
  explicit Finder(QPD_Document& document) : document_(document) {}

  std::vector<ElementLink> Find() {
    if (!document_.Catalog()) return {};
    ForEachBookmark(document_, [this](QPD_Dictionary& bookmark) {
      Add(bookmark);
      AddActionsOf(bookmark);
    });
    AddActions();
    AddNames();
    // A plain return would copy a member. The move empties the finder, which is used for one
    // search only.
    return std::move(links_);
  }

 private:
  void AddActions();
  void AddNames();
  void AddActionsOf(const QPD_Dictionary& owner) {
    ForEachActionOf(owner, [this](QPD_Dictionary& action) { Add(action); });
  }
  /// Adds the link of the owner. Does nothing when it leads to no element.
  void Add(QPD_Dictionary& owner);

  QPD_Document& document_;
  std::vector<ElementLink> links_;
};

void Finder::AddActions() {
  AddActionsOf(*document_.Catalog());
  ForEachAction(document_.Catalog()->GetDictionary("OpenAction"), [this](QPD_Dictionary& action) { Add(action); });
  for (int i = 0; i < document_.PageCount(); ++i) {
    const QPD_Dictionary* page = document_.Page(i);
    AddActionsOf(*page);
    const QPD_Array* annotations = page->GetArray("Annots");
    for (int k = 0; annotations && k < annotations->Count(); ++k) {
      QPD_Object* annotation = annotations->Value(k);
      if (annotation && annotation->Dictionary()) AddActionsOf(*annotation->Dictionary());
    }
  }
}

void Finder::AddNames() {
  const auto add = [this](QPD_Object* value) {
    if (QPD_Dictionary* destination = value->Dictionary()) Add(*destination);
  };
  // Named destinations stand in a name tree or directly in a dictionary of the catalog, and a
  // document may have both. Values that are no dictionary are passed over.
  for (const auto& [name, value] : NameTree(document_.Catalog()->GetDictionary("Names"), "Dests").Entries()) add(value);
  if (const QPD_Dictionary* named = document_.Catalog()->GetDictionary("Dests"))
    for (const auto& [name, value] : named->Entries()) add(value);
}

void Finder::Add(QPD_Dictionary& owner) {
  // "SE" wins: an owner with both keys gives one link, not two.
  if (QPD_Dictionary* element = owner.GetDictionary(kOfBookmark)) {
    links_.push_back({&owner, kOfBookmark, element});
    return;
  }
  const QPD_Array* destination = owner.GetArray(kOfAction);
  // The element is the first entry of the destination array, before the kind of view.
  QPD_Object* element = destination ? destination->Value(0) : nullptr;
  if (element && element->Dictionary()) links_.push_back({&owner, kOfAction, element->Dictionary()});
}

}  // namespace

// Compares the characters, since the key is a bare pointer.
bool ElementLink::IsBookmark() const { return key == std::string_view(kOfBookmark); }

std::vector<ElementLink> FindElementLinks(QPD_Document& document) { return Finder(document).Find(); }

}  // namespace host
