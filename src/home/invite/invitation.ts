import { type InviteChannel, inviteShortPath } from "@/account/acquisition/invitePath";
import { buildSettings } from "@/core/requests/buildSettings";
import type { Translate } from "@/i18n/translation";

export interface InvitedGame {
  id: string;
  title: string;
  /** URLs of its pictures. */
  icon: string;
  background: string;
}

export interface Invitation {
  /** The message without the link. */
  text: string;
  link(channel: InviteChannel): string;
  /** The message followed by the link. */
  full(channel: InviteChannel): string;
}

/** The link to the game, including the channel and the inviter. */
export function inviteUrl(
  channel: InviteChannel,
  gameId: string | null,
  code: string | null,
): string {
  return buildSettings.siteOrigin + inviteShortPath(channel, gameId, code ?? undefined);
}

/** Creates the invitation of the player with this code. Guests have none. */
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

/** Links that open a messenger with the invitation as draft. */
export const messengerLinks = {
  telegram: ({ text, link }: Invitation) =>
    `https://t.me/share/url?url=${encodeURIComponent(link("telegram"))}&text=${encodeURIComponent(text)}`,
  whatsapp: ({ full }: Invitation) => `https://wa.me/?text=${encodeURIComponent(full("whatsapp"))}`,
};
