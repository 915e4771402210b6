#pragma once

#include <string>

// How the player is called: what may stand in a name, and what a new one costs.
namespace Kazven::Nickname {

double Cost();  // in diamonds; the first name is free
bool CanPay();
// What is left of it to be a name. Tells the player when something has to go.
std::string Clean(const std::string& typed);
bool IsLongEnough(const std::string& name);
// Pays for a name that nobody else has, and tells the ranking of it.
bool Take(const std::string& name);

}  // namespace Kazven::Nickname
