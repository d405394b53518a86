/*
 * Chooses when a bot speaks and which text key it uses. `onDecision` compares a bot's standing
 * with its previous one, turns the change into a mood and applies several limits before it speaks.
 * `onReceived` answers the player under its own shorter gap. Standings are kept for each bot, but
 * the limits and the last mood are shared by all bots of one chatter, so `reset` must be called
 * between games.
 */
import { systemClock } from "@/core/clock";
import type { BotPlayed } from "@/device/botSeats";
import type { PlayerId } from "@/runtime/rules/state";
import type { TableExpression } from "./expressions";

/** How many lines exist for each mood. */
export const CHATTER_LINE_COUNTS = {
  confident: 3,
  teasing: 3,
  oops: 4,
  praise: 3,
  behind: 3,
  comeback: 3,
  caughtUp: 3,
  tense: 3,
  won: 3,
  lost: 3,
  drawn: 2,
} as const;

export type ChatterMood = keyof typeof CHATTER_LINE_COUNTS;
export type EndMood = Extract<ChatterMood, "won" | "lost" | "drawn">;

export const REACTION_MOODS: Readonly<Record<string, string>> = {
  "👍": "thanks",
  "❤️": "warm",
  "😂": "laugh",
  "😮": "surprise",
  "👏": "thanks",
  "🤝": "respect",
  "🎲": "lucky",
  "🏆": "challenge",
};

export const QUICK_CHAT_MOODS: Readonly<Record<string, string>> = {
  hi: "hello",
  gg: "respect",
  nice: "thanks",
  luck: "lucky",
  hurry: "patience",
  oops: "oops",
  one_more: "again",
  thanks: "warm",
  watch_this: "challenge",
  comeback: "challenge",
  not_over: "challenge",
  lucky_move: "lucky",
  your_move: "patience",
  close_call: "surprise",
};

/** The mood of a reply to the player. */
export const REPLY = "reply";

/** `key` is the text key. */
export interface ChatterLine {
  playerId: PlayerId;
  mood: string;
  key: string;
}

/** Decides when bots say something, which is rarely. */
export interface BotChatter {
  /**
   * Call it for each decision of a bot, even one without an assessment, because the count decides
   * when the bot may start to speak.
   */
  onDecision(played: BotPlayed): ChatterLine | null;
  onEnded(playerId: PlayerId, mood: EndMood): ChatterLine | null;
  /** The player has sent something to the bot. */
  onReceived(playerId: PlayerId, said: TableExpression): ChatterLine | null;
  /** Call this when another game starts. */
  reset(): void;
}

const SILENT_DECISIONS = 3;
const MAX_LINES = 6;
const GAP_MS = 25_000;
const REPLY_GAP_MS = 2000;
const REPLY_COUNT = 3;
const CHANCE = 0.45;

export function createBotChatter(now = systemClock.now, random = Math.random): BotChatter {
  const bots = new Map<PlayerId, { standing: number | null; decisions: number }>();
  const lastReplies = new Map<string, number>();
  let linesSaid = 0;
  let lastMood: string | null = null;
  let spokeAt = Number.NEGATIVE_INFINITY;
  let repliedAt = Number.NEGATIVE_INFINITY;

  // Gives a number from 1 to `count`: with a count of 3, a random 0.5 gives 2. The minimum keeps a
  // random value of exactly 1 in range.
  const draw = (count: number) => Math.min(count, 1 + Math.floor(random() * count));

  // Refuses to repeat the last mood, even for another bot. `onEnded` is this same function, so a
  // closing line skips the gap, the maximum and the chance.
  function say(playerId: PlayerId, mood: ChatterMood): ChatterLine | null {
    if (mood === lastMood) return null;
    linesSaid += 1;
    spokeAt = now();
    lastMood = mood;
    return { playerId, mood, key: `botchat.${mood}.${draw(CHATTER_LINE_COUNTS[mood])}` };
  }

  return {
    onDecision({ playerId, assessment }) {
      const bot = bots.get(playerId) ?? { standing: null, decisions: 0 };
      bots.set(playerId, bot);
      bot.decisions += 1;
      if (!assessment || !Number.isFinite(assessment.standing)) return null;
      const standing = Math.min(1, Math.max(-1, assessment.standing));
      const before = bot.standing;
      // Stored before the limits are checked, so the next swing is measured from this decision
      // even if the bot stays silent.
      bot.standing = standing;
      if (before === null || bot.decisions <= SILENT_DECISIONS) return null;
      // A reply also starts this gap, though it doesn't count towards the maximum. Before the
      // first line the difference is infinite, so the gap doesn't hold it back.
      if (linesSaid >= MAX_LINES || now() - Math.max(spokeAt, repliedAt) < GAP_MS) return null;
      const mood = moodOf(before, standing, assessment.gain === true, bot.decisions);
      return mood && random() < CHANCE ? say(playerId, mood) : null;
    },
    onEnded: say,
    onReceived(playerId, { kind, body }) {
      const moods = kind === "reaction" ? REACTION_MOODS : QUICK_CHAT_MOODS;
      // `hasOwn` is needed because `body` can be any string: "toString" would otherwise find an
      // inherited function.
      const mood = Object.hasOwn(moods, body) ? moods[body] : undefined;
      if (!mood || now() - repliedAt < REPLY_GAP_MS) return null;
      repliedAt = now();
      const drawn = draw(REPLY_COUNT);
      // Avoids the last variant for this mood by moving to the next: 1 becomes 2, and 3 wraps
      // round to 1.
      const variant = drawn === lastReplies.get(mood) ? (drawn % REPLY_COUNT) + 1 : drawn;
      lastReplies.set(mood, variant);
      return { playerId, mood: REPLY, key: `botreply.${mood}.${variant}` };
    },
    reset() {
      bots.clear();
      lastReplies.clear();
      linesSaid = 0;
      lastMood = null;
      spokeAt = Number.NEGATIVE_INFINITY;
      repliedAt = Number.NEGATIVE_INFINITY;
    },
  };
}

/** `standing` ranges from −1 (losing) to 1 (winning). */
const BEHIND = 0.35;
const LEVEL = 0.08;
const SWING = 0.22;
const GAIN_SWING = 0.11;
const GREAT_SWING = 0.45;
const CLEAR = 0.55;
const TENSE = 0.12;
const TENSE_FROM = 12;

/** The mood that follows from a change of `standing`. */
function moodOf(
  before: number,
  standing: number,
  gain: boolean,
  decisions: number,
): ChatterMood | null {
  const swing = standing - before;
  // These two come before the swing checks, which would also match: −0.5 to −0.05 is a swing of
  // 0.45 and would read as "confident".
  if (before <= -BEHIND && standing >= -LEVEL) return "comeback";
  if (before >= BEHIND && standing <= LEVEL) return "caughtUp";
  // A gain halves the swing that is needed. From 0.4 to 0.55 is enough with a gain, but not
  // without one.
  if (swing >= (gain ? GAIN_SWING : SWING)) return standing > CLEAR ? "teasing" : "confident";
  if (swing <= -SWING) {
    if (standing < -CLEAR) return "behind";
    // From 0.3 to −0.2 is a drop of 0.5 and gives "praise"; from 0.2 to −0.1 is 0.3 and gives
    // "oops".
    return swing <= -GREAT_SWING ? "praise" : "oops";
  }
  return decisions >= TENSE_FROM && Math.abs(standing) <= TENSE ? "tense" : null;
}
