/*
 * Runs the sharing methods that can fail or take time, and supplies the invitation for the plain
 * links. Each press goes through start, which blocks a second one, reports the event and then
 * tries the method. Instagram tries a picture and the general button tries a share sheet, and both
 * end in copyFor if that fails. SMS goes there directly. copyFor fills manual, the state that
 * shows the sheet with the text.
 */
import { useRef, useState } from "react";
import type { InviteChannel } from "@/account/acquisition/invitePath";
import { useMe } from "@/account/useMe";
import { upperCase } from "@/core/format";
import { useTranslation } from "@/i18n/useTranslation";
import { copyText } from "@/ui/buttons/copyText";
import { canShareFile } from "@/ui/buttons/shareImage";
import { shareContent } from "@/ui/buttons/shareText";
import { canShareThroughNative, shareThroughNative } from "@/ui/buttons/shareThroughNative";
import { useToast } from "@/ui/toasts/useToast";
import { type InvitedGame, writeInvitation } from "./invitation";
import { reportInviteEvent } from "./reportInviteEvent";
import { storyPicture } from "./storyPicture";

/** An invitation that the player has to paste into another application. */
export interface ManualShare {
  channel: ManualChannel;
  text: string;
  link: string;
  /** Null while copying. */
  copied: boolean | null;
}

export type ManualChannel = "instagram" | "sms" | "other";

const LINK_CHANNELS: Record<ManualChannel, InviteChannel> = {
  instagram: "instagram",
  sms: "sms",
  other: "share",
};

/**
 * Sharing methods that need more than a link. If one fails, the invitation is shown as text to
 * copy.
 */
export function useInviteShare(game: InvitedGame | null) {
  const translation = useTranslation();
  const { t } = translation;
  const { me } = useMe();
  const pushToast = useToast();
  const [busy, setBusy] = useState(false);
  // A second press can come before React renders the busy state. The ref changes at once, so start
  // checks this and leaves busy for display.
  const running = useRef(false);
  const [manual, setManual] = useState<ManualShare | null>(null);

  const code = me && upperCase(me.publicId);
  const invitation = writeInvitation(t, game, code);
  const title = t("landing.launchInvite.story.title");

  // Without a game there is no background or icon to draw, and without a way to share files the
  // work would be wasted. Null then leads to copying.
  const makeStory = () =>
    game && canSharePicture() ? storyPicture(translation, game, me, code) : null;

  async function shareStory(): Promise<void> {
    // If prepareStory has already started the same picture, this waits for that promise instead of
    // drawing again.
    const picture = await makeStory();
    const text = invitation.full("instagram");
    const isSent = picture !== null && (await sendPicture(text, title, picture));
    if (!isSent) await copyFor("instagram");
  }

  async function shareAnywhere(): Promise<void> {
    const native = await shareThroughNative(invitation.full("share"), title);
    // Both other outcomes continue with shareContent, so a failure of the native sheet gets a
    // second chance here, unlike in sendPicture.
    if (native === "launched") return;
    const { text, link } = invitation;
    if ((await shareContent({ text, url: link("share") })) === "failed") await copyFor("other");
  }

  async function copyFor(channel: ManualChannel): Promise<void> {
    const via = LINK_CHANNELS[channel];
    const [text, link] = [invitation.full(via), invitation.link(via)];
    const share: ManualShare = { channel, text, link, copied: null };
    // There is no particular application to open here, so a toast is enough, and the sheet appears
    // only if copying fails.
    if (channel === "other") {
      const messageKey = "landing.launchInvite.copied";
      if (await copyText(text)) pushToast({ messageKey, icon: "copy", tone: "success" });
      else setManual({ ...share, copied: false });
      return;
    }
    // The sheet explains how to paste the message and links to the other application.
    setManual(share);
    const copied = await copyText(text);
    // The sheet may have been closed while copying. Comparing the object keeps a late result from
    // opening it again.
    setManual((shown) => (shown === share ? { ...share, copied } : shown));
  }

  /** Ignores further presses until the first one is done. */
  function start(event: Parameters<typeof reportInviteEvent>[0], share: () => Promise<void>) {
    return async () => {
      if (running.current) return;
      running.current = true;
      setBusy(true);
      // Reported before sharing, so this counts attempts and not completed invitations.
      reportInviteEvent(event);
      try {
        await share();
      } finally {
        running.current = false;
        setBusy(false);
      }
    };
  }

  return {
    invitation,
    busy,
    manual,
    closeManual: () => setManual(null),
    /** Called when a press is likely, because creating the picture takes a moment. */
    prepareStory: () => void makeStory(),
    viaInstagram: start("invite_instagram", shareStory),
    viaSms: start("invite_sms", () => copyFor("sms")),
    viaOthers: start("invite_more", shareAnywhere),
  };
}

/**
 * Tests with an empty file of the same type as the real picture, so support is known before
 * anything is drawn.
 */
function canSharePicture(): boolean {
  return canShareThroughNative() || canShareFile(new File([], "probe.jpg", { type: "image/jpeg" }));
}

/** Returns false if the picture couldn't be shared. */
async function sendPicture(text: string, title: string, picture: Blob): Promise<boolean> {
  const native = await shareThroughNative(text, title, picture);
  // Only a missing native sheet leads on to the browser. A native failure returns false, and the
  // caller copies the text instead.
  if (native !== "unavailable") return native === "launched";
  const file = new File([picture], "tarnivo-invite.jpg", { type: "image/jpeg" });
  return (await shareContent({ files: [file], text })) !== "failed";
}
