/*
 * Plays one alliance's story in two browser pages at once, from founding through application,
 * approval and chat to removal. The steps build on each other, so their order matters. Neither
 * page is reloaded after its first visit, so what one player does must reach the other's open
 * page. Accessibility checks run on screens along the way.
 */
import { randomInt } from "node:crypto";
import { expect, inject, it } from "vitest";
import { barriersOn, SCREEN_RULES } from "./accessibility";
import { launchBrowser } from "./browser";
import { openPlayer } from "./players";

launchBrowser();
const url = inject("builtUrl");

it("one player founds an alliance, another one joins it; a removed member loses access at once", async () => {
  const [leader, applicant] = [await openPlayer("Sara"), await openPlayer("Omid")];
  // The random number makes a clash with an existing alliance unlikely.
  const name = `Climbers ${randomInt(1e6)}`;
  await leader.goto(`${url}/alliance`);
  await leader.getByRole("button", { name: "Create alliance" }).click();
  const founding = leader.getByRole("dialog");
  await founding.getByLabel("Name").fill(name);
  // The field turns input into a tag of capital Latin letters and digits.
  await founding.getByLabel("Tag").pressSequentially(`Qe-${randomInt(1e6, 1e7)}`);
  await founding.getByText("Available").waitFor();
  await founding.getByRole("button", { name: "Next" }).click();
  await founding.getByRole("button", { name: "Surprise me" }).click();
  await founding.getByRole("button", { name: "Next" }).click();
  // Makes the application wait for the leader, which the approval steps below depend on.
  await founding.getByRole("radio", { name: "On approval" }).click();
  await founding.getByRole("button", { name: "Create alliance" }).click();
  await founding.getByRole("button", { name: "Let's go" }).click();

  await applicant.goto(`${url}/alliance`);
  // Searches for an incomplete name: "Climbers 48213" is sought as "Climbers 4821". Other
  // alliances may match too, so the full name picks the list item below.
  await applicant.getByRole("searchbox").fill(name.slice(0, -1));
  expect(await barriersOn(applicant, SCREEN_RULES)).toEqual([]);
  await applicant.getByRole("listitem").filter({ hasText: name }).getByText("Apply").click();
  await leader.getByRole("button", { name: /1 new item in Alliances$/ }).waitFor();
  await leader.getByRole("tab", { name: /^Manage/ }).click();
  expect(await barriersOn(leader, SCREEN_RULES)).toEqual([]);
  await leader.getByRole("button", { name: "Approve" }).click();
  // The click waits for this element, so it also proves that the approval arrived.
  await applicant.getByTestId("alliance-mine").click();

  await applicant.getByRole("button", { name: /^Alliance chat/ }).click();
  await applicant.getByPlaceholder("Alliance chat…").fill("Hello!");
  await applicant.keyboard.press("Enter");
  await leader.getByRole("tab", { name: "Home" }).click();
  await leader.getByRole("button", { name: /^Alliance chat/ }).click();
  await leader.getByRole("button", { name: /^Message from Omid: Hello!/ }).waitFor();
  expect(await barriersOn(leader, SCREEN_RULES)).toEqual([]);
  await leader.getByRole("button", { name: "Close" }).click();

  await leader.getByRole("tab", { name: "Members" }).click();
  // A click fails if several buttons match, so just one member may have this menu.
  await leader.getByRole("button", { name: /^Actions for/ }).click();
  await leader.getByRole("button", { name: "Remove from alliance" }).click();
  // The confirmation repeats the label of the menu entry, hence the search within the dialog.
  await leader.getByRole("dialog").getByRole("button", { name: "Remove from alliance" }).click();
  await applicant.getByRole("button", { name: "Create alliance" }).waitFor();
  // Hiding the chat field wouldn't be enough: it must leave the document.
  await applicant.getByPlaceholder("Alliance chat…").waitFor({ state: "detached" });
});
