import type { PlayerCard } from "../../src/domain/people";
import { markOf, newStanding, type Standing } from "../season/standing";
import type { Seated } from "./matches";

/** Bots that fill free seats in matchmaking. Each keeps its identity and standing. */
export interface QueueBots {
  all: readonly QueueBot[];
  /** Finds a bot by its id, ignoring case. */
  by(publicId?: string | null): QueueBot | undefined;
  /** A bot for a seat; the same number gives the same bot. */
  seat(number: number): Seated;
  /** The standing of the person or bot in this seat. */
  standingOf(seated: Seated): Standing;
}

export interface QueueBot {
  publicId: string;
  standing: Standing;
  card(): PlayerCard;
}

const FIRST_ID = 1_000_000;

export function createQueueBots(): QueueBots {
  const all = NAMES.map(botOf);
  const byId = new Map(all.map((bot) => [bot.publicId, bot]));
  return {
    all,
    by: (publicId) => byId.get(publicId?.toLowerCase() ?? ""),
    seat(number) {
      const bot = all[number % all.length]!;
      return { id: FIRST_ID + number, card: bot.card(), account: null };
    },
    standingOf: ({ account, card }) => account?.standing ?? byId.get(card.publicId)!.standing,
  };
}

function botOf(name: string, index: number): QueueBot {
  const publicId = `b${String(index).padStart(5, "0")}`;
  const standing = newStanding();
  const look = {
    publicId,
    username: publicId,
    name,
    avatar: AVATARS[index % AVATARS.length]!,
    avatarUrl: null,
    appearance: LOOKS[index % LOOKS.length]!,
  };
  return {
    publicId,
    standing,
    card: () => ({ ...look, isBot: true, online: true, ...markOf(standing) }),
  };
}

/** Names of all lengths in both scripts, like those of people. */
const NAMES = [
  "آرمان",
  "نیکا",
  "سهند",
  "آوا",
  "کیان",
  "تارا",
  "رایان",
  "مهسا",
  "Parsa",
  "الهه",
  "بردیا",
  "ستاره شب‌های کویر",
  "فرهاد",
  "گلنار",
  "Mina K.",
  "هومن",
  "آیدا",
  "یاشار",
  "شقایق",
  "ماهان",
  "کوهنورد پیر",
  "رها",
  "سورنا",
  "پریسا",
  "Dariush",
  "باران",
  "امیرحسین و دوستان",
  "نازنین",
  "ارشیا",
  "هانیه",
  "سیاوش",
  "ژاله",
  "Nava",
  "بهرام",
  "دریا",
  "کامیار",
  "لیلا",
  "پویا",
  "صبا",
  "مانی",
];

const AVATARS = [
  "owl-magenta",
  "rabbit-lilac",
  "bear-cyan",
  "parrot-scarlet",
  "tiger-amber",
  "panda-teal",
  "otter-aqua",
  "deer-green",
  "lion-indigo",
  "koala-lavender",
  "wolf-silver",
  "hamster-peach",
  "red-panda-rust",
];

/** Most players wear none. */
const LOOKS = [
  null,
  null,
  { frame: "frame-jade", nameColor: null },
  null,
  { frame: null, nameColor: "name-aqua" },
  null,
  { frame: "frame-falcon", nameColor: "name-gold" },
];
