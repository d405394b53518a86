import { createRegulars } from "../regulars/regulars";
import type { Platform, RouteGroup } from "../routeGroup";

/** Turns the accounts that this server plays on and off. */
export default function regulars(platform: Platform): RouteGroup {
  const accounts = platform.part(createRegulars);
  return {
    calls: {},
    controls: {
      "POST /regulars": ({ query }) => {
        if (query.get("here") === "0") accounts.stop();
        else accounts.start(Number(query.get("pace") ?? 1));
      },
    },
  };
}
