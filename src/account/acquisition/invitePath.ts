/** The short address of an invitation tells by one letter how it was sent. */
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
  /** The game to play, or null for any. */
  gameId: string | null;
  /** Public id of who invites. */
  inviterCode?: string;
}

const ANY_GAME = "play";

/** `/i/t/chess/AB12CD` */
export function inviteShortPath(
  channel: InviteChannel,
  gameId: string | null,
  inviterCode?: string,
): string {
  const path = `/i/${CHANNEL_LETTERS[channel]}/${gameId ?? ANY_GAME}`;
  return inviterCode ? `${path}/${inviterCode.toUpperCase()}` : path;
}

/** The invitation that a path stands for, or null; the game may be one that nobody knows. */
export function readInvitePath(path: string): Invitation | null {
  const match = /^\/i\/([a-z])\/([a-z0-9]{1,24})(?:\/([a-z0-9]{6}))?\/?$/i.exec(path);
  const [, letter = "", game = "", code] = match ?? [];
  const channels = Object.keys(CHANNEL_LETTERS) as InviteChannel[];
  const channel = channels.find((name) => CHANNEL_LETTERS[name] === letter.toLowerCase());
  if (!channel) return null;
  const gameId = game.toLowerCase() === ANY_GAME ? null : game.toLowerCase();
  return { channel, gameId, ...(code && { inviterCode: code.toLowerCase() }) };
}
