/**
 * Captions the social entries, with separate texts for alliance members and for players without
 * one.
 */
export default {
  social: {
    partyDesc: "Set up a table with your friends",
    allianceMember: "Your alliance",
    allianceNone: "Join an alliance, or found your own",
    inboxDesc: "Your requests and invitations",
  },
};
