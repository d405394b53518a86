/** Keys, names and order of the stickers that the local server offers. */
interface Label {
  readonly fa: string;
  readonly en: string;
}

/**
 * The `slug` is also the first part of each key in the pack, as in `animals/hello`.
 */
interface StickerPackList {
  readonly slug: string;
  readonly name: Label;
  /**
   * The key links three things: this entry, the drawing with the same key in `stickers.ts`, and
   * the address `/stickers/<key>.webp`. Renaming it here means renaming the drawing too, and it
   * changes the address.
   */
  readonly stickers: readonly { readonly key: string; readonly label: Label }[];
}

const sticker = (key: string, fa: string, en: string) => ({ key, label: { fa, en } });

/**
 * The pictures are exported in this order, pack by pack. A new sticker needs both an entry here
 * and a drawing.
 */
export const stickerPacks: readonly StickerPackList[] = [
  {
    slug: "animals",
    name: { fa: "حیوان‌ها", en: "Animals" },
    stickers: [
      sticker("animals/hello", "سلام!", "Hello!"),
      sticker("animals/bravo", "آفرین!", "Well played!"),
      sticker("animals/laugh", "خنده", "Laughing"),
      sticker("animals/love", "دوستت دارم", "Love"),
      sticker("animals/think", "دارم فکر می‌کنم", "Thinking"),
      sticker("animals/boss", "رئیس منم", "I’m the boss"),
      sticker("animals/oops", "ای وای!", "Oops!"),
      sticker("animals/sleepy", "خوابم گرفت", "Sleepy"),
    ],
  },
  {
    slug: "table",
    name: { fa: "سر میز", en: "At the table" },
    stickers: [
      sticker("table/sixes", "جفت شیش!", "Double six!"),
      sticker("table/tea", "یک چای بزنیم", "Tea time"),
      sticker("table/fire", "آتش گرفتم!", "On fire!"),
      sticker("table/hurry", "زود باش!", "Hurry up!"),
      sticker("table/surrender", "تسلیم!", "I give up!"),
      sticker("table/again", "یک دست دیگر؟", "One more?"),
    ],
  },
];
