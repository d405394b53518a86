/** The 43 games that this client knows: what they are called and how they can be played. */

export type GameCategory = "board" | "dice" | "cards" | "puzzle" | "arcade" | "sports";
export type GameMode = "quick" | "bot" | "room" | "local" | "solo";

export interface CatalogEntry {
  id: string;
  names: { fa: string; en: string };
  /** Words that the search matches besides the titles. */
  searchTerms?: readonly string[];
  /** Key into the artwork table. */
  artwork: string;
  /** Prefix of the game's hub texts. */
  hubKey: string;
  /** The first is the game's main category. */
  categories: readonly GameCategory[];
  /** Place among the showcase games from 1; 0 on every other game. */
  showcase: number;
  catalogOrder: number;
  players: { min: number; max: number; counts?: readonly number[] };
  modes: readonly GameMode[];
  solo: boolean;
  bot: boolean;
  online: boolean;
}

/** What differs from game to game; the rest of an entry follows from it. */
interface Row {
  id: string;
  fa: string;
  en: string;
  searchTerms?: readonly string[];
  categories: readonly GameCategory[];
  order: number;
  showcase?: number;
  seats: readonly [min: number, max: number];
  counts?: readonly number[];
  modes: string;
  hubKey?: string;
}

const ROWS: readonly Row[] = [
  {
    id: "backgammon",
    fa: "تخته نرد",
    en: "Backgammon",
    searchTerms: ["نرد", "nard"],
    categories: ["board", "dice"],
    order: 3,
    showcase: 3,
    seats: [2, 2],
    modes: "quick bot room local",
    hubKey: "bgHub",
  },
  {
    id: "balloon",
    fa: "vi riv!",
    en: "Red'a Vodizev Ezo!",
    categories: ["arcade"],
    order: 43,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "buttonfootball",
    fa: "فوتبال مهره‌ای",
    en: "Button Football",
    categories: ["sports"],
    order: 39,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "chaharbarg",
    fa: "چهاربرگ",
    en: "Chahar Barg",
    searchTerms: ["پاسور", "یازده", "pasur", "pasoor"],
    categories: ["cards"],
    order: 7,
    seats: [2, 4],
    counts: [2, 4],
    modes: "quick bot room local",
    hubKey: "chaharBargHub",
  },
  {
    id: "checkers",
    fa: "چکرز",
    en: "Checkers",
    categories: ["board"],
    order: 19,
    seats: [2, 2],
    modes: "quick bot room local",
    hubKey: "ckrHub",
  },
  {
    id: "chess",
    fa: "شطرنج",
    en: "Chess",
    categories: ["board"],
    order: 1,
    showcase: 1,
    seats: [2, 2],
    modes: "quick bot room local",
    hubKey: "chsHub",
  },
  {
    id: "codepegs",
    fa: "رمز مهره‌ها",
    en: "Code Pegs",
    categories: ["puzzle"],
    order: 41,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "corners",
    fa: "گوشه به گوشه",
    en: "Corners",
    categories: ["board"],
    order: 32,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "dicescore",
    fa: "تاس و امتیاز",
    en: "Dice Score",
    categories: ["dice", "board"],
    order: 28,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "dominoes",
    fa: "دومینو",
    en: "Dominoes",
    categories: ["cards"],
    order: 13,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "dotsboxes",
    fa: "نقطه‌بازی",
    en: "Dots & Boxes",
    categories: ["board"],
    order: 17,
    seats: [2, 2],
    modes: "quick bot room local",
    hubKey: "dbxHub",
  },
  {
    id: "drift",
    fa: "دریفت ماشین",
    en: "Drift Drive",
    categories: ["arcade"],
    order: 26,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "duel2048",
    fa: "دوئل ۲۰۴۸",
    en: "2048 Duel",
    categories: ["puzzle"],
    order: 24,
    seats: [2, 2],
    modes: "quick bot room solo",
  },
  {
    id: "fleetduel",
    fa: "نبرد ناوگان",
    en: "Fleet Duel",
    categories: ["board"],
    order: 22,
    seats: [2, 2],
    modes: "quick bot room",
    hubKey: "fltHub",
  },
  {
    id: "fourinarow",
    fa: "چهار در خط",
    en: "Four in a Row",
    categories: ["board"],
    order: 16,
    seats: [2, 2],
    modes: "quick bot room local",
    hubKey: "fourHub",
  },
  {
    id: "haftkhabis",
    fa: "هفت خبیث",
    en: "Haft Khabis",
    searchTerms: ["هفت کثیف", "هفت خبیث", "هفت‌تایی", "crazy eights"],
    categories: ["cards"],
    order: 8,
    seats: [2, 4],
    modes: "quick bot room local",
    hubKey: "haftKhabisHub",
  },
  {
    id: "headfootball",
    fa: "فوتبال بامزه",
    en: "Head Football",
    categories: ["arcade"],
    order: 25,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "hex",
    fa: "هکس",
    en: "Hex",
    categories: ["board"],
    order: 33,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "hillbike",
    fa: "موتورسواری تپه‌ای",
    en: "Hill Bike Rally",
    categories: ["arcade"],
    order: 27,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "hokm",
    fa: "حکم",
    en: "Hokm",
    categories: ["cards"],
    order: 6,
    seats: [4, 4],
    modes: "quick bot room",
  },
  {
    id: "kiteflight",
    fa: "پرواز بادبادک",
    en: "Qeb Kite Flight",
    categories: ["arcade"],
    order: 36,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "ludo",
    fa: "منچ ایرانی",
    en: "Iranian Ludo",
    categories: ["board", "dice"],
    order: 2,
    showcase: 2,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "magnetworks",
    fa: "کارگاه آهن‌ربا",
    en: "Qeb Magnet Workshop",
    categories: ["puzzle"],
    order: 37,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "match3",
    fa: "نبرد سه‌تایی",
    en: "Match-3 Duel",
    categories: ["puzzle"],
    order: 23,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "math24",
    fa: "دوئل ۲۴",
    en: "Math 24 Duel",
    categories: ["puzzle"],
    order: 31,
    seats: [2, 2],
    modes: "quick bot room solo",
  },
  {
    id: "memorymatch",
    fa: "جفت‌یابی حافظه‌ای",
    en: "Memory Match",
    categories: ["puzzle"],
    order: 18,
    seats: [2, 2],
    modes: "quick bot room local solo",
    hubKey: "memoryHub",
  },
  {
    id: "minesweeper",
    fa: "مین‌روب",
    en: "Minesweeper",
    categories: ["puzzle"],
    order: 14,
    seats: [2, 2],
    modes: "quick bot room solo",
    hubKey: "minHub",
  },
  {
    id: "zedad",
    fa: "rarir",
    en: "Zedad",
    searchTerms: ["قنات", "آب", "جوی", "آبیاری", "qanat", "irrigation"],
    categories: ["board"],
    order: 35,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "monopoly",
    fa: "vazud uzera",
    en: "Rivura Rerevuz",
    categories: ["board", "dice"],
    order: 42,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "morris",
    fa: "دوز آسیاب",
    en: "Nine Men's Morris",
    categories: ["board"],
    order: 21,
    seats: [2, 2],
    modes: "quick bot room local",
    hubKey: "mrsHub",
  },
  {
    id: "othello",
    fa: "اتللو",
    en: "Othello",
    searchTerms: ["ریورسی", "reversi"],
    categories: ["board"],
    order: 20,
    seats: [2, 2],
    modes: "quick bot room local",
    hubKey: "othHub",
  },
  {
    id: "pool",
    fa: "بیلیارد هشت‌توپ",
    en: "8-Ball Pool",
    categories: ["sports"],
    order: 4,
    showcase: 4,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "quoridor",
    fa: "کوریدور",
    en: "Quoridor",
    categories: ["board"],
    order: 30,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "railkeeper",
    fa: "dadezo",
    en: "Qeb Rail Keeper",
    categories: ["puzzle", "arcade"],
    order: 38,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "rps",
    fa: "سنگ کاغذ قیچی",
    en: "Rock Paper Scissors",
    categories: ["dice"],
    order: 11,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "snake",
    fa: "مار کلاسیک",
    en: "Classic Snake",
    categories: ["arcade"],
    order: 15,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "snakesladders",
    fa: "مار و پله",
    en: "Snakes & Ladders",
    categories: ["board", "dice"],
    order: 9,
    showcase: 6,
    seats: [2, 4],
    modes: "quick bot room local",
    hubKey: "snakesHub",
  },
  {
    id: "snooker",
    fa: "اسنوکر شش‌قرمز",
    en: "Six-Red Snooker",
    categories: ["sports"],
    order: 5,
    showcase: 5,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "sudoku",
    fa: "سودوکو",
    en: "Sudoku",
    categories: ["puzzle"],
    order: 12,
    showcase: 8,
    seats: [2, 2],
    modes: "quick bot room local solo",
    hubKey: "sudHub",
  },
  {
    id: "tictactoe",
    fa: "دوز پیشرفته",
    en: "Advanced Tic-Tac-Toe",
    categories: ["board"],
    order: 10,
    showcase: 7,
    seats: [2, 2],
    modes: "quick bot room local",
    hubKey: "tttHub",
  },
  {
    id: "tilepairs",
    fa: "جفت‌کاشی",
    en: "Tile Pairs",
    categories: ["puzzle"],
    order: 29,
    seats: [2, 2],
    modes: "quick bot room solo",
  },
  {
    id: "towers",
    fa: "برج‌ها",
    en: "Towers",
    categories: ["board"],
    order: 34,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "wobblytower",
    fa: "برج لق",
    en: "Wobbly Tower",
    categories: ["arcade"],
    order: 40,
    seats: [2, 2],
    modes: "quick bot room local",
  },
];

function entryOf(row: Row): CatalogEntry {
  const modes = row.modes.split(" ") as GameMode[];
  const [min, max] = row.seats;
  return {
    id: row.id,
    names: { fa: row.fa, en: row.en },
    ...(row.searchTerms && { searchTerms: row.searchTerms }),
    artwork: `${row.id}.webp`,
    hubKey: row.hubKey ?? `${row.id}Hub`,
    categories: row.categories,
    showcase: row.showcase ?? 0,
    catalogOrder: row.order,
    players: { min, max, ...(row.counts && { counts: row.counts }) },
    modes,
    solo: modes.includes("solo"),
    bot: modes.includes("bot"),
    online: modes.includes("quick"),
  };
}

export const gameCatalog: readonly CatalogEntry[] = ROWS.map(entryOf);

/** Every id from outside (an address, a saved record, an answer) is checked against these. */
export const GAME_IDS: readonly string[] = gameCatalog.map((game) => game.id);

export const soloGames = gameCatalog.filter((game) => game.solo);
export const botGames = gameCatalog.filter((game) => game.bot);

/** The numbers of seats that a table of this game may have. */
export function seatCountsOf({ players }: CatalogEntry): readonly number[] {
  if (players.counts) return players.counts;
  return Array.from({ length: players.max - players.min + 1 }, (_, index) => players.min + index);
}
