/**
 * Captions the social entries in Persian, under the same keys as the English.
 */
export default {
  social: {
    partyDesc: "با دوستانت یک میز بچین",
    allianceMember: "اتحاد تو",
    allianceNone: "به اتحادی بپیوند یا اتحاد خودت را بساز",
    inboxDesc: "درخواست‌ها و دعوت‌هایت",
  },
};
