#include "gear/relics/RelicParts.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "growth/OptionText.h"
#include "shell/services/SoundManager.h"

std::shared_ptr<Model::p_option> RelicOption(int option_id, const BigInteger& value) {
    const Model::r_option& row = OptionRow(State::OPTION(option_id));
    return std::make_shared<Model::p_option>(row.option_id, value, row.option_value, row.option_battle);
}

std::string BalanceText(int item_id) { return Num::MarkNum(Data().GetMarkItemAmount(item_id)); }

void ConfirmHighElixir(std::string_view name_tk, const BigInteger& price, PopupManager::Action yes,
                       std::string_view question) {
    SoundManager::Click();
    PopupManager::Ins().PopupCommonYesNo(
        Message::GetMessage(question, {Message::GetMessage(name_tk), Num::MarkNum(price)}),
        Message::GetMessage("COMMON_ENHANCE"), std::move(yes));
}
