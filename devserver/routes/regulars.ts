import type { Family, Platform } from "../family";
import { createRegulars } from "../regulars/regulars";

/** Whether the accounts that this server plays itself are here. */
export default function regulars(platform: Platform): Family {
  const company = platform.part(createRegulars);
  return {
    calls: {},
    levers: {
      "POST /regulars": ({ query }) => {
        if (query.get("here") === "0") company.leave();
        else company.come(Number(query.get("pace") ?? 1));
      },
    },
  };
}
