// Where the lord's record keeps a currency.
#pragma once

const char* fieldOfCurrency(int id);  // of his LordBase; null for what is no currency
