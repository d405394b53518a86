/**
 * Gives the short error for online play that needs an update, kept in `start` so that it doesn't
 * depend on the longer update prompts.
 */
export default {
  appUpdate: {
    errors: {
      required: "Update Tarnivo to play online.",
    },
  },
};
