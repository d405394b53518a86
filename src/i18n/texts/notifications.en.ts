export default {
  notifications: {
    title: "Notifications",
    open: "Open notifications",
    unreadCount_one: "{{count, number}} unread notification",
    unreadCount_other: "{{count, number}} unread notifications",
    unreadRow: "Unread: {{text}}",
    markAll: "Mark all read",
    more: "Load more",
    empty: "No notifications yet. New requests, invitations, and updates will appear here.",
    loadFailed: "Couldn't load your notifications — try again.",
    gameUnavailable: "this game",
    items: {
      friend: {
        request: "{{name}} wants to be your friend.",
        accepted: "{{name}} accepted your friend request.",
      },
      party: {
        invite: "{{name}} invited you to a game of {{game}}.",
        gather: "{{name}} invited you to their party.",
      },
      alliance: {
        invite: "{{name}} invited you to the alliance {{alliance}}.",
        application: "{{name}} applied to join {{alliance}}.",
      },
      game: {
        reminder: "How about another round of {{game}}?",
      },
      platform: {
        broadcast: "{{title}}",
      },
      season: {
        recognized: "Your final season result is ready.",
        camped:
          "Your season ended at camp {{camp}} on Damavand. Your result is in the hall of honors.",
        honored: "The season is over and you earned the title “{{honor}}”.",
      },
      account: {
        credential: {
          added: "A sign-in method was added. If this was not you, review your account sessions.",
        },
      },
      chat: {
        direct: {
          unread: "{{name}} sent you a direct message.",
        },
      },
      ascent: {
        summit: "You reached the summit of Damavand! From here Arash's arrow decides your place.",
        passed: "{{name}} climbed past you on Damavand.",
      },
    },
    errors: {
      forbidden: "That notification isn't yours.",
    },
    allRead: "All marked read",
    markAllFailed: "Couldn't mark everything read — try again.",
    emptyHint: "New requests, invitations, and updates appear here.",
    emptyAction: "Find friends",
  },
};
