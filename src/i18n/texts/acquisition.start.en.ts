/**
 * Explains a refusal over data of another account; `safeLocaleKey` can pass on a server's key
 * `acquisition.errors.forbidden` if `hasText` finds it.
 */
export default {
  acquisition: {
    errors: {
      forbidden: "This information does not belong to your account.",
    },
  },
};
