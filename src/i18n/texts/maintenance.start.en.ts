export default {
  maintenance: {
    title: "Down for maintenance",
    backAt: "Back around {{time}}",
    startsAt: "From {{time}}",
    scheduled: "Tarnivo will soon be unavailable for maintenance.",
    draining: "Matches in progress continue; no new game can start right now.",
    read_only:
      "You can browse the app for now, but playing and making changes are temporarily unavailable.",
    closed: "Tarnivo is temporarily unavailable for maintenance.",
  },
};
