/**
 * Gives the Persian message for a busy room, under the same keys as the English.
 */
export default {
  presence: {
    errors: {
      busy: "این اتاق همین الان مشغوله. یک لحظه بعد دوباره امتحان کن.",
    },
  },
};
