/**
 * Holds the ready-made chat phrases, which take no values. Check the sentence and not just the
 * key: hurry tells the other player that it is their turn, while your_move is a friendly
 * challenge.
 */
export default {
  quickchat: {
    hi: "Hey, friend! 👋",
    gg: "That was a fun game! 🤝",
    nice: "Great move! 👏",
    luck: "Look at that luck! 🍀",
    hurry: "Your turn, friend 👀",
    oops: "Oops, I slipped! 🙈",
    one_more: "One more round? 🎮",
    thanks: "Thanks, friend! 🙏",
    watch_this: "Watch this! 😏",
    comeback: "Time for my comeback! 🔥",
    not_over: "It’s not over yet! 😉",
    lucky_move: "You got lucky there! 😄",
    your_move: "Let’s see what you’ve got! 🎯",
    close_call: "That was close! 😮",
  },
};
