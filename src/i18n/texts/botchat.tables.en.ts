/**
 * Holds the remarks that a bot makes about the course of a game, grouped by occasion, with
 * numbered variants to choose from. The bot is the speaker, which decides where a line belongs:
 * `oops` is about its own mistake and `praise` about the other player's move, while `comeback`
 * means that the bot catches up and `caughtUp` that the player does. The number of variants
 * differs: `oops` has four and `drawn` two, where the other groups have three. A choice from 1 to
 * 3 everywhere would miss `oops.4` and ask for `drawn.3`, which doesn't exist. Numbers should stay
 * without gaps when lines are added or removed.
 */
export default {
  botchat: {
    confident: {
      "1": "I like that one 😎",
      "2": "My plan is coming together.",
      "3": "That was no accident!",
    },
    teasing: {
      "1": "Don’t fall too far behind! 😄",
      "2": "Today is my day.",
      "3": "You still have time to surprise me.",
    },
    oops: {
      "1": "Oh no, I missed that! 🙈",
      "2": "I wish I could take that back.",
      "3": "That wasn’t me, I swear!",
      "4": "My mistake, your chance.",
    },
    behind: {
      "1": "You’re giving me a hard time!",
      "2": "I haven’t given up yet.",
      "3": "I need a new idea… 🤔",
    },
    tense: {
      "1": "I can hardly breathe!",
      "2": "Every move counts now.",
      "3": "What a close game! 🔥",
    },
    won: {
      "1": "That was fun. One more?",
      "2": "This one’s mine 🏆",
      "3": "Thanks for playing with me!",
    },
    lost: {
      "1": "Well done, you earned it! 👏",
      "2": "I lost, but I learned.",
      "3": "I’ll get you next time.",
    },
    drawn: {
      "1": "A draw! Neither of us gave in.",
      "2": "This calls for another round 🤝",
    },
    praise: {
      "1": "What a move! 👏",
      "2": "I didn’t see that coming.",
      "3": "You’re playing well.",
    },
    comeback: {
      "1": "See? I’m back!",
      "2": "It wasn’t over yet.",
      "3": "Catching up, step by step 💪",
    },
    caughtUp: {
      "1": "You caught up!",
      "2": "Where did my lead go? 😅",
      "3": "I’d better pay attention.",
    },
  },
};
