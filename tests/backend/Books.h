#pragma once

#include "backend/Database.h"

// How many holdings differ from the sum of their lines in the ledger.
inline int UnbalancedHoldings(Backend::Database& database) {
  return database.Number(R"(
    SELECT count(*) FROM (
      SELECT 1 FROM (SELECT player, kind, card, amount FROM holdings
                     UNION ALL SELECT player, kind, card, -change FROM ledger)
      GROUP BY player, kind, card HAVING sum(amount) != 0))");
}
