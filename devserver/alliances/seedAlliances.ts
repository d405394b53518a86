/*
 * Fills the server with the alliances of `SEED_ROWS`, complete with members, roles, flags and some
 * chat. For each row, `seedAlliances` creates the alliance, lines up regulars, bots and generated
 * accounts in that order, stores them as members and then writes the chat, whose speakers come
 * from those members. Names, flags and ages follow from positions and counters instead of chance,
 * so the order of the rows matters. Members go straight into the map without `enter`, so seeding
 * posts no join events.
 */
import {
  type AllianceFlagDesign,
  type AllianceRole,
  FLAG_PATTERNS,
  FLAG_SHAPES,
  FLAG_SYMBOLS,
} from "../../src/domain/alliances";
import { addAccount, cardOf, createAccounts, playerBy } from "../accounts";
import { appendLine } from "../chat/room";
import { nowSeconds } from "../clock";
import { createQueueBots } from "../matches/queueBots";
import { SMALL_TALK } from "../regulars/phrases";
import type { Platform } from "../routeGroup";
import { type Alliances, createAlliances, type KeptAlliance } from "./alliances";
import { SEED_ROWS } from "./seedRows";

const DAY_S = 86_400;
/** Long enough for all members to count in the alliance's ranking. */
const YOUNGEST_DAYS = 20;
const TALK_LINES = 6;
const TALK_PAUSE_S = 2900;

/**
 * Creates the alliances that exist when the server starts. Their members are the accounts that this
 * server plays, the bots of the matchmaking queue, and accounts that are never online.
 */
export function seedAlliances(platform: Platform): Alliances {
  const alliances = platform.part(createAlliances);
  // `map` makes a new array, so the `splice` below doesn't shorten the list that the queue uses.
  const bots = platform.part(createQueueBots).all.map(({ publicId }) => publicId);
  // Shared by all rows, so that the count runs on and no generated account joins two alliances.
  const newMembers = createMembers(platform);
  for (const [index, row] of SEED_ROWS.entries()) {
    // Earlier rows are older: of 24 rows, the first is 20 + 17 * 24 = 428 days old and the last 20
    // + 17 = 37.
    const createdAt = nowSeconds() - (YOUNGEST_DAYS + 17 * (SEED_ROWS.length - index)) * DAY_S;
    const alliance = alliances.create({
      name: row.name,
      tag: row.tag,
      joinPolicy: row.policy,
      description: row.description ?? null,
      flag: flagOf(index),
      createdAt,
    });
    // The queue's bots are spread over all alliances, so that each one has members with results.
    const players = [...(row.regulars ?? []), ...bots.splice(0, index < 10 ? 3 : 1)];
    // A row of size 9 with two regulars and three bots gets four generated accounts. The generator
    // never ends, so `value` is always an id.
    while (players.length < row.size) players.push(newMembers.next().value!);
    // The cut matters only for a row with more regulars and bots than its size; no current row has
    // that.
    addMembers(alliance, players.slice(0, row.size));
    addChatMessages(platform, alliance);
  }
  return alliances;
}

/**
 * The first player is the leader, the next ones get the staff roles. They joined one after the
 * other.
 */
function addMembers({ members, createdAt }: KeptAlliance, players: readonly string[]): void {
  const staff: readonly AllianceRole[] = ["leader", "co_leader", "elder"];
  for (const [place, publicId] of players.entries()) {
    // Up to three players, only the first gets a staff role. From four on, places 1 and 2 become
    // co-leader and elder, and `staff[place]` is undefined for later places, which makes them
    // members.
    const role = place === 0 || players.length > staff.length ? staff[place] : null;
    // Joins are spread over less than ten days. Four players are 1,728,000 / 8 = 216,000 seconds
    // apart, so the last one joins 7.5 days after the founding. Even in the youngest alliance, 37
    // days old, everybody has been a member for over 20 days.
    const joinedAt = createdAt + place * Math.floor((YOUNGEST_DAYS * DAY_S) / (2 * players.length));
    members.set(publicId, { role: role ?? "member", joinedAt });
  }
}

/** Fills the chat with earlier messages, so that new members don't find it empty. */
function addChatMessages(platform: Platform, { room, members }: KeptAlliance): void {
  const accounts = platform.part(createAccounts);
  const speakers = [...members.keys()].flatMap((publicId) => playerBy(accounts, publicId) ?? []);
  for (const [index, line] of SMALL_TALK.fa.flat().slice(0, TALK_LINES).entries()) {
    // Speakers take turns. `Math.max` avoids `% 0`, which gives `NaN`; without speakers, index 0
    // finds nobody and no line is added.
    const speaker = speakers[index % Math.max(1, speakers.length)];
    // The first of six lines is 17,400 seconds old and the last 2,900.
    const at = nowSeconds() - (TALK_LINES - index) * TALK_PAUSE_S;
    if (speaker) appendLine(room, { kind: "text", body: line, at, user: cardOf(speaker) });
  }
}

const FIELDS = ["blue", "teal", "red", "violet", "green", "orange", "ink", "rose"] as const;

function flagOf(index: number): AllianceFlagDesign {
  // Index 4 gives ivory and silver, with green and rose as colours. An offset of 3 among eight
  // colours keeps primary and secondary different.
  const isGold = index % 3 !== 1;
  return {
    shape: FLAG_SHAPES[index % FLAG_SHAPES.length]!,
    pattern: FLAG_PATTERNS[(index * 3) % FLAG_PATTERNS.length]!,
    symbol: FLAG_SYMBOLS[(index * 5) % FLAG_SYMBOLS.length]!,
    primary: FIELDS[index % FIELDS.length]!,
    secondary: FIELDS[(index + 3) % FIELDS.length]!,
    ink: isGold ? "gold" : "ivory",
    rim: isGold ? "gold" : "silver",
  };
}

/** Generates any number of accounts, each last seen some days ago. */
function* createMembers(platform: Platform): Generator<string, never> {
  const accounts = platform.part(createAccounts);
  // The loop pauses at `yield`, so an account is added only when one is asked for.
  for (let count = 0; ; count += 1) {
    const [name, latin] = GIVEN_NAMES[count % GIVEN_NAMES.length]!;
    // The first 40 accounts have plain given names. Count 40 starts round 1: the first name again,
    // with surname (40 + 1) % 13 = 2 and username `atena53`.
    const round = Math.floor(count / GIVEN_NAMES.length);
    const member = addAccount(accounts, {
      name: round === 0 ? name : `${name} ${SURNAMES[(count + round) % SURNAMES.length]}`,
      username: round === 0 ? latin : `${latin}${13 * round + count}`,
      avatar: AVATARS[count % AVATARS.length]!,
      nameChosen: true,
      usernameGenerated: false,
      automatic: true,
      lastSeen: nowSeconds() - ((count * 7) % 40) * (DAY_S / 3),
      createdAt: nowSeconds() - 400 * DAY_S,
    });
    yield member.publicId;
  }
}

const GIVEN_NAMES = [
  ["آتنا", "atena"],
  ["بابک", "babak"],
  ["بیتا", "bita"],
  ["پدرام", "pedram"],
  ["پگاه", "pegah"],
  ["پوریا", "pouria"],
  ["ترانه", "taraneh"],
  ["جمشید", "jamshid"],
  ["حمید", "hamid"],
  ["خاطره", "khatereh"],
  ["دانیال", "danial"],
  ["رامین", "ramin"],
  ["رضا", "reza"],
  ["روشنک", "roshanak"],
  ["زهرا", "zahra"],
  ["سارا", "sara"],
  ["سپهر", "sepehr"],
  ["سحر", "sahar"],
  ["سروش", "soroush"],
  ["سمیرا", "samira"],
  ["شادی", "shadi"],
  ["شهاب", "shahab"],
  ["Shirin", "shirin"],
  ["طاها", "taha"],
  ["عسل", "asal"],
  ["علی", "ali"],
  ["فاطمه", "fatemeh"],
  ["Farid", "farid"],
  ["فرزانه", "farzaneh"],
  ["کوروش", "kourosh"],
  ["گلی", "goli"],
  ["لاله", "laleh"],
  ["مجید", "majid"],
  ["محمد", "mohammad"],
  ["مریم", "maryam"],
  ["مینو", "minoo"],
  ["نرگس", "narges"],
  ["نوید", "navid"],
  ["هستی", "hasti"],
  ["یاسمن", "yasaman"],
] as const;

/**
 * From round to round, a given name moves on by 41 entries, which is 2 modulo 13, so a full name
 * repeats only after 13 rounds.
 */
const SURNAMES = [
  "کریمی",
  "از رشت",
  "احمدی",
  "۷۷",
  "موسوی",
  "شیرازی",
  "و برادرش",
  "رضایی",
  "تبریزی",
  "کوچولو",
  "نوری",
  "صادقی",
  "اصفهانی",
];

const AVATARS = [
  "fox-coral",
  "owl-magenta",
  "deer-green",
  "panda-teal",
  "wolf-silver",
  "otter-aqua",
  "koala-lavender",
  "hamster-peach",
  "lion-indigo",
];
