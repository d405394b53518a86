/*
 * Lists the provinces that a profile can name, with a Persian and an English name for each, and
 * finds the name for a slug. provinceName reads the field whose name equals the language, so fa
 * and en serve as language keys as well as fields.
 */
import type { Language } from "@/domain/settingsTypes";

export interface Province {
  /**
   * Matched exactly by provinceName. After a change here, a profile that still carries the old
   * slug shows no name.
   */
  slug: string;
  /**
   * The names of this field and the next must stay equal to the values of Language, because
   * provinceName uses the language as an index. A further language needs its own field here and a
   * name in each entry.
   */
  fa: string;
  en: string;
}

/** In display order. */
export const provinces: readonly Province[] = [
  { slug: "alborz", fa: "البرز", en: "Alborz" },
  { slug: "ardabil", fa: "اردبیل", en: "Ardabil" },
  { slug: "azerbaijan-east", fa: "آذربایجان شرقی", en: "East Azerbaijan" },
  { slug: "azerbaijan-west", fa: "آذربایجان غربی", en: "West Azerbaijan" },
  { slug: "bushehr", fa: "بوشهر", en: "Bushehr" },
  { slug: "chaharmahal", fa: "چهارمحال و بختیاری", en: "Chaharmahal & Bakhtiari" },
  { slug: "fars", fa: "فارس", en: "Fars" },
  { slug: "gilan", fa: "گیلان", en: "Gilan" },
  { slug: "golestan", fa: "گلستان", en: "Golestan" },
  { slug: "hamadan", fa: "همدان", en: "Hamadan" },
  { slug: "hormozgan", fa: "هرمزگان", en: "Hormozgan" },
  { slug: "ilam", fa: "ایلام", en: "Ilam" },
  { slug: "isfahan", fa: "اصفهان", en: "Isfahan" },
  { slug: "kerman", fa: "کرمان", en: "Kerman" },
  { slug: "kermanshah", fa: "کرمانشاه", en: "Kermanshah" },
  { slug: "khorasan-north", fa: "خراسان شمالی", en: "North Khorasan" },
  { slug: "khorasan-razavi", fa: "خراسان رضوی", en: "Razavi Khorasan" },
  { slug: "khorasan-south", fa: "خراسان جنوبی", en: "South Khorasan" },
  { slug: "khuzestan", fa: "خوزستان", en: "Khuzestan" },
  { slug: "kohgiluyeh", fa: "کهگیلویه و بویراحمد", en: "Kohgiluyeh & Boyer-Ahmad" },
  { slug: "kurdistan", fa: "کردستان", en: "Kurdistan" },
  { slug: "lorestan", fa: "لرستان", en: "Lorestan" },
  { slug: "markazi", fa: "مرکزی", en: "Markazi" },
  { slug: "mazandaran", fa: "مازندران", en: "Mazandaran" },
  { slug: "qazvin", fa: "قزوین", en: "Qazvin" },
  { slug: "qom", fa: "قم", en: "Qom" },
  { slug: "semnan", fa: "سمنان", en: "Semnan" },
  { slug: "sistan", fa: "سیستان و بلوچستان", en: "Sistan & Baluchestan" },
  { slug: "tehran", fa: "تهران", en: "Tehran" },
  { slug: "yazd", fa: "یزد", en: "Yazd" },
  { slug: "zanjan", fa: "زنجان", en: "Zanjan" },
];

/** Returns null for unknown provinces. */
export function provinceName(slug: string | null | undefined, language: Language): string | null {
  // A null or undefined slug equals no entry, so it takes the same path to null as an unknown one.
  // The slug "qom" with "en" gives "Qom".
  return provinces.find((province) => province.slug === slug)?.[language] ?? null;
}
