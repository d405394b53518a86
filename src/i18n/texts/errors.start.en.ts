export default {
  errors: {
    not_found: "That is no longer available.",
    schema_stale: "The service is temporarily unavailable. Try again later.",
  },
};
