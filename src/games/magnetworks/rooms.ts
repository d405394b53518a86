/*
 * Holds the authored rooms as text and parses them once, when the module is loaded, so a malformed
 * layout throws at import and not in the middle of a game. A room's number is its place in the
 * list plus one, and its chapter follows from that number. The tutorial is parsed separately as
 * room 0 and is not part of the list, so looking up a level can't return it.
 */
import { LEVELS } from "./campaign";
import { parseWorkshopRoom, type WorkshopRoom } from "./room";

/**
 * Parsing checks the rows but copies the solution unread. A wrong letter is noticed only when the
 * solution is played, as the room tests do.
 */
type Authored = readonly [rows: readonly string[], solution: string];

/**
 * Never change the cells of a released room: saved runs in it would be rejected, and the player's
 * stars with them.
 */
const AUTHORED: readonly Authored[] = [
  [["#####", "#@o #", "# $ #", "#o .#", "# o #", "#####"], "RLDDDRLUURURD"],
  [["#####", "#o  #", "# o #", "# $o#", "#@ .#", "#####"], "UUUDDRURD"],
  [["#####", "# o #", "#oo #", "#@  #", "#.$ #", "#####"], "URURDDDL"],
  [["#####", "#o  #", "# $.#", "# @o#", "# o #", "#####"], "RDLULUUDR"],
  [["######", "#  #o#", "#  $.#", "# @$ #", "# oo.#", "######"], "DRRUUUDDDLLUURDLDR"],
  [["######", "#    #", "# $o.#", "#o o #", "#@   #", "######"], "UURDRLUR"],
  [["#####", "#   #", "#$. #", "#o#@#", "#o o#", "#####"], "DLLUDRRUULr"],
  [["######", "#oo  #", "# o  #", "#$#  #", "#@ . #", "######"], "RRUULLuRDrrULDD"],
  [["######", "#oo o#", "#@$  #", "#    #", "#   .#", "######"], "URLDRRURDD"],
  [["######", "#  .o#", "#o o$#", "#   @#", "# . $#", "######"], "ULUlDLRRRUDDLDll"],
  [["######", "#    #", "# @ $#", "#$  .#", "#o.oo#", "######"], "DrRdLLLUURD"],
  [["######", "# $  #", "#o o #", "#. o #", "# $@.#", "######"], "UUULDLddRR"],
  [
    ["######", "#o $ #", "#$  ##", "#o  .#", "#o# .#", "#  @ #", "######"],
    "UUULrdLLUURDLDRRdRdLLLUURR",
  ],
  [["######", "#o  $#", "#$o  #", "#.  o#", "#  # #", "# .@##", "######"], "LUUUURllDRdRRUULLDDD"],
  [["######", "# #o$#", "# o. #", "# .  #", "#@ #$#", "#  o #", "######"], "RDRLUURRuLUDDlURRdLUl"],
  [["######", "#.@ $#", "#  oo#", "#.  $#", "#    #", "#o   #", "######"], "RlDRRULLRDDllDDURRUL"],
  [
    ["#######", "#.    #", "#  $# #", "# $o  #", "#     #", "#o@#o.#", "#######"],
    "UdLURRUUDDRDUURDUUULLL",
  ],
  [
    ["#######", "#  o @#", "#.  #.#", "# o   #", "#o    #", "# $ $ #", "#######"],
    "DDDLuLDRDRUUDLLLLRuuuRDL",
  ],
  [
    ["#######", "##$ o #", "# $o  #", "#     #", "#     #", "#..o@ #", "#######"],
    "UUULrULDLdddRULUlDUURDD",
  ],
  [
    ["#######", "#     #", "# o $.#", "#   o #", "#$  @.#", "# #$o.#", "#######"],
    "DrULLLrrULURLLDDRRLDR",
  ],
  [
    ["#######", "#..  $#", "#    ##", "# $$# #", "#   @o#", "# . oo#", "#######"],
    "LdRRULLUUURlllDRRDLDLUU",
  ],
  [
    ["#######", "#$    #", "#$  . #", "#  o  #", "#oo@$ #", "#  . .#", "#######"],
    "UUULrrDLLrddLLUURRDDRURD",
  ],
  [
    ["#######", "#$o o #", "#     #", "#.    #", "#@ $.o#", "#. $ ##", "#######"],
    "UUddRUUURRRDDDLDLLUR",
  ],
  [
    ["#######", "#o $  #", "#  @#.#", "#o $ $#", "#o.##.#", "#     #", "#######"],
    "LUlDRRUrrDDLLUURLDLDLDURRRRUd",
  ],
  [
    ["#######", "#$o$ ##", "###@ .#", "#$  o #", "#  #  #", "#  .  #", "# . o #", "#######"],
    "dRUrDLLUULrrDLdLrRUrDDDLDllUUddlURUURUR",
  ],
  [
    ["#######", "# .   #", "#    $#", "# .  o#", "#o @#$#", "#  #o$#", "# . # #", "#######"],
    "UURlDRRuLLRDllURDRRDDLRuuuLDllDlURDDUUl",
  ],
  [
    ["#######", "#.o# @#", "#o#   #", "#$ $ $#", "# .o ##", "#   . #", "#     #", "#######"],
    "DLLDRlDLLdRRUUllUURLDDDRdDLUUUU",
  ],
  [
    ["#######", "#o   @#", "#.o$  #", "#.   ##", "#.o   #", "#   $##", "#$#. $#", "#######"],
    "DLDLdDDRlUlURDRuuLDllDuuuuRDRDLRDL",
  ],
  [
    ["#######", "#$@$ $#", "#    o#", "#  o  #", "#o    #", "#$. . #", "#  .. #", "#######"],
    "DLddRUrUdRUUlDDULDDDrdrUUUUdRUULDDDDr",
  ],
  [
    ["#######", "#$   o#", "#    $#", "## o#$#", "#..  $#", "#.    #", "#o.@  #", "#######"],
    "UURlUURllUrRRDDDDULLUdddRULLRULUUdddRRDlll",
  ],
  [
    ["#######", "#. @ .#", "#$    #", "#  o ##", "#o   $#", "#$   .#", "#$  o.#", "#######"],
    "DDLLUDDRDrrrdLLLrULLDRRRUUUULUR",
  ],
  [
    ["#######", "# $ #.#", "#o $  #", "#. o .#", "#$# o##", "#     #", "#.@ $ #", "#######"],
    "URUUULdLuRRRLddRUrULLDRDDRDLLL",
  ],
  [
    ["#######", "#o$ . #", "#$ #$ #", "# #o@.#", "#  . .#", "#     #", "#$ o  #", "#######"],
    "dDDLLrULuLUddRUruRDrDLLURDLLLURLUUURR",
  ],
  [
    ["#######", "#o$o ##", "#$$$.o#", "# $  .#", "#@ #  #", "# ..  #", "#.    #", "#######"],
    "URdddLUUURUdRRURLULLDRULLDDDDRUdd",
  ],
  [
    ["#######", "#o  .$#", "#o.@ .#", "#.  #.#", "#  $  #", "#o#$ $#", "#  $  #", "#######"],
    "DuuRDrdDLDDRUUDDLLLRUUUUllDDDuuuURR",
  ],
  [
    ["#######", "#o$ o #", "# @# .#", "# $ $ #", "# # $ #", "#.o $ #", "# . ..#", "#######"],
    "LURRRDRdDLULDDLDlUUUUURRRDDLDDRURDULLULUURRDDDDLUULULDD",
  ],
];

/**
 * The order of the list is part of the saved data: a run stores its level as a number, and stars
 * are kept at index `level - 1`. Inserting or moving a room would give its neighbours' stars and
 * runs to other rooms. It could also change chapters, since index 11 becomes room 12 in chapter 0
 * and index 12 becomes room 13 in chapter 1.
 */
export const WORKSHOP_ROOMS: readonly WorkshopRoom[] = AUTHORED.map(([rows, solution], index) =>
  parseWorkshopRoom(index + 1, rows, solution),
);

/**
 * The solution uses both ways of moving a crate. It starts at cell 6, `r` pulls it to 7 and `d` to
 * 12, then `R` pushes it to 13 and the final `D` to the dock at 18. The walks in between collect
 * the three parts at 13, 16 and 22. The session test plays this same way in pieces, so changing
 * the layout means changing that test too.
 */
export const TUTORIAL_ROOM = parseWorkshopRoom(
  0,
  ["#####", "#$  #", "# @o#", "#o .#", "# o #", "#####"],
  "UrDLdLDRLUURURD",
);

export function workshopRoom(level: number): WorkshopRoom {
  // Levels count from 1, so level 1 reads index 0. Level 0, a negative level or a fraction finds
  // no entry and ends in the error below, just like a level above `LEVELS`.
  const room = level <= LEVELS ? WORKSHOP_ROOMS[level - 1] : undefined;
  if (!room) throw new Error("Unknown workshop level");
  // Callers get the shared room object, not a copy, so it must not be changed. A puzzle copies the
  // crates before it sorts them.
  return room;
}
