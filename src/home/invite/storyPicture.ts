/*
 * Collects the translated texts and picture URLs for an invitation and has them drawn, keeping
 * just the latest result. Callers with the same input share one promise, so a press can pick up
 * the drawing that was started in advance. The drawing code is loaded on first use.
 */
import { isolateText } from "@/core/format";
import { buildSettings } from "@/core/requests/buildSettings";
import { apiAssetUrl } from "@/core/requests/request";
import type { CurrentUser } from "@/domain/people";
import type { Translation } from "@/i18n/translation";
import { uploadedAvatarVariants } from "@/ui/avatars/avatarSrc";
import { builtInAvatar } from "@/ui/avatars/builtInAvatars";
import type { InvitedGame } from "./invitation";
import type { InviteCardImages, InviteCardTexts } from "./inviteCardImage";

let kept: { input: string; picture: Promise<Blob | null> } | null = null;

/** Returns the picture for an invitation, or null. It is cached until the invitation changes. */
export function storyPicture(
  { t, dir }: Translation,
  game: InvitedGame,
  me: CurrentUser | null,
  code: string | null,
): Promise<Blob | null> {
  const story = (key: string, values?: Record<string, string>) =>
    t(`landing.launchInvite.story.${key}`, values);
  const texts: InviteCardTexts = {
    headline: story("headline", { game: game.title }),
    inviter: me?.name ? story("inviter", { name: isolateText(me.name) }) : null,
    code: code && story("code", { code }),
    tagline: story("tagline"),
    call: story("call"),
    address: new URL(buildSettings.siteOrigin).host,
  };
  const images: InviteCardImages = {
    background: game.background,
    icon: game.icon,
    avatar: me && portraitOf(me),
  };
  // Covers everything that is passed to the drawing, so another language, name, game or portrait
  // leads to a new picture.
  const input = JSON.stringify([texts, images, dir]);
  if (kept?.input !== input) {
    // A failed import and a failed drawing both end as null, so the returned promise doesn't
    // reject.
    const picture = import("./inviteCardImage")
      .then(({ inviteCardImage }) => inviteCardImage(texts, images, dir))
      .catch(() => null);
    const mine = { input, picture };
    kept = mine;
    // Don't cache failures.
    void picture.then((made) => {
      // The comparison with mine prevents a slow failure from removing a newer entry.
      if (made === null && kept === mine) kept = null;
    });
  }
  return kept.picture;
}

/**
 * Prefers the large variant of an uploaded portrait, then the upload itself. Players without an
 * upload get their built-in avatar.
 */
function portraitOf({ avatar, avatarUrl }: CurrentUser): string {
  if (!avatarUrl) return builtInAvatar(avatar).source;
  const full = apiAssetUrl(avatarUrl);
  return uploadedAvatarVariants(full)?.large ?? full;
}
