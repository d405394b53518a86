export default {
  invite: {
    unknown: "We couldn’t find that code. Check it or ask your friend for a new one.",
    inParty: {
      title: "You're in another party",
      body: "Joining with this code takes you out of your current party.",
      leave: "Leave and join",
      stay: "Stay in my party",
    },
    sheet: {
      title: "Join with an invite code",
      description: "Enter the code your friend sent for a game or party.",
      label: "Invite code",
      invalid: "Enter six characters using English letters and digits only.",
      join: "Join",
      placeholder: "6 letters or digits",
      hint: "You can paste the code with spaces or dashes.",
    },
  },
};
