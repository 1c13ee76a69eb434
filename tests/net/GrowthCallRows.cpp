#include "AllCalls.h"

static void Prepare(Server::Account& account) {
    Server::Json& unit = account.Row("p_unit", {{"unit_id", 111002}});
    unit.update({{"enhance_lv", 100}, {"link", 0}, {"is_join", 0}, {"amount", 9}});
}

static const CallRows
    hero(Prepare, {
                      CallRow("api/Orvan/OrvanLevelUpEX", CALL(OrvanLevelUp(1, 2, 900, end))),
                      CallRow("api/Orvan/OrvanEnhanceEX", CALL(OrvanEnhance(0, 5, end))),
                      CallRow("api/Orvan/OrvanEvolutionEX", CALL(OrvanEvolution(0, 5, 6, end))),
                      CallRow("api/Orvan/OrvanSkillLevelUpEX", CALL(OrvanSkillLevelUp(261001, 1, 5, 0, end))),
                      CallRow("api/Quest/QuestLevelUpEX", CALL(QuestLevelUp(331001, 1, 10, 900, end)))
                          .AppliesRefused()
                          .LeavesBlock(),

                      CallRow("api/Unit/UnitJoinEX", CALL(UnitJoin(111002, end))).AppliesRefused(),
                      CallRow("api/Unit/UnitEnhanceEX", CALL(UnitEnhance(111001, 5, 6, 1, end)))
                          .Hears("1 record", "-7 record", "0 none")
                          .AppliesRefused(),
                      CallRow("api/Unit/UnitLinkEX", CALL(UnitLink(111002, 5, 6, end)))
                          .Hears("1 record", "-7 record", "0 none")
                          .AppliesRefused(),
                      CallRow("api/Unit/UnitChangeEX", CALL(UnitChange(111002, 2, 5, end)))
                          .Hears("1 record", "-7 record", "0 none")
                          .AppliesRefused(),
                      CallRow("api/Unit/UnitGoodbyeEX", CALL(UnitGoodbye(111002, 2, 5, end)))
                          .Hears("1 record", "-7 record", "0 none")
                          .AppliesRefused(),
                  });
