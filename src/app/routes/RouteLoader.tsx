import { useTranslation } from "react-i18next";
import { Illustration } from "@/ui/surfaces/Illustration";
import { Skeleton } from "@/ui/surfaces/Skeleton";

/** Stands in for a screen that is still being fetched. */
export function RouteLoader() {
  const { t } = useTranslation();
  return (
    <div role="status" aria-busy="true" className="qeb-route-loader">
      <Illustration name="games" icon="grid" tone="info" />
      <p>{t("loading.screen")}</p>
      <Skeleton />
      <Skeleton />
    </div>
  );
}
