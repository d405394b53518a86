export default {
  website: {
    skip: "Skip to content",
    navigation: "About Tarnivo",
    gamesNav: "Games",
    whyNav: "Why Tarnivo",
    installNav: "Get the app",
    faqNav: "FAQ",
    blogNav: "Blog",
    footerGuides: "Game guides",
    footerAllGuides: "All guides",
    gameCatalog: "Compare games and player counts",
    language: "Switch language to {{language}}",
    footerTagline: "Board, brain and arcade games, with friends, bots or a well-matched rival.",
    footerExplore: "Explore",
    enamad: {
      name: "Tarnivo eNAMAD trust seal",
      shortName: "eNAMAD",
      hint: "Verify the seal in a new tab",
      offline: "Connect to the internet to verify the seal.",
    },
    footerLegal: "Legal & help",
    footerRights: "© {{year}} Tarnivo",
    backToTop: "Back to top",
    download: {
      direct: "Download for Android",
    },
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
      description:
        "Contact Tarnivo support for sign-in and game issues, report a problem or share a suggestion.",
      title: "Contact us",
      intro: "A question, a suggestion or a fresh idea. We'd love to hear from you.",
      email: "Support email",
      writeEmail: "Write to us",
      emailHint: "Send your message using your device's email app.",
      developer: "Developer",
      developerBody: "Tarnivo design & development",
    },
  },
};
