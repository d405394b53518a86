import { translation } from "@/i18n/translation";

/**
 * Gives a host the current language, which may change during a game. It's a class because getters
 * in the host's object literal leaked memory: the browser cached them, and their closures kept the
 * page's first table alive, with its board and its engine.
 */
export class PageLanguage {
  get locale() {
    return translation.get().language;
  }
  get dir() {
    return translation.get().dir;
  }
}
