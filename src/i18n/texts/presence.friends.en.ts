/**
 * Gives the English message for a busy room, which asks the player to retry shortly.
 */
export default {
  presence: {
    errors: {
      busy: "This room is busy right now. Try again in a moment.",
    },
  },
};
