/**
 * Holds the Persian support title, which the entry module carries from the start.
 */
export default {
  support: { title: "پشتیبانی" },
};
