/** In short links, one letter stands for the channel. */
const CHANNEL_LETTERS = {
  instagram: "i",
  telegram: "t",
  whatsapp: "w",
  sms: "s",
  share: "m",
  link: "c",
} as const;

export type InviteChannel = keyof typeof CHANNEL_LETTERS;

export interface Invitation {
  channel: InviteChannel;
  /** Null for an invitation without a game. */
  gameId: string | null;
  /** Public id of the inviter. */
  inviterCode?: string;
}

const ANY_GAME = "play";

/** For example `/i/t/chess/AB12CD`. */
export function inviteShortPath(
  channel: InviteChannel,
  gameId: string | null,
  inviterCode?: string,
): string {
  const path = `/i/${CHANNEL_LETTERS[channel]}/${gameId ?? ANY_GAME}`;
  return inviterCode ? `${path}/${inviterCode.toUpperCase()}` : path;
}

/** Parses an invitation's path, or returns null. The game may be unknown. */
export function readInvitePath(path: string): Invitation | null {
  const match = /^\/i\/([a-z])\/([a-z0-9]{1,24})(?:\/([a-z0-9]{6}))?\/?$/i.exec(path);
  const [, letter = "", game = "", code] = match ?? [];
  const channels = Object.keys(CHANNEL_LETTERS) as InviteChannel[];
  const channel = channels.find((name) => CHANNEL_LETTERS[name] === letter.toLowerCase());
  if (!channel) return null;
  const gameId = game.toLowerCase() === ANY_GAME ? null : game.toLowerCase();
  return { channel, gameId, ...(code && { inviterCode: code.toLowerCase() }) };
}
