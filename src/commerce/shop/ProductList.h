#pragma once

#include "commerce/shop/PF_Shop_Item_List_Ctr.h"

/// A scrolling list of products, with a "Table" below it. Its rows are made when it is first filled.
class ProductList : public Component {
public:
    using Products = Model::List<Model::r_shop>;

    /// `newMarks`: marks products that came on sale in the last 7 days.
    void ShowRows(const Products& products, const Object& rowTemplate, bool newMarks = false);
    void ShowBanners(const Products& products, bool newMarks);
    bool IsEmpty() const;

    void OnCreate() override { Bind(table, "Table"); }

private:
    void MakeRows(size_t count, const Object& rowTemplate);

    WeakRef<Table> table;
    std::vector<WeakRef<PF_Shop_Item_List_Ctr>> rows;
};
