import type { Family, Platform } from "../family";
import { createRegulars } from "../regulars/regulars";

/** Turns the accounts that this server plays on and off. */
export default function regulars(platform: Platform): Family {
  const accounts = platform.part(createRegulars);
  return {
    calls: {},
    levers: {
      "POST /regulars": ({ query }) => {
        if (query.get("here") === "0") accounts.stop();
        else accounts.start(Number(query.get("pace") ?? 1));
      },
    },
  };
}
