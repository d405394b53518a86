/**
 * Gives the Persian error for online play that needs an update; being in the entry module, it
 * needs no request of its own.
 */
export default {
  appUpdate: {
    errors: {
      required: "برای بازی آنلاین، Tarnivo را به‌روز کن.",
    },
  },
};
