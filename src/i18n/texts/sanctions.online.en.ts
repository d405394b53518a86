/**
 * Tells a player what a sanction stops: mute covers messages, queue_ban covers online matches, and
 * suspend covers the account.
 */
export default {
  sanctions: {
    blocked: {
      mute: "You cannot send messages right now. Contact support if you think this is a mistake.",
      queue_ban:
        "You cannot join an online match right now. Contact support if you think this is a mistake.",
      suspend: "This account is temporarily suspended. Contact support for help.",
    },
  },
};
