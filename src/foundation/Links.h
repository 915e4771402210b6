#pragma once

#include <string>

namespace Kazven {

// Pages outside the game. A deployment sets them; empty ones are not opened.
struct Links {
    std::string TermsOfService, PersonalData, StorePage, CommunityPage, CommunityInvitation;
    std::string PlayPoints;      // where players join the store's points programme
    std::string OtherGamePages;  // what stands before a game's package in the address of its store page
    std::string OwnPackage;      // of this game there
};

inline Links& GetLinks() {
    static Links links;
    return links;
}

}  // namespace Kazven
