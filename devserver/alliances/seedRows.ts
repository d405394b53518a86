/*
 * Holds the fixed data from which `seedAlliances` builds the starting alliances, one per row. The
 * position of a row carries meaning: it sets the alliance's age and flag and the number of queue
 * bots it is given, up to three in the first ten rows and one in later ones. Moving or inserting a
 * row therefore changes other alliances too.
 */
import type { JoinPolicy } from "../../src/domain/alliances";

/** An alliance that exists when the server starts. */
export interface SeedRow {
  name: string;
  /**
   * `create` doesn't compare tags, so a new row needs one that no other row has.
   */
  tag: string;
  /**
   * Becomes `joinPolicy`. Seeding itself doesn't consult it: the `invite_only` alliance is filled
   * directly as well.
   */
  policy: JoinPolicy;
  /**
   * The exact number of members, the leader included. Keep it within `CAPACITY`, because seeding
   * doesn't compare the two: 50 makes a full alliance and 49 leaves one place. From four on, there
   * is also a co-leader and an elder.
   */
  size: number;
  /** Public ids of accounts that this server plays; the first one is the leader. */
  regulars?: readonly string[];
  /**
   * Stored as `null` if left out. It may contain line breaks.
   */
  description?: string;
}

/**
 * Covers names of all lengths in both scripts, every join policy, a full alliance and one with a
 * single free place.
 */
export const SEED_ROWS: readonly SeedRow[] = [
  {
    name: "قله‌نشین‌ها",
    tag: "qolleh",
    policy: "open",
    size: 50,
    description: "جا نداریم، ولی دلمان بزرگ است. هر ماه یک نفر را بدرقه می‌کنیم.",
  },
  {
    name: "یک جای خالی",
    tag: "jayekhali",
    policy: "open",
    size: 49,
    description: "چهل‌ونه نفریم و یک صندلی خالی داریم. نفر پنجاهم تویی؟",
  },
  {
    name: "باران گیلان",
    tag: "baran",
    policy: "open",
    size: 9,
    regulars: ["niluf7", "yalda5"],
    description: "تازه‌واردها خوش آمدند. اینجا کسی تنها بازی نمی‌کند.",
  },
  {
    name: "شطرنج‌بازهای چهارباغ و حومه",
    tag: "chaharbagh",
    policy: "approval_required",
    size: 12,
    regulars: ["saman4", "kaveh2"],
    description: "درخواست بده؛ سامان خودش جواب می‌دهد.\nعصرها شطرنج، شب‌ها باز هم شطرنج.",
  },
  {
    name: "Night Owls",
    tag: "nightowls",
    policy: "approval_required",
    size: 8,
    description: "We play when everybody else is asleep. Apply and stay up with us.",
  },
  { name: "چای و تاس", tag: "chaytaas", policy: "open", size: 11 },
  {
    name: "دماوند",
    tag: "damavand1",
    policy: "approval_required",
    size: 10,
    description: "پنج هزار و ششصد و ده متر، نه یک متر کمتر.",
  },
  { name: "مثل آب خوردن", tag: "ab2khordan", policy: "open", size: 7 },
  {
    name: "باشگاه مهره و فنجان قهوه تلخ شب جمعه",
    tag: "ghahve",
    policy: "open",
    size: 6,
    description:
      "جمعه‌شب‌ها دور هم جمع می‌شویم و تا صبح بازی می‌کنیم. قانون اول: هیچ‌کس وسط بازی قطع نمی‌کند. قانون دوم: بازنده برای همه قهوه می‌گیرد، البته از راه دور. قانون سوم را هنوز ننوشته‌ایم، چون هر بار که خواستیم بنویسیم یک نفر گفت «یک دست دیگر». اگر آرام و خوش‌اخلاقی و از باخت قهر نمی‌کنی، جایت پیش ماست.",
  },
  { name: "Checkmate", tag: "mate", policy: "open", size: 6 },
  { name: "تخته به دوش", tag: "takhte", policy: "approval_required", size: 5 },
  { name: "حکم دل", tag: "hokmdel", policy: "open", size: 5 },
  { name: "خلیج", tag: "khalij", policy: "open", size: 5 },
  {
    name: "همسایه‌های کوچه بالا",
    tag: "kuche",
    policy: "invite_only",
    size: 5,
    description: "فقط هم‌محله‌ای‌ها.",
  },
  { name: "Team 21", tag: "team21", policy: "open", size: 4 },
  { name: "گربه‌ها", tag: "pishi", policy: "open", size: 4, description: "میو." },
  { name: "کویر", tag: "kavir", policy: "approval_required", size: 4 },
  { name: "پنج‌شنبه‌ها", tag: "panjshanbe", policy: "open", size: 4 },
  { name: "سیمرغ", tag: "simorgh", policy: "approval_required", size: 4 },
  { name: "Lucky Seven", tag: "lucky7", policy: "open", size: 3 },
  { name: "نان داغ", tag: "naandaagh", policy: "open", size: 3 },
  { name: "بی‌خواب‌های تهران", tag: "bikhab", policy: "open", size: 3 },
  { name: "رفیق قدیمی", tag: "rafigh", policy: "approval_required", size: 2 },
  { name: "دو نفر و نصفی", tag: "2onim", policy: "open", size: 2 },
];
