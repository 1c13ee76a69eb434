#include "core/state/State.h"

std::string_view State::Name(STORE_TYPE store) {
    switch (store) {
    case STORE_TYPE::PLAYSTORE:
        return "PLAYSTORE";
    case STORE_TYPE::APPSTORE:
        return "APPSTORE";
    default:
        return "EDITOR";
    }
}
