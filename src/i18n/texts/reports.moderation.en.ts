/**
 * Explains why a report or its outcome is refused. It shares a download with the report texts, so
 * the two top-level keys must stay different.
 */
export default {
  reports: {
    errors: {
      self: "You cannot report yourself.",
      blocked: "You can’t report this player while a block is in place.",
      already_closed: "This report has already been reviewed.",
      not_an_outcome: "That is not a valid outcome.",
      not_a_line: "That report is not about a message that can be removed.",
    },
  },
};
