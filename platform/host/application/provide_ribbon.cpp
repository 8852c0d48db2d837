#include "platform/host/application/provide.h"
#include "platform/host/application/ribbon.h"
#include "platform/host/base/strings.h"
#include "platform/interface/ribbon.h"

namespace host {
namespace {

void ProvideContainers(FunctionTables& tables) {
  tables.Provide(RibbonBarAddCategory, [](QN_RibbonBar* bar, const char* name, const char16_t* title) {
    return bar->AddCategory(View(name), View(title));
  });
  tables.Provide(RibbonBarGetCategory, [](QN_RibbonBar* bar, const char* name) { return bar->Category(View(name)); });
  // Does nothing, since the states are asked for whenever they are needed.
  tables.Provide(RibbonBarUpdate, [](QN_RibbonBar*) {});
  tables.Provide(
      RibbonBarFindElement,
      [](QN_RibbonBar* bar, const char* category, const char* panel, const char* element) -> QN_RibbonElement* {
        const QN_RibbonCategory* inCategory = bar->Category(View(category));
        const QN_RibbonPanel* inPanel = inCategory ? inCategory->Panel(View(panel)) : nullptr;
        return inPanel ? inPanel->Element(View(element)) : nullptr;
      });
  tables.Provide(RibbonCategoryGetPanel,
                 [](QN_RibbonCategory* category, const char* name) { return category->Panel(View(name)); });
  tables.Provide(RibbonCategoryAddPanel,
                 [](QN_RibbonCategory* category, const char* name, const char16_t* title, int, int position) {
                   return category->AddPanel(View(name), View(title), position);
                 });
  tables.Provide(
      RibbonPanelAddButton,
      [](QN_RibbonPanel* panel, int, const char* name, const char16_t* title, int position) -> QN_RibbonButton* {
        return &panel->AddElement(View(name), View(title), position)->button;
      });
  tables.Provide(RibbonPanelGetElement,
                 [](QN_RibbonPanel* panel, const char* name) { return panel->Element(View(name)); });
}

void ProvideTexts(FunctionTables& tables) {
  tables.Provide(RibbonElementSetAccelerator,
                 [](QN_RibbonElement* element, int, int, int, int character) { element->accelerator = character; });
  tables.Provide(RibbonElementSetKeyTip,
                 [](QN_RibbonElement* element, const char16_t* text) { element->keyTip = View(text); });
  tables.Provide(RibbonElementSetTitle,
                 [](QN_RibbonElement* element, const char16_t* text) { element->title = View(text); });
  tables.Provide(RibbonElementSetTooltip,
                 [](QN_RibbonElement* element, const char16_t* text) { element->tooltip = View(text); });
  tables.Provide(RibbonElementSetIcons, [](QN_RibbonElement* element, const char16_t* large, const char16_t* small) {
    element->largeIcon = View(large);
    element->smallIcon = View(small);
  });
  tables.Provide(RibbonElementSetOption, [](QN_RibbonElement* element, int option) { element->option = option; });
  tables.Provide(RibbonButtonSetOption, [](QN_RibbonButton* button, int option) { button->option = option; });
}

}  // namespace

void ProvideRibbon(FunctionTables& tables) {
  ProvideContainers(tables);
  ProvideTexts(tables);
  tables.Provide(RibbonElementAddSubItem,
                 [](QN_RibbonElement* element, int, const char* name, const char16_t* title, int, int, int,
                    int) -> QN_RibbonButton* { return &element->AddItem(View(name), View(title))->button; });
  tables.Provide(RibbonElementSetClickProc,
                 [](QN_RibbonElement* element, void (*procedure)(void*)) { element->click = procedure; });
  tables.Provide(RibbonElementSetEnabledProc,
                 [](QN_RibbonElement* element, int (*procedure)(void*)) { element->isEnabled = procedure; });
  tables.Provide(RibbonElementSetCheckedProc,
                 [](QN_RibbonElement* element, int (*procedure)(void*)) { element->isChecked = procedure; });
  tables.Provide(RibbonElementSetClientData, [](QN_RibbonElement* element, void* data, void (*release)(void*)) {
    if (element) {
      element->SetClientData(data, release);
    } else if (release) {
      release(data);
    }
  });
  tables.Provide(RibbonElementGetMenu, [](QN_RibbonElement* element) -> QN_RibbonMenu* {
    return !element->items.empty() ? &element->menu : nullptr;
  });
  tables.Provide(RibbonElementGetState, [](QN_RibbonElement* element) -> int { return element->IsEnabled(); });
  tables.Provide(RibbonButtonGetElement, [](QN_RibbonButton* button) -> QN_RibbonElement* { return button->element; });
  tables.Provide(RibbonMenuGetItemState, [](QN_RibbonMenu* menu, const char* name) -> int {
    const QN_RibbonElement* item = menu->element->Find(View(name));
    return item && item->IsEnabled();
  });
}

}  // namespace host
