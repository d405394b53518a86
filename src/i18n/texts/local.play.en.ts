export default {
  local: {
    p2: "2 Players",
    p3: "3 Players",
    p4: "4 Players",
    title: "{{game}} — Shared device",
    rateLimited: "You’ve started too many games in the last hour. Try again later.",
    howMany: "How many players?",
  },
};
