export default {
  nav: {
    primary: "Main sections",
    home: "Home",
    chat: "Chat",
    profile: "Profile",
    play: "Play",
    pendingCount_one: "{{count, number}} new item in {{section}}",
    pendingCount_other: "{{count, number}} new items in {{section}}",
    account: "{{name}} — profile",
    quickMenu: "Quick menu",
    alliances: "Alliances",
    rankings: "Rankings",
    wallet: {
      gem: "Get gems",
      balanceAction: "{{amount}} {{currency}} — {{action}}",
      unknownAction: "{{action}} — balance not loaded",
      retryAction: "{{action}} — balance did not load; tap to try again",
    },
  },
};
