/**
 * Words the reasons why device notifications can fail, with the player's next step where there is
 * one. consent_required quotes a settings switch by its label, so the two must change together.
 */
export default {
  push: {
    errors: {
      consent_required: "Turn on “Send notifications to my devices” in settings first.",
      forbidden: "This device is no longer signed in to your account. Sign in again.",
      stale: "This device's notifications changed elsewhere. Try again.",
      unavailable: "Device notifications are not available right now.",
      unsupported: "This version of the app can't receive device notifications. Update the app.",
    },
  },
};
