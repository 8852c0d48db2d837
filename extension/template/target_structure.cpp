/*
 * Builds the elements of the target from the list of template nodes and returns, for each node
 * index, the element that stands for it. The list is walked once from front to back, and a parent
 * must come before its kids, because a node's place is found through its parent's counterpart. Not
 * every node gets an element of its own: some share that of their parent, and leaves and running
 * titles have none. If one counterpart cannot be had, the whole build returns nothing.
 */
#include "extension/template/target_structure.h"

#include <algorithm>

#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_tree.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kDivision[] = u"Div";

// A heading is an H in either case with nothing but digits after it, such as "H1" or "h12". A
// plain "H" is none.
bool IsHeading(std::u16string_view type) {
  return type.size() > 1 && (type[0] == u'H' || type[0] == u'h') &&
         type.find_first_not_of(u"0123456789", 1) == type.npos;
}

bool BecomesDivision(std::u16string_view type) {
  return type.empty() || type == u"P" || type == u"Caption" || IsHeading(type);
}

void CopySpans(lumarch::ITagTreeNode& from, lumarch::ITagTreeNode& to) {
  // Both spans are written in any case, and never less than 1: a span of 3 stays 3, and 0 becomes
  // 1.
  for (const char* key : {"RowSpan", "ColSpan"})
    to.SetAttribute("Table", key,
                    PDFNumberNewInteger(std::max(PDFObjectGetInteger(from.GetAttribute("Table", key)), 1)));
}

class StructureBuilder {
 public:
  StructureBuilder(const TemplateNodes& nodes, lumarch::ITagTree& target, TemplateTagResult& counts)
      : nodes_(nodes), target_(target), counts_(counts), counterparts_(nodes.size()), isInListPart_(nodes.size()) {}

  std::optional<TargetNodeMap> Build() {
    for (size_t i = 0; i < nodes_.size(); ++i) {
      const TemplateNodeInfo& node = nodes_[i];
      if (node.isLeaf || node.inRunningTitle) continue;
      // Labels, bodies and all below them are folded into the list item. With LI, LBody and P
      // nested in each other, LBody gets the element of LI, and P gets that same one through
      // LBody.
      isInListPart_[i] = node.type == u"Lbl" || node.type == u"LBody" ||
                         (node.parent != TemplateNodeInfo::kRoot && isInListPart_[node.parent]);
      counterparts_[i] = isInListPart_[i] ? GetCounterpart(node.parent) : MakeCounterpart(node);
      if (!counterparts_[i]) return {};
    }
    // Empties the builder, so `Build` can be called only once.
    return std::move(counterparts_);
  }

 private:
  TagNode GetCounterpart(int index) const {
    return index == TemplateNodeInfo::kRoot ? target_.GetRoot() : counterparts_[index];
  }

  TagNode MakeCounterpart(const TemplateNodeInfo& node) {
    lumarch::TagNodeInsertPos place = FindPlace(node);
    if (BecomesDivision(node.type)) return Create(place, kDivision);
    // A list gets a division around it, and the list itself is what is returned, so that its items
    // go into it and not into the division.
    if (node.type == u"L") place = {Create(place, kDivision), nullptr};
    const TagNode element = Create(place, node.type);
    if (!element) return nullptr;
    if (node.type == u"TH" || node.type == u"TD") CopySpans(*node.node, *element);
    CopyRole(node);
    return element;
  }

  lumarch::TagNodeInsertPos FindPlace(const TemplateNodeInfo& node) const {
    if (node.type == u"Caption") {
      // A caption somewhere in a table moves out and goes directly in front of it. A second
      // caption finds the first as the table's previous sibling and goes after it, so their order
      // stays.
      for (int above = node.parent; above != TemplateNodeInfo::kRoot; above = nodes_[above].parent)
        if (nodes_[above].type == u"Table")
          return {counterparts_[above]->GetParentNode(), counterparts_[above]->GetPrevSibling()};
    }
    const TagNode parent = GetCounterpart(node.parent);
    // Appending after the last child keeps the kids in the order of the template.
    return {parent, parent->GetLastChild()};
  }

  TagNode Create(const lumarch::TagNodeInsertPos& place, const std::u16string& type) {
    const TagNode element = target_.CreateNode({place, u"", type});
    // Counts only what was really created. A list adds two, one for its division.
    if (element) ++counts_.createdElements;
    return element;
  }

  /// Copies the role of the node's type. The role map is part of the new structure, and so of its undo step.
  void CopyRole(const TemplateNodeInfo& node) {
    const std::u16string role = node.node->GetRoleMappedType2();
    // A type without a role, or one that is its own role, needs no entry.
    if (role.empty() || role == node.type) return;
    QPD_Dictionary* root = StructTreeGetRootDict(target_.GetStructTreeHandle());
    // The role map is made only if the tree has none yet, so that entries already there are kept.
    if (!PDFDictionaryGetDict(root, "RoleMap")) PDFDictionarySetDirect(root, "RoleMap", AsObject(PDFDictionaryNew()));
    PDFDictionarySetName(PDFDictionaryGetDict(root, "RoleMap"), WideToUtf8(node.type).c_str(),
                         WideToUtf8(role).c_str());
  }

  const TemplateNodes& nodes_;
  lumarch::ITagTree& target_;
  TemplateTagResult& counts_;
  TargetNodeMap counterparts_;
  /// For each node, whether it is or lies in the label or the body of a list item.
  std::vector<bool> isInListPart_;
};

}  // namespace

std::optional<TargetNodeMap> BuildTargetStructure(const TemplateNodes& nodes, lumarch::ITagTree& target,
                                                  TemplateTagResult& counts) {
  return StructureBuilder(nodes, target, counts).Build();
}

}  // namespace accessibility_plugin
