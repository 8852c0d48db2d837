/*
 * Picks the name of an icon by the kind of a content item and has the themed loader fetch it. The
 * grey state works twice: it chooses a grey image where the kind has one, and it tells the loader
 * to treat the icon as disabled.
 */
#include "common/theme/content_icons.h"

#include "common/theme/themed_bitmap.h"
#include "engine/content/content_item.h"

namespace accessibility_plugin::CGeneralUtils {

namespace {

const char16_t* GetIconName(uint32_t itemType, bool grey) {
  switch (itemType) {
    case lumarch::kContentDocument:
      // Documents, pages, groups, marked objects and single texts have one name for both states,
      // so for them grey acts only through the loader's option.
      return u"left_panel_pdf_16";
    case lumarch::kContentPage:
    case lumarch::kContentGroup:
      return u"left_panel_pages_16";
    case lumarch::kContentMarkedObject:
    case lumarch::kContentText:
      return u"left_panel_attachments_document_16";
    case lumarch::kContentTextGroup:
      return grey ? u"left_panel_text_gray_16" : u"left_panel_text_16";
    case lumarch::kContentPath:
    case lumarch::kContentShading:
      return grey ? u"left_panel_path_gray_16" : u"left_panel_path_16";
    case lumarch::kContentImage:
      return grey ? u"left_panel_path_gray_16" : u"left_panel_image_16";
    case lumarch::kContentAnnotation:
      return grey ? u"left_panel_annotion_gray_16" : u"left_panel_annotion_16";
    case lumarch::kContentContainer:
      return grey ? u"left_panel_pageobject_gray_16" : u"left_panel_pageobject_16";
    case lumarch::kContentForm:
      return grey ? u"left_panel_xobject_gray_16" : u"left_panel_xobject_16";
  }
  return u"";
}

}  // namespace

Kivra::Image GetContentItemIcon(uint32_t itemType, bool highlighted, bool grey) {
  // If both flags are set, grey wins, because the loader gives disabled icons no highlight tint.
  return LoadThemedIcon(GetIconName(itemType, grey), {.highlighted = highlighted, .disabled = grey});
}

}  // namespace accessibility_plugin::CGeneralUtils
