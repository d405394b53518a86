/**
 * Labels the in-game help setting and the errors of saving settings. The three choices sit under
 * options.guidance, apart from the setting's own label. save_failed promises that nothing changed,
 * so it fits just when the old value still holds.
 */
export default {
  settings: {
    appearance: {
      guidance: "In-game help",
      guidanceDescription: "Automatic shows a short tip if you pause to think.",
      options: {
        guidance: {
          auto: "Automatic",
          manual: "On request",
          off: "Off",
        },
      },
    },
    errors: {
      generic: "Could not save your settings. Try again.",
      invalid: "That value is not allowed.",
      unknown: "That setting is not recognised.",
      forbidden: "You cannot change these settings.",
      save_failed: "The setting was not saved and nothing changed. Try again.",
    },
  },
};
