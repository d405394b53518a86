import { lazyWithPreload } from "@/core/late/lazyLoad";
import { withTexts } from "@/i18n/texts";

export const LoginScreen = lazyWithPreload(withTexts(() => import("./LoginScreen"), "auth"));
