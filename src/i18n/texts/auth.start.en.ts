/**
 * Covers the sign-in entry points, the language switch and the messages for an account that can't
 * be read. Language names are written in their own language, so that people can find theirs even
 * if they can't read the current one. `{{language}}` takes such a name: with `en`, the label reads
 * "Switch language to English". The failure and offline texts are separate because a failed read
 * offers a retry, while being offline still leaves the prepared games.
 */
export default {
  auth: {
    language: {
      fa: "فارسی",
      en: "English",
      switch: "Switch language to {{language}}",
    },
    title: "Sign in or sign up",
    headerSignIn: "Sign in",
    accountReadFailed: "Could not load your account",
    accountReadHint: "Check your connection and try again. Your account is safe.",
    offline: {
      title: "Connect to sign in",
      body: "Your account needs a connection. Games prepared on this device still work.",
    },
  },
};
