/**
 * Supplies the app's name and tagline as part of `start`, which is requested from the outset and
 * so also loads after a change to English.
 */
export default {
  app: {
    name: "Tarnivo",
    tagline: "Persian games, real people",
  },
};
