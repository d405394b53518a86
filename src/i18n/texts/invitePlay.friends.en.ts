export default {
  invitePlay: {
    action: "Invite to play",
    title: "Play with {{name}}",
    offline: "Connect to send an invitation.",
    loadFailed: "Could not check invitations. Try again.",
    changed: "Your party changed. Review it before inviting.",
    friendsOnly:
      "Game invitations are for friends. Send a friend request from their profile first.",
    existing: "Current party: {{game}}. Manage your party to change the game.",
    noGame: "No game selected yet",
    game: "What shall we play?",
    unavailable: "No games are available for invitations right now.",
    confirm: "Invite {{name}} to play {{game}}.",
    joined: "Your friend is in the party.",
    sent: "Invitation sent. Waiting for your friend.",
    full: "Members and pending invitations fill this party.",
    inProgress: "This party is playing. Continue from the party page.",
    send: "Send invitation",
    manage: "Open party",
  },
};
