/*
 * Offers two ways on when a topic needs an account: signing in, with the support centre as the
 * path handed to the redirect, or writing an email to the configured address.
 */
import { paths } from "@/catalog/paths";
import { buildSettings } from "@/core/requests/buildSettings";
import { useTranslation } from "@/i18n/useTranslation";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { Button, buttonClasses } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";

/** For topics that need an account: a button to sign in, and an alternative without an account. */
export function SupportSignIn({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation();
  const signIn = useSignInRedirect();
  return (
    <>
      <p className="text-ds-muted text-ds-sm">{t("support.center.accountHint")}</p>
      <Button
        block
        icon={<Icon name="signIn" size="sm" />}
        onClick={() => {
          // Closing comes first because `onClose` may itself navigate, as it does in
          // `SupportPage`. Run after `signIn`, it could replace the redirect.
          onClose();
          signIn(paths.supportCenter);
        }}
      >
        {t("support.center.signIn")}
      </Button>
      <a
        href={`mailto:${buildSettings.supportEmail}`}
        className={buttonClasses({ variant: "ghost", block: "true" })}
      >
        <Icon name="mail" size="sm" />
        {t("website.contact.writeEmail")}
      </a>
    </>
  );
}
