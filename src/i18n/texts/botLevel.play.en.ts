/**
 * Words the choice of a bot's strength and number, and the buttons that start or continue a game
 * at that strength. `{{level}}` is meant for a level's title, which is in the `start` file under
 * the same level keys: with "Easy", `newAtLevel` reads "New game (Easy bot)". A new level
 * therefore needs a title there and a description here. `botCount_one` and `botCount_other` are
 * plural forms of one key, `botLevel.botCount`; the suffix pattern in `neededTexts.test.ts`
 * matches both to it. The shown figure comes from `{{number}}`, so it can be formatted separately
 * from the count that picks the form.
 */
export default {
  botLevel: {
    question: "Choose a bot level",
    newQuestion: "Choose a bot level for a new game",
    newAtLevel: "New game ({{level}} bot)",
    lastChoice: "Last choice",
    continue: "Continue ({{level}} bot)",
    replaceTitle: "Start a new {{level}} game?",
    changeLevel: "Change bot level",
    tableLevel: "Bot level: {{level}}",
    defaultChoice: "Default",
    howMany: "How many bots will you play with?",
    botCount_one: "{{number}} bot",
    botCount_other: "{{number}} bots",
    levels: {
      easy: {
        description: "For beginners",
      },
      medium: {
        description: "Balanced",
      },
      expert: {
        description: "A tough rival",
      },
    },
  },
};
