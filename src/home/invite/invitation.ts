import { type InviteChannel, inviteShortPath } from "@/account/acquisition/invitePath";
import { buildSettings } from "@/core/requests/buildSettings";
import type { Translate } from "@/i18n/translation";

/** The game that a friend is asked to. */
export interface InvitedGame {
  id: string;
  title: string;
  /** Addresses of its pictures. */
  icon: string;
  background: string;
}

export interface Invitation {
  /** What a friend reads, without the link. */
  text: string;
  link(channel: InviteChannel): string;
  /** The text with the link below it. */
  full(channel: InviteChannel): string;
}

/** The link that leads a friend to the game, and tells how it was sent and by whom. */
export function inviteUrl(
  channel: InviteChannel,
  gameId: string | null,
  code: string | null,
): string {
  return buildSettings.siteOrigin + inviteShortPath(channel, gameId, code ?? undefined);
}

/** What the player of this code sends; visitors have none. */
export function writeInvitation(
  t: Translate,
  game: InvitedGame | null,
  code: string | null,
): Invitation {
  const call = game
    ? t("landing.launchInvite.messageGame", { game: game.title })
    : t("landing.launchInvite.message");
  const text = code ? `${call}\n${t("landing.launchInvite.codeLine", { code })}` : call;
  const link = (channel: InviteChannel) => inviteUrl(channel, game?.id ?? null, code);
  return { text, link, full: (channel) => `${text}\n\n${link(channel)}` };
}

/** Opens a messenger with the invitation in it. */
export const messengerLinks = {
  telegram: ({ text, link }: Invitation) =>
    `https://t.me/share/url?url=${encodeURIComponent(link("telegram"))}&text=${encodeURIComponent(text)}`,
  whatsapp: ({ full }: Invitation) => `https://wa.me/?text=${encodeURIComponent(full("whatsapp"))}`,
};
