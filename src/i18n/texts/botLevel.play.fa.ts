/**
 * Persian wording for choosing bots and for starting or continuing a game with them. Placeholders
 * keep their names but move to where Persian grammar needs them: the level follows the word for
 * bot, so "آسان" gives "بازی تازه با ربات آسان". Both plural forms of `botCount` read the same
 * because a Persian noun stays singular after a number, yet both keys remain so that either form
 * finds a text. The level titles come from the `start` file.
 */
export default {
  botLevel: {
    question: "سطح ربات را انتخاب کن",
    newQuestion: "برای بازی تازه، سطح ربات را انتخاب کن",
    newAtLevel: "بازی تازه با ربات {{level}}",
    lastChoice: "انتخاب قبلی",
    continue: "ادامه بازی با ربات {{level}}",
    replaceTitle: "بازی تازه در سطح {{level}}؟",
    changeLevel: "تغییر سطح ربات",
    tableLevel: "سطح ربات: {{level}}",
    defaultChoice: "پیش‌فرض",
    howMany: "با چند ربات بازی می‌کنی؟",
    botCount_one: "{{number}} ربات",
    botCount_other: "{{number}} ربات",
    levels: {
      easy: {
        description: "برای تازه‌کارها",
      },
      medium: {
        description: "نه آسان، نه سخت",
      },
      expert: {
        description: "حریف سرسخت",
      },
    },
  },
};
