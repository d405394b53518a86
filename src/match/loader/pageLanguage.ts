import { translation } from "@/i18n/translation";

/**
 * The language on screen, also when it changes during a game.
 *
 * Getters of a host stand in classes like this one. Written among its other members, they kept the
 * first table of a page in memory for good, with its board and its engine: the browser remembers the
 * getters of such an object, and with them all that they can reach.
 */
export class PageLanguage {
  get locale() {
    return translation.get().language;
  }
  get dir() {
    return translation.get().dir;
  }
}
