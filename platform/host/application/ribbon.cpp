#include "platform/host/application/ribbon.h"

#include <utility>

namespace {

template <typename Item>
Item* FindByName(const std::vector<std::unique_ptr<Item>>& items, std::string_view name) {
  for (const auto& item : items)
    if (item->name == name) return item.get();
  return nullptr;
}

template <typename Item>
Item* InsertAt(std::vector<std::unique_ptr<Item>>& items, int position, std::unique_ptr<Item> item) {
  const bool inside = position >= 0 && position <= static_cast<int>(items.size());
  return items.insert(inside ? items.begin() + position : items.end(), std::move(item))->get();
}

}  // namespace

QN_RibbonElement::QN_RibbonElement(std::string_view name, std::u16string_view title) : name(name), title(title) {}

QN_RibbonElement::~QN_RibbonElement() { SetClientData(nullptr, nullptr); }

void QN_RibbonElement::SetClientData(void* data, void (*release)(void* data)) {
  void* const old = std::exchange(clientData_, data);
  void (*const releaseOld)(void*) = std::exchange(release_, release);
  if (releaseOld) releaseOld(old);
}

bool QN_RibbonElement::Click() {
  if (!IsEnabled()) return false;
  if (click) click(clientData_);
  return true;
}

QN_RibbonElement* QN_RibbonElement::AddItem(std::string_view itemName, std::u16string_view itemTitle) {
  return InsertAt(items, -1, std::make_unique<QN_RibbonElement>(itemName, itemTitle));
}

QN_RibbonElement* QN_RibbonElement::Find(std::string_view wanted) {
  return name == wanted ? this : FindByName(items, wanted);
}

QN_RibbonElement* QN_RibbonPanel::Element(std::string_view wanted) const { return FindByName(elements, wanted); }

QN_RibbonElement* QN_RibbonPanel::AddElement(std::string_view elementName, std::u16string_view elementTitle,
                                             int position) {
  return InsertAt(elements, position, std::make_unique<QN_RibbonElement>(elementName, elementTitle));
}

QN_RibbonPanel* QN_RibbonCategory::Panel(std::string_view wanted) const { return FindByName(panels, wanted); }

QN_RibbonPanel* QN_RibbonCategory::AddPanel(std::string_view panelName, std::u16string_view panelTitle, int position) {
  auto panel = std::make_unique<QN_RibbonPanel>(std::string(panelName), std::u16string(panelTitle));
  return InsertAt(panels, position, std::move(panel));
}

QN_RibbonCategory* QN_RibbonBar::Category(std::string_view wanted) const { return FindByName(categories, wanted); }

QN_RibbonCategory* QN_RibbonBar::AddCategory(std::string_view name, std::u16string_view title) {
  return InsertAt(categories, -1, std::make_unique<QN_RibbonCategory>(std::string(name), std::u16string(title)));
}

QN_RibbonElement* QN_RibbonBar::Find(std::string_view name) const {
  for (const auto& category : categories)
    for (const auto& panel : category->panels)
      for (const auto& element : panel->elements)
        if (QN_RibbonElement* found = element->Find(name)) return found;
  return nullptr;
}

namespace host {

void AddStandardRibbon(QN_RibbonBar& bar) {
  QN_RibbonPanel* file = bar.AddCategory("Ribbon_Category_File", u"File")->AddPanel("FILE_Panel_Main", u"File");
  QN_RibbonElement* exports = file->AddElement("File_Main_FilePageExport", u"Export");
  exports->AddItem("Home_Export_Image", u"Image");
  exports->AddItem("Home_Export_Office", u"Office Document");
  exports->AddItem("Home_Export_HTML", u"HTML");
  exports->AddItem("Home_Export_Other", u"Other Formats");

  QN_RibbonPanel* convert =
      bar.AddCategory("Ribbon_Category_Convert", u"Convert")->AddPanel("Home_Panel_Export", u"Export");
  convert->AddElement("Home_Export_RichText", u"Rich Text");
}

}  // namespace host
