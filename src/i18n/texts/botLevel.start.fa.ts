/**
 * Persian names of the bot levels, available from the entry module; their keys must match those of
 * the descriptions in the `play` file.
 */
export default {
  botLevel: {
    levels: {
      easy: {
        title: "آسان",
      },
      medium: {
        title: "متوسط",
      },
      expert: {
        title: "حرفه‌ای",
      },
    },
  },
};
