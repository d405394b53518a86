import { defineGame } from "@/runtime/table/gamePackage";
import { TicTacToeModule } from "./table";
import en from "./texts.en";
import fa from "./texts.fa";

export default defineGame("tictactoe", () => new TicTacToeModule(), { fa, en });
