/**
 * Names the bot levels in `start`, so that screens can show a level without loading `play`, which
 * has the descriptions under the same keys.
 */
export default {
  botLevel: {
    levels: {
      easy: {
        title: "Easy",
      },
      medium: {
        title: "Medium",
      },
      expert: {
        title: "Expert",
      },
    },
  },
};
