/**
 * Follows a rematch offer from sending to its answer, for both sides. The sender sees waiting,
 * while the receiver sees incoming with accept and decline. An offer can end as declined, expired
 * or withdrawn, and {{name}} is the other player.
 */
export default {
  rematch: {
    sending: "Sending…",
    waiting: "Waiting for {{name}} to answer…",
    incoming: "{{name}} wants another one!",
    accept: "Accept and play",
    decline: "No thanks",
    cancel: "Never mind",
    countdown: "Time left to answer",
    declined: "{{name}} passed this time.",
    expired: "{{name}} never answered.",
    withdrawn: "{{name}}'s offer is no longer open.",
    failed: "Couldn't send that; give it a moment and tap again.",
    playAgain: "Rematch",
    newOpponent: "New opponent",
    findNew: "Find a new opponent",
  },
};
