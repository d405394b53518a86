import "./desk.css";
import "./boardCursor";
import "./boardKeys";
