#pragma once

#include <string>

namespace Kazven {

// Pages outside the game. A deployment sets them; empty ones are not opened.
struct Links {
    std::string TermsOfService, PersonalData, StorePage, CommunityPage, CommunityInvitation;
};

inline Links& GetLinks() {
    static Links links;
    return links;
}

}  // namespace Kazven
