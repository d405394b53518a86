/**
 * Holds a bot's answers to what another player says, grouped by the tone of that message, with
 * three numbered variants in each group. Lines must make sense as a reply, so `thanks` answers a
 * compliment and `again` answers a wish for another round, even in the middle of a game. `oops`
 * comforts or teases someone else about their slip, whereas `botchat.oops` regrets the bot's own,
 * so lines can't be swapped between the two. The flattened keys look like `botreply.hello.1`;
 * removing a number affects any code that picks from 1 to 3.
 */
export default {
  botreply: {
    hello: {
      "1": "Hi! Ready to play? 👋",
      "2": "Hello, welcome!",
      "3": "Hey there, friend!",
    },
    warm: {
      "1": "Aww, thank you! ❤️",
      "2": "You’re very kind.",
      "3": "Playing with you is fun.",
    },
    laugh: {
      "1": "Even I’m laughing 😂",
      "2": "Laugh now, my turn will come!",
      "3": "Good one! 😄",
    },
    surprise: {
      "1": "Didn’t expect that, did you?",
      "2": "That surprised me too!",
      "3": "And we’re just starting 😉",
    },
    thanks: {
      "1": "Thank you! 🙏",
      "2": "You’re playing well too.",
      "3": "Glad you noticed!",
    },
    respect: {
      "1": "Respect 🤝",
      "2": "That was a good game.",
      "3": "You’re a worthy rival.",
    },
    lucky: {
      "1": "Luck is part of the game 🎲",
      "2": "Good luck to you too!",
      "3": "Maybe luck, maybe a plan!",
    },
    challenge: {
      "1": "We’ll see about that!",
      "2": "I’m ready, bring it on! 💪",
      "3": "You haven’t seen my best yet.",
    },
    patience: {
      "1": "One moment, I’m thinking 🤔",
      "2": "No rush, we’ll get there.",
      "3": "All right, here I come!",
    },
    oops: {
      "1": "It happens, don’t worry.",
      "2": "I won’t waste that chance 😏",
      "3": "You can still make up for it.",
    },
    again: {
      "1": "Sure, one more!",
      "2": "Count me in 🙌",
      "3": "Let’s finish this one first.",
    },
  },
};
