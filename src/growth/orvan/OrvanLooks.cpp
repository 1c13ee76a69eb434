#include "growth/orvan/OrvanLooks.h"

#include "shell/widgets/HeroFigure.h"

void ShowOrvan(Skeleton& figure) {
    figure.data = HeroFigure();
    figure.data.scale = 0.53f;
    figure.Rebuild();
    figure.Play("Idle_Basic", true);
}

std::string RankSprite(int evolution) {
    constexpr const char* ranks[] = {"rare_n",  "rare_nr",  "rare_r", "rare_sr", "rare_ssr",
                                     "rare_ur", "rare_uur", "rare_s", "rare_ss", "rare_sss"};
    return ranks[size_t(evolution) < std::size(ranks) ? evolution : 0];
}
