import { type Notification, sentenceOf } from "../../src/account/inbox/notification";
import { catalogGames } from "../../src/catalog/games";
import type { Language } from "../../src/domain/settingsTypes";
import appEn from "../../src/i18n/texts/app.start.en";
import appFa from "../../src/i18n/texts/app.start.fa";
import damavandEn from "../../src/i18n/texts/damavand.en";
import damavandFa from "../../src/i18n/texts/damavand.fa";
import notificationsEn from "../../src/i18n/texts/notifications.en";
import notificationsFa from "../../src/i18n/texts/notifications.fa";
import { addTexts, translationInto } from "../../src/i18n/translation";
import { MAX_BODY, MAX_TITLE } from "../../src/push/pushMessage";

for (const texts of [appFa, damavandFa, notificationsFa]) addTexts("fa", texts);
for (const texts of [appEn, damavandEn, notificationsEn]) addTexts("en", texts);

/** The text on the lock screen, the same as in the inbox. */
export function pushTexts(note: Notification, language: Language) {
  const { t } = translationInto(language);
  const titleOf = (gameId: string) => catalogGames.get(gameId)?.names[language];
  return {
    title: cut(t("app.name"), MAX_TITLE),
    body: cut(sentenceOf(note, { t, language, titleOf }), MAX_BODY),
  };
}

/** Phones silently drop texts that are too long or contain control characters. */
function cut(text: string, most: number): string {
  const line = text.replace(/\p{Cc}+/gu, " ");
  if (line.length <= most) return line;
  // Removes half of a surrogate pair at the cut.
  return `${line.slice(0, most - 1).replace(/[\ud800-\udbff]$/, "")}…`;
}
