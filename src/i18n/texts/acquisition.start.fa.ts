/**
 * Persian wording for the same refused access, bundled with the entry module, so it can be shown
 * without a download.
 */
export default {
  acquisition: {
    errors: {
      forbidden: "این اطلاعات به حساب تو مربوط نیست.",
    },
  },
};
