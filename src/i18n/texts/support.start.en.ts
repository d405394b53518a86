/**
 * Holds the English support title, which goes into the start.en download.
 */
export default {
  support: { title: "Support" },
};
