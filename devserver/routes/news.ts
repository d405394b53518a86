/*
 * Keeps the announcements in memory, newest first, and serves them to everyone without signing in.
 * Publishing one also sends a notification to the accounts that exist at that moment; accounts
 * created later see it just in the list.
 */
import { createAccounts } from "../accounts";
import { createNotifications } from "../notifications/notifications";
import type { Platform, RouteGroup } from "../routeGroup";

interface News {
  id: number;
  type: "news" | "event";
  title: Words;
  body: Words;
  publishedAt: string;
  startsAt: string | null;
  endsAt: string | null;
  action: { kind: "game"; gameId: string } | null;
}

interface Words {
  fa: string;
  en: string;
}

/**
 * Announcements of the platform. There are none at first. The control publishes some, the latest of
 * which home shows; without a body it removes all.
 */
export default function news(platform: Platform): RouteGroup {
  const accounts = platform.part(createAccounts);
  const { notify } = platform.part(createNotifications);
  let items: News[] = [];
  return {
    calls: {
      "GET /news": () => ({ home: items[0] ?? null, items }),
    },
    controls: {
      "POST /news": ({ body }) => {
        // An empty body empties the list, and no one is notified.
        if (Object.keys(body).length === 0) {
          items = [];
          return { items };
        }
        // The body is spread last, so its fields replace the defaults, even the id. Without one,
        // the third item gets 3, and numbering restarts at 1 after the list was emptied.
        const item: News = {
          id: items.length + 1,
          type: "news",
          title: { fa: "", en: "" },
          body: { fa: "", en: "" },
          publishedAt: new Date().toISOString(),
          startsAt: null,
          endsAt: null,
          action: null,
          ...body,
        };
        // Must go in front, as home shows the first item.
        items = [item, ...items];
        const { id: announcementId, title, action } = item;
        for (const account of accounts.byPublicId.values()) {
          notify(account, "platform.broadcast", { title, announcementId, gameId: action?.gameId });
        }
        return item;
      },
    },
  };
}
