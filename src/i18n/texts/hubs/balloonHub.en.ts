export default {
  balloonHub: {
    howto: {
      goal: "Stop later than your rival, but before the balloon pops. Win three rounds.",
      steps: {
        learn: {
          title: "Start, then stop",
          body: "Tap “Start” and the balloon grows. Tap “Stop!” before it pops: that moment is your time for this round.",
          imageDescription:
            "A balloon grows from small to large, until only its burst and a few shreds are left.",
        },
        score: {
          title: "One round",
          body: "You stop at 4.20 seconds, your rival at 5.10, and the balloon pops at 4.80. Your rival was too late, so the point is yours. Had it popped at 5.50, your rival’s later stop would have won.",
        },
      },
      details: {
        secret: {
          title: "Safe start, secret stops",
          body: "The first three seconds are safe. Then the balloon pops at a random moment up to the seventh second, the same one for both of you. Neither sees the other’s stop until both are in. On one phone you count one after the other, and the balloon goes on growing after the first stop, so it gives nothing away.",
        },
        draw: {
          title: "Zeros and draws",
          body: "A stop at or after the pop is worth zero, and so is waiting all seven seconds. Two zeros or two equal times tie the round. If nobody has three wins after 15 rounds, the match is a draw.",
        },
        clock: {
          title: "Online and the clock",
          body: "Online the first stop is sent only when the count would have ended anyway. If the table’s clock runs out while you count, the balloon stops there. If you never started, the game picks for you.",
        },
      },
    },
  },
};
