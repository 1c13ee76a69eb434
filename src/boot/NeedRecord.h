#pragma once

#include "core/Json.h"

/// The record of a table that nothing works without. Throws where the table is missing or has no row.
template <class Record> std::shared_ptr<Record> NeedRecord(const Document& reply) {
    reply.NeedRow(Record::TableName);
    return reply.Single<Record>();
}
