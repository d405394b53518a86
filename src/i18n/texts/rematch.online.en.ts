export default {
  rematch: {
    waiting: "Waiting for {{name}} to answer…",
    incoming: "{{name}} wants another one!",
    accept: "Accept and play",
    decline: "No thanks",
    cancel: "Never mind",
    countdown: "Time left to answer",
    declined: "{{name}} passed this time.",
    expired: "{{name}} never answered.",
    requeueDeclined: "Your rival wasn't up for another one — finding you someone else.",
    requeueExpired: "No answer came — finding you a fresh rival.",
    failed: "Couldn't send that; give it a moment and tap again.",
    playAgain: "Rematch",
    newOpponent: "New opponent",
    findNew: "Find a new opponent",
  },
};
