/**
 * Words the form for reporting a player, from choosing a reason to the confirmation. The body
 * promises that the reporter's identity stays hidden from the other person, so the wording depends
 * on that staying true. tooMany speaks of an hourly limit, while generic invites a retry in a
 * moment.
 */
export default {
  report: {
    reportPlayer: "Report this player",
    title: "Report {{subject}}",
    body: "Choose a reason for your report. The Tarnivo team will review your report. Your identity will not be shared with the other person.",
    reasonLegend: "Reason for reporting",
    submit: "Send report",
    reasons: {
      spam: "Spam or advertising",
      abuse: "Insults or abuse",
      harassment: "Harassment",
      cheating: "Cheating",
      other: "Something else",
    },
    filed: {
      title: "Report sent",
      body: "Thanks for reporting. The Tarnivo team will review it and take action if needed.",
    },
    errors: {
      generic: "The report could not be sent. Try again in a moment.",
      tooMany: "You have sent a lot of reports this hour. Try again a little later.",
    },
  },
};
