#include "ui/checker/pdfua_rules.h"

#include <algorithm>

#include "common/translation.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

struct Row {
  uint32_t ruleId;
  uint32_t code;
};

constexpr Row kRows[] = {
    {1003, 8195},  {1004, 8196},  {1005, 8197},  {1007, 8199},  {2001, 8200},  {2003, 8202},  {2004, 8203},
    {6001, 8211},  {6002, 8212},  {6003, 8213},  {7001, 8215},  {7002, 8216},  {9004, 8222},  {9005, 8223},
    {9006, 8224},  {9007, 8225},  {9008, 8226},  {10001, 8227}, {11001, 8228}, {11002, 8229}, {11003, 8230},
    {11004, 8231}, {11005, 8232}, {11006, 8233}, {13004, 8239}, {14002, 8245}, {14003, 8246}, {14006, 8249},
    {14007, 8250}, {15003, 8253}, {17002, 8260}, {19003, 8266}, {19004, 8267}, {20001, 8268}, {20002, 8269},
    {20003, 8270}, {21001, 8271}, {25001, 8275}, {26001, 8276}, {26002, 8277}, {28002, 8280}, {28004, 8282},
    {28005, 8283}, {28006, 8284}, {28007, 8285}, {28008, 8286}, {28009, 8287}, {28010, 8288}, {28011, 8289},
    {28012, 8290}, {28014, 8292}, {28015, 8293}, {28016, 8294}, {28017, 8295}, {28018, 8296}, {30001, 8298},
    {30002, 8299}, {31001, 8300}, {31002, 8301}, {31003, 8302}, {31004, 8303}, {31005, 8304}, {31006, 8305},
    {31007, 8306}, {31008, 8307}, {31009, 8308}, {31011, 8309}, {31012, 8310}, {31013, 8311}, {31014, 8312},
    {31015, 8313}, {31016, 8314}, {31017, 8315}, {31018, 8316}, {31019, 8317}, {31020, 8318}, {31021, 8319},
    {31022, 8320}, {31023, 8321}, {31024, 8322}, {31025, 8323}, {31026, 8324}, {31027, 8325}, {31028, 8326},
    {31029, 8327}, {31030, 8328},
};

/// These would need other permissions, another page content or other fonts.
constexpr uint32_t kNotFixable[] = {26001, 26002, 30002, 31006, 31011, 31017, 31018, 31022, 31023, 31025, 31026, 31030};

}  // namespace

const std::map<uint32_t, PDFUAFIXRULE>& GetPdfUaFixRules() {
  static const std::map<uint32_t, PDFUAFIXRULE> rules = [] {
    std::map<uint32_t, PDFUAFIXRULE> all;
    for (const auto& [ruleId, code] : kRows) {
      const bool isFixable = std::ranges::find(kNotFixable, ruleId) == std::end(kNotFixable);
      all.emplace(code, PDFUAFIXRULE{ruleId, GetPdfUaRuleText(ruleId), isFixable});
    }
    return all;
  }();
  return rules;
}

std::u16string GetPdfUaRuleText(uint32_t ruleId) {
  const std::u16string numbers = FormatWString(u"_STR_FIX_%02d-%03d", ruleId / 1000, ruleId % 1000);
  return Translate((u"IDS" + numbers).c_str());
}

}  // namespace accessibility_plugin
