/*
 * Renders a message to static markup and looks for its time element, once with a numeric time and
 * once without.
 */
import { renderToStaticMarkup } from "react-dom/server";
import { expect, it } from "vitest";
import { readLine } from "./chatMessages";
import { MessageLine } from "./MessageLine";

it("shows the time of a message only if the server has sent one", () => {
  const timeOf = (at: unknown) => {
    const line = readLine({ id: 1, body: "hi", user: { name: "Sara" }, at })!;
    return /<time.*<\/time>/.exec(
      renderToStaticMarkup(<MessageLine line={line} mine={false} />),
    )?.[0];
  };
  // 86,400 seconds is one day after the epoch; null is read as 0, which renders no time.
  expect([timeOf(86_400), timeOf(null)]).toEqual([
    expect.stringContaining("1970-01-02"),
    undefined,
  ]);
});
