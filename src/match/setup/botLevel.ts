/*
 * Keeps the bot level last chosen for each game in storage, under one key per game, and tells
 * whether a game offers that choice at all.
 */
import { BOT_SEAT_COUNTS } from "@/catalog/seatCounts";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { isBotLevel } from "@/runtime/bots/levels";
import type { BotLevel } from "@/runtime/bots/strategy";
import { hasBotLevels } from "./levelledBots";

/** Whether the player can choose the level of this game's bots. */
export function takesBotLevel(gameId: string): boolean {
  return Object.hasOwn(BOT_SEAT_COUNTS, gameId) && hasBotLevels(gameId);
}

export function storedBotLevel(gameId: string): BotLevel | null {
  const level = readStoredJson<unknown>(keyOf(gameId), null);
  // The stored value can be anything, so a value that isn't a level counts as no choice.
  return isBotLevel(level) ? level : null;
}

export function rememberBotLevel(gameId: string, level: BotLevel): void {
  writeStoredJson(keyOf(gameId), level);
}

const keyOf = (gameId: string) => `tarnivo.botLevel.${gameId}`;
