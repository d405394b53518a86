export default {
  website: {
    faq: {
      items: {
        friends: {
          question: "How do I play with friends?",
          answer:
            "Open a private table and send its invite link. In most games you can also pass one phone from player to player.",
        },
        offline: {
          question: "How do I play offline?",
          answer:
            "Games against bots, solo challenges and games on one phone run on your device without an account, once their files have been downloaded. Online matches, tables with friends and sending messages need a connection and an account. Guests can read the newest messages of the global chat while online.",
        },
        progress: {
          question: "What transfers to my new phone?",
          answer:
            "Sign up and let your games sync, then sign in with the same account on the new phone. Your solo records and your saved games against bots and on one phone come back, with your rank, gems, friends and match history.",
        },
      },
    },
    contact: {
      writeEmail: "Write to us",
    },
  },
};
