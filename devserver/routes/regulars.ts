import type { Family, Platform } from "../family";
import { createRegulars } from "../regulars/regulars";

/** Turns the accounts that this server plays on and off. */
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
