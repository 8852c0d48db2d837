// What tree views show of a structure node.
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/image.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

// Builds the label that a tree view shows for a structure node. GetDisplayText gives an element
// its type and title. It sends other nodes to DescribeReference when they refer to an object, and
// otherwise to DescribeObjects, which joins the descriptions of the node's page objects in their
// order. Forms are described by what is inside them, however deep they nest.
constexpr char16_t kReferenceEnd[] = u" - OBJR";

// An image without a stream gets the number 0. One with object number 12 and 640 by 480 pixels
// gives "Image (12): w:640 h:480 ", where the last blank parts it from the description that
// follows.
std::u16string DescribeImage(QPD_PageObject* object) {
  QPD_Image* image = ImageObjectGetImage(object);
  QPD_Stream* stream = PDFImageGetStream(image);
  return FormatWString(u"Image (%d): w:%d h:%d ", stream ? PDFObjectGetObjNum(AsObject(stream)) : 0,
                       PDFImageGetWidth(image), PDFImageGetHeight(image));
}

std::u16string DescribePageObject(QPD_PageObject* object) {
  switch (PageObjectGetType(object)) {
    case kPageObjectText:
      return GetUntrimmedText(object);
    case kPageObjectPath:
      return u"Path";
    case kPageObjectImage:
      return DescribeImage(object);
    case kPageObjectShading:
      return u"Shade";
    case kPageObjectForm: {
      std::u16string text;
      for (const ListedObject& inner : ListObjects(GetFormObjects(object))) text += DescribePageObject(inner.object);
      return text;
    }
    case kPageObjectInlineImage: {
      QPD_Image* image = ImageObjectGetImage(object);
      return FormatWString(u"Inline Image (%d): w:%d h:%d ", 0, PDFImageGetWidth(image), PDFImageGetHeight(image));
    }
  }
  // Objects of other types add nothing to the label.
  return {};
}

std::u16string DescribeObjects(const std::vector<PlacedObject>& objects) {
  constexpr size_t kLongEnough = 50;
  std::u16string text;
  for (const PlacedObject& placed : objects) {
    // The blanks at the end of a text are needed only to part it from the next one.
    const bool isLastText = &placed == &objects.back() && PageObjectGetType(placed.object) == kPageObjectText;
    text += isLastText ? GetTextObjectText(placed.object) : DescribePageObject(placed.object);
    // The limit is checked after a whole description was added, so no description is cut. Pieces
    // of 30 and 40 characters give all 70 and then the dots, while exactly 50 characters still let
    // the next object in.
    if (text.size() > kLongEnough) return text + u"...";
  }
  return text;
}

/// Returns the names of the field and of all fields above it, the outermost first.
std::u16string GetFieldName(QPD_Dictionary* widget) {
  constexpr int kTooDeep = 50;
  std::u16string name;
  int depth = 0;
  for (QPD_Dictionary* field = widget; field; field = PDFDictionaryGetDict(field, "Parent")) {
    // Ends the walk when the "Parent" entries form a circle. A chain of 49 fields is still read,
    // the 50th gives up.
    if (++depth >= kTooDeep) return u"Invalid Form";
    // Names are joined without a separator: "City" below "Address" gives "AddressCity".
    name.insert(0, HostText(PDFDictionaryGetUnicodeText, field, "T"));
  }
  return name;
}

std::u16string DescribeAnnotation(QPD_Dictionary* annotation) {
  const std::u16string subtype = Utf8ToWide(HostBytes(PDFDictionaryGetString, annotation, "Subtype"));
  if (subtype == u"Widget") return GetFieldName(annotation) + kReferenceEnd;
  return (subtype.empty() ? u"Invalid Annot" : subtype) + kReferenceEnd;
}

std::u16string DescribeReference(QPD_ObjectRef* reference) {
  switch (ObjectRefGetKind(reference)) {
    case kStructImage: {
      QPD_Dictionary* image = ObjectRefGetImage(reference);
      return FormatWString(u"Image (%d): w:%d h:%d", 0, PDFDictionaryGetInteger(image, "Width"),
                           PDFDictionaryGetInteger(image, "Height"));
    }
    case kStructForm:
      return {};
    case kStructAnnotation:
      return DescribeAnnotation(ObjectRefGetObject(reference));
  }
  // Kinds without a case above are named by the subtype in the dictionary of the reference itself.
  const std::string subtype = HostBytes(PDFDictionaryGetString, ObjectRefGetDict(reference), "Subtype");
  return (subtype.empty() ? u"Invalid" : Utf8ToWide(subtype)) + kReferenceEnd;
}

}  // namespace

std::u16string CTagTreeNode::GetDisplayText(const std::u16string& type) {
  if (GetKind() == kStructElement) return u"<" + type + u"> " + GetText(kStructTitle);
  if (!hostNode_) return {};
  std::u16string text =
      GetObjectRef() ? DescribeReference(GetObjectRef()) : DescribeObjects(CollectObjects(OpenPage().GetPage()));
  // Fonts and names of fields can hold zeros, at which a label would end.
  std::erase(text, u'\0');
  return text;
}

}  // namespace lumarch
