/*
 * Supplies the fixed accounts that the server plays, as plain data without any logic of its own.
 * An entry joins the public fields of an account with a biography, two facts and a manner that
 * tells the habits how active to be. One entry is the `host` and three are `sociable`, while
 * `silent` and `away` appear once each. Between them the entries also show optional values both
 * set and missing.
 */
import type { Account } from "../accounts";

/** An account that the server plays, and how it behaves. */
export interface Character
  extends Pick<Account, "publicId" | "username" | "name" | "avatar" | "appearance"> {
  /**
   * In the entries below, the first sentence tells players that the local server plays the
   * account, in the same language as the name.
   */
  bio: string;
  province: string | null;
  /**
   * Null for two of the entries below, so screens must cope without a favourite.
   */
  favoriteGame: string | null;
  /**
   * `host`: contacts new players by itself. `sociable`: answers others. `silent`: online, but never
   * answers. `away`: was last online yesterday.
   */
  manner: "host" | "sociable" | "silent" | "away";
}

/**
 * Needed only if at least one of the two is set, as in `look(null, "name-aqua")`. An entry with
 * neither has null for its whole appearance.
 */
const look = (frame: string | null, nameColor: string | null) => ({ frame, nameColor });

/** Covers names of all lengths in both scripts, to test the screens. */
export const CAST: readonly Character[] = [
  {
    publicId: "niluf7",
    username: "niloofar",
    name: "نیلوفر",
    avatar: "rabbit-lilac",
    appearance: look("frame-lotus", "name-rose"),
    bio: "سرور محلی این حساب را بازی می‌کند. با تازه‌واردها زود دوست می‌شوم.",
    province: "gilan",
    favoriteGame: "hokm",
    manner: "host",
  },
  {
    publicId: "saman4",
    username: "saman_sh",
    name: "سامان",
    avatar: "owl-magenta",
    appearance: null,
    bio: "سرور محلی این حساب را بازی می‌کند. شطرنج، چای و باز هم شطرنج.",
    province: "fars",
    favoriteGame: "chess",
    manner: "sociable",
  },
  {
    publicId: "dorna3",
    username: "dorna",
    name: "Dorna",
    avatar: "parrot-scarlet",
    appearance: look(null, "name-aqua"),
    bio: "The local server plays this account. Up for any game, any time.",
    province: "tehran",
    favoriteGame: "backgammon",
    manner: "sociable",
  },
  {
    publicId: "mahta8",
    username: "mahtab_and_her_cat",
    name: "مهتاب و گربه بازیگوشش پنبه",
    avatar: "tiger-amber",
    appearance: look("frame-jade", null),
    bio: "سرور محلی این حساب را بازی می‌کند. من حرکت می‌کنم، پنبه مهره‌ها را می‌اندازد.",
    province: "isfahan",
    favoriteGame: null,
    manner: "sociable",
  },
  {
    publicId: "yalda5",
    username: "yalda",
    name: "یلدا",
    avatar: "deer-green",
    appearance: null,
    bio: "سرور محلی این حساب را بازی می‌کند. هستم، ولی هیچ‌وقت جواب نمی‌دهم.",
    province: null,
    favoriteGame: null,
    manner: "silent",
  },
  {
    publicId: "kaveh2",
    username: "amoo_kaveh",
    name: "عمو کاوه",
    avatar: "bear-cyan",
    appearance: null,
    bio: "سرور محلی این حساب را بازی می‌کند. از دیروز پیدایم نیست.",
    province: "kermanshah",
    favoriteGame: "ludo",
    manner: "away",
  },
];
