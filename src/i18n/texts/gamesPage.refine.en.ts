export default {
  gamesPage: {
    filters: {
      all: "All",
    },
    filtersLabel: "Kind of game",
    groupSize: "How many of you?",
    devices: "On which devices?",
    together: {
      any: "Either setup",
      local: "One shared phone",
      room: "Separate devices",
    },
    anySize: "Any number",
    showResults_one: "Show {{n}} game",
    showResults_other: "Show {{n}} games",
    device: {
      description: "Your rank stays the same. No XP or rewards.",
      otherWays: "Other ways to play",
      localCount: "How many people will share this phone?",
    },
  },
};
