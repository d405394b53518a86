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
  support: { title: "Support" },
  damavand: {
    camp: "Camp {{n}}",
    summit: "Summit",
  },
  economy: {
    currency: {
      gem: "Gems",
    },
  },
  // What the header and the gates say before anyone signs in.
  settings: {
    title: "Settings",
  },
  auth: {
    language: {
      fa: "فارسی",
      en: "English",
      switch: "Switch language to {{language}}",
    },
    title: "Sign in or sign up",
    headerSignIn: "Sign in",
    accountReadFailed: "Could not load your account",
    accountReadHint: "Check your connection and try again. Your account is safe.",
    offline: {
      title: "Connect to sign in",
      body: "Your account needs a connection. Games prepared on this device still work.",
    },
  },
};
