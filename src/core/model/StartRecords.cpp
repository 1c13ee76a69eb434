#include "core/model/StartRecords.h"

void Model::bl_server_state::Complete(const Row& row) {
    server_active.clear();
    for (size_t number = 1; number <= row.Size(); number++) {
        server_active.push_back(row.Get<int>("server" + std::to_string(number) + "_active"));
    }
}
