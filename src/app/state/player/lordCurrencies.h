// Which field of the lord's record holds a currency.
#pragma once

const char* fieldOfCurrency(int id);  // a field of LordBase; null if the id isn't a currency
