export default {
  device: {
    description:
      "This game runs entirely on this device and works offline once its files are ready. Its result earns no points, rank or rewards.",
    localDescription:
      "This game runs entirely on this device as you pass it between players, and works offline once its files are ready. Its result earns no points, rank or rewards.",
    saved: "This game is saved on this device, so you can come back to it.",
    offline: {
      checking: "Checking whether this game can run offline…",
      ready: "This game is ready to play offline.",
      missing: "Not prepared for offline play yet; it prepares itself while you're online.",
    },
    guest: {
      notCounted: "This game does not affect your rank or award rewards.",
      signUp: "Sign in",
    },
  },
};
