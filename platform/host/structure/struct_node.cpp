/*
 * Lets the nodes of a structure tree tell about themselves and edit their own entries. Getters go
 * to the node's dictionary and, for mapped types and attributes, on to the root of the tree.
 * Setters write into the same dictionary. SetType may change the namespace along with the type,
 * and SetId also records its undo and updates the id tree. Long texts draw on a budget that the
 * whole tree shares.
 */
#include "platform/host/structure/struct_node.h"

#include <utility>

#include "platform/host/base/pdf_text.h"
#include "platform/host/structure/attributes.h"
#include "platform/host/structure/role_map.h"
#include "platform/host/structure/struct_tree.h"

namespace {

const char* TextKey(StructTextKind kind) {
  switch (kind) {
    case kStructTitle:
      return "T";
    case kStructLanguage:
      return "Lang";
    case kStructAlternateText:
      return "Alt";
    case kStructExpansion:
      return "E";
    case kStructActualText:
      return "ActualText";
  }
  // Reached for a value outside the enumeration: Text then returns an empty text and SetText
  // writes nothing.
  return nullptr;
}

}  // namespace

QPD_StructElement* QPD_StructNode::Parent() const { return parent_ == &tree_->root_ ? nullptr : parent_; }

QPD_Dictionary* QPD_StructNode::Dict() const {
  return object_ && object_->type == kPDFDictionary ? static_cast<QPD_Dictionary*>(object_) : nullptr;
}

// An element looks in its dictionary, while a reference returns the page that the tree stored in
// it. The cast holds because both other kinds derive from ContentReference.
QPD_Dictionary* QPD_StructNode::Page() const {
  return kind_ == kStructElement ? Dict()->GetDictionary("Pg")
                                 : static_cast<const host::ContentReference*>(this)->page_;
}

QPD_StructElement* QPD_StructNode::Element() {
  return kind_ == kStructElement ? static_cast<QPD_StructElement*>(this) : nullptr;
}

QPD_MarkedContentRef* QPD_StructNode::MarkedContent() {
  return kind_ == kStructMarkedContent ? static_cast<QPD_MarkedContentRef*>(this) : nullptr;
}

QPD_ObjectRef* QPD_StructNode::ObjectReference() {
  return kind_ == kStructObjectReference ? static_cast<QPD_ObjectRef*>(this) : nullptr;
}

// Trusts the remembered place while the kid still stands there, else numbers all kids anew, which
// makes the next calls quick. After A leaves A, B, C, B remembers 1 but finds C there, so B
// becomes 0 and C 1. The kid has to be one of this element's, or the result is a stale number.
size_t QPD_StructElement::PlaceOf(const QPD_StructNode* kid) const {
  const bool isRight = kid->place_ < kids_.size() && kids_[kid->place_] == kid;
  for (size_t place = 0; !isRight && place < kids_.size(); ++place) kids_[place]->place_ = place;
  return kid->place_;
}

std::string QPD_StructElement::Type() const { return std::string(Dict()->GetBytes("S")); }

std::string QPD_StructElement::MappedType() const { return host::MapType(tree_->Root(), Dict()->GetBytes("S")); }

std::string QPD_StructElement::MappedTypeInNamespaces() const {
  return host::MapType(tree_->Root(), Dict()->GetBytes("S"), Namespace()).type;
}

void QPD_StructElement::SetType(std::string_view type) {
  Dict()->Set("S", host::NewName(type));
  // The namespace changes when it does not know the type, since no reader would know it there.
  QPD_Dictionary* present = Namespace();
  // "Code" in the PDF 2.0 namespace, with no role map there, yields null, since 2.0 dropped that
  // type, and "NS" goes.
  QPD_Dictionary* fitting = host::ChooseNamespace(tree_->Root(), type, present);
  if (fitting == present) return;
  if (fitting) {
    Dict()->Set("NS", fitting);
  } else {
    Dict()->Remove("NS");
  }
}

std::u16string QPD_StructElement::Text(StructTextKind kind) const {
  const char* key = TextKey(kind);
  QPD_Object* text = key ? Dict()->Value(key) : nullptr;
  if (!text) return {};
  constexpr size_t kShort = 4096;
  const std::string_view bytes = text->Bytes();
  // Up to 4096 bytes cost nothing. A longer text comes whole only if the budget grants its size;
  // otherwise its first 4096 bytes are decoded.
  const bool isWhole = bytes.size() <= kShort || tree_->longTexts_.Take(this, std::ssize(bytes));
  return isWhole ? text->Text() : host::DecodePdfText(bytes.substr(0, kShort));
}

void QPD_StructElement::SetText(StructTextKind kind, std::u16string_view text) {
  if (const char* key = TextKey(kind)) Dict()->Set(key, host::NewText(text));
}

std::string_view QPD_StructElement::Id() const { return Dict()->GetBytes("ID"); }

void QPD_StructElement::SetId(std::string_view id) {
  // Each run of the entry writes the id it holds and keeps the one it replaces, so the same entry
  // goes back and forth.
  if (host::ChangeLog* log = tree_->Log())
    log->Add([this, kept = std::string(Id())]() mutable { SetId(std::exchange(kept, std::string(Id()))); });
  const host::ChangeLog::Pause pause(tree_->Document());
  const bool linked = tree_->Contains(this);
  // The id tree is handed only the element, so it has to drop it while the old id is still in the
  // dictionary, and add it after the new one is written. Unlinked elements stay out of the id
  // tree.
  if (linked) tree_->idTree_.Remove(*this);
  if (id.empty()) {
    if (Dict()->Has("ID")) Dict()->Remove("ID");
  } else {
    Dict()->Set("ID", host::NewString(id));
  }
  if (linked) tree_->idTree_.Add(*this);
  tree_->edited_ = true;
}

QPD_Object* QPD_StructElement::Attribute(std::string_view owner, std::string_view key) const {
  return host::FindAttribute(tree_->Root(), Dict(), owner, key);
}

void QPD_StructElement::SetAttribute(std::string_view owner, std::string_view key, QPD_Object* value) {
  host::SetAttribute(tree_->Root(), Dict(), owner, key, value);
}

QPD_Dictionary* QPD_StructElement::Namespace() const { return Dict()->GetDictionary("NS"); }

StructObjectKind QPD_ObjectRef::TargetKind() const {
  if (!named_) return kStructOtherObject;
  if (named_->container && named_->container->type == kPDFStream) {
    if (named_->IsName("Subtype", "Image")) return kStructImage;
    return named_->IsName("Subtype", "Form") ? kStructForm : kStructOtherObject;
  }
  // "Type" is optional in annotations, so a dictionary with "Subtype" alone counts as one.
  const bool isAnnotation = named_->IsName("Type", "Annot") || (!named_->Has("Type") && named_->Has("Subtype"));
  return isAnnotation ? kStructAnnotation : kStructOtherObject;
}
