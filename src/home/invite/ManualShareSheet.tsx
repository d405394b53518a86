/*
 * Displays the invitation that useInviteShare couldn't hand over directly, with buttons to copy
 * the whole text or just the link. The share prop decides whether the sheet is open, while a local
 * copy of it supplies the content. For Instagram and SMS there is also a link that opens the
 * application to paste into.
 */
import { useState } from "react";
import { deviceOs } from "@/core/native/deviceOs";
import { useTranslation } from "@/i18n/useTranslation";
import { Button, buttonClasses } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { useCopy } from "@/ui/toasts/useCopy";
import { OutsideLink } from "./OutsideLink";
import type { ManualShare } from "./useInviteShare";

interface ManualShareSheetProps {
  share: ManualShare | null;
  onClose: () => void;
}

/** Shows the invitation as text to be pasted manually. */
export function ManualShareSheet({ share, onClose }: ManualShareSheetProps) {
  const { t } = useTranslation();
  const copy = useCopy();
  // Keeps the content during the exit animation.
  const [shown, setShown] = useState(share);
  // Setting state while rendering makes React render again at once with the new share, before
  // anything stale is painted. The comparison with shown stops this from looping. It also picks up
  // the second object, which carries the result of copying.
  if (share !== null && share !== shown) setShown(share);
  // Before the first share there is no content, so the sheet isn't mounted at all.
  if (shown === null) return null;
  const { channel, text, link } = shown;

  return (
    <Sheet
      open={share !== null}
      title={t(
        channel === "other"
          ? "landing.launchInvite.action"
          : `landing.launchInvite.channels.${channel}`,
      )}
      onClose={onClose}
    >
      <div className="flex flex-col gap-ds-row">
        <p role="status" className="text-ds-muted text-ds-sm">
          {t(statusKey(shown))}
        </p>
        <p className="invite-share__text">{text}</p>
        <div className="grid grid-cols-2 gap-2">
          <Button variant="neutral" size="sm" onClick={() => void copy(text)}>
            {t("landing.launchInvite.copyText")}
          </Button>
          <Button variant="neutral" size="sm" onClick={() => void copy(link)}>
            {t("landing.launchInvite.copyLink")}
          </Button>
        </div>
        {channel === "instagram" && (
          <OutsideLink className={OPEN_CLASS} href="https://www.instagram.com/direct/inbox/">
            <Icon name="camera" size="sm" />
            {t("landing.launchInvite.open.instagram")}
          </OutsideLink>
        )}
        {channel === "sms" && (
          <a className={OPEN_CLASS} href={smsLink(text)}>
            <Icon name="mail" size="sm" />
            {t("landing.launchInvite.open.sms")}
          </a>
        )}
      </div>
    </Sheet>
  );
}

/**
 * Gives the two opening links the look of a button while they remain real anchors.
 */
const OPEN_CLASS = buttonClasses({ variant: "primary", block: "true" });

function statusKey({ copied, channel }: ManualShare): string {
  if (copied === null) return "common.loading";
  // For SMS, a successful copy gives landing.launchInvite.paste.sms, and a failed one asks the
  // player to copy by hand. The channel "other" gets the manual text in both cases.
  const isReady = copied && channel !== "other";
  return isReady ? `landing.launchInvite.paste.${channel}` : "landing.launchInvite.manual";
}

/** iOS doesn't support a message text in SMS links. */
function smsLink(text: string): string {
  // Encoding keeps characters such as & and line breaks inside the body: "a & b" becomes
  // "a%20%26%20b".
  return deviceOs() === "ios" ? "sms:" : `sms:?body=${encodeURIComponent(text)}`;
}
