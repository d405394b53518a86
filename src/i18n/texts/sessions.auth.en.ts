/**
 * Describes the places where an account is signed in and the ways to close them. There are three
 * scopes: revoke closes one sign-in, revokeOthers keeps the current one, and revokeAll includes
 * this device. Each has a button label, a confirmation title and a body that states the effect, so
 * a change of scope must reach the three texts together. neverUsed stands in for lastUsed when
 * there is no time to show.
 */
export default {
  sessions: {
    title: "Signed-in devices",
    description: "Everywhere your account is signed in. Close any you don’t recognise.",
    current: "Your current sign-in",
    lastUsed: "Last used {{when}}",
    neverUsed: "Not used yet",
    empty: "No other sign-ins are open.",
    revoke: "Close this sign-in",
    revokeTitle: "Close this sign-in?",
    revokeBody:
      "A new code will be needed to sign in again. Other sign-ins on the same device stay open.",
    revokeOthers: "Close other sign-ins",
    revokeOthersTitle: "Close your other sign-ins?",
    revokeOthersBody:
      "Only your current sign-in stays open. You will need to sign in again elsewhere.",
    revokeAll: "Sign out everywhere",
    revokeAllTitle: "Sign out everywhere?",
    revokeAllBody: "This device is included — you will have to sign in again.",
    created: "Started {{when}}",
    platform: {
      web: "Web browser",
      android: "Android",
      ios: "iOS",
      unknown: "Unknown device",
    },
    errors: {
      generic: "Could not load your devices.",
      forbidden: "That device does not belong to your account.",
    },
  },
};
