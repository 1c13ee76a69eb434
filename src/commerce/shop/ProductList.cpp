/*
 * Keeps a stock of rows below a table and fills them from a list of products, as rows or as
 * banners. Rows are never removed, and those made once keep their template, so one list has to
 * stay with one kind.
 */
#include "commerce/shop/ProductList.h"

#include "shell/services/PrefabManager.h"

#include <algorithm>

COMPONENT(ProductList);

void ProductList::MakeRows(size_t count, const Object& rowTemplate) {
    while (rows.size() < count)
        rows.push_back(rowTemplate.CopyTo(table->object())->Get<PF_Shop_Item_List_Ctr>());
    // With five rows and three products, rows 3 and 4 are hidden.
    for (size_t spare = count; spare < rows.size(); ++spare) rows[spare]->object().SetActive(false);
}

void ProductList::ShowRows(const Products& products, const Object& rowTemplate, bool newMarks) {
    MakeRows(products.size(), rowTemplate);
    for (size_t i = 0; i < products.size(); ++i) rows[i]->SetShopItem(products[i], newMarks);
    // Comes after the fill, in which rows may hide themselves and leave gaps.
    table->Reposition();
}

void ProductList::ShowBanners(const Products& products, bool newMarks) {
    MakeRows(products.size(), *PrefabManager::Ins().PF_Package_Shop_Item);
    for (size_t i = 0; i < products.size(); ++i) rows[i]->SetPackageShopItem(products[i], newMarks);
    table->Reposition();
}

bool ProductList::IsEmpty() const {
    return std::ranges::none_of(rows, [](const auto& row) { return row->object().Active(); });
}
