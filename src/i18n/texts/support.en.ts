/**
 * Words the support center: writing a request, following its reply, reporting abuse and searching
 * the FAQ. Of the eight topics, criticism, suggestion and game_request have a prompt in
 * center.hints but no sample in compose.examples, while abuse has both. faq.terms adds search
 * words for eleven questions: eight are in faq.items here, and friends, offline and progress are
 * in website.faq.items. Keep those keys equal. too_many_open concerns requests still open, while
 * rate_limit concerns how many were sent lately. With n as 3, atLimit says "up to 3 open
 * requests". The count picks the plural, so 1 gives "1 question found."
 */
export default {
  support: {
    reply: "Reply from support",
    awaitingReply: "No reply yet.",
    atLimit:
      "You can have up to {{n, number}} open requests at a time. Wait for a reply to one before sending another.",
    status: {
      open: "Open",
      resolved: "Resolved",
      closed: "Closed",
    },
    topics: {
      account: "Account",
      gameplay: "Gameplay",
      bug: "Bug",
      abuse: "Report abuse",
      other: "Something else",
      criticism: "Criticism",
      suggestion: "Suggestion",
      game_request: "Request a game",
    },
    compose: {
      topic: "Topic",
      subject: "Subject",
      message: "Details",
      messageHint: "What happened, and when?",
      send: "Send",
      examples: {
        account: "For example: my sign-in code never arrives",
        gameplay: "For example: my turn ended too early",
        other: "For example: a question about Tarnivo",
        bug: "For example: the chess board went blank",
        abuse: "For example: an alliance with an insulting name",
      },
    },
    errors: {
      generic: "That could not be sent. Try again in a moment.",
      forbidden: "This request is not available to you.",
      empty: "Fill in both the subject and the details.",
      too_long: "The details are longer than allowed.",
      subject_too_long: "The subject is longer than allowed.",
      too_many_open: "You have reached your limit of open requests. Wait for a reply.",
      already_closed: "This request has already been closed.",
      not_an_outcome: "That is not a valid outcome.",
      rate_limit: "You have sent several requests. Try again later.",
      member_topic: "Sign in to send a request about this topic.",
    },
    center: {
      title: "Support center",
      faq: "Frequently asked questions",
      report: "Report abuse",
      sent: "Request received",
      history: "My requests and replies",
      offline: "Connect to send a request or report. You can read the FAQs here while offline.",
      chooseReason: "Choose a report reason",
      reportSteps: "Pick a recent player or enter their player code.",
      reportGuest:
        "Sign in to report a player. If you have their player code, enter it here to open their profile after sign-in.",
      noCode: "Report an incident without a specific player",
      accountHint:
        "Sign in for help with your account or a purchase, or to receive a private reply.",
      signIn: "Sign in",
      memberSent:
        "The support team will read it. The reply appears here and in My requests and replies.",
      guestSent:
        "Your feedback has reached the Tarnivo team. Guest submissions don’t receive personal replies.",
      guestHint:
        "This feedback is sent without an account. Leave out personal details and sign-in codes.",
      gameName: "Name of the game",
      hints: {
        game_request: "What would you like to play in Tarnivo?",
        criticism: "What didn’t work well for you?",
        suggestion: "What would you like to change?",
        abuse: "What happened, and where?",
      },
      feedback: "Feedback",
      optionalDetails: "Details (optional)",
      playerCode: "Player code",
      codeHint: "Enter the player’s six-character code.",
      recent: "Recent players",
      searchPlayers: "Search by name, username or code",
      older: "Load earlier players",
      noRecent: "No online players found in these games.",
      noMatches: "No matching players.",
      recentFailed: "Your recent players could not be loaded.",
      useCode: "Enter a player code",
      refresh: "Refresh status",
      refreshFailed: "Couldn’t refresh the status. Try again.",
      refreshOffline: "Connect to refresh this request.",
      historyFailed: "Couldn’t load your requests.",
      noTickets: "Write to us about any question or problem. The reply appears here too.",
      otherOptions: "Other support options",
      contact: "Write to support",
      contactHint: "Account, purchases and anything else",
      shortcuts: {
        bug: { label: "Bug", hint: "Something isn’t working" },
        feedback: { label: "Feedback", hint: "Tell us what you think" },
        game_request: { label: "Request a game", hint: "A game you’d like here" },
        report: { label: "Report abuse", hint: "Cheating or harassment" },
      },
      openCount_one: "{{count, number}} open",
      openCount_other: "{{count, number}} open",
      allRequests: "All my requests",
      noTicketsTitle: "No requests yet",
      noPlayersYet: "You haven’t played with another player yet. Enter their player code below.",
    },
    faq: {
      search: "Search questions",
      example: "Ask a question, like gems or sign-in code",
      noResults: "No questions match your search. Try a word like “code” or “gems”.",
      clear: "Show all questions",
      groups: {
        account: "Account and purchases",
        play: "Playing and connecting",
        safety: "Reporting players and messages",
        requests: "Requests and suggestions",
      },
      // Words that people type when they search for these topics.
      terms: {
        code: "login password otp sms text message email verification not received",
        progress: "new phone device account transfer gems rank saves backup restore lose",
        offline: "no internet network airplane download without connection",
        friends: "invite link private room table party together multiplayer",
        bug: "broken crash freeze stuck error problem not working glitch",
        chat: "insult swearing spam rude message lounge abuse",
        player: "cheater cheating hacker report player no code",
        tracking: "ticket answer status follow up reply",
        guest: "no account without signing up anonymous",
        game: "new game add suggestion wish",
        reconnect: "disconnected lost connection kicked out return resume rejoin",
      },
      items: {
        code: {
          question: "How do I get a new sign-in code?",
          answer:
            "Check that your number or address is right, and look in the spam folder if you sign in by email. When the countdown has ended, ask for a new code and enter only the newest one.",
        },
        bug: {
          question: "How do I report a game bug?",
          answer:
            "Tell us which game it was, what you did last and what the screen showed. Your phone’s model helps too, and whether you play in a browser or in the app.",
        },
        chat: {
          question: "How do I report a global chat message?",
          answer: "Tap the message, choose a reason and send the report.",
        },
        player: {
          question: "Can I report cheating without a code?",
          answer:
            "Yes. Under “Report abuse”, search your recent opponents and pick the player. If you have their six-character player code, you can enter that instead.",
        },
        tracking: {
          question: "Where can I read my support reply?",
          answer:
            "Open “My requests and replies” in the support center. While a request is still open, “Refresh status” shows whether a reply has arrived.",
        },
        guest: {
          question: "What can I send as a guest?",
          answer:
            "Bugs, suggestions, criticism and requests for a game can be sent without an account. Sign in first to report a player, to get help with your account or to receive a personal reply.",
        },
        game: {
          question: "How do I suggest a new game?",
          answer:
            "Write its name under “Request a game”. If you play it by local rules or in a special version, add that to the details.",
        },
        reconnect: {
          question: "How do I reconnect to a match?",
          answer:
            "Come back with the same account and open the game: your match is waiting there. Your turn timer keeps running while you are disconnected, so be quick.",
        },
      },
      results_one: "{{count, number}} question found.",
      results_other: "{{count, number}} questions found.",
      topics: "Question topics",
      chips: {
        all: "All",
        account: "Account",
        play: "Play",
        safety: "Reports",
        requests: "Requests",
      },
      notFound: "Didn’t find your answer?",
      write: "Write to us",
    },
  },
};
