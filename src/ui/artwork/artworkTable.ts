/*
 * Turns the keys by which screens ask for artwork into picture URLs. `DRAWINGS` spells out a path
 * for each key, while toasts follow a naming rule and need just their name in `TOASTS`. Both lists
 * are resolved through `artworkSrc` once, when the module loads, and merged into `artworkTable`.
 * Their literal types also form `ArtworkKey`, so a misspelt key elsewhere fails to compile. A path
 * that the picture module lacks is not a type error: it gives an empty string at run time.
 */
import pictures from "virtual:pictures/kit";

/** Each is the key `toast…` and a drawing, named in lower case with hyphens. */
const TOASTS = [
  "AcceptFriend",
  "AddFriend",
  "Blocked",
  "Bounce",
  "Boxes",
  "Camera",
  "Capture",
  "Check",
  "Copy",
  "DiceScore",
  "Download",
  "Emoji",
  "Finish",
  "Flag",
  "Flight",
  "FrameAdd",
  "FrameRemove",
  "GridCheck",
  "GridCross",
  "Hand",
  "Hint",
  "King",
  "Ladder",
  "Leave",
  "Lock",
  "MailCheck",
  "MailDismiss",
  "MailPlus",
  "MailQuestion",
  "Math",
  "Mill",
  "Mine",
  "Move",
  "Network",
  "Notes",
  "Payment",
  "Play",
  "PlayerOut",
  "RemoveFriend",
  "Restore",
  "Save",
  "Share",
  "ShieldMinus",
  "ShieldPlus",
  "Ship",
  "SignIn",
  "Skip",
  "Snake",
  "Tiles",
  "Trash",
  "Turn",
  "Unlock",
  "Watch",
] as const;

/**
 * Expands to one literal per name, such as `toastAcceptFriend`. This depends on `as const` above;
 * without it the names would widen to `string`, and any key starting with `toast` would be
 * accepted.
 */
type ToastKey = `toast${(typeof TOASTS)[number]}`;

/** Maps an artwork key to its drawing, as `<group>/<name>`. */
const DRAWINGS = {
  shareInstagram: "share/instagram",
  shareTelegram: "share/telegram",
  shareWhatsApp: "share/whatsapp",
  shareSms: "share/sms",

  supportFeedback: "support/feedback",
  supportGameRequest: "support/game-request",
  supportBug: "support/bug",
  supportReport: "support/report",
  supportAccount: "support/account",
  supportFaq: "support/faq",
  supportHistory: "support/history",
  supportPayment: "support/payment",
  supportGameplay: "support/gameplay",
  supportDesk: "support/desk",

  resultWin: "result/win",
  resultRetry: "result/retry",
  resultDraw: "result/draw",
  resultPlacing: "result/placing",
  resultSpectate: "result/spectate",
  clubTable: "result/club-table",

  allianceBenefitAscent: "alliance/benefit-ascent",
  allianceBenefitChat: "alliance/benefit-chat",
  allianceBenefitIdentity: "alliance/benefit-identity",
  allianceRoleLeader: "alliance/role-leader",
  allianceRoleCoLeader: "alliance/role-co-leader",
  allianceRoleElder: "alliance/role-elder",
  allianceRoleMember: "alliance/role-member",

  navHome: "nav/home",
  navDice: "nav/dice",
  navTrophy: "nav/trophy",

  menu: "menu/menu",
  settings: "menu/settings",
  language: "menu/language",
  audio: "menu/audio",
  privacy: "menu/privacy",
  account: "menu/account",
  support: "menu/support",
  customize: "menu/customize",
  devices: "menu/devices",
  shop: "menu/shop",
  history: "menu/history",

  categoryBoard: "category/board",
  categoryCards: "category/cards",
  categoryPuzzle: "category/puzzle",
  categoryArcade: "category/arcade",

  chat: "screen/chat",
  loungeDoor: "scene/lounge",
  chatSend: "screen/send-message",
  friends: "screen/friends",
  invitation: "screen/invitation",
  notifications: "screen/notifications",
  alliance: "screen/alliance",
  search: "screen/search",
  emptyBlocked: "screen/empty-blocked",
  games: "screen/games",
  honors: "screen/trophy",
  events: "screen/events",
  inventory: "screen/inventory",
  missions: "screen/missions",
  connection: "screen/connection",
  party: "screen/party",
  maintenance: "screen/maintenance",
  tryAgain: "screen/try-again",
  news: "screen/news",
  rankingTrophy: "screen/trophy",

  bot: "mode/bot",
  local: "mode/local",
  solo: "mode/solo",
  modeBot: "mode/raised-bot",
  modeLocal: "mode/raised-local",
  modeRanked: "mode/raised-ranked",
  modeQuick: "mode/raised-quick",
  modeRoom: "mode/raised-room",
  modeSolo: "mode/raised-solo",

  botEasy: "queue/bot-easy",
  botMedium: "queue/bot-medium",
  botExpert: "queue/bot-expert",
  emptySeat: "queue/empty-seat",
  queueScout: "queue/scout",
  queueAddGames: "queue/add-games",
  queueBot: "queue/bot",
  gameGuide: "queue/game-guide",

  gemHandful: "reward/gem-handful",
  gemPouch: "reward/gem-pouch",
  gemCase: "reward/gem-case",
  gemChest: "reward/gem-chest",
  dailyReward: "reward/chest",
  missionReward: "screen/missions",

  missionPlay: "mission/daily-play",
  missionWin: "mission/daily-win",
  missionComeback: "mission/comeback",
  missionChest: "mission/chest",
  missionMarathon: "mission/weekly-play",
  missionMedals: "mission/weekly-win",
  missionSummit: "mission/summit",
  missionStreak: "mission/streak",

  camp1: "camp/camp-1",
  camp2: "camp/camp-2",
  camp3: "camp/camp-3",
  camp4: "camp/camp-4",
  camp5: "camp/camp-5",
  summit: "camp/summit",
  campEmblem1: "emblem/camp-1",
  campEmblem2: "emblem/camp-2",
  campEmblem3: "emblem/camp-3",
  campEmblem4: "emblem/camp-4",
  campEmblem5: "emblem/camp-5",
  summitEmblem: "emblem/summit",
  arashArrow: "camp/arash-arrow",
  homeDamavand: "camp/home-damavand",

  honorArash: "honor/arash",
  honorArcher: "honor/archer",
  honorSummiteer: "honor/summiteer",

  tierBronze: "tier/bronze",
  tierSilver: "tier/silver",
  tierGold: "tier/gold",
  tierDiamond: "tier/diamond",
  tierMaster: "tier/master",
  tierLegend: "tier/legend",

  podiumGold: "podium/gold",
  podiumSilver: "podium/silver",
  podiumBronze: "podium/bronze",

  benefitTogether: "benefit/together",
  benefitReady: "benefit/ready",
  benefitFair: "benefit/fair",
} as const;

/**
 * Both sources of `artworkTable` are joined here, and the table is cast to this type because
 * `Object.fromEntries` loses the keys. The compiler therefore doesn't check that the table is
 * complete: a third source has to be added in both places. Several keys may share a drawing, as
 * `honors` and `rankingTrophy` do, so a key can't be derived from a path. Toasts are spread last
 * and would win over an equal key in `DRAWINGS`.
 */
export type ArtworkKey = keyof typeof DRAWINGS | ToastKey;

/** URLs of all pictures that screens request by key. */
export const artworkTable = Object.fromEntries([
  ...Object.entries(DRAWINGS).map(([key, drawing]) => [key, artworkSrc(drawing)]),
  ...TOASTS.map((name) => [`toast${name}`, artworkSrc(`toast/${kebabCase(name)}`)]),
]) as Readonly<Record<ArtworkKey, string>>;

/**
 * Returns the drawing's URL, or an empty string if there is no such drawing; then an icon is shown.
 */
export function artworkSrc(drawing: string): string {
  // `drawing` is the path without a file extension, such as `share/sms`. A missing entry becomes
  // an empty string, so the result is always a string; callers have to test for empty, not for
  // undefined.
  return pictures[drawing] ?? "";
}

/**
 * Gives the file name for a toast: `DiceScore` becomes `dice-score`, and so the key
 * `toastDiceScore` leads to `toast/dice-score`. This and `artworkSrc` are function declarations
 * because the table above calls them while the module loads. As `const` arrow functions they would
 * not be initialised yet, and loading would throw.
 */
function kebabCase(name: string): string {
  // The lookahead skips a capital at the very start, so `Blocked` gets no leading hyphen. Each
  // later capital gets one of its own, which means an abbreviation would be split: `AddURL` would
  // give `add-u-r-l`.
  return name.replace(/(?!^)[A-Z]/g, "-$&").toLowerCase();
}
