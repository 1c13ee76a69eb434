#include "net/Totals.h"

#include "core/state/DataManager.h"
#include "core/state/Num.h"

#include <nlohmann/json.hpp>

void Totals::Add(std::string place, const ItemTotal& total, Notation notation) {
    entries_.push_back({std::move(place), notation, total, Data().GetMarkItemAmount(total.item)});
}

bool Totals::Update(Form& form) {
    for (auto& [place, notation, total, balance] : entries_) {
        const BigInteger change = Data().GetMarkItemAmount(total.item) - balance;
        balance += change;
        total.amount += change;
        if (total.amount < 0) return false;
        if (change == 0) continue;
        form.at(Form::json_pointer(place)) =
            notation == Digits ? total.amount.Text() : Num::MarkNum(total.amount);
    }
    return true;
}
