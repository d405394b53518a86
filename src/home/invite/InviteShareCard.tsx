/*
 * Offers five ways to send an invitation. Instagram, SMS and the general share button go through
 * useInviteShare, which runs one of them at a time and reports each started press itself. Telegram
 * and WhatsApp need nothing but a prepared address, so they are plain links that report their own
 * event and leave the busy state alone. When the hook falls back to copying, its manual value
 * opens the ManualShareSheet at the end of the panel.
 */
import "./invite.css";
import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { Pressable } from "@/ui/buttons/Pressable";
import type { Tone } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/Icon";
import { Icon } from "@/ui/icons/Icon";
import { Illustration } from "@/ui/surfaces/Illustration";
import { Panel } from "@/ui/surfaces/Panel";
import { type InvitedGame, messengerLinks } from "./invitation";
import { ManualShareSheet } from "./ManualShareSheet";
import { OutsideLink } from "./OutsideLink";
import { reportInviteEvent } from "./reportInviteEvent";
import { useInviteShare } from "./useInviteShare";

interface InviteShareCardProps {
  /** The game to invite to. Without one, friends choose together. */
  game?: InvitedGame | null;
}

/**
 * The default turns a missing game into null, so the hook and the texts have just two cases to
 * handle: a game or none.
 */
export function InviteShareCard({ game = null }: InviteShareCardProps) {
  const { t } = useTranslation();
  const share = useInviteShare(game);

  // aria-busy is left out rather than set to false while nothing runs. Instagram gets onIntent as
  // well as onClick, so that the picture may be ready by the time of the press.
  return (
    <Panel className="invite-share" aria-busy={share.busy || undefined}>
      <div className="invite-share__call">
        <Illustration name="benefitTogether" icon="friends" size="sm" />
        <div className="min-w-0">
          <h2 className="font-extrabold text-ds-md leading-snug">
            {t("landing.launchInvite.title")}
          </h2>
          <p className="text-ds-muted text-ds-xs">
            {game
              ? t("landing.launchInvite.bodyGame", { game: game.title })
              : t("landing.launchInvite.body")}
          </p>
        </div>
      </div>
      <div className="invite-share__channels">
        <Pressable
          scale="control"
          className="invite-share__channel"
          onIntent={share.prepareStory}
          onClick={share.viaInstagram}
        >
          <Face name="instagram" />
        </Pressable>
        {(["telegram", "whatsapp"] as const).map((name) => (
          <OutsideLink
            key={name}
            className="ds-pressable invite-share__channel"
            href={messengerLinks[name](share.invitation)}
            onClick={() => reportInviteEvent(`invite_${name}`)}
          >
            <Face name={name} />
          </OutsideLink>
        ))}
        <Pressable scale="control" className="invite-share__channel" onClick={share.viaSms}>
          <Face name="sms" />
        </Pressable>
        <Pressable
          scale="control"
          className="invite-share__channel"
          label={t("landing.launchInvite.action")}
          onClick={share.viaOthers}
        >
          <Labelled label={t("landing.launchInvite.more")}>
            <span className="invite-share__more">
              <Icon name="share" />
            </span>
          </Labelled>
        </Pressable>
      </div>
      <ManualShareSheet share={share.manual} onClose={share.closeManual} />
    </Panel>
  );
}

/**
 * The satisfies check keeps the exact keys, so Face accepts just these names. A new entry also
 * needs a text under landing.launchInvite.channels with the same name.
 */
const FACES = {
  instagram: { artwork: "shareInstagram", icon: "camera", tone: "special" },
  telegram: { artwork: "shareTelegram", icon: "send", tone: "info" },
  whatsapp: { artwork: "shareWhatsApp", icon: "chat", tone: "success" },
  sms: { artwork: "shareSms", icon: "mail", tone: "reward" },
} satisfies Record<string, { artwork: ArtworkKey; icon: IconName; tone: Tone }>;

/**
 * Looks up the picture, fallback icon and tone by channel name, and takes the visible label from
 * the translations.
 */
function Face({ name }: { name: keyof typeof FACES }) {
  const { t } = useTranslation();
  const { artwork, icon, tone } = FACES[name];
  return (
    <Labelled label={t(`landing.launchInvite.channels.${name}`)}>
      <Illustration name={artwork} icon={icon} tone={tone} size="fill" />
    </Labelled>
  );
}

/**
 * Returns a fragment, so the picture and the label become direct children of the surrounding
 * button or link.
 */
function Labelled({ label, children }: { label: string; children: ReactNode }) {
  return (
    <>
      <span className="invite-share__picture">{children}</span>
      {label}
    </>
  );
}
